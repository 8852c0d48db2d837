// Where a page is read that the structure does not know yet, such as one that was put in later. Plug-in and editor have
// nodes of their own, but tag such a page at one place.
#pragma once

#include <algorithm>
#include <limits>
#include <string_view>
#include <utility>

#include "platform/interface/inline_types.h"

/// In the group between two of its kids. Without any of the three no place was found.
template <typename Node>
struct NewPagePlace {
  Node group{};
  Node before{};
  Node behind{};
};

/// Between two blocks, behind what is read on the pages before it and in front of what is read on those that follow.
/// Where a text, a list or a table runs over the page, that stays whole, and the fewest things are parted.
template <typename Tree>
class NewPageSearch {
 public:
  using Node = typename Tree::Node;

  /// `tree` answers what a node is: `KidsOf`, `TypeOf` after the role map, with none for content, `PageOf` as an index,
  /// and whether blocks are put into it, `IsGroup`.
  NewPageSearch(const Tree& tree, int pageIndex) : tree_(tree), pageIndex_(pageIndex) {}

  NewPagePlace<Node> Find(const Node& root) {
    // Nothing is read beside the whole document.
    bool isAroundAll = false;
    for (const Node& kid : tree_.KidsOf(root)) isAroundAll |= IsOfType(kid, "Document");
    Pass(root, isAroundAll ? kNowhere : 0);
    return place_;
  }

 private:
  static constexpr int kNowhere = -1;

  bool IsOfType(const Node& node, std::string_view type) const { return std::ranges::equal(tree_.TypeOf(node), type); }

  /// Browsers put whole pages into elements without a meaning, beside words and marks of boxes.
  bool IsPartOfText(const Node& node) const {
    const auto type = tree_.TypeOf(node);
    if (type.empty()) return true;
    return (IsInlineType(type) || IsOfType(node, "NonStruct")) &&
           std::ranges::all_of(tree_.KidsOf(node), [this](const Node& kid) { return IsPartOfText(kid); });
  }

  void Pass(const Node& group, int depth) {
    const bool mayHoldText = IsOfType(group, "NonStruct");
    Node before{};
    for (const Node& kid : tree_.KidsOf(group)) {
      const bool isInText = mayHoldText && before && IsPartOfText(before) && IsPartOfText(kid);
      if (!isInText) Try({group, before, kid}, depth);
      if (tree_.IsGroup(kid) && !IsPartOfText(kid))
        Pass(kid, depth + 1);
      else
        Count(kid);
      before = kid;
    }
    Try({group, before, {}}, depth);
  }

  /// What is read on later pages is parted when it comes first; what is read on earlier ones no longer is.
  void Count(const Node& node) {
    const auto& kids = tree_.KidsOf(node);
    for (const Node& kid : kids) Count(kid);
    const int page = kids.empty() ? tree_.PageOf(node) : -1;
    if (page >= 0) parted_ += page > pageIndex_ ? 1 : page < pageIndex_ ? -1 : 0;
  }

  /// Of equal places the outer one counts: the page is no part of a section that ends before it.
  void Try(const NewPagePlace<Node>& place, int depth) {
    if (depth == kNowhere || std::pair(parted_, depth) >= fewest_) return;
    place_ = place;
    fewest_ = {parted_, depth};
  }

  const Tree& tree_;
  const int pageIndex_;
  int parted_ = 0;
  NewPagePlace<Node> place_;
  /// What is parted at the place, and its depth.
  std::pair<int, int> fewest_ = {std::numeric_limits<int>::max(), 0};
};
