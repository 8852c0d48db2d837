// The pages of a document in their order, whatever shape the tree behind them has.
//
// The list is read from the tree when it is asked for, and again after a node of the tree was changed, by whomever.
#pragma once

#include <cstdint>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/host/pdf/object.h"

namespace host {

class PageTree {
 public:
  explicit PageTree(QPD_Document* document) : document_(document) {}

  int Count();
  /// The page at the index; null out of range.
  QPD_Dictionary* Page(int index);
  /// The index of the page with that object number; -1 when it is no page.
  int Index(uint32_t number);
  /// The value of the page or of the nearest node above it that has one; null when there is none.
  QPD_Object* Entry(QPD_Dictionary* page, std::string_view key);

  // What the page inherits is written into it, so that it looks the same wherever it goes.
  /// Inserts a page; an index beyond the end appends it.
  void Insert(int index, QPD_Dictionary* page);
  void Remove(int index);

  /// Called when an object was changed that stands alone or holds others.
  void ObjectChanged(const QPD_Object* object);

 private:
  struct Place {
    QPD_Dictionary* page;
    /// The node whose "Kids" hold the page, and the index there.
    QPD_Dictionary* node;
    int position;
  };
  struct Node {
    /// The node above; null for the root.
    QPD_Dictionary* parent;
    int pages;
  };

  void Read();
  void AddPage(QPD_Dictionary* page, QPD_Dictionary* node, int position);
  QPD_Object* NodeEntry(QPD_Dictionary* node, std::string_view key) const;
  void ShieldFrom(QPD_Dictionary* node, QPD_Dictionary* page);
  /// Corrects the list when a page came into the node or left it: those from the index on move by the step. To read the
  /// whole tree again for each of many pages would take long.
  void Shift(int index, QPD_Dictionary* node, int step);
  /// Corrects "Count" of the node and of all above it.
  void WriteCounts(QPD_Dictionary* node);

  QPD_Document* document_;
  bool known_ = false;
  std::vector<Place> pages_;
  std::unordered_map<uint32_t, int> indexes_;
  std::unordered_map<const QPD_Object*, Node> nodes_;
  /// The "Kids" arrays that are objects of their own.
  std::unordered_set<const QPD_Object*> lists_;
};

}  // namespace host
