#include "platform/host/validation/document_rules.h"

#include <algorithm>

#include "platform/host/annotations/bookmarks.h"
#include "platform/host/annotations/interactive_form.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdf/metadata.h"
#include "platform/host/validation/actions.h"
#include "platform/host/validation/form_rules.h"
#include "platform/host/validation/texts.h"
#include "platform/host/validation/written_permissions.h"
#include "platform/interface/permissions.h"

namespace host {

namespace {

/// The number of pages from which a document needs bookmarks.
constexpr int kPagesWithBookmarks = 21;

/// True when readers without the owner's password may take the text out, which is how assistive software reads. The
/// second revision has no permission of its own for that.
bool MayBeExtracted(QPD_Document* document) {
  const QPD_Dictionary* encryption = document->Trailer()->GetDictionary("Encrypt");
  if (!encryption) return true;
  const bool hasOwnPermission = encryption->GetInteger("R") > 2;
  const uint32_t either = kPermissionCopy | (hasOwnPermission ? kPermissionExtractForAccessibility : 0u);
  return (WrittenPermissions(*encryption) & either) != 0;
}

bool LeadsToContent(QPD_StructNode* node) {
  const QPD_StructElement* element = node->Element();
  return !element || std::ranges::any_of(element->Kids(), LeadsToContent);
}

/// True when the document has a structure that says something of its pages. Figures may outlast the structure of their
/// pages, and then say nothing of what stands there. Pages where nothing is to be read need no more than an element.
bool IsTagged(const QPD_Dictionary& catalog, const QPD_StructTree* tree, const PageRules& pages) {
  const QPD_Dictionary* markInfo = catalog.GetDictionary("MarkInfo");
  if (!markInfo || !markInfo->GetBoolean("Marked") || !tree || tree->Kids().empty()) return false;
  return !pages.HasUntagged() || std::ranges::any_of(tree->Kids(), LeadsToContent);
}

bool ShowsTitle(QPD_Document* document, const QPD_Dictionary& catalog) {
  const QPD_Dictionary* preferences = catalog.GetDictionary("ViewerPreferences");
  if (!preferences || !preferences->GetBoolean("DisplayDocTitle")) return false;
  const QPD_Dictionary* information = document->Info();
  return !IsBlank(document->Part<QPD_Metadata>().PacketText("Title")) ||
         (information && !IsBlank(information->GetText("Title")));
}

bool HasBookmarks(const QPD_Dictionary& catalog) {
  const QPD_Dictionary* outlines = catalog.GetDictionary("Outlines");
  return outlines && outlines->GetDictionary("First");
}

bool HasScripts(QPD_Document* document, QPD_Dictionary& catalog) {
  if (HasScript(catalog) || RunsScript(catalog.GetDictionary("OpenAction"))) return true;
  if (!NameTree(catalog.GetDictionary("Names"), "JavaScript").Entries().empty()) return true;
  for (const QPD_FormField* field : QPD_InteractiveForm::Of(document)->Fields())
    if (HasScript(*field->Dict())) return true;
  bool has = false;
  ForEachBookmark(*document, [&](const QPD_Dictionary& bookmark) { has = has || HasScript(bookmark); });
  return has;
}

/// True when the document shows images and nowhere any text. Looks at the pages that are not part of the run, too,
/// until one has text.
bool IsImageOnly(QPD_Document* document, const PageRules& pages) {
  if (pages.HasText()) return false;
  Findings unwanted{RuleProfile(false)};
  PageRules others(document, nullptr, unwanted);
  for (int i = 0; i < document->PageCount() && !others.HasText(); ++i)
    if (!pages.IsExamined(document->Page(i))) others.Examine(document->Page(i));
  return (pages.HasImages() || others.HasImages()) && !others.HasText();
}

}  // namespace

void ExamineDocument(QPD_Document* document, const QPD_StructTree* tree, const PageRules& pages, Findings& findings) {
  QPD_Dictionary* catalog = document->Catalog();
  if (!catalog) return;
  if (!MayBeExtracted(document)) findings.Fail(kExtractionRule);
  if (findings.Wants(kImageOnlyRule) && IsImageOnly(document, pages)) findings.Fail(kImageOnlyRule);
  if (!IsTagged(*catalog, tree, pages)) findings.Fail(kTaggedRule);
  findings.Ask(kReadingOrderRule);
  if (!IsLanguage(catalog->GetText("Lang"))) findings.Fail(kLanguageRule);
  if (!ShowsTitle(document, *catalog)) findings.Fail(kTitleRule);
  if (document->PageCount() >= kPagesWithBookmarks && !HasBookmarks(*catalog)) findings.Fail(kBookmarksRule);
  findings.Ask(kColorContrastRule);

  const bool hasScripts = pages.HasScripts() || HasScripts(document, *catalog);
  if (hasScripts || pages.HasMultimedia()) findings.Ask(kFlickerRule);
  if (hasScripts) {
    findings.Ask(kScriptsRule);
    findings.Ask(kTimedResponsesRule);
  }
  if (pages.HasAmbiguousLinks()) findings.Ask(kNavigationLinksRule);
  ExamineFields(document, tree, findings);
}

}  // namespace host
