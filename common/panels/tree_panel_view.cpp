/*
 * Joins the tree, the tool bar, the theme and the cut rows of a panel, and turns input into calls
 * that derived panels answer. Selection changes pass through TellOfSelection, which holds them
 * back while updates are locked. Cutting, deleting and moving first ask a matching check, which
 * needs an editable document. Paste and drop both become a RowMove and share IsAllowed and
 * MoveIfAllowed.
 */
#include "common/panels/tree_panel_view.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

#include "common/document_access.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

namespace {

constexpr char16_t kOptionsIcon[] = u"left_panel_bookmarks_options_16";

}  // namespace

CTreePanelView::CTreePanelView(QPD_Document* document, HWND parent)
    : CGeneralPanelView(document, parent),
      tree_(Get<Kivra::TreeView>(u"treeView")),
      theme_(document, [this](bool dark) { OnAppearanceChanged(dark); }) {}

bool CTreePanelView::InitializeControls() {
  CGeneralPanelView::InitializeControls();
  ConnectTree();
  SetPreTranslateMessage([this, inherited = GetPreTranslateMessage()](MSG* message) {
    // The inherited filter goes first; only messages that it lets go on reach FilterMessage.
    const int result = inherited(message);
    return result == Kivra::kGoOn ? FilterMessage(*message) : result;
  });
  OnAppearanceChanged(IsDarkTheme());
  return true;
}

void CTreePanelView::ConnectTree() {
  tree_.selectionChanged.Connect([this](TreeItem) {
    // Tells the click that follows that this press has been reported already.
    hasPressSelected_ = true;
    TellOfSelection(isRightButtonDown_ ? SelectionCause::kMenu : SelectionCause::kUser);
  });
  tree_.clicked.Connect([this](TreeItem) {
    // A click on a row that was already selected changes no selection, so it is reported here.
    // After a press that did change it, this stays silent, and the panel hears of it once.
    if (!hasPressSelected_) TellOfSelection(SelectionCause::kUser);
  });
  tree_.SetDragAndDropCanMove([this](TreeItem target, const TreeItems& items, bool beside) {
    return IsAllowed(MakeDrop(target, items, beside));
  });
  tree_.itemsDropped.Connect(
      [this](TreeItem target, const TreeItems& items, bool beside) { MoveIfAllowed(MakeDrop(target, items, beside)); });
}

int CTreePanelView::FilterMessage(const MSG& message) {
  // A negative key state means that Shift is down.
  const bool leavesTreeBackwards = message.message == WM_KEYDOWN && message.wParam == VK_TAB &&
                                   GetKeyState(VK_SHIFT) < 0 && GetFocus() == tree_.GetPlatformHandle();
  // Without a tool bar the focus cannot go there, and the message takes its usual way.
  return leavesTreeBackwards && toolBar_.FocusLastButton() ? Kivra::kHandled : Kivra::kGoOn;
}

void CTreePanelView::OnTreeEvent(const Kivra::Event& event) {
  // Each press starts anew, so the flag tells only of selection changes since the latest press.
  if (event.type == Kivra::kMousePress) hasPressSelected_ = false;
  if (event.type == Kivra::kMousePress || event.type == Kivra::kMouseRelease)
    isRightButtonDown_ = static_cast<const Kivra::MouseEvent&>(event).buttons & Kivra::kRightButton;
  if (event.type == Kivra::kContextMenu) OpenMenu();
  CGeneralPanelView::OnTreeEvent(event);
}

void CTreePanelView::OnKeyDown(const Kivra::KeyEvent& event) {
  const bool withControl = event.modifier & Kivra::kModifierControl;
  if (event.key == Kivra::kKeyDelete) DeleteSelection();
  if (event.key == Kivra::kKeyX && withControl) CutSelection();
  if (event.key == Kivra::kKeyV && withControl) Paste(Placement::kBeside);
}

void CTreePanelView::AddOptionsButton(int width) {
  toolBar_.Add(*this, {kOptionsIcon, kOptionsIcon, u"IDS_STR_TOOLBAR_OPTION", [this] { OpenMenu(); }, nullptr, width});
}

void CTreePanelView::OpenMenu() {
  // The document may close while the menu is open.
  const auto self = Hold<CTreePanelView>();
  if (GetDocument() && tree_.GetCurrentItem()) ShowContextMenu(tree_.GetCurrentItem());
}

void CTreePanelView::OnAppearanceChanged(bool dark) {
  SetSkinMode(dark);
  rows_.SetDark(dark);
  toolBar_.Update();
}

bool CTreePanelView::CanEdit() const { return GetDocument() && CGeneralUtils::CanEditPdfDocument(GetDocument()); }

void CTreePanelView::Select(const TreeItems& items, SelectionCause cause) {
  {
    // Clearing and selecting row by row would report each step; with the signal blocked, the
    // single call at the end reports the result.
    const Kivra::SignalBlocker quiet(tree_.selectionChanged);
    tree_.ClearSelection();
    TreeItem last = nullptr;
    for (const TreeItem item : items) {
      // Rows that have left the tree are skipped, so a list made before a change can be passed.
      if (tree_.HasItem(item)) tree_.SelectItem(last = item);
    }
    // Keeps the current item among the selected ones, since the menu and pasting work from the
    // current item.
    if (last && !tree_.IsSelected(tree_.GetCurrentItem())) tree_.SetCurrentItem(last);
  }
  TellOfSelection(cause);
}

void CTreePanelView::TakeFocus() const { SetFocus(tree_.GetPlatformHandle()); }

void CTreePanelView::TellOfSelection(SelectionCause cause) {
  if (updateLocks_ > 0) {
    // Several changes under a lock become one report, with the greatest cause in the order of the
    // enumeration. The first change is compared with itself.
    untoldSelection_ = std::max(cause, untoldSelection_.value_or(cause));
  } else if (GetDocument()) {
    OnSelectionChanged(cause);
  }
}

void CTreePanelView::EnableUpdates(bool enable) {
  // Gives the number of locks around this one. Two nested locks count 0 and 1 when set, then 1 and
  // 0 when released, so only the outermost one switches the tree's updates.
  const int outerLocks = enable ? --updateLocks_ : updateLocks_++;
  if (outerLocks > 0) return;
  tree_.SetUpdatesEnabled(enable);
  // The held cause is taken out before it is told. The count is 0 again by then, so it reaches
  // OnSelectionChanged.
  if (const auto cause = std::exchange(untoldSelection_, std::nullopt)) TellOfSelection(*cause);
}

bool CTreePanelView::CanCutSelection() {
  return CanEdit() && tree_.GetSelectedCount() > 0 && CanCut(tree_.GetSelectedItems());
}

void CTreePanelView::CutSelection() {
  if (CanCutSelection()) Cut(tree_.GetSelectedItems());
}

void CTreePanelView::Cut(TreeItems rows) {
  if (CanEdit() && !rows.empty()) cut_.Set(std::move(rows));
}

bool CTreePanelView::CanPaste(Placement placement) { return IsAllowed(MakePaste(placement)); }

void CTreePanelView::Paste(Placement placement) { MoveIfAllowed(MakePaste(placement)); }

bool CTreePanelView::CanDeleteSelection() {
  return CanEdit() && tree_.GetSelectedCount() > 0 && CanDelete(tree_.GetSelectedItems());
}

void CTreePanelView::DeleteSelection() {
  if (!CanDeleteSelection()) return;
  // Selection changes during the deletion are held back until the lock ends, when the rows are
  // gone.
  const UpdateLock lock(*this);
  Delete(tree_.GetSelectedItems());
}

RowMove CTreePanelView::MakePaste(Placement placement) const {
  return {.rows = cut_.Get(), .target = tree_.GetCurrentItem(), .placement = placement, .isPaste = true};
}

RowMove CTreePanelView::MakeDrop(TreeItem target, const TreeItems& items, bool beside) const {
  const Placement placement = beside ? Placement::kBeside : Placement::kInto;
  // Only the outermost of the dragged rows are named, since rows inside them move along.
  return {.rows = rows_.GetOutermost(items), .target = target, .placement = placement, .isPaste = false};
}

bool CTreePanelView::IsAllowed(const RowMove& move) {
  if (!CanEdit() || move.rows.empty() || !move.target) return false;
  std::unordered_set<TreeItem> around;
  // Gathers the target and everything that it lies in. A row found among these would be moved into
  // itself or into its own descendant, which is refused.
  for (TreeItem item = move.target; item; item = tree_.GetParentItem(item)) around.insert(item);
  // CanMove is asked last, so derived panels get a move with rows, a target and an editable
  // document.
  return std::ranges::none_of(move.rows, [&](TreeItem row) { return around.contains(row); }) && CanMove(move);
}

void CTreePanelView::MoveIfAllowed(const RowMove& move) {
  if (!IsAllowed(move)) return;
  const UpdateLock lock(*this);
  // A successful drop clears the cut rows too, not just a paste. When Move reports false they stay
  // cut.
  if (Move(move)) cut_.Clear();
}

}  // namespace accessibility_plugin
