// The place in the structure for a page that it does not know yet, such as one that was inserted later. Plug-in and
// editor have nodes of their own, but tag such a page at the same place.
#pragma once

#include <algorithm>
#include <limits>
#include <string_view>
#include <utility>

#include "platform/interface/inline_types.h"

/// A place in `group`, between two of its kids. All three are null when no place was found.
template <typename Node>
struct NewPagePlace {
  Node group{};
  Node before{};
  Node behind{};
};

/// Finds the place between two blocks that lies behind the content of earlier pages and in front of that of later ones.
/// A text, a list or a table that runs over the page stays whole, so some content may be on the wrong side of the
/// place, but as little as possible.
template <typename Tree>
class NewPageSearch {
 public:
  using Node = typename Tree::Node;

  /// `tree` answers questions about nodes: `KidsOf`; `TypeOf`, the type after the role map, empty for content;
  /// `PageOf`, the index of the page; `IsGroup`, whether blocks are put into the node.
  NewPageSearch(const Tree& tree, int pageIndex) : tree_(tree), pageIndex_(pageIndex) {}

  NewPagePlace<Node> Find(const Node& root) {
    // The page does not go beside a "Document", which holds everything.
    bool isAroundAll = false;
    for (const Node& kid : tree_.KidsOf(root)) isAroundAll |= IsOfType(kid, "Document");
    Pass(root, isAroundAll ? kNowhere : 0);
    return place_;
  }

 private:
  static constexpr int kNowhere = -1;

  bool IsOfType(const Node& node, std::string_view type) const { return std::ranges::equal(tree_.TypeOf(node), type); }

  /// True for content and for pieces of a line. A "NonStruct" must hold nothing else, since browsers put whole pages
  /// into such elements, too.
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

  /// Goes on behind the node. Content of later pages is on the wrong side from now on, that of earlier ones no longer.
  void Count(const Node& node) {
    const auto& kids = tree_.KidsOf(node);
    for (const Node& kid : kids) Count(kid);
    const int page = kids.empty() ? tree_.PageOf(node) : -1;
    if (page >= 0) misplaced_ += page > pageIndex_ ? 1 : page < pageIndex_ ? -1 : 0;
  }

  /// Takes the place if it is better than the best so far. Of two equally good ones the outer one is better, since the
  /// page is no part of a section that ends before it.
  void Try(const NewPagePlace<Node>& place, int depth) {
    if (depth == kNowhere || std::pair(misplaced_, depth) >= fewest_) return;
    place_ = place;
    fewest_ = {misplaced_, depth};
  }

  const Tree& tree_;
  const int pageIndex_;
  /// The amount of content on the wrong side of the present place, less that at the beginning.
  int misplaced_ = 0;
  NewPagePlace<Node> place_;
  /// `misplaced_` and the depth at `place_`.
  std::pair<int, int> fewest_ = {std::numeric_limits<int>::max(), 0};
};
