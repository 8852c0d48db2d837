#include "ui/checker/rule_fixes.h"

#include <algorithm>

#include "common/dialogs/messages.h"
#include "common/dialogs/progress_bar.h"
#include "common/document_access.h"
#include "common/sibling_tables.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/check/document_fixes.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/sibling_entries.h"
#include "platform/interface/struct_tree.h"
#include "platform/interface/validation.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/alternate_text.h"
#include "ui/checker/set_alternate_text_dialog.h"

namespace accessibility_plugin {

namespace {

/// Where tagging leaves the bar; the rest of it is for the check.
constexpr int kTaggedPosition = 80;

/// False without the table or the entry.
template <typename Signature, typename... Arguments>
bool CallSibling(QN_HFT* table, TableEntry<Signature> entry, Arguments... arguments) {
  Signature* procedure = FindSiblingEntry(table, entry);
  return procedure && procedure(arguments...);
}

QN_HFT* LoadDocumentProcessing() { return EnsureMorvelTable() ? siblingTables.morvel : nullptr; }

bool IsStructured(QPD_Document* document) {
  const HostHolder<MarkInfoRelease> marks(MarkInfoCreate(document));
  if (!marks || MarkInfoIsTagged(marks)) return true;
  const auto tree = lumarch::GetExistingTagTree(document);
  return tree && tree->GetRoot() && tree->GetRoot()->GetChildCount() > 0;
}

bool IsRestricted(QN_Document* document) { return PDFDocumentIsRestricted(DocumentGetPDFDocument(document)); }

bool MayRecogniseText(QN_Document* document) {
  return DocumentGetProtectionKind(document) == 0 && DocumentHasPermission(document, kPermissionCopy);
}

/// Tags change what nearly every rule finds, so that all are checked again.
bool FixTagging(QN_Document* document) {
  const ProgressBar bar(DocumentGetPDFDocument(document));
  if (!bar.GoesOn() || !theApp.GetAutoTag()->AutoTagWithin(bar, kTaggedPosition)) return false;
  theApp.GetCheck()->ReCheck(document, bar.Bind(kTaggedPosition, ProgressBar::kFull));
  return true;
}

bool FixTabOrder(QN_Document* document) {
  if (!lumarch::ApplyFix(DocumentGetPDFDocument(document), kTabOrderRule, nullptr)) return false;
  DocumentSetChanged(document);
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
    if (i == request.findingIndex) first = figures.GetCount();
    figures.AddFailedFigure(ValidatorElementLocationGetElement(ValidatorFeedbackItemGetElementLocation(finding.get())));
  }
  // The figures have left the structure since the check.
  if (figures.GetCount() == 0) return true;
  figures.SetCurrentIndex(std::min(first, figures.GetCount() - 1));
  return CKivDlgSetAlternateText(figures, std::nullopt, AppGetMainFrame()).Run();
}

}  // namespace

bool IsRuleFixAvailable(QN_Document* document, uint32_t ruleId) {
  if (DocumentGetRestrictionState(document) == kRestrictedFromEditing) return false;
  switch (ruleId) {
    case kBookmarksRule:
      return IsStructured(DocumentGetPDFDocument(document));
    case kTaggedFieldsRule:
      return theApp.GetAutoTag()->CanAutoTagFormFields(document);
    case kExtractionRule:
    case kImageOnlyRule:
    case kTaggedRule:
    case kLanguageRule:
    case kTitleRule:
    case kTabOrderRule:
    case kFieldDescriptionsRule:
    case kFigureTextRule:
      return true;
  }
  return false;
}

bool CanFixRule(QN_Document* document, uint32_t ruleId) {
  if (ruleId == kExtractionRule) return DocumentGetSecurityState(document);
  if (!CGeneralUtils::CanEditDocument(document)) return false;
  switch (ruleId) {
    case kImageOnlyRule:
      return !IsRestricted(document) && MayRecogniseText(document);
    case kTaggedRule:
      return !IsRestricted(document);
    case kBookmarksRule:
      return CallSibling(siblingTables.sabrin, kMayRepairBookmarks, document);
    case kFieldDescriptionsRule:
      return CallSibling(LoadDocumentProcessing(), kMayRepairFieldDescriptions, document);
  }
  return true;
}

bool FixRule(uint32_t ruleId, const RuleFixRequest& request) {
  QN_Document* document = request.document;
  switch (ruleId) {
    case kExtractionRule:
      // The panel hears of a change of the protection by itself.
      AppShowPropertiesPage(u"Security", u"Properties");
      return false;
    case kImageOnlyRule:
      return EnsureGannixTable() && CallSibling(siblingTables.gannix, kRecogniseText, request.parent, 0, 1);
    case kTaggedRule:
      return FixTagging(document);
    case kLanguageRule:
      return CallSibling(LoadDocumentProcessing(), kRepairLanguage, document, request.parent);
    case kTitleRule:
      return CallSibling(LoadDocumentProcessing(), kRepairTitle, document, request.parent);
    case kBookmarksRule:
      return CallSibling(siblingTables.sabrin, kRepairBookmarks, document, request.parent);
    case kTabOrderRule:
      return FixTabOrder(document);
    case kTaggedFieldsRule:
      // Some fields may have been tagged where not all were.
      theApp.GetAutoTag()->AutoTagFormFields(document);
      return true;
    case kFieldDescriptionsRule:
      return CallSibling(LoadDocumentProcessing(), kRepairFieldDescriptions, document, 1);
    case kFigureTextRule:
      return FixAlternateTexts(request);
  }
  return false;
}

}  // namespace accessibility_plugin
