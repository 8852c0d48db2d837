// Checks a document by the accessibility rules, 257 to 288, or by the conditions of PDF/UA.
//
// Make a profile, say which rules count, and make a validator of it. Examine all pages or single ones, open the
// enumeration, and take the findings one by one.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A progress object for long work. It is not released, and the record must outlive its use.
inline constexpr HostOperation<604, 0, QPD_ProgressHandler*(_qpd_progress_callbacks_* record)> ProgressHandlerNew{
    {"ProgressHandlerNew"}};

// Profiles: the rules that count. Who takes a profile frees it.

/// A new profile with all accessibility rules, or with none for 0.
inline constexpr HostOperation<605, 0, QPD_ValidationProfile*(int allRules)> ValidationProfileNew{
    {"ValidationProfileNew"}};

/// Switches a rule on or off.
inline constexpr HostOperation<605, 3, void(QPD_ValidationProfile* profile, uint32_t ruleId, int on)>
    ValidationProfileSetRule{{"ValidationProfileSetRule"}};

/// A new profile for PDF/UA with no condition switched on.
inline constexpr HostOperation<605, 5, QPD_ValidationProfile*(int)> ValidationProfileNewCustom{
    {"ValidationProfileNewCustom"}};

/// A new profile with all conditions of PDF/UA; 1 means PDF/UA-1.
inline constexpr HostOperation<605, 6, QPD_ValidationProfile*(int kind)> ValidationProfileNewStandard{
    {"ValidationProfileNewStandard"}};

// Findings. What a finding names are the document's own handles.

/// Frees a finding.
inline constexpr HostOperation<606, 1, void(QPD_ValidatorFeedbackItem* item)> ValidatorFeedbackItemRelease{
    {"ValidatorFeedbackItemRelease"}};

/// The `FindingStatus` of the finding.
inline constexpr HostOperation<606, 2, int(QPD_ValidatorFeedbackItem* item), 1> ValidatorFeedbackItemGetStatus{
    {"ValidatorFeedbackItemGetStatus"}};

/// The `FindingLocationKind` of the finding.
inline constexpr HostOperation<606, 4, int(QPD_ValidatorFeedbackItem* item)> ValidatorFeedbackItemGetLocationKind{
    {"ValidatorFeedbackItemGetLocationKind"}};

/// The number of the accessibility rule or the condition of PDF/UA.
inline constexpr HostOperation<606, 6, uint32_t(QPD_ValidatorFeedbackItem* item)> ValidatorFeedbackItemGetRuleId{
    {"ValidatorFeedbackItemGetRuleId"}};

// The place of a finding, by its kind. It lives as long as the finding, and is null for the other kinds.

/// The annotation, kind 4.
inline constexpr HostOperation<606, 11, QPD_ValidatorObjectLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetObjectLocation{{"ValidatorFeedbackItemGetObjectLocation"}};

/// The page, kind 2.
inline constexpr HostOperation<606, 12, QPD_ValidatorPageLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetPageLocation{{"ValidatorFeedbackItemGetPageLocation"}};

/// The page content, kind 3.
inline constexpr HostOperation<606, 13, QPD_ValidatorContentLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetContentLocation{{"ValidatorFeedbackItemGetContentLocation"}};

/// The structure element, kind 5.
inline constexpr HostOperation<606, 14, QPD_ValidatorElementLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetElementLocation{{"ValidatorFeedbackItemGetElementLocation"}};

/// The widget, kind 6.
inline constexpr HostOperation<606, 15, QPD_ValidatorOtherLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetOtherLocation{{"ValidatorFeedbackItemGetOtherLocation"}};

// What a place says.

/// The annotation dictionary.
inline constexpr HostOperation<608, 2, QPD_Object*(QPD_ValidatorObjectLocation* location)>
    ValidatorObjectLocationGetObject{{"ValidatorObjectLocationGetObject"}};

/// The index of the page.
inline constexpr HostOperation<609, 4, int(QPD_ValidatorPageLocation* location), -1> ValidatorPageLocationGetPageIndex{
    {"ValidatorPageLocationGetPageIndex"}};

/// The index of the page with the content.
inline constexpr HostOperation<610, 4, int(QPD_ValidatorContentLocation* location), -1> ValidatorContentLocationGetPage{
    {"ValidatorContentLocationGetPage"}};

/// The box of the content in page space. `out`, which takes it too, may be null.
inline constexpr HostOperation<610, 8, FloatRect(QPD_ValidatorContentLocation* location, FloatRect* out)>
    ValidatorContentLocationGetRect{{"ValidatorContentLocationGetRect"}};

/// The structure element.
inline constexpr HostOperation<611, 2, QPD_StructElement*(QPD_ValidatorElementLocation* location)>
    ValidatorElementLocationGetElement{{"ValidatorElementLocationGetElement"}};

/// The dictionary of the widget.
inline constexpr HostOperation<612, 2, QPD_Object*(QPD_ValidatorOtherLocation* location)>
    ValidatorOtherLocationGetObject{{"ValidatorOtherLocationGetObject"}};

// The validator.

/// A new validator, which takes the profile over; release with ValidatorRelease.
inline constexpr HostOperation<613, 0, QPD_Validator*(QPD_Document* document, QPD_ValidationProfile* profile)>
    ValidatorCreate{{"ValidatorCreate"}};

/// Frees the validator and its profile. Findings that were taken stay.
inline constexpr HostOperation<613, 1, void(QPD_Validator* validator)> ValidatorRelease{{"ValidatorRelease"}};

/// Examines all pages; 0 on failure.
inline constexpr HostOperation<613, 2, int(QPD_Validator* validator)> ValidatorRun{{"ValidatorRun"}};

/// Examines one page; 0 on failure. Rules about content, annotations and elements find only what shows on the examined
/// pages.
inline constexpr HostOperation<613, 3, int(QPD_Validator* validator, QPD_Dictionary* dictionary, QPD_Page* page)>
    ValidatorCheckPage{{"ValidatorCheckPage"}};

/// Ends the examination of pages. Call it before ValidatorBeginResults.
inline constexpr HostOperation<613, 4, void(QPD_Validator* validator, int)> ValidatorPrepare{{"ValidatorPrepare"}};

/// Examines structure and document, and opens the enumeration. `progress`, which may be null, counts up to the number
/// of examined pages. When it cancels, findings are missing: ask its record afterwards.
inline constexpr HostOperation<613, 5, void(QPD_Validator* validator, QPD_ProgressHandler* progress)>
    ValidatorBeginResults{{"ValidatorBeginResults"}};

/// Hands over the next finding, null after the last; release with ValidatorFeedbackItemRelease.
inline constexpr HostOperation<613, 6, void(QPD_Validator* validator, QPD_ValidatorFeedbackItem** item)>
    ValidatorNextResult{{"ValidatorNextResult"}};
