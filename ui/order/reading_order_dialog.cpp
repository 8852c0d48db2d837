/*
 * Connects the controls of the reading order dialog to the reading order tool and ties the life of
 * the two together. The settings live in the tool: clicks write them there, and
 * UpdateDisplayControls reads them back into the controls. ShowDialog makes the tool current when
 * the dialog appears and leaves it when the dialog goes, with the position loaded and saved on the
 * way. The free functions at the end are for callers that want the dialog shown or hidden whatever
 * its present state; they destroy the old dialog and have a new one made for each showing.
 */
#include "ui/order/reading_order_dialog.h"

#include <algorithm>
#include <set>
#include <utility>

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/drawing/page_views.h"
#include "common/help_links.h"
#include "common/theme/themed_bitmap.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/view.h"
#include "platform/kivra/button.h"
#include "platform/windows/user.h"
#include "ui/order/order_menu_entries.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/properties/color_panel.h"
#include "ui/table/table_editor_tool_handler.h"

namespace accessibility_plugin {

using Kivra::Button;

namespace {

// Pairs a control with the setting it stands for through a pointer to member, so that the same
// table serves for reading the setting and for writing it. A new check box or color button needs
// only a new entry.
template <typename Value>
struct SettingControl {
  const char16_t* name;
  Value ReadingOrderSettings::*setting;
};

constexpr SettingControl<bool> kCheckBoxes[] = {
    {u"checkBox_showGroups", &ReadingOrderSettings::bShowType},
    {u"checkBox_showTableCells", &ReadingOrderSettings::bShowCells},
    {u"checkBox_displayElement", &ReadingOrderSettings::bDisplayLikeEles},
    {u"checkBox_showTF", &ReadingOrderSettings::bShowTableFigures},
};

constexpr SettingControl<uint32_t> kColorButtons[] = {
    {u"pbt_contentColor", &ReadingOrderSettings::ContentColor},
    {u"pbt_cellColor", &ReadingOrderSettings::CellsColor},
    {u"pbt_tableFigureColor", &ReadingOrderSettings::TableFigureColor},
};

constexpr char16_t kOrderButton[] = u"radioButton_pageOrder";
constexpr char16_t kStructureButton[] = u"radioButton_sType";

CReadingOrderToolHandler& GetTool() { return *theApp.GetReadingOrderTool(); }

void SetStyleBit(HWND window, int styles, DWORD bit, bool isSet) {
  // The bit is cleared first and then added if wanted, so the other styles of the window stay as
  // they are.
  const auto others = static_cast<DWORD>(GetWindowLongW(window, styles)) & ~bit;
  SetWindowLongW(window, styles, static_cast<int32_t>(isSet ? others | bit : others));
}

/// The place nearest to the wanted one where something of that length lies between `begin` and `end`.
int KeepInside(long long wanted, int length, int begin, int end) {
  // With a length of 400 between 0 and 1920, a wanted 1800 becomes 1520 and a wanted -50 becomes
  // 0. The lower bound is applied last, so something longer than the room starts at its beginning.
  // The value is narrowed to int only after it has been bounded.
  return static_cast<int>(std::max<long long>(begin, std::min<long long>(wanted, end - length)));
}

void ClearVisiblePages() {
  QPD_Document* document = GetActivePdfDocument();
  // Asks before anything is changed; a refusal leaves all pages as they are.
  if (!CGeneralUtils::CanEditPdfDocument(document) || !ConfirmClearing(document)) return;
  // A set, so that a page is cleared once even if more than one page view shows it.
  std::set<int> pages;
  for (QN_PageView* pageView : GetVisiblePageViews(DocumentGetCurrentView(FindShownDocument(document)))) {
    pages.insert(PageViewGetPageIndex(pageView));
  }
  GetTool().ClearPageStructure(pages, document);
}

void ShowHelp() {
  if (AppExtIsHelpDisabled(0)) return;
  const std::u16string link = HostText(AppExtGetLinkBase, u"csh") + u"/csh/q/product/" + GetHelpProduct() +
                              u"/language/" + HostText(LocaleGetLanguageName) +
                              u"/id/Accessibility_Setup_ReadOrder/version/" + GetHelpVersion();
  AppExtOpenLink(link.c_str(), u"Lumarch->DlgReadingOrder::OnHelp");
  OpenInBrowser(link);
}

}  // namespace

// Runs the connections before the first update, and leaves the tag buttons and the table editor
// button disabled. ShowDialog later has the tool refresh the state of the dialog.
void CDlgReadingOrder::Fill() {
  for (const TagCommand& command : kTagCommands) {
    OnClick(command.button, [this, &command] { TagSelectionAs(command.type); });
  }
  OnClick(u"pbt_bitmap", [] { GetTool().MakeCurrent(); });
  OnClick(u"pbt_tableEditor", [this] { OpenTableEditorForSelection(); });
  OnClick(u"pbt_clearPageStruct", ClearVisiblePages);
  OnClick(u"pbt_showOrderPanel", [] { theApp.GetOrderPanel()->Show(AppGetActiveDocument()); });
  OnClick(u"pbt_help", ShowHelp);
  OnClick(u"pbt_close", [this] { OnDismissed(); });
  ConnectDisplayControls();
  EnableTagButtons(false);
  EnableTableEditorButton(false);
  UpdateDisplayControls();
  UpdateToolButtonImage();
  SetFocusToCtrl(&Get<Button>(u"pbt_close"));
}

void CDlgReadingOrder::OnClick(const char16_t* button, std::function<void()> command) {
  Get<Button>(button).clicked.Connect(std::move(command));
}

void CDlgReadingOrder::ConnectDisplayControls() {
  for (const auto& box : kCheckBoxes) {
    // The handler keeps a reference to the table entry. This is allowed because the tables have
    // static storage and outlive the dialog.
    OnClick(box.name, [this, &box] {
      // This setting changes how the content is shown, so highlights are cleared before it takes
      // effect.
      if (box.setting == &ReadingOrderSettings::bDisplayLikeEles) CGeneralUtils::ClearHighlights();
      GetTool().SetSetting(box.setting, Get<Button>(box.name).GetCheck() == 1);
    });
  }
  for (const auto& button : kColorButtons) {
    OnClick(button.name, [this, &button] { PickColor(button.name, button.setting); });
  }
  // The two radio buttons share one setting with two values, so they go through ShowContentGroups
  // and not through the table of check boxes.
  OnClick(kOrderButton, [] { GetTool().ShowContentGroups(kShowOrder); });
  OnClick(kStructureButton, [] { GetTool().ShowContentGroups(kShowStructure); });
}

void CDlgReadingOrder::ShowDialog(bool show) {
  // Holds the dialog until the end of the method, since the calls below may lead to the release of
  // the other references to it.
  const auto self = Hold<CDlgReadingOrder>();
  if (show) {
    LoadDialogPosition();
    GetTool().MakeCurrent();
    Get<Button>(u"pbt_help").Enable(!AppExtIsHelpDisabled(0));
    // The tool is made current first, then it refreshes the dialog, and only then are the controls
    // read from the settings. All this happens before the window is shown.
    GetTool().RefreshDialogState();
    UpdateDisplayControls();
    UpdateToolButtonImage();
  } else {
    // Must come before the window is hidden, because SaveDialogPosition stores nothing for an
    // invisible dialog.
    SaveDialogPosition();
  }
  Show(show);
  // The tool is left last. With the dialog hidden by then, a request to hide it that comes during
  // the change of tool finds no visible dialog and returns at once.
  if (!show) GetTool().LeaveForHand();
}

void CDlgReadingOrder::EnableTagButtons(bool enable) {
  for (const TagCommand& command : kTagCommands) Get<Button>(command.button).Enable(enable);
}

void CDlgReadingOrder::EnableTableEditorButton(bool enable) { Get<Button>(u"pbt_tableEditor").Enable(enable); }

void CDlgReadingOrder::UpdateDisplayControls() {
  const ReadingOrderSettings& settings = GetTool().GetSettings();
  for (const auto& box : kCheckBoxes) Get<Button>(box.name).SetCheck(settings.*box.setting);
  Get<Button>(settings.ShowType == kShowOrder ? kOrderButton : kStructureButton).SetCheck(1);
  for (const char16_t* name : std::initializer_list<const char16_t*>{
           kOrderButton, kStructureButton, u"checkBox_showTableCells", u"checkBox_displayElement"}) {
    // These four controls refine the display of groups, so they can be used only while bShowType
    // is on. The check box for tables and figures does not depend on it and is left alone.
    Get<Button>(name).Enable(settings.bShowType);
  }
  UpdateColorButtons();
}

void CDlgReadingOrder::UpdateColorButtons() {
  constexpr uint32_t kWithoutTransparency = 0xFFFFFF;
  for (const auto& [name, color] : kColorButtons) {
    Button& button = Get<Button>(name);
    // The mask drops the top byte, since a button shows a plain color: 0x80FF0000 becomes
    // 0xFF0000. The setting itself keeps all its bits.
    button.SetBackgroundColor(Kivra::RGBColor(GetTool().GetSettings().*color & kWithoutTransparency));
    // Set and cleared on each update, so the border follows a change of the contrast mode.
    SetStyleBit(button.GetPlatformHandle(), GWL_STYLE, WS_BORDER, AppExtIsHighContrast());
  }
}

void CDlgReadingOrder::UpdateToolButtonImage() {
  Button& button = Get<Button>(u"pbt_bitmap");
  // The image is not to be mirrored.
  if (AppIsRightToLeftUI()) SetStyleBit(button.GetPlatformHandle(), GWL_EXSTYLE, WS_EX_LAYOUTRTL, false);
  button.SetText({});
  button.SetImage(LoadLargeThemedIcon(u"Dialog_accessibility_order_32"));
}

void CDlgReadingOrder::LoadDialogPosition() {
  // The position is stored as text, such as 120,80. Reading x stops at the comma and gives 120,
  // and y is read from behind it. Without a comma the search result plus one wraps to 0, so both
  // values are read from the start of the text.
  const std::string position = WideToUtf8(GetTool().GetSettings().DlgPosition);
  const long long x = std::strtoll(position.c_str(), nullptr, 10);
  const long long y = std::strtoll(position.c_str() + (position.find(',') + 1), nullptr, 10);
  RECT window;
  GetWindowRect(GetHandle(), &window);
  const int width = window.right - window.left, height = window.bottom - window.top;
  // Moves the dialog onto a screen, since the one where it was last may be gone.
  MONITORINFO monitor;
  GetMonitorInfoW(MonitorFromWindow(GetHandle(), MONITOR_DEFAULTTONEAREST), &monitor);
  const RECT& room = monitor.rcWork;
  MoveWindow(GetHandle(), KeepInside(x, width, room.left, room.right), KeepInside(y, height, room.top, room.bottom),
             width, height, true);
}

void CDlgReadingOrder::SaveDialogPosition() {
  RECT window;
  // A hidden dialog or a failed query leaves the position that was stored before.
  if (!IsVisible() || !GetWindowRect(GetHandle(), &window)) return;
  GetTool().SetSetting(&ReadingOrderSettings::DlgPosition, FormatWString(u"%d,%d", window.left, window.top));
}

void CDlgReadingOrder::TagSelectionAs(lumarch::OrderTagType type) {
  if (!CGeneralUtils::CanEditDocument(AppGetActiveDocument())) return;
  AppExtNotifyDocumentChanged(AppGetActiveDocument());
  GetTool().TagSelectionAs(type);
}

void CDlgReadingOrder::OpenTableEditorForSelection() {
  const auto element = GetTool().FindSelectionElement();
  // Leaves before the selection is touched, since front() below needs at least one selected item.
  if (!element) return;
  QN_Page* page = DocumentGetPage(AppGetActiveDocument(), GetTool().GetSelectedItems().front().page);
  CGeneralUtils::ClearHighlightsAndSearch();
  // The dialog hides when the table's tool takes over.
  theApp.GetTableEditorToolHandler()->EditTableOfElement(GetActivePdfDocument(), PageGetPDFPage(page), element,
                                                         AfterTableEditing::kReturnToReadingOrder);
}

void CDlgReadingOrder::PickColor(const char16_t* button, Color color) {
  RECT anchor;
  GetWindowRect(Get<Button>(button).GetPlatformHandle(), &anchor);
  // The parameter names the setting and not its value. The present value goes to the panel as the
  // starting color, and if the panel returns no choice the setting stays unchanged.
  const auto choice = CGeneralUtils::ShowColorPanel(GetHandle(), anchor, {GetTool().GetSettings().*color}, false);
  if (choice) GetTool().SetSetting<uint32_t>(color, choice->color);
}

// Gives null both when there is no dialog and when there is a hidden one, so callers need only one
// test.
std::shared_ptr<CDlgReadingOrder> GetVisibleReadingOrderDialog() {
  const auto dialog = theApp.GetReadingOrderDialog(false);
  return dialog && dialog->IsVisible() ? dialog : nullptr;
}

// Does nothing when the dialog is already in the wanted state. Hiding goes through ShowDialog
// first, so that the position is saved and the tool is left before the dialog is destroyed. When
// showing, a hidden dialog that still exists is destroyed too, and the new one starts afresh.
void ShowReadingOrderDialog(bool show) {
  const auto visible = GetVisibleReadingOrderDialog();
  if (show == (visible != nullptr)) return;
  if (visible) visible->ShowDialog(false);
  theApp.DestroyReadingOrderDialog();
  if (show) theApp.ShowReadingOrderDialog();
}

}  // namespace accessibility_plugin
