/*
 * Fills the tables through which callers make a profile, run a validator and read its findings. A
 * profile is made and adjusted, then used up by creating a validator, which examines pages,
 * finishes and hands out findings one at a time. Objects cross this border as plain pointers, so
 * each entry settles who owns them: validators and findings belong to the caller until released,
 * while locations stay part of their finding.
 */
#include "platform/host/validation/provide.h"

#include <cstdio>
#include <cstdlib>

#include "platform/host/validation/rules.h"
#include "platform/interface/validation.h"

namespace host {

namespace {

using Item = QPD_ValidatorFeedbackItem;

// Has one overload for each kind of location, so a kind added to the variant does not compile
// until it is given a number here.
int KindOf(const Item& item) {
  struct Kind {
    int operator()(const std::monostate&) const { return kDocumentLocation; }
    int operator()(const QPD_ValidatorPageLocation&) const { return kPageLocation; }
    int operator()(const QPD_ValidatorContentLocation&) const { return kContentLocation; }
    int operator()(const QPD_ValidatorObjectLocation&) const { return kAnnotationLocation; }
    int operator()(const QPD_ValidatorElementLocation&) const { return kElementLocation; }
    int operator()(const QPD_ValidatorOtherLocation&) const { return kWidgetLocation; }
  };
  return std::visit(Kind(), item.location);
}

// Gives null for a null item or a location of another kind, so callers may try one kind after
// another. The pointer leads into the item and ends with it.
template <typename Location>
Location* LocationOf(Item* item) {
  return item ? std::get_if<Location>(&item->location) : nullptr;
}

void ProvideProfiles(FunctionTables& tables) {
  // The caller owns the new profile until it is passed to ValidatorCreate.
  tables.Provide(ValidationProfileNew,
                 [](int allRules) -> QPD_ValidationProfile* { return new RuleProfile(allRules != 0); });
  tables.Provide(ValidationProfileSetRule, [](QPD_ValidationProfile* profile, uint32_t rule, int on) {
    if (profile->Set(rule, on)) return;
    // Said aloud, since a rule that is left out in silence would count as passed.
    std::fprintf(stderr, "The validator has no rule %u.\n", rule);
    // Ends the whole process, so callers must set only rules that the profile knows.
    std::abort();
  });
}

// Status, kind and rule need an item that is not null. Releasing a null item does nothing.
void ProvideFindings(FunctionTables& tables) {
  tables.Provide(ValidatorFeedbackItemRelease, [](Item* item) { delete item; });
  tables.Provide(ValidatorFeedbackItemGetStatus, [](Item* item) { return static_cast<int>(item->status); });
  tables.Provide(ValidatorFeedbackItemGetLocationKind, [](Item* item) { return KindOf(*item); });
  tables.Provide(ValidatorFeedbackItemGetRuleId, [](Item* item) { return item->rule; });
  tables.Provide(ValidatorFeedbackItemGetObjectLocation, LocationOf<QPD_ValidatorObjectLocation>);
  tables.Provide(ValidatorFeedbackItemGetPageLocation, LocationOf<QPD_ValidatorPageLocation>);
  tables.Provide(ValidatorFeedbackItemGetContentLocation, LocationOf<QPD_ValidatorContentLocation>);
  tables.Provide(ValidatorFeedbackItemGetElementLocation, LocationOf<QPD_ValidatorElementLocation>);
  tables.Provide(ValidatorFeedbackItemGetOtherLocation, LocationOf<QPD_ValidatorOtherLocation>);

  tables.Provide(ValidatorObjectLocationGetObject, [](QPD_ValidatorObjectLocation* place) { return place->object; });
  tables.Provide(ValidatorPageLocationGetPageIndex, [](QPD_ValidatorPageLocation* place) { return place->index; });
  tables.Provide(ValidatorContentLocationGetPage, [](QPD_ValidatorContentLocation* place) { return place->page; });
  // The box is returned and, when there is somewhere to put it, also written to `out`, which may
  // be null.
  tables.Provide(ValidatorContentLocationGetRect, [](QPD_ValidatorContentLocation* place, FloatRect* out) {
    const FloatRect box = place->box;
    if (out) *out = box;
    return box;
  });
  tables.Provide(ValidatorElementLocationGetElement,
                 [](QPD_ValidatorElementLocation* place) { return place->element; });
  tables.Provide(ValidatorOtherLocationGetObject, [](QPD_ValidatorOtherLocation* place) { return place->object; });
}

void ProvideValidators(FunctionTables& tables) {
  // The caller's record is the handler itself, since it must outlive that anyway.
  tables.Provide(ProgressHandlerNew,
                 [](_qpd_progress_callbacks_* record) { return reinterpret_cast<QPD_ProgressHandler*>(record); });
  tables.Provide(ValidatorCreate, [](QPD_Document* document, QPD_ValidationProfile* profile) -> QPD_Validator* {
    // Takes over the profile whatever comes of the call. It is deleted on return, so the caller
    // must neither use nor free it afterwards, and can't make a second validator from it.
    const std::unique_ptr<QPD_ValidationProfile> owned(profile);
    return profile ? profile->NewValidator(document).release() : nullptr;
  });
  tables.Provide(ValidatorRelease, [](QPD_Validator* validator) { delete validator; });
  tables.Provide(ValidatorRun, [](QPD_Validator* validator) {
    // The result is 1 in any case and says nothing of whether rules were broken. That is learned
    // from the findings.
    validator->ExamineAllPages();
    return 1;
  });
  tables.Provide(ValidatorCheckPage, [](QPD_Validator* validator, QPD_Dictionary* page, QPD_Page*) {
    validator->ExaminePage(page);
    // 0 means only that there was no page. The last parameter is ignored.
    return page ? 1 : 0;
  });
  // Does nothing, whatever is passed. The examining is done by ValidatorRun and
  // ValidatorCheckPage.
  tables.Provide(ValidatorPrepare, [](QPD_Validator*, int) {});
  tables.Provide(ValidatorBeginResults, [](QPD_Validator* validator, QPD_ProgressHandler* progress) {
    // Turns the handler back into the record that ProgressHandlerNew was given. Nothing was
    // allocated for it, so there is nothing to free.
    validator->Finish(reinterpret_cast<const _qpd_progress_callbacks_*>(progress));
  });
  tables.Provide(ValidatorNextResult, [](QPD_Validator* validator, Item** out) {
    // Without a place to put it, the next finding is not even fetched, and so is not lost.
    // Otherwise it passes to the caller, who frees it with ValidatorFeedbackItemRelease.
    if (out) *out = validator->Next().release();
  });
}

}  // namespace

void ProvideValidation(FunctionTables& tables) {
  ProvideProfiles(tables);
  ProvideFindings(tables);
  ProvideValidators(tables);
}

}  // namespace host
