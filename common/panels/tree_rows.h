// The rows of a panel's tree, made when somebody opens the row above them.
//
// A row with children that nobody has seen holds one blank placeholder, for the expander. Otherwise it is *filled*: it
// has a row for each child. A row is known by its key, and stays the same tree item for as long as that key is in the
// tree: it stays selected, open and cut when it is filled anew or moves. Only this class inserts and deletes items.
//
// Every call takes time in proportion to the rows that it makes, changes or deletes, and does nothing for a row that is
// not there.
#pragma once

#include <unordered_map>

#include "common/panels/panel_row.h"
#include "common/panels/tree_icons.h"

namespace accessibility_plugin {

class TreeRows {
 public:
  TreeRows(Kivra::TreeView& tree, IRowSource& source);

  /// The row of the key; null when there is none, or none yet.
  Kivra::TreeItem Find(RowKey key) const;
  /// The value of `PanelRow::data`; an empty one when the row is not there or holds another type.
  template <typename Data>
  Data GetData(Kivra::TreeItem item) const {
    const Kivra::any data = tree_.GetItemData(item);
    const Data* found = Kivra::any_cast<Data>(&data);
    return found ? *found : Data();
  }
  /// True when the row has children and each of them has its row.
  bool IsFilled(Kivra::TreeItem item) const { return entries_.contains(tree_.GetChildItem(item)); }
  /// The rows right below the item, or for null the rows at the top. Never a placeholder.
  TreeItems GetChildren(Kivra::TreeItem item) const;
  /// The items in the order of the tree, without those that are gone or lie in another of them.
  TreeItems GetOutermost(const TreeItems& items) const;

  /// Makes the rows right below the item, unless they are there.
  void Fill(Kivra::TreeItem item);
  /// Fills and expands the row. The tree's signals tell only of what the user opens.
  void Open(Kivra::TreeItem item);
  /// Opens the rows of all keys but the last, from the top down, and answers the row of that one; null when the way
  /// breaks off.
  Kivra::TreeItem Reveal(const std::vector<RowKey>& keys);

  /// Makes the rows below the item, or for null all rows, match what the panel gives now. Rows that were not filled
  /// stay unfilled.
  void Refill(Kivra::TreeItem item);
  /// Gives the row of that key its new text, icon, data and expander.
  void Update(const PanelRow& row);
  /// Puts the row right behind `previous`, or for null into the first place of `parent`. Makes the row when there is
  /// none. Does nothing for a parent that is not filled.
  void Place(const PanelRow& row, Kivra::TreeItem parent, Kivra::TreeItem previous);
  /// Removes the row with everything below it.
  void Remove(Kivra::TreeItem item);
  /// Forgets the rows below the item, or for null all rows. An open row gets new ones at once, a closed one when it
  /// opens.
  void Reset(Kivra::TreeItem item);

  void SetGrey(Kivra::TreeItem item, bool grey);
  /// Gives all rows the icons of the dark or the light theme.
  void SetDark(bool dark);

 private:
  struct Entry {
    RowKey key;
    int icon = 0;
    bool isGrey = false;
  };

  Kivra::TreeItem GetFirstChild(Kivra::TreeItem item) const;
  bool HasPlaceholder(Kivra::TreeItem item) const { return tree_.HasChildren(item) && !IsFilled(item); }
  void SetExpander(Kivra::TreeItem item, bool hasChildren);
  void Describe(Kivra::TreeItem item, const PanelRow& row);
  Kivra::TreeItem Put(const PanelRow& row, Kivra::TreeItem parent, Kivra::TreeItem previous);
  void MatchChildren(Kivra::TreeItem parent);
  void Delete(Kivra::TreeItem item);
  void DeleteFrom(Kivra::TreeItem first);
  void TellOfLostSelection();

  Kivra::TreeView& tree_;
  IRowSource& source_;
  TreeIcons icons_;
  std::unordered_map<Kivra::TreeItem, Entry> entries_;
  std::unordered_map<RowKey, Kivra::TreeItem, RowKey::Hash> items_;
  bool hasLostSelection_ = false;
};

}  // namespace accessibility_plugin
