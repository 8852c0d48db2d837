// A tree of items with texts, images and data.
//
// An item is named by a handle that is never used again while the view lives; later items have greater handles. A
// handle of a deleted item is safe to ask about: there is no text, no neighbour, no data. Items without a parent stand
// at the top; the first of them is the root item.
//
// The current item is the one that the keyboard acts on. The selection is another matter: with multi-selection it holds
// any items, in the order in which they were selected. A view without multi-selection selects the current item.
//
// What the user does: the event procedure hears of each press, move, release and key first, then the view acts on it. A
// press selects (with Control it adds or takes away, with Shift it selects from the current item on); on one of several
// selected items it waits for the release, so that they can be dragged together. The view itself moves nothing when
// items are dropped.
#pragma once

#include <list>
#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/kivra/any.h"
#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/image.h"
#include "platform/kivra/signal.h"

namespace Kivra {

struct TreeItemHandle;
using TreeItem = TreeItemHandle*;

/// As `after`, these insert an item as the first or as the last child.
inline const TreeItem kFirstChild = reinterpret_cast<TreeItem>(intptr_t{-2});
inline const TreeItem kLastChild = reinterpret_cast<TreeItem>(intptr_t{-1});

// What HitTest finds at a point.
enum TreeHit : uint32_t {
  kHitNowhere = 0x1,
  kHitIcon = 0x2,
  kHitLabel = 0x4,
  kHitIndent = 0x8,
  kHitExpander = 0x10,
  kHitRight = 0x20,
  kHitStateIcon = 0x40,
  /// The point is on the icon, the label or the state icon.
  kHitItem = 0x46,
};

struct Font {
  std::u16string face = u"Segoe UI";
  /// The size in points.
  double size = 9;

  bool operator==(const Font&) const = default;
};

class KIVRA_API TreeView : public BaseGUIObject {
 public:
  explicit TreeView(KIVObject* parent);
  ~TreeView() override;

  /// An item was selected or deselected, by the user or by code; null when the whole selection was cleared.
  Signal<TreeItem> selectionChanged;
  Signal<TreeItem> currentChanged;
  /// An item is about to be expanded; its children can still be made.
  Signal<TreeItem> expanding;
  Signal<TreeItem> expanded;
  Signal<TreeItem> collapsed;
  // The left or right button went down and up on an item, and the view has acted on it.
  Signal<TreeItem> clicked;
  Signal<TreeItem> rightClicked;
  /// The user ended editing a label: (item, text before, text now). The item has its new text already.
  Signal<TreeItem, const std::u16string&, const std::u16string&> labelEdited;
  // Dragging: (target, dragged items in tree order, beside). `beside` is true next to the target, false onto it. First
  // the items are over a place that may take them, then they are dropped there.
  Signal<TreeItem, std::vector<TreeItem>&, bool> itemsDragged;
  Signal<TreeItem, std::vector<TreeItem>&, bool> itemsDropped;
  /// A drag is over, whether or not the items were dropped.
  Signal<> dragEnded;

  // Items. Null stands for the top as a parent.
  TreeItem InsertItem(const std::u16string& text, TreeItem parent = nullptr, TreeItem after = kLastChild,
                      any data = {});
  /// Deletes the item with everything below it, without a signal. False for an item that is not there.
  bool DeleteItem(TreeItem item);
  /// Puts the items, in their order, right behind the target or, not beside it, in front of its children. Items that
  /// the target is or lies in stay.
  void MoveItems(const std::vector<TreeItem>& items, TreeItem target, bool beside);

  TreeItem GetRootItem() const { return top_.firstChild; }
  TreeItem GetParentItem(TreeItem item) const;
  TreeItem GetChildItem(TreeItem item) const;
  TreeItem GetLastChildItem(TreeItem item) const;
  TreeItem GetNextItem(TreeItem item) const;
  TreeItem GetPreviousItem(TreeItem item) const;
  bool HasChildren(TreeItem item) const { return GetChildItem(item); }
  bool HasItem(TreeItem item) const { return Find(item); }
  int GetCount() const { return static_cast<int>(items_.size()); }

  std::u16string GetItemText(TreeItem item) const;
  void SetItemText(TreeItem item, const std::u16string& text);
  /// The data of the item; empty when it has none.
  any GetItemData(TreeItem item) const;
  void SetItemData(TreeItem item, any data);
  void SetItemBold(TreeItem item, bool bold);
  bool IsItemBold(TreeItem item) const;

  /// Adds an image and returns its index; -1 for an empty one.
  int AddImage(Image image);
  const Image& GetImage(int index) const;
  /// Gives the item an image. False when there is no such image.
  bool SetItemImage(TreeItem item, int image);
  int GetItemImage(TreeItem item) const;

  // Selection and current item
  TreeItem GetCurrentItem() const { return current_; }
  void SetCurrentItem(TreeItem item);
  void SelectItem(TreeItem item, bool select = true);
  bool IsSelected(TreeItem item) const;
  void ClearSelection();
  /// The first of the selected items; null without one.
  TreeItem GetSelectedItem() const { return selection_.empty() ? nullptr : selection_.front(); }
  std::vector<TreeItem> GetSelectedItems() const { return {selection_.begin(), selection_.end()}; }
  int GetSelectedCount() const { return static_cast<int>(selection_.size()); }

  /// Expands the item, or collapses it. An item without children can be expanded, too: the signal lets its owner make
  /// them.
  void ExpandItem(TreeItem item, bool expand = true);
  bool IsExpanded(TreeItem item) const;
  /// Expands everything that the item lies in.
  void EnsureVisible(TreeItem item);

  // Editing a label. `EditLabel` starts it unless it is disabled for the item.
  bool EditLabel(TreeItem item);
  void DisableEditLabel(TreeItem item, bool disable);
  /// Lets a click on the label of the current item start the editing.
  void EnableLabelEditing(bool enable) { isLabelEditing_ = enable; }
  TreeItem GetEditedItem() const { return edited_; }
  /// Ends the editing with this text, as the user does.
  void FinishEditLabel(const std::u16string& text);
  void CancelEditLabel() { edited_ = nullptr; }
  bool TakeInnerKey(const KeyEvent& event) override;

  // Places, in the view's own coordinates. The view never scrolls: an item may lie below the bottom of the window.
  TreeItem HitTest(Point point, uint32_t* hits = nullptr) const;
  /// The place of the item's label, or of its whole row. Empty while a parent is collapsed.
  Rect GetItemRect(TreeItem item, bool labelOnly = true) const;
  void SetItemHeight(int height);
  int GetItemHeight() const { return itemHeight_; }
  void SetFont(const Font& font, bool redraw = true);
  const Font& GetFont() const { return font_; }

  void SetMultiSelection(bool multi) { isMulti_ = multi; }
  void EnableRowsDragAndDrop(bool enable) { canDrag_ = enable; }
  /// Tells whether dragged items may go to the target. Without this function they may go anywhere but onto themselves.
  using CanMove = std::function<bool(TreeItem target, const std::vector<TreeItem>& items, bool beside)>;
  void SetDragAndDropCanMove(CanMove canMove) { canMove_ = std::move(canMove); }
  /// Drags the selected items to a target and drops them there, as the user does. True when they were dropped.
  bool Drag(TreeItem target, bool beside);

  void SetStyle(uint32_t) {}
  void SetUpdatesEnabled(bool) {}

 protected:
  bool OnEvent(Event& event) override;

 private:
  struct Item {
    TreeItem parent = nullptr;
    TreeItem firstChild = nullptr;
    TreeItem lastChild = nullptr;
    TreeItem previous = nullptr;
    TreeItem next = nullptr;
    std::u16string text;
    any data;
    int image = -1;
    bool isBold = false;
    bool isExpanded = false;
    bool isEditDisabled = false;
    bool isSelected = false;
    std::list<TreeItem>::iterator selection;
    /// The number of the item's row; -1 while it is hidden. Valid while `rowsAreValid_`.
    mutable int row = -1;
    mutable int depth = 0;
  };

  Item* Find(TreeItem item);
  const Item* Find(TreeItem item) const;
  /// The item that holds the children of `parent`. For null it is the invisible top of the tree.
  Item* Holder(TreeItem parent);
  void Link(TreeItem item, TreeItem parent, TreeItem after);
  void Unlink(TreeItem item);
  bool IsInside(TreeItem item, TreeItem outer) const;
  /// The item that follows in the tree below `scope`, parents before children.
  TreeItem NextInTree(TreeItem item, TreeItem scope) const;

  void Mark(TreeItem item, bool select);
  void SelectOnly(TreeItem item);
  void SelectRange(TreeItem from, TreeItem to);
  std::vector<TreeItem> SelectionInTreeOrder() const;

  const std::vector<TreeItem>& Rows() const;
  void OnMouse(const MouseEvent& event);
  void OnPress(const MouseEvent& event, TreeItem item, uint32_t hits);
  void OnRelease(const MouseEvent& event, TreeItem item, uint32_t hits);
  bool OnKey(const KeyEvent& event);
  void MoveTo(TreeItem item, uint32_t modifiers);

  std::unordered_map<TreeItem, Item> items_;
  uintptr_t lastHandle_ = 0;
  Item top_;
  std::list<TreeItem> selection_;
  TreeItem current_ = nullptr;
  TreeItem edited_ = nullptr;
  /// The item that the left or right button went down on, and whether it was the current one before.
  TreeItem pressed_ = nullptr;
  uint32_t pressedButton_ = 0;
  bool wasCurrent_ = false;

  mutable std::vector<TreeItem> rows_;
  mutable bool rowsAreValid_ = true;

  std::vector<Image> images_;
  CanMove canMove_;
  Font font_;
  int itemHeight_ = 20;
  bool isMulti_ = false;
  bool canDrag_ = false;
  bool isLabelEditing_ = false;
};

}  // namespace Kivra
