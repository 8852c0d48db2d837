// What the plug-in adds to the ribbon: a category of its own and two entries of the host's export button.
#include "platform/interface/ribbon.h"

#include <iterator>
#include <optional>

#include "common/document_access.h"
#include "common/translation.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/alternate_text.h"
#include "ui/export/export.h"
#include "ui/export/export_type_enable_table.h"
#include "ui/order/reading_order_area_tool_handler.h"

namespace accessibility_plugin {

namespace {

// The names here serve for lookup as well as creation. A changed name would no longer find what an
// earlier run has added.
constexpr const char* kCategory = "Ribbon_Category_Accessibility";

constexpr const char* kConvertCategory = "Ribbon_Category_Convert";
constexpr const char* kExportPanel = "Home_Panel_Export";
constexpr const char* kExportButton = "Home_Export_RichText";

constexpr int kAtEnd = -1;

// A panel is known to the commands by its index in kPanels, not by its name.
struct Panel {
  const char* name;
  const char16_t* titleKey;
  int position;
};

/// A button, what it runs and when. The procedures are called with the active document, and only when there is one.
struct Command {
  // Index into kPanels. AddCategory reads it for each command, even for export items, so it must
  // be in range; those keep the default 0.
  int panel = 0;
  const char* name;
  const char16_t* titleKey;
  const char16_t* tooltipKey;
  const char16_t* keyTip;
  void (*run)(QN_Document* document);
  bool (*isEnabled)(QN_Document* document);
  // Null for a button that is never shown pressed.
  bool (*isChecked)() = nullptr;
  char accelerator = 0;
  int position = kAtEnd;
  /// An item of the host's export button, which stands in no panel.
  std::optional<lumarch::ExportKind> exportKind = {};
};

void AutoTag(QN_Document* document) { theApp.GetAutoTag()->AutotagDoc(document, AutoTagMode::kRibbon); }
void AutoTagFormFields(QN_Document* document) { theApp.GetAutoTag()->AutoTagFormFields(document); }
void Check(QN_Document*) { theApp.GetCheck()->Check(true); }
void ShowReport(QN_Document*) { theApp.GetCheck()->ShowReport(); }
void ShowOrder(QN_Document*) { theApp.ShowReadingOrderDialog(); }
// The alternate text command works on the PDF document inside the host's document, hence the
// conversion.
void SetTexts(QN_Document* document) { RunSetAlternateText(DocumentGetPDFDocument(document), nullptr); }

bool CanTagFields(QN_Document* document) { return theApp.GetAutoTag()->CanAutoTagFormFields(document); }
bool IsCheckable(QN_Document*) { return IsActiveDocumentCheckable(); }
bool IsEditable(QN_Document*) { return IsActiveDocumentEditable(); }
bool IsExportable(QN_Document*) { return IsExportAllowed(); }

// The mode is a template argument, so each instance is a plain function that fits the pointer in
// Command and can stand in the constant table.
template <AreaMode mode>
void RunArea(QN_Document*) {
  theApp.GetAreaTool()->RunAreaCommand(mode);
}

template <AreaMode mode>
bool IsAreaEnabled(QN_Document*) {
  return theApp.GetAreaTool()->AreaCommandEnabled(mode);
}

/// Whether the button is pressed: its mode is at work.
template <AreaMode mode>
bool IsAreaChecked() {
  // Both tests count: a matching mode on a tool that is not current leaves the button unpressed.
  return theApp.GetAreaTool()->IsCurrent() && theApp.GetAreaTool()->GetMode() == mode;
}

// As a template argument the kind needs no capture, and only a lambda without captures turns into
// the plain pointer that run holds. The filled exportKind keeps the item out of the panels and
// sends it to the export button.
template <lumarch::ExportKind kind>
constexpr Command ExportItem(const char* name, const char16_t* titleKey, const char16_t* tooltipKey,
                             const char16_t* keyTip) {
  return {.name = name,
          .titleKey = titleKey,
          .tooltipKey = tooltipKey,
          .keyTip = keyTip,
          .run = [](QN_Document*) { ExportDocument(kind); },
          .isEnabled = IsExportable,
          .exportKind = kind};
}

// The first number of each command below is an index into this table. Moving a panel means
// renumbering its commands.
constexpr Panel kPanels[] = {
    {"Accessibility_Panel_AutoTag", u"IDS_STR_AUTOTAG_PANEL_TITTLE", 0},
    {"Accessibility_Panel_Check", u"IDS_STR_CHECK_PANEL_TITTLE", 1},
    {"Accessibility_Panel_Setup", u"IDS_STR_SETUP_PANEL_TITTLE", kAtEnd},
    {"Accessibility_Panel_AText", u"IDS_STR_CHECKER_ATEXT_PANEL", kAtEnd},
    {"Accessibility_Panel_Area", u"IDS_STR_AREAORDER_PANEL_TITTLE", kAtEnd},
};

/// Each button carries the index of its command in this table.
constexpr Command kCommands[] = {
    {0, "Accessibility_AutoTag_AutoDoc", u"IDS_STR_TAGDOC_RIBBON_TITTLE", u"IDS_STR_TAGDOC_RIBBON_DES", u"A1", AutoTag,
     IsEditable},
    {0, "Accessibility_AutoTag_AutoForm", u"IDS_STR_TAGFORM_RIBBON_TITTLE", u"IDS_STR_RIBBON_AUFORM_DES", u"A2",
     AutoTagFormFields, CanTagFields},
    {1, "Accessibility_Check_FullCheck", u"IDS_STR_CHECK_RIBBON_TITTLE", u"IDS_STR_RIBBON_CHECK_DES", u"B1", Check,
     IsCheckable},
    {1, "Accessibility_Check_Report", u"IDS_STR_ACCREPORT_RIBBON_TITTLE", u"IDS_STR_RIBBON_ACCREPORT_DES", u"B2",
     ShowReport, IsCheckable},
    {2, "Accessibility_Setup_ReadOrder", u"IDS_STR_READINGORDER_RIBBON_TITTLE", u"IDS_STRING_ORDERA_TIP", u"C3",
     ShowOrder, IsEditable, nullptr, 'U'},
    {3, "Accessibility_AText_AText", u"IDS_STR_ATEXT_RIBBON_TITTLE", u"IDS_STR_ATEXT_RIBBON_DES", u"D", SetTexts,
     IsEditable, nullptr, 0, 0},
    {4, "Accessibility_Area_SetArea", u"IDS_STR_SETAREA_RIBBON_TITTLE", u"IDS_STR_SETARER_TIP", u"E1",
     RunArea<AreaMode::kSetArea>, IsAreaEnabled<AreaMode::kSetArea>, IsAreaChecked<AreaMode::kSetArea>},
    {4, "Accessibility_Area_SetOrder", u"IDS_STR_SETORDER_RIBBON_TITTLE", u"IDS_STR_SETARERORDER_TIP", u"E2",
     RunArea<AreaMode::kSetOrder>, IsAreaEnabled<AreaMode::kSetOrder>, IsAreaChecked<AreaMode::kSetOrder>},
    {4, "Accessibility_Area_SetApply", u"IDS_STR_SETAPPLY_RIBBON_TITTLE", u"IDS_STR_APPLYAREAORDER_TIP", u"E3",
     RunArea<AreaMode::kApply>, IsAreaEnabled<AreaMode::kApply>},
    ExportItem<lumarch::ExportKind::kAccessibleText>("Home_Export_ToAccbleText", u"IDS_2ACCESSIBLETEXT",
                                                     u"IDS_RIBBON_TO_ACCESSIBLE_TEXT", nullptr),
    ExportItem<lumarch::ExportKind::kXml>("Home_Export_XML", u"IDS_RIBBON_TOXML", u"IDS_RIBBON_TO_XMLTIP", u"X"),
};

/// Returns the active document. There is none after the unload, when the buttons still stand in the ribbon.
QN_Document* GetDocumentOfCommands() { return theApp.IsInitialised() ? AppGetActiveDocument() : nullptr; }

// Decides both whether a button is enabled and whether a click runs. The document is tested first,
// so a command's own test never receives null.
bool IsEnabled(const Command& command) {
  QN_Document* document = GetDocumentOfCommands();
  return document && command.isEnabled(document);
}

/// Lets the host run the command and ask for its state.
void Connect(QN_RibbonElement* element, int command) {
  // The data points to a command's index, and the reference leads into the constant table, so it
  // stays valid after the call. The callers below test the data for null first.
  static constexpr auto commandOf = [](void* data) -> const Command& { return kCommands[*static_cast<int*>(data)]; };
  // The element gets its own heap copy of the index, together with the function that deletes it. A
  // pointer to the parameter would dangle once this function returned.
  RibbonElementSetClientData(element, new int(command), [](void* data) { delete static_cast<int*>(data); });
  RibbonElementSetClickProc(element, [](void* data) {
    // Asks again at the click, because the document or its state may have changed since the button
    // was last drawn.
    if (data && IsEnabled(commandOf(data))) commandOf(data).run(AppGetActiveDocument());
  });
  RibbonElementSetEnabledProc(element, [](void* data) -> int { return data && IsEnabled(commandOf(data)); });
  RibbonElementSetCheckedProc(element, [](void* data) -> int {
    // The order matters: most commands have no isChecked, and the area tool behind the others is
    // asked only when there is an active document.
    return data && commandOf(data).isChecked && GetDocumentOfCommands() && commandOf(data).isChecked();
  });
}

// A button found by name comes back as it is, and the position and option apply only to a new one.
// Returns null when the panel takes no button.
QN_RibbonElement* GetOrAddButton(QN_RibbonPanel* panel, const char* name, const std::u16string& title, int position) {
  if (QN_RibbonElement* element = RibbonPanelGetElement(panel, name)) return element;
  QN_RibbonButton* button = RibbonPanelAddButton(panel, 0, name, title.c_str(), position);
  if (!button) return nullptr;
  RibbonButtonSetOption(button, 1);
  return RibbonButtonGetElement(button);
}

void AddRibbonButton(QN_RibbonPanel* panel, int command) {
  const Command& button = kCommands[command];
  const std::u16string title = Translate(button.titleKey);
  QN_RibbonElement* element = GetOrAddButton(panel, button.name, title, button.position);
  if (!element) return;
  // Set here too, because a button that was already there did not get this title on creation.
  RibbonElementSetTitle(element, title.c_str());
  RibbonElementSetTooltip(element, Translate(button.tooltipKey).c_str());
  Connect(element, command);
  // Only the reading order command has one, the letter U. A zero sets none.
  if (button.accelerator) RibbonElementSetAccelerator(element, 0, 1, 1, button.accelerator);
  RibbonElementSetKeyTip(element, button.keyTip);
  RibbonElementSetOption(element, 1);
}

// An existing panel keeps its title and place. The result can be null, which the callers test.
QN_RibbonPanel* GetOrAddPanel(QN_RibbonCategory* category, const Panel& panel) {
  if (QN_RibbonPanel* found = RibbonCategoryGetPanel(category, panel.name)) return found;
  return RibbonCategoryAddPanel(category, panel.name, Translate(panel.titleKey).c_str(), 0, panel.position);
}

void AddCategory(QN_RibbonBar* bar) {
  QN_RibbonCategory* category = RibbonBarGetCategory(bar, kCategory);
  if (!category) category = RibbonBarAddCategory(bar, kCategory, Translate(u"IDS_STR_RIBBON_CATEGROY").c_str());
  if (!category) return;
  // Runs parallel to kPanels. A panel that could not be made leaves null here, and the loop below
  // passes over its commands while the others still get their buttons.
  QN_RibbonPanel* panels[std::size(kPanels)];
  for (size_t i = 0; i < std::size(kPanels); ++i) panels[i] = GetOrAddPanel(category, kPanels[i]);
  for (int i = 0; i < std::ssize(kCommands); ++i)
    if (QN_RibbonPanel* panel = panels[kCommands[i].panel]; panel && !kCommands[i].exportKind)
      AddRibbonButton(panel, i);
}

/// Makes the host's export button where it is missing, as in some editions.
void EnsureExportButton(QN_RibbonBar* bar) {
  QN_RibbonCategory* category = RibbonBarGetCategory(bar, kConvertCategory);
  // The category itself is not created here. Without it there is no place for the button, and
  // AddExportEntries then reports false.
  if (!category) return;
  QN_RibbonPanel* panel = GetOrAddPanel(category, {kExportPanel, u"IDS_RIBBON_PANEL_EXPORT", 3});
  // An export button that is already there is left untouched, with its title and tooltip.
  if (!panel || RibbonPanelGetElement(panel, kExportButton)) return;
  const std::u16string title = Translate(u"IDS_2RICHTXT");
  QN_RibbonElement* element = GetOrAddButton(panel, kExportButton, title, kAtEnd);
  if (!element) return;
  RibbonElementSetTitle(element, title.c_str());
  RibbonElementSetTooltip(element, Translate(u"IDS_RIBBON_TO_OTHERTIP", u"QXExport").c_str());
  RibbonElementSetOption(element, 1);
}

void AddExportEntry(QN_RibbonElement* exportButton, int command) {
  const Command& entry = kCommands[command];
  const std::u16string title = Translate(entry.titleKey);
  // Adds an item each time, with no lookup by name as the panel buttons have. A second run on the
  // same button would double the entries.
  QN_RibbonButton* item = RibbonElementAddSubItem(exportButton, 0, entry.name, title.c_str(), 0, 0, 0, 0);
  QN_RibbonElement* element = RibbonButtonGetElement(item);
  if (!element) return;
  Connect(element, command);
  RibbonElementSetTitle(element, title.c_str());
  RibbonElementSetTooltip(element, Translate(entry.tooltipKey).c_str());
  // The accessible text entry has no key tip, so null must be left out here.
  if (entry.keyTip) RibbonElementSetKeyTip(element, entry.keyTip);
  // Files the element under its export kind. The optional may be read without a test because
  // AddExportEntries passes only commands that have a kind.
  ExportTypeEnableTable::Instance().SetState(*entry.exportKind, element);
  RibbonElementSetIcons(element, u"Ribbon_convert_to_rich_text_32", u"Ribbon_convert_to_rich_text_16");
}

// Returns true once the entries are added and false while there is no export button. CreateUI
// stores the result, so after a false its next call tries again.
bool AddExportEntries(QN_RibbonBar* bar) {
  // The button is made only where the File category has no export page element.
  if (!RibbonBarFindElement(bar, "Ribbon_Category_File", "FILE_Panel_Main", "File_Main_FilePageExport")) {
    EnsureExportButton(bar);
  }
  // Looked up afresh, since the step above reports nothing and may have made the button, found it
  // or given up.
  QN_RibbonElement* exportButton = RibbonBarFindElement(bar, kConvertCategory, kExportPanel, kExportButton);
  if (!exportButton) return false;
  for (int i = 0; i < std::ssize(kCommands); ++i)
    if (kCommands[i].exportKind) AddExportEntry(exportButton, i);
  return true;
}

}  // namespace

// Can run repeatedly. The category, panels and buttons are looked up before they are added, while
// the handler and the export entries are each guarded by a member. Without a ribbon bar nothing is
// changed, so a later call starts from the same state.
void CAccessibilityApp::CreateUI() {
  QN_RibbonBar* bar = AppGetRibbonBar(0);
  if (!bar) return;
  AddCategory(bar);
  if (!saveAsTypeHandler_) saveAsTypeHandler_ = CreateSaveAsTypeHandler();
  // The ribbon does not tell whether a button has these items already.
  if (!exportEntriesAdded_) exportEntriesAdded_ = AddExportEntries(bar);
}

}  // namespace accessibility_plugin
