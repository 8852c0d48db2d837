// What the plug-in adds to the ribbon: a category of its own and two entries of the host's export button.
#include "platform/interface/ribbon.h"

#include "common/translation.h"
#include "core/application.h"
#include "core/ribbon_commands.h"
#include "platform/interface/application.h"
#include "ui/export/export.h"
#include "ui/export/export_type_enable_table.h"

namespace accessibility_plugin {

namespace {

constexpr const char* kCategory = "Ribbon_Category_Accessibility";

constexpr const char* kConvertCategory = "Ribbon_Category_Convert";
constexpr const char* kExportPanel = "Home_Panel_Export";
constexpr const char* kExportButton = "Home_Export_RichText";

constexpr int kAtEnd = -1;

struct Panel {
  const char* name;
  const char16_t* titleKey;
  int position;
};

struct Button {
  int command;
  int panel;
  const char* name;
  const char16_t* titleKey;
  const char16_t* tooltipKey;
  const char16_t* keyTip;
  char accelerator = 0;
  int position = kAtEnd;
};

struct ExportEntry {
  lumarch::ExportKind kind;
  int command;
  const char* name;
  const char16_t* titleKey;
  const char16_t* tooltipKey;
  const char16_t* keyTip;
};

constexpr Panel kPanels[] = {
    {"Accessibility_Panel_AutoTag", u"IDS_STR_AUTOTAG_PANEL_TITTLE", 0},
    {"Accessibility_Panel_Check", u"IDS_STR_CHECK_PANEL_TITTLE", 1},
    {"Accessibility_Panel_Setup", u"IDS_STR_SETUP_PANEL_TITTLE", kAtEnd},
    {"Accessibility_Panel_AText", u"IDS_STR_CHECKER_ATEXT_PANEL", kAtEnd},
    {"Accessibility_Panel_Area", u"IDS_STR_AREAORDER_PANEL_TITTLE", kAtEnd},
};

constexpr Button kButtons[] = {
    {kAutoTagDocument, 0, "Accessibility_AutoTag_AutoDoc", u"IDS_STR_TAGDOC_RIBBON_TITTLE",
     u"IDS_STR_TAGDOC_RIBBON_DES", u"A1"},
    {kAutoTagFormFields, 0, "Accessibility_AutoTag_AutoForm", u"IDS_STR_TAGFORM_RIBBON_TITTLE",
     u"IDS_STR_RIBBON_AUFORM_DES", u"A2"},
    {kFullCheck, 1, "Accessibility_Check_FullCheck", u"IDS_STR_CHECK_RIBBON_TITTLE", u"IDS_STR_RIBBON_CHECK_DES",
     u"B1"},
    {kCheckReport, 1, "Accessibility_Check_Report", u"IDS_STR_ACCREPORT_RIBBON_TITTLE", u"IDS_STR_RIBBON_ACCREPORT_DES",
     u"B2"},
    {kReadingOrder, 2, "Accessibility_Setup_ReadOrder", u"IDS_STR_READINGORDER_RIBBON_TITTLE", u"IDS_STRING_ORDERA_TIP",
     u"C3", 'U'},
    {kAlternateText, 3, "Accessibility_AText_AText", u"IDS_STR_ATEXT_RIBBON_TITTLE", u"IDS_STR_ATEXT_RIBBON_DES", u"D",
     0, 0},
    {kSetArea, 4, "Accessibility_Area_SetArea", u"IDS_STR_SETAREA_RIBBON_TITTLE", u"IDS_STR_SETARER_TIP", u"E1"},
    {kSetAreaOrder, 4, "Accessibility_Area_SetOrder", u"IDS_STR_SETORDER_RIBBON_TITTLE", u"IDS_STR_SETARERORDER_TIP",
     u"E2"},
    {kApplyAreas, 4, "Accessibility_Area_SetApply", u"IDS_STR_SETAPPLY_RIBBON_TITTLE", u"IDS_STR_APPLYAREAORDER_TIP",
     u"E3"},
};

constexpr ExportEntry kExportEntries[] = {
    {lumarch::ExportKind::kAccessibleText, kExportAccessibleText, "Home_Export_ToAccbleText", u"IDS_2ACCESSIBLETEXT",
     u"IDS_RIBBON_TO_ACCESSIBLE_TEXT", nullptr},
    {lumarch::ExportKind::kXml, kExportXml, "Home_Export_XML", u"IDS_RIBBON_TOXML", u"IDS_RIBBON_TO_XMLTIP", u"X"},
};

/// Lets the host run the command and ask for its state.
void Connect(QN_RibbonElement* element, int command) {
  static constexpr auto commandOf = [](void* data) { return *static_cast<int*>(data); };
  RibbonElementSetClientData(element, new int(command), [](void* data) { delete static_cast<int*>(data); });
  RibbonElementSetClickProc(element, [](void* data) {
    if (data) OnRibbonCommand(commandOf(data));
  });
  RibbonElementSetEnabledProc(element, [](void* data) -> int { return data && IsCommandEnabled(commandOf(data)); });
  RibbonElementSetCheckedProc(element, [](void* data) -> int { return data && IsCommandChecked(commandOf(data)); });
}

/// A button of an earlier call is used again.
QN_RibbonElement* GetOrAddButton(QN_RibbonPanel* panel, const char* name, const std::u16string& title, int position) {
  if (QN_RibbonElement* element = RibbonPanelGetElement(panel, name)) return element;
  QN_RibbonButton* button = RibbonPanelAddButton(panel, 0, name, title.c_str(), position);
  if (!button) return nullptr;
  RibbonButtonSetOption(button, 1);
  return RibbonButtonGetElement(button);
}

void AddRibbonButton(QN_RibbonPanel* panel, const Button& button) {
  const std::u16string title = Translate(button.titleKey);
  QN_RibbonElement* element = GetOrAddButton(panel, button.name, title, button.position);
  if (!element) return;
  RibbonElementSetTitle(element, title.c_str());
  RibbonElementSetTooltip(element, Translate(button.tooltipKey).c_str());
  Connect(element, button.command);
  if (button.accelerator) RibbonElementSetAccelerator(element, 0, 1, 1, button.accelerator);
  RibbonElementSetKeyTip(element, button.keyTip);
  RibbonElementSetOption(element, 1);
}

QN_RibbonPanel* GetOrAddPanel(QN_RibbonCategory* category, const Panel& panel) {
  if (QN_RibbonPanel* found = RibbonCategoryGetPanel(category, panel.name)) return found;
  return RibbonCategoryAddPanel(category, panel.name, Translate(panel.titleKey).c_str(), 0, panel.position);
}

void AddCategory(QN_RibbonBar* bar) {
  QN_RibbonCategory* category = RibbonBarGetCategory(bar, kCategory);
  if (!category) category = RibbonBarAddCategory(bar, kCategory, Translate(u"IDS_STR_RIBBON_CATEGROY").c_str());
  if (!category) return;
  QN_RibbonPanel* panels[std::size(kPanels)];
  for (size_t i = 0; i < std::size(kPanels); ++i) panels[i] = GetOrAddPanel(category, kPanels[i]);
  for (const Button& button : kButtons) {
    if (panels[button.panel]) AddRibbonButton(panels[button.panel], button);
  }
}

/// Some editions of the host have no export button in the category for conversions.
void EnsureExportButton(QN_RibbonBar* bar) {
  QN_RibbonCategory* category = RibbonBarGetCategory(bar, kConvertCategory);
  if (!category) return;
  QN_RibbonPanel* panel = GetOrAddPanel(category, {kExportPanel, u"IDS_RIBBON_PANEL_EXPORT", 3});
  if (!panel || RibbonPanelGetElement(panel, kExportButton)) return;
  const std::u16string title = Translate(u"IDS_2RICHTXT");
  QN_RibbonElement* element = GetOrAddButton(panel, kExportButton, title, kAtEnd);
  if (!element) return;
  RibbonElementSetTitle(element, title.c_str());
  RibbonElementSetTooltip(element, Translate(u"IDS_RIBBON_TO_OTHERTIP", u"QXExport").c_str());
  RibbonElementSetOption(element, 1);
}

void AddExportEntry(QN_RibbonElement* exportButton, const ExportEntry& entry) {
  const std::u16string title = Translate(entry.titleKey);
  QN_RibbonButton* item = RibbonElementAddSubItem(exportButton, 0, entry.name, title.c_str(), 0, 0, 0, 0);
  QN_RibbonElement* element = RibbonButtonGetElement(item);
  if (!element) return;
  Connect(element, entry.command);
  RibbonElementSetTitle(element, title.c_str());
  RibbonElementSetTooltip(element, Translate(entry.tooltipKey).c_str());
  if (entry.keyTip) RibbonElementSetKeyTip(element, entry.keyTip);
  ExportTypeEnableTable::Instance().SetState(entry.kind, element);
  RibbonElementSetIcons(element, u"Ribbon_convert_to_rich_text_32", u"Ribbon_convert_to_rich_text_16");
}

bool AddExportEntries(QN_RibbonBar* bar) {
  if (!RibbonBarFindElement(bar, "Ribbon_Category_File", "FILE_Panel_Main", "File_Main_FilePageExport")) {
    EnsureExportButton(bar);
  }
  QN_RibbonElement* exportButton = RibbonBarFindElement(bar, kConvertCategory, kExportPanel, kExportButton);
  if (!exportButton) return false;
  for (const ExportEntry& entry : kExportEntries) AddExportEntry(exportButton, entry);
  return true;
}

}  // namespace

void CAccessibilityApp::CreateUI() {
  QN_RibbonBar* bar = AppGetRibbonBar(0);
  if (!bar) return;
  AddCategory(bar);
  if (!saveAsTypeHandler_) saveAsTypeHandler_ = CreateSaveAsTypeHandler();
  // The ribbon does not tell whether a button has these items already.
  if (!exportEntriesAdded_) exportEntriesAdded_ = AddExportEntries(bar);
}

}  // namespace accessibility_plugin
