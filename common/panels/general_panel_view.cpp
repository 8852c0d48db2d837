/*
 * Sets up the tree of a document panel and routes its events. The view is first created hidden by
 * `CreateInPanel` and shown later by `ShowInPanel`. Tree events pass through the procedure set in
 * `InitializeControls` to `OnTreeEvent`, which hands key presses to `OnKeyDown`.
 */
#include "common/panels/general_panel_view.h"

#include "common/panels/tab_focus.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

constexpr int kItemHeight = 24;

}  // namespace

CGeneralPanelView::CGeneralPanelView(QPD_Document* document, HWND parent)
    : CDialogBase(u"panel_accessibility.ui.qx", parent, WS_CHILD), document_(document) {}

void CGeneralPanelView::CreateInPanel(const char* command) {
  SetName(Utf8ToWide(command));
  DoModeless(false);
}

bool CGeneralPanelView::InitializeControls() {
  SetBackgroundColor(Kivra::RGBColor(255, 255, 255));
  if (const auto tree = GetTreeView()) {
    const HWND window = tree->GetPlatformHandle();
    // Clears only the border bit and writes the other style bits back as they were.
    SetWindowLongW(window, GWL_STYLE, GetWindowLongW(window, GWL_STYLE) & ~static_cast<int32_t>(WS_BORDER));
    tree->EnableRowsDragAndDrop(true);
    tree->SetMultiSelection(true);
    tree->SetItemHeight(kItemHeight);
    tree->SetEventProcedure([this](Kivra::BaseGUIObject*, Kivra::Event* event) {
      OnTreeEvent(*event);
      // False lets the tree act on the event itself afterwards.
      return false;
    });
  }
  SetPreTranslateMessage([this](MSG* message) {
    if (message->message != WM_KEYDOWN || message->wParam != VK_TAB) return Kivra::kGoOn;
    // Tab moves within the panel until the focus is at the end in its direction, which Shift
    // reverses; then the host gets the key.
    return IsFocusAtEnd(GetPlatformHandle(), GetKeyState(VK_SHIFT) < 0) ? Kivra::kLeftToHost : Kivra::kGoOn;
  });
  return true;
}

void CGeneralPanelView::OnTreeEvent(const Kivra::Event& event) {
  // The type has to be tested first, because the cast itself checks nothing.
  if (event.type == Kivra::kKeyPress) OnKeyDown(static_cast<const Kivra::KeyEvent&>(event));
}

void CGeneralPanelView::CollapseItemAtPoint(Kivra::Point point) {
  if (const auto tree = GetTreeView()) tree->ExpandItem(tree->HitTest(point), false);
}

}  // namespace accessibility_plugin
