#include "ui/checker/rule_fixes.h"

#include <algorithm>

#include "common/dialogs/messages.h"
#include "common/dialogs/progress_bar.h"
#include "common/document_access.h"
#include "common/sibling_tables.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/check/check.h"
#include "engine/check/document_fixes.h"
#include "engine/tagtree/structure_root.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/sibling_entries.h"
#include "platform/interface/struct_tree.h"
#include "platform/interface/validation.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/accessible_fix.h"
#include "ui/checker/alternate_text.h"
#include "ui/checker/set_alternate_text_dialog.h"

namespace accessibility_plugin {

namespace {

/// Calls a function of another plug-in. False when the plug-in or the function is missing.
template <typename Signature, typename... Arguments>
bool CallSibling(QN_HFT* table, TableEntry<Signature> entry, Arguments... arguments) {
  Signature* procedure = FindSiblingEntry(table, entry);
  return procedure && procedure(arguments...);
}

QN_HFT* LoadDocumentProcessing() { return EnsureMorvelTable() ? siblingTables.morvel : nullptr; }

bool IsStructured(QN_Document* document) {
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  const HostHolder<MarkInfoRelease> marks(MarkInfoCreate(pdf));
  if (!marks || MarkInfoIsTagged(marks)) return true;
  const auto tree = lumarch::GetExistingTagTree(pdf);
  return tree && tree->GetRoot() && tree->GetRoot()->GetChildCount() > 0;
}

bool IsUnrestricted(QN_Document* document) { return !PDFDocumentIsRestricted(DocumentGetPDFDocument(document)); }

bool MayRecogniseText(QN_Document* document) {
  return IsUnrestricted(document) && DocumentGetProtectionKind(document) == 0 &&
         DocumentHasPermission(document, kPermissionCopy) && EnsureGannixTable() &&
         FindSiblingEntry(siblingTables.gannix, kRecogniseText);
}

/// True when something has no tags that is there for more than its look.
bool HasUntaggedContent(QPD_Document* document) {
  const auto results = lumarch::CreateCheck(document, nullptr)->CheckDocument({kTaggedContentRule}, nullptr);
  return results && results->GetRuleItemCount(kTaggedContentRule) > 0;
}

/// Tags a document without tags as a whole. Existing tags are kept, since they are an author's work and have the texts
/// for pictures: only what lacks tags is tagged, or else the document is marked as tagged.
bool FixTagging(const RuleFixRequest& request) {
  QPD_Document* document = DocumentGetPDFDocument(request.document);
  const auto tree = lumarch::GetExistingTagTree(document);
  if (!tree || !tree->GetRoot() || tree->GetRoot()->GetChildCount() == 0) {
    const ProgressBar bar(document);
    return bar.GoesOn() && theApp.GetAutoTag()->AutoTagWithin(bar, ProgressBar::kFull);
  }
  if (HasUntaggedContent(document)) return CAccessibility_AccessibleFix().TagRest(request.document);
  lumarch::SetMarkedAsTagged(document, true);
  DocumentSetChanged(request.document);
  return true;
}

bool FixTabOrder(const RuleFixRequest& request) {
  if (!lumarch::ApplyFix(DocumentGetPDFDocument(request.document), kTabOrderRule, nullptr)) return false;
  DocumentSetChanged(request.document);
  ShowMessage({.text = Translate(u"IDS_STR_FIX_TABORDER")});
  return true;
}

bool FixAlternateTexts(const RuleFixRequest& request) {
  QPD_Document* document = DocumentGetPDFDocument(request.document);
  if (!lumarch::GetExistingTagTree(document)) {
    ShowMessage({.text = GetNoTagsText()});
    return false;
  }
  const auto results = theApp.GetCheck()->GetResults(request.document);
  lumarch::CAlternateText figures(document);
  int first = 0;
  for (uint32_t i = 0; const lumarch::FeedbackItem finding = results->GetRuleItem(kFigureTextRule, i); ++i) {
    figures.AddFailedFigure(ValidatorElementLocationGetElement(ValidatorFeedbackItemGetElementLocation(finding.get())));
    // A figure that is not added lies in the one before it, so the dialog begins with that.
    if (i == request.findingIndex) first = figures.GetCount() - 1;
  }
  // Without figures nothing is left to do: they have left the structure since the check.
  if (figures.GetCount() == 0) return true;
  figures.SetCurrentIndex(std::max(first, 0));
  return CKivDlgSetAlternateText(figures, std::nullopt, AppGetMainFrame()).Run();
}

/// Shows the document's protection. The answer is false, since the panel hears of a change by itself.
bool ShowProtection(const RuleFixRequest&) {
  AppShowPropertiesPage(u"Security", u"Properties");
  return false;
}

bool RecogniseText(const RuleFixRequest& request) {
  return CallSibling(siblingTables.gannix, kRecogniseText, request.parent, 0, 1);
}

bool RepairLanguage(const RuleFixRequest& request) {
  return CallSibling(LoadDocumentProcessing(), kRepairLanguage, request.document, request.parent);
}

bool RepairTitle(const RuleFixRequest& request) {
  return CallSibling(LoadDocumentProcessing(), kRepairTitle, request.document, request.parent);
}

bool MayRepairLanguage(QN_Document*) { return FindSiblingEntry(LoadDocumentProcessing(), kRepairLanguage); }

bool MayRepairTitle(QN_Document*) { return FindSiblingEntry(LoadDocumentProcessing(), kRepairTitle); }

bool RepairBookmarks(const RuleFixRequest& request) {
  return CallSibling(siblingTables.sabrin, kRepairBookmarks, request.document, request.parent);
}

bool MayRepairBookmarks(QN_Document* document) {
  return CallSibling(siblingTables.sabrin, kMayRepairBookmarks, document);
}

bool RepairFieldDescriptions(const RuleFixRequest& request) {
  return CallSibling(LoadDocumentProcessing(), kRepairFieldDescriptions, request.document, 1);
}

bool MayRepairFieldDescriptions(QN_Document* document) {
  return CallSibling(LoadDocumentProcessing(), kMayRepairFieldDescriptions, document);
}

/// Tags the fields that lack tags. Always true, since some may have been tagged even when not all were.
bool FixTaggedFields(const RuleFixRequest& request) {
  theApp.GetAutoTag()->AutoTagFormFields(request.document);
  return true;
}

bool HasFieldsToTag(QN_Document* document) { return theApp.GetAutoTag()->CanAutoTagFormFields(document); }

}  // namespace

const RuleFix kPermissionFix = {ShowProtection,
                                [](QN_Document* document) -> bool { return DocumentGetSecurityState(document); }};
const RuleFix kTextRecognitionFix = {RecogniseText, MayRecogniseText};
const RuleFix kTaggingFix = {FixTagging, IsUnrestricted};
const RuleFix kLanguageFix = {RepairLanguage, MayRepairLanguage};
const RuleFix kTitleFix = {RepairTitle, MayRepairTitle};
const RuleFix kBookmarksFix = {RepairBookmarks, MayRepairBookmarks, IsStructured};
const RuleFix kTabOrderFix = {FixTabOrder};
const RuleFix kTaggedFieldsFix = {FixTaggedFields, nullptr, HasFieldsToTag};
const RuleFix kFieldDescriptionsFix = {RepairFieldDescriptions, MayRepairFieldDescriptions};
const RuleFix kFigureTextFix = {FixAlternateTexts};

bool IsRuleFixAvailable(QN_Document* document, const CheckRule& rule) {
  if (!rule.fix || DocumentGetRestrictionState(document) == kRestrictedFromEditing) return false;
  return !rule.fix->isAvailable || rule.fix->isAvailable(document);
}

bool CanFixRule(QN_Document* document, const CheckRule& rule) {
  // Only the permission can be changed in a document that may not be edited.
  if (rule.fix != &kPermissionFix && !CGeneralUtils::CanEditDocument(document)) return false;
  return !rule.fix->isAllowed || rule.fix->isAllowed(document);
}

bool FixRule(const CheckRule& rule, const RuleFixRequest& request) { return rule.fix->run(request); }

}  // namespace accessibility_plugin
