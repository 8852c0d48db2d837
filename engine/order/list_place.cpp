/*
 * Decides where content belongs that is read beside list items, by comparing its box with the
 * labels and texts of the items on the page and by asking the reading order whether it looks like
 * an item, a block or the rest of one. The two functions that answer a place may already create
 * the `LI` or `TOCI` it lies in, so asking can change the tree and the answer has to be used.
 * `FindPlaceInList` serves new elements and `FindPlaceBehindItem` text that is taken out of
 * another. `PutBetweenItems` instead moves a picture and its captions that are in the tree
 * already.
 */
#include "engine/order/list_place.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/content_piece.h"
#include "engine/order/kid_place.h"
#include "engine/order/page_references.h"
#include "engine/order/text_cutter.h"
#include "engine/order/text_parter.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// An item of a list, by what it has on one page.
struct ListItem {
  Node node;
  FloatRect label, text;

  /// How far the box begins from where the item does, or its text, on the side where the script begins.
  float GetDistance(const FloatRect& box) const {
    // Text whose centre is left of that of its label means a script that runs from the right, so
    // right edges are compared.
    const bool runsFromRight = HasExtent(text) && GetCentre(text).x < GetCentre(label).x;
    const auto begin = [&](const FloatRect& one) { return runsFromRight ? one.right : one.left; };
    const float fromLabel = std::abs(begin(box) - begin(label));
    return HasExtent(text) ? std::min(fromLabel, std::abs(begin(box) - begin(text))) : fromLabel;
  }
  // Half the height of the label is the limit. With a label at 10 that is 12 high, text at 30 and
  // a box at 28, the distance is the smaller of 18 and 2, and 2 is less than 6.
  bool IsInLineWith(const FloatRect& box) const { return GetDistance(box) < (label.top - label.bottom) / 2; }
  /// The box is read right behind the item, whose list has that place on the page, and stands in another column.
  bool EndsColumnBefore(const FloatRect& box, const FloatRect& list) const {
    const FloatRect own = FloatRectUnion(label, text);
    const float halfLine = (label.top - label.bottom) / 2;
    const bool isInLine = own.bottom < GetCentre(box).y && box.top < own.top + halfLine;
    // Coordinates grow upwards, so the first test finds an item that lies wholly below the box
    // although it is read before it. The second finds a box wholly beside the list, unless its
    // height falls into that of the item, as with words at the end of the same line.
    return own.top < box.bottom || ((list.right < box.left || box.right < list.left) && !isInLine);
  }
  /// Its text is an artifact, and the box stands where that was.
  bool LacksTextIn(const FloatRect& box) const {
    const float line = GetCentre(label).y;
    return !HasExtent(text) && box.bottom < line && line < box.top;
  }
  /// In the column of the labels.
  bool IsBelowLabel(const FloatRect& box) const {
    const float column = GetCentre(label).x;
    return box.left < column && column < box.right;
  }
};

/// All of a cell is read before the next one.
Node FindOutermostItem(const Node& node) {
  // Goes on past the first item found, so nested lists give the outer one. Items around a table do
  // not count for what is in its cells.
  Node outermost;
  for (Node above = node; above && !IsOfType(above, {u"TD", u"TH"}); above = above->GetParentNode())
    if (IsOfType(above, {u"LI"})) outermost = above;
  return outermost;
}

/// Without a value for one that has nothing on the page.
std::optional<ListItem> ReadItem(const Node& node, int pageIndex) {
  if (!IsOfType(node, {u"LI"}) || !IsOfType(node->GetParentNode(), {u"L"})) return std::nullopt;
  std::vector<FloatRect> label, text;
  for (int i = 0; const Node kid = node->GetChild(i); ++i) {
    const std::vector<FloatRect> rects = kid->GetPageIndexes()[pageIndex];
    // Every kid that is no label counts as text, nested lists too.
    std::ranges::copy(rects, std::back_inserter(IsOfType(kid, {u"Lbl"}) ? label : text));
  }
  // Some word processors begin the text with it.
  if (label.empty() && !text.empty()) {
    // A square at the left end of the first rectangle stands in for the label: from 50 to 200 and
    // 12 high, it becomes 50 to 62. The whole rectangle then leaves the text.
    FloatRect first = text.front();
    first.right = std::min(first.right, first.left + first.top - first.bottom);
    label.push_back(first);
    text.erase(text.begin());
  }
  return label.empty() ? std::nullopt : std::optional(ListItem{node, Unite(label), Unite(text)});
}

/// Of a list that begins at the place.
std::optional<ListItem> FindItemBehind(const TagNodeInsertPos& place, int pageIndex) {
  // Goes down through groups and lists by their first kids, so only an item at the very beginning
  // is found.
  Node next = GetKidBehind(place.parent, place.anchor);
  while (next && (IsGrouping(next) || IsOfType(next, {u"L"}))) next = next->GetChild(0);
  return next ? ReadItem(next, pageIndex) : std::nullopt;
}

/// In a list that goes on over the page: of the items that begin there first, the one that the box is most in line
/// with.
std::optional<ListItem> FindFirstItemOn(const Node& list, int pageIndex, const FloatRect& box) {
  if (!list || !IsOfType(list, {u"L"})) return std::nullopt;
  const auto isOnPage = [&](const Node& reference) { return reference->GetPageIndex() == pageIndex; };
  const Node first = FindReference(list, isOnPage);
  std::optional<ListItem> nearest;
  for (Node above = first; above && above != list; above = above->GetParentNode()) {
    const auto item = ReadItem(above, pageIndex);
    // An item whose first reference is another one began earlier, so the box cannot stand in front
    // of it. Several nested items may begin with the same reference, and the nearest is taken.
    if (!item || FindReference(above, [](const Node&) { return true; }) != first) continue;
    if (!nearest || item->GetDistance(box) < nearest->GetDistance(box)) nearest = item;
  }
  // The item has to lie below the box.
  return nearest && GetCentre(nearest->label).y < box.bottom ? nearest : std::nullopt;
}

/// What the page shows a text as.
enum class Looks { kItem, kBlock, kRestOfBlock };

Looks GetLooks(const std::vector<PageObjectLocation>& objects) {
  const auto saysSomething = [](const PageObjectLocation& object) { return !IsBlankText(MakePiece(object, {})); };
  const auto first = std::ranges::find_if(objects, saysSomething);
  // Blank text gives no sign of its own and stays with what is before it.
  if (first == objects.end()) return Looks::kRestOfBlock;
  const ReadingOrder order(first->page);
  const ReadingOrder::Part& part = order.GetPart(*first);
  if (part.beginsItem) return Looks::kItem;
  const std::vector<PageObjectLocation> before = order.GetBefore(*first);
  // Block 0 never counts as going on, even when the object before has it too.
  const bool goesOn = part.block != 0 && !before.empty() && order.GetPart(before.front()).block == part.block;
  return goesOn ? Looks::kRestOfBlock : Looks::kBlock;
}

/// For the rest of an entry that one, for what stands between two of them another one; else behind them.
TagNodeInsertPos FindPlaceInContents(CTagTree& tree, const TagNodeInsertPos& place,
                                     const std::vector<PageObjectLocation>& objects) {
  const ReadingOrder order(objects.front().page);
  // The first object that has a reference decides, even if no entry is around it.
  const auto findEntry = [&](const std::vector<PageObjectLocation>& others) {
    for (const PageObjectLocation& other : others)
      if (const Node reference = FindReferenceTo(tree, other)) return FindAround(reference, {u"TOCI"});
    return Node();
  };
  const Node before = findEntry(order.GetBefore(objects.front()));
  // What is read before is in no entry, or in one of other contents.
  if (!before || !IsWithin(before, place.anchor)) return place;
  if (GetLooks(objects) == Looks::kRestOfBlock) return {before, FindKidBefore(tree, before, objects.front()), nullptr};
  const Node behind = findEntry(order.GetBehind(order.GetPart(objects.front()).place));
  if (!behind || !IsWithin(behind, place.anchor)) return place;
  // Between two entries: the new one goes right behind the upper one.
  return {tree.CreateNode({{before->GetParentNode(), before, nullptr}, u"", u"TOCI"}), nullptr, nullptr};
}

}  // namespace

// The order of the cases matters. First comes a list that goes on from the page before, then text
// that merely continues, then a list that begins at the place, then the end of a column, and last
// the items around the place. An earlier case that applies keeps the later ones from being asked.
TagNodeInsertPos FindPlaceInList(CTagTree& tree, const TagNodeInsertPos& place,
                                 const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                 ListNeighbour kind) {
  const int page = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(objects.front().page));
  if (place.anchor && IsOfType(place.anchor, {u"TOC"})) return FindPlaceInContents(tree, place, objects);
  const auto behind = FindItemBehind(place, page);
  const auto atTop = FindFirstItemOn(place.anchor, page, box);
  if (IsOfType(place.parent, {u"TR"}) || (!behind && !atTop && !FindTableOrList(place.parent))) return place;
  const Looks looks = GetLooks(objects);
  // Without an anchor the new item becomes the first of the list.
  const auto createItem = [&](const Node& list, const Node& anchor) {
    return TagNodeInsertPos{tree.CreateNode({{list, anchor, nullptr}, u"", u"LI"}), nullptr, place.page};
  };
  const bool isItem = looks == Looks::kItem;
  if (atTop) {
    // The box stands above the first item that begins on this page, so it belongs to the end of
    // the item before that one. If there is none, it gets an item of its own, whatever it looks
    // like.
    const Node last = atTop->node->GetPrevSibling();
    return isItem || !last ? createItem(atTop->node->GetParentNode(), last)
                           : TagNodeInsertPos{last, last->GetLastChild(), place.page};
  }
  if (looks == Looks::kRestOfBlock) return place;
  if (isItem && behind && behind->IsInLineWith(box)) return createItem(behind->node->GetParentNode(), nullptr);

  // Only the last item of the outermost list can end the column. Its innermost item is measured:
  // an item goes behind that one, anything else behind the whole outer list.
  const Node item = FindAround(place.parent, {u"LI"}), outermost = FindOutermostItem(place.parent);
  if (const auto last = outermost && !GetNextSibling(outermost) ? ReadItem(item, page) : std::nullopt;
      last && last->EndsColumnBefore(box, Unite(outermost->GetParentNode()->GetPageIndexes()[page]))) {
    if (isItem) return createItem(item->GetParentNode(), item);
    const Node list = outermost->GetParentNode();
    return {list->GetParentNode(), list, place.page};
  }

  // Pictures need not stand in the column of the labels.
  const auto isBelow = [&](const ListItem& item) { return kind == ListNeighbour::kPicture || item.IsBelowLabel(box); };
  std::optional<ListItem> before;
  for (Node above = place.parent; above && !IsOfType(above, {u"TD", u"TH"}); above = above->GetParentNode()) {
    const auto item = ReadItem(above, page);
    // The box is the missing text of this item, so it stays in it.
    if (item && item->LacksTextIn(box)) return place;
    if (!item || box.top >= GetCentre(item->label).y || !(isItem || isBelow(*item))) continue;
    // Where two are equally far, the inner one stays, because it was met first.
    if (!before || item->GetDistance(box) < before->GetDistance(box)) before = item;
  }
  if (!before) return place;
  const Node list = before->node->GetParentNode();
  const Node next = GetNextSibling(before->node);
  // More items follow. Only a heading may part the list in front of the next one; other content
  // stays where it was, since behind the list it would be read too late.
  if (next && !isItem) {
    if (kind != ListNeighbour::kHeading) return place;
    PartBefore(tree, next, list);
  }
  // An item between two others stays in the list even if it is out of line. Behind the last one it
  // has to be in line, else it goes behind the list.
  const bool staysInList = isItem && (next || before->IsInLineWith(box));
  return staysInList ? createItem(list, before->node) : TagNodeInsertPos{list->GetParentNode(), list, place.page};
}

TagNodeInsertPos FindPlaceBehindItem(CTagTree& tree, const TagNodeInsertPos& place,
                                     const std::vector<PageObjectLocation>& objects, const FloatRect& box) {
  if (!place.anchor) return place;
  const bool isBehindList = IsOfType(place.anchor, {u"L"});
  const Node last = isBehindList ? place.anchor->GetLastChild() : FindAround(place.parent, {u"LI"});
  // The item may go on behind the text.
  const ITagTree::Nodes moved = tree.GetNodesOfContentItem(objects),
                        contents = last ? CollectContentKids(last) : ITagTree::Nodes();
  const auto isMoved = [&](const Node& reference) { return std::ranges::count(moved, reference) > 0; };
  // Contents of the item that stay behind the moved text would be read after the new item, so the
  // place is kept. `back` is asked only when something was found, so never of an empty list.
  if (std::ranges::any_of(contents, isMoved) && !isMoved(contents.back())) return place;
  const int page = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(objects.front().page));
  const auto item = last ? ReadItem(last, page) : std::nullopt;
  const bool isNext = item && item->IsInLineWith(box) && item->IsBelowLabel(box) &&
                      box.top < GetCentre(item->label).y && GetLooks(objects) == Looks::kItem;
  if (!isNext) return place;
  return {tree.CreateNode({{last->GetParentNode(), last, nullptr}, u"", u"LI"}), nullptr, place.page};
}

void PutBetweenItems(CTagTree& tree, int pageIndex, const Node& picture) {
  const auto measure = [&](const Node& node) { return Unite(node->GetPageIndexes()[pageIndex]); };
  const FloatRect box = measure(picture);
  const float middle = GetCentre(box).y;
  // Steps back over pictures and captions, beginning with the picture itself, to the list they
  // follow.
  Node list = picture;
  while (list && IsOfType(list, {u"Figure", u"Caption"})) list = list->GetPrevSibling();
  if (!list || !IsOfType(list, {u"L"})) return;
  const auto isAbove = [&](const Node& reference) {
    const int page = reference->GetPageIndex();
    // What is on earlier pages counts as above, what is on later ones as below.
    return page == pageIndex ? measure(reference).bottom > middle : page < pageIndex;
  };
  const ITagTree::Nodes contents = CollectContentKids(list);
  const auto next = std::ranges::find_if_not(contents, isAbove);
  // With nothing above or nothing below, the picture does not stand between items.
  if (next == contents.begin() || next == contents.end()) return;
  // The next content reaches over the middle of the picture: with the middle at 400, a line from
  // 390 to 410 stands beside it and not below.
  const bool isBeside = (*next)->GetPageIndex() == pageIndex && measure(*next).top > middle;
  const Node item = FindAround(next[-1], {u"LI"});
  // The list may have gone on in the next column.
  if (isBeside || !item || box.right < measure(item).left) return;
  const Node text = item->GetLastChild(), body = IsOfType(text, {u"LBody"}) ? text : item;
  const Node last = body->GetLastChild();
  // A caption by itself waits until the item ends with a picture.
  if (IsOfType(picture, {u"Caption"}) && !(last && IsOfType(last, {u"Figure"}))) return;
  const auto belongs = [&](const Node& node) {
    if (!node || !IsOfType(node, {u"Caption"})) return node == picture;
    const FloatRect words = measure(node);
    // A caption belongs to the picture when the gap is less than twice its own height, so below 20
    // for words that are 10 high.
    return HasExtent(words) && GetGap(words, box) < 2 * (words.top - words.bottom);
  };
  // The neighbours are fetched before the first move, which would change them. Each goes to the
  // end, so their order stays the same.
  for (const Node& node : {Node(picture->GetPrevSibling()), picture, GetNextSibling(picture)})
    if (belongs(node)) tree.MoveNode(node, body, body->GetLastChild());
}

}  // namespace lumarch
