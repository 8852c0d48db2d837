#include "tests/support/sibling_plugins.h"

#include "engine/check/document_fixes.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/arrays.h"
#include "platform/interface/extension_entries.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/sibling_entries.h"
#include "platform/interface/string_helpers.h"
#include "platform/text/paths.h"
#include "tests/support/files.h"
#include "tests/support/page_labels.h"

namespace test {
namespace {

constexpr int kTableSize = 32;

SiblingPlugins* siblings = nullptr;

QN_HFT* Publish(const char* name, int version) {
  QN_HFT* table = HFTManagerNewTable(kTableSize);
  HFTManagerRegisterTable(name, version, table);
  return table;
}

WideStringHolder HostString(const std::u16string& text) {
  return WideStringHolder(WideStringNewFromText(text.c_str(), -1));
}

int ApplyFix(QN_Document* document, int rule, void* argument) {
  using namespace lumarch_extension;
  void* entry = HFTManagerGetEntry(HFTManagerFindTable(kTableName, kTableVersion), kApplyFix.index);
  if (!reinterpret_cast<bool (*)(QPD_Document*, int32_t, void*)>(entry)(document->Pdf(), rule, argument)) return 0;
  document->SetChanged();
  return 1;
}

int RepairTitle(QN_Document* document, QN_Window*) {
  const WideStringHolder title = HostString(siblings->title), none = HostString({});
  QS_WideString* properties[] = {title, none, none, none};
  return !siblings->title.empty() && ApplyFix(document, kTitleRule, properties);
}

int RepairLanguage(QN_Document* document, QN_Window*) {
  return !siblings->language.empty() && ApplyFix(document, kLanguageRule, &siblings->language);
}

int RepairBookmarks(QN_Document* document, QN_Window*) {
  const HostHolder<WideStringArrayDestroy> types(WideStringArrayNew());
  WideStringArrayAdd(types, siblings->bookmarkType.c_str());
  const WideStringHolder title = HostString(u"Contents");
  lumarch::BookmarkFixRequest request{.types = types, .title = title, .progress = {}};
  return !siblings->bookmarkType.empty() && ApplyFix(document, kBookmarksRule, &request);
}

int RepairFieldDescriptions(QN_Document* document, int) {
  if (siblings->fieldDescription.empty()) return 0;
  QPD_Dictionary* form = PDFDictionaryGetDict(PDFDocumentGetRoot(document->Pdf()), "AcroForm");
  QPD_Array* fields = PDFDictionaryGetArray(form, "Fields");
  for (int i = 0; i < PDFArrayGetCount(fields); ++i)
    PDFDictionarySetUnicodeText(PDFArrayGetDict(fields, i), "TU", siblings->fieldDescription.c_str());
  document->SetChanged();
  return 1;
}

int MayModify(QN_Document* document) { return document->HasPermission(kPermissionModify); }

void LoadDocumentProcessing() {
  QN_HFT* table = Publish("VeltoMorvel extension HFT", 1);
  SetPageLabelEntries(table);
  SetEntry(table, kShowMetadata, [](QN_Window*, QPD_Stream* metadata) { siblings->shownMetadata.push_back(metadata); });
  SetEntry(table, kRepairTitle, RepairTitle);
  SetEntry(table, kRepairLanguage, RepairLanguage);
  SetEntry(table, kRepairFieldDescriptions, RepairFieldDescriptions);
  SetEntry(table, kMayRepairFieldDescriptions, MayModify);
}

void LoadTextRecognition() {
  SetEntry(Publish("Gannix extension HFT", 1), kRecogniseText, [](QN_Window*, int, int) {
    if (siblings->recognisedContent.empty()) return 0;
    host::Application::Get().ActiveDocument()->ReplaceContent(0, siblings->recognisedContent);
    return 1;
  });
}

void LoadOptimiser() {
  SetEntry(Publish("Ruskel extension HFT", 1), kAuditSpaceUsage, [](QN_Window*, const char16_t* path) {
    siblings->audits.push_back({path, *path ? Read(text::RealPath(path)) : std::string()});
  });
}

void LoadPageOrganiser() {
  SetEntry(Publish("VeltoTambrel extension HFT", 10000), kMayExtractPages,
           [](QN_Document*) -> int { return siblings->mayExtractPages; });
}

}  // namespace

SiblingPlugins::SiblingPlugins(host::Application& application) {
  siblings = this;
  application.tables.siblings = {{u"VeltoInnerPluginMorvel", LoadDocumentProcessing},
                                 {u"VeltoInnerPluginGannix", LoadTextRecognition},
                                 {u"VeltoInnerPluginRuskel", LoadOptimiser},
                                 {u"VeltoInnerPluginTambrel", LoadPageOrganiser}};
  QN_HFT* bookmarks = Publish("Sabrin extension HFT", 1);
  SetEntry(bookmarks, kRepairBookmarks, RepairBookmarks);
  SetEntry(bookmarks, kMayRepairBookmarks, MayModify);
  SetEntry(Publish("Corlisk Extension HFT", 1), kHasSensitivityLabel,
           [](QN_Document*) -> int { return siblings->hasSensitivityLabel; });
}

}  // namespace test
