// The accessibility validator, its profiles and findings.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A progress object over the record, which stays the caller's and must outlive it.
inline constexpr HostOperation<604, 0, QPD_ProgressHandler*(_qpd_progress_callbacks_* record)> ProgressHandlerNew{
    {"ProgressHandlerNew"}};

/// A profile with all accessibility rules (1) or none (0); the validator takes it over.
inline constexpr HostOperation<605, 0, QPD_ValidationProfile*(int allRules)> ValidationProfileNew{
    {"ValidationProfileNew"}};

/// Switches one rule on or off.
inline constexpr HostOperation<605, 3, void(QPD_ValidationProfile* profile, uint32_t ruleId, int on)>
    ValidationProfileSetRule{{"ValidationProfileSetRule"}};

/// A PDF/UA profile with no rule switched on; the validator takes it over.
inline constexpr HostOperation<605, 5, QPD_ValidationProfile*(int flag)> ValidationProfileNewCustom{
    {"ValidationProfileNewCustom"}};

/// The complete PDF/UA profile (kind 1: PDF/UA-1); the fixer takes it over.
inline constexpr HostOperation<605, 6, QPD_ValidationProfile*(int kind)> ValidationProfileNewStandard{
    {"ValidationProfileNewStandard"}};

/// Releases a finding; it must outlive its validator until then.
inline constexpr HostOperation<606, 1, void(QPD_ValidatorFeedbackItem* item)> ValidatorFeedbackItemRelease{
    {"ValidatorFeedbackItemRelease"}};

/// 0 failed, 2 needs manual check, other passed.
inline constexpr HostOperation<606, 2, int(QPD_ValidatorFeedbackItem* item)> ValidatorFeedbackItemGetStatus{
    {"ValidatorFeedbackItemGetStatus"}};

/// 0 whole document, 2 page area, 3 page content, 4 object, 5 structure element, 6 other object.
inline constexpr HostOperation<606, 4, int(QPD_ValidatorFeedbackItem* item)> ValidatorFeedbackItemGetLocationKind{
    {"ValidatorFeedbackItemGetLocationKind"}};

/// The id of the rule, 257 to 288, or the code of a PDF/UA condition.
inline constexpr HostOperation<606, 6, uint32_t(QPD_ValidatorFeedbackItem* item)> ValidatorFeedbackItemGetRuleId{
    {"ValidatorFeedbackItemGetRuleId"}};

/// Location of kind 4; borrowed from the item; null for other kinds.
inline constexpr HostOperation<606, 11, QPD_ValidatorObjectLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetObjectLocation{{"ValidatorFeedbackItemGetObjectLocation"}};

/// Location of kind 2; borrowed from the item; null for other kinds.
inline constexpr HostOperation<606, 12, QPD_ValidatorPageLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetPageLocation{{"ValidatorFeedbackItemGetPageLocation"}};

/// Location of kind 3; borrowed from the item; null for other kinds.
inline constexpr HostOperation<606, 13, QPD_ValidatorContentLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetContentLocation{{"ValidatorFeedbackItemGetContentLocation"}};

/// Location of kind 5; borrowed from the item; null for other kinds.
inline constexpr HostOperation<606, 14, QPD_ValidatorElementLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetElementLocation{{"ValidatorFeedbackItemGetElementLocation"}};

/// Location of kind 6; borrowed from the item; null for other kinds.
inline constexpr HostOperation<606, 15, QPD_ValidatorOtherLocation*(QPD_ValidatorFeedbackItem* item)>
    ValidatorFeedbackItemGetOtherLocation{{"ValidatorFeedbackItemGetOtherLocation"}};

/// Annotation dictionary the finding is about; same handle as PDFAnnotGetDict; null when gone.
inline constexpr HostOperation<608, 2, QPD_Object*(QPD_ValidatorObjectLocation* l)> ValidatorObjectLocationGetObject{
    {"ValidatorObjectLocationGetObject"}};

/// Page dictionary, the document's own handle; 0 when none.
inline constexpr HostOperation<609, 2, QPD_Dictionary*(QPD_ValidatorPageLocation* location)>
    ValidatorPageLocationGetPageDict{{"ValidatorPageLocationGetPageDict"}};

/// The zero-based page index.
inline constexpr HostOperation<609, 4, int(QPD_ValidatorPageLocation* location)> ValidatorPageLocationGetPageIndex{
    {"ValidatorPageLocationGetPageIndex"}};

/// Zero-based page index of the content.
inline constexpr HostOperation<610, 4, int(QPD_ValidatorContentLocation* location)> ValidatorContentLocationGetPage{
    {"ValidatorContentLocationGetPage"}};

/// Rectangle of the content in page space.
inline constexpr HostOperation<610, 8, FloatRect(QPD_ValidatorContentLocation* location, FloatRect* out)>
    ValidatorContentLocationGetRect{{"ValidatorContentLocationGetRect"}};

/// The structure element, a handle of the document's live structure tree; must survive while the item lives.
inline constexpr HostOperation<611, 2, QPD_StructElement*(QPD_ValidatorElementLocation* l)>
    ValidatorElementLocationGetElement{{"ValidatorElementLocationGetElement"}};

/// Object dictionary (form-field widgets of rules 274 and 275); same handle as PDFAnnotGetDict.
inline constexpr HostOperation<612, 2, QPD_Object*(QPD_ValidatorOtherLocation* l)> ValidatorOtherLocationGetObject{
    {"ValidatorOtherLocationGetObject"}};

/// Validator that takes the profile over; owned, release with ValidatorRelease.
inline constexpr HostOperation<613, 0, QPD_Validator*(QPD_Document* doc, QPD_ValidationProfile* profile)>
    ValidatorCreate{{"ValidatorCreate"}};

/// Releases validator and profile; feedback items already handed out stay valid.
inline constexpr HostOperation<613, 1, void(QPD_Validator* validator)> ValidatorRelease{{"ValidatorRelease"}};

/// Examines all pages.
inline constexpr HostOperation<613, 2, int(QPD_Validator* validator)> ValidatorRun{{"ValidatorRun"}};

/// Examines one page. Rules about content, annotations and elements find only what shows on the examined pages.
inline constexpr HostOperation<613, 3, int(QPD_Validator* validator, QPD_Dictionary* pageDict, QPD_Page* page)>
    ValidatorCheckPage{{"ValidatorCheckPage"}};

/// Closes the collecting of findings before the enumeration; flag 0.
inline constexpr HostOperation<613, 4, void(QPD_Validator* validator, int flag)> ValidatorPrepare{{"ValidatorPrepare"}};

/// Examines structure and document, and opens the enumeration. `progress`, which may be null, counts up to the number
/// of examined pages. When it cancels, findings are missing: ask its record afterwards.
inline constexpr HostOperation<613, 5, void(QPD_Validator* validator, QPD_ProgressHandler* progress)>
    ValidatorBeginResults{{"ValidatorBeginResults"}};

/// Next finding, null after the last; owned, release with ValidatorFeedbackItemRelease (606,1).
inline constexpr HostOperation<613, 6, void(QPD_Validator* validator, QPD_ValidatorFeedbackItem** item)>
    ValidatorNextResult{{"ValidatorNextResult"}};
