#include "engine/order/places/list_place.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// An item of a list, by what it has on one page.
struct ListItem {
  Node node;
  FloatRect label, text;

  /// Returns how far the box begins from where the item or its text does, on the side where the script begins.
  float GetDistance(const FloatRect& box) const {
    const bool runsFromRight = HasExtent(text) && GetCentre(text).x < GetCentre(label).x;
    const auto begin = [&](const FloatRect& one) { return runsFromRight ? one.right : one.left; };
    const float fromLabel = std::abs(begin(box) - begin(label));
    return HasExtent(text) ? std::min(fromLabel, std::abs(begin(box) - begin(text))) : fromLabel;
  }
  bool IsInLineWith(const FloatRect& box) const { return GetDistance(box) < (label.top - label.bottom) / 2; }
  /// Whether the box stands in the column of the labels.
  bool IsBelowLabel(const FloatRect& box) const {
    const float column = GetCentre(label).x;
    return box.left < column && column < box.right;
  }
};

/// Reads the item. Without a value when it has nothing on the page.
std::optional<ListItem> ReadItem(const Node& node, int pageIndex) {
  if (!IsOfType(node, {u"LI"}) || !IsOfType(node->GetParentNode(), {u"L"})) return std::nullopt;
  std::vector<FloatRect> label, text;
  for (int i = 0; const Node kid = node->GetChild(i); ++i) {
    const std::vector<FloatRect> rects = kid->GetPageIndexes()[pageIndex];
    std::ranges::copy(rects, std::back_inserter(IsOfType(kid, {u"Lbl"}) ? label : text));
  }
  // Some word processors have no label: the text begins with it.
  if (label.empty() && !text.empty()) {
    FloatRect first = text.front();
    first.right = std::min(first.right, first.left + first.top - first.bottom);
    label.push_back(first);
    text.erase(text.begin());
  }
  return label.empty() ? std::nullopt : std::optional(ListItem{node, Unite(label), Unite(text)});
}

/// Returns the first item of a list that begins at the place.
std::optional<ListItem> FindItemBehind(const TagNodeInsertPos& place, int pageIndex) {
  Node next = place.anchor ? GetNextSibling(place.anchor) : place.parent->GetChild(0);
  while (next && (IsGrouping(next) || IsOfType(next, {u"L"}))) next = next->GetChild(0);
  return next ? ReadItem(next, pageIndex) : std::nullopt;
}

/// Returns the first item that a list has on the page when it goes on there. Where lists are nested it is the one that
/// the box is most in line with.
std::optional<ListItem> FindFirstItemOn(const Node& list, int pageIndex, const FloatRect& box) {
  if (!list || !IsOfType(list, {u"L"})) return std::nullopt;
  const auto isOnPage = [&](const Node& reference) { return reference->GetPageIndex() == pageIndex; };
  const Node first = FindReference(list, isOnPage);
  std::optional<ListItem> nearest;
  for (Node above = first; above && above != list; above = above->GetParentNode()) {
    const auto item = ReadItem(above, pageIndex);
    if (!item || FindReference(above, [](const Node&) { return true; }) != first) continue;
    if (!nearest || item->GetDistance(box) < nearest->GetDistance(box)) nearest = item;
  }
  return nearest && GetCentre(nearest->label).y < box.bottom ? nearest : std::nullopt;
}

/// Returns the body of an item that holds nothing but another list, because its own text is an artifact; else empty.
Node FindBodyWithoutText(const Node& item) {
  const Node body = item && item->GetChildCount() == 1 ? item->GetChild(0) : nullptr;
  const Node list = body && IsOfType(body, {u"LBody"}) ? body->GetChild(0) : nullptr;
  return list && IsOfType(list, {u"L"}) ? body : nullptr;
}

/// How a text looks on the page.
enum class Looks { kItem, kBlock, kRestOfBlock };

Looks GetLooks(const std::vector<PageObjectLocation>& objects) {
  const auto saysSomething = [](const PageObjectLocation& object) { return !IsBlankText(MakePiece(object, {})); };
  const auto first = std::ranges::find_if(objects, saysSomething);
  if (first == objects.end()) return Looks::kRestOfBlock;
  const ReadingOrder order(first->page);
  const ReadingOrder::Part& part = order.GetPart(*first);
  if (part.beginsItem) return Looks::kItem;
  const std::vector<PageObjectLocation> before = order.GetBefore(*first);
  const bool goesOn = part.block != 0 && !before.empty() && order.GetPart(before.front()).block == part.block;
  return goesOn ? Looks::kRestOfBlock : Looks::kBlock;
}

}  // namespace

TagNodeInsertPos FindPlaceInList(const TaggedPage& page, const TagNodeInsertPos& place,
                                 const std::vector<PageObjectLocation>& objects, const FloatRect& box) {
  const auto behind = FindItemBehind(place, page.index);
  const auto atTop = FindFirstItemOn(place.anchor, page.index, box);
  if (IsOfType(place.parent, {u"TR"}) || (!behind && !atTop && !FindTableOrList(place.parent))) return place;
  const Looks looks = GetLooks(objects);
  const auto createItem = [&](const Node& list, const Node& anchor) {
    return TagNodeInsertPos{page.tree.CreateNode({{list, anchor, nullptr}, u"", u"LI"}), nullptr, place.page};
  };
  const bool isItem = looks == Looks::kItem;
  if (atTop) {
    const Node last = atTop->node->GetPrevSibling();
    return isItem || !last ? createItem(atTop->node->GetParentNode(), last)
                           : TagNodeInsertPos{last, last->GetLastChild(), place.page};
  }
  if (looks == Looks::kRestOfBlock) return place;
  if (isItem && behind && behind->IsInLineWith(box)) return createItem(behind->node->GetParentNode(), nullptr);

  std::optional<ListItem> before;
  for (Node above = place.parent; above && !IsOfType(above, {u"TD", u"TH"}); above = above->GetParentNode()) {
    const auto item = ReadItem(above, page.index);
    if (!item || box.top >= GetCentre(item->label).y || !(isItem || item->IsBelowLabel(box))) continue;
    if (!before || item->GetDistance(box) < before->GetDistance(box)) before = item;
  }
  const Node next = before ? GetNextSibling(before->node) : nullptr;
  if (!before || (next && !isItem)) return place;
  const Node list = before->node->GetParentNode();
  if (const Node body = FindBodyWithoutText(next)) return {body, nullptr, place.page};
  const bool staysInList = isItem && (next || before->IsInLineWith(box));
  return staysInList ? createItem(list, before->node) : TagNodeInsertPos{list->GetParentNode(), list, place.page};
}

}  // namespace lumarch
