/*
 * Decides where a caption goes when its picture is in the structure, where a picture goes when its
 * caption is, and which of the two moves when both are. Places are judged by boxes on the page,
 * where y grows upwards, and then checked against the tree: cells, frames, neighbours that are
 * taken and what is read in between. The functions that find a place change nothing: its anchor is
 * the sibling to go behind, null for the front, and its parent is null when there is no place.
 * PutBesideCaption moves elements itself.
 */
#include "engine/order/caption_place.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/bare_figures.h"
#include "engine/order/document_place.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/order/text_parter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "engine/tagtree/tree_position.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// All that is one with the element: in a frame within a text what the frame holds, elsewhere the whole block.
Node FindOwnBlock(const Node& element) {
  const Node frame = FindFrameInText(element);
  if (!frame) return FindBlockAround(element);
  // Climbs to the direct child of the frame, so that what is put behind it stays in the frame.
  Node block = element;
  while (block->GetParentNode() != frame) block = block->GetParentNode();
  return block;
}

/// Another picture or table has it. A picture stands above its caption more often than below.
bool IsTaken(const Node& caption, bool isBelow) {
  const Node before = caption->GetPrevSibling(), behind = GetNextSibling(caption);
  const auto isOf = [](const Node& node, std::initializer_list<std::u16string_view> types) {
    return node && IsOfType(node, types);
  };
  // A figure in front always has the caption; one behind has it only if the caption is not below
  // the picture in question. So a caption that is followed by a figure is still free for a new
  // picture above it.
  return isOf(caption->GetParentNode(), {u"Table"}) || isOf(before, {u"Figure", u"Table"}) ||
         isOf(behind, {u"Table"}) || (!isBelow && isOf(behind, {u"Figure"}));
}

std::vector<std::pair<Node, FloatRect>> FindPictures(CTagTree& tree, QPD_Page* page, int pageIndex) {
  std::vector<std::pair<Node, FloatRect>> pictures = BareFigures(tree, page).GetAll();
  for (const Node& element : tree.EnumPageNodes(page))
    if (IsOfType(element, {u"Figure"})) pictures.emplace_back(element, Unite(element->GetPageIndexes()[pageIndex]));
  return pictures;
}

/// Behind all that is one with a picture that has no caption yet.
TagNodeInsertPos FindPlaceBehindPicture(CTagTree& tree, QPD_Page* page, int pageIndex,
                                        const std::function<bool(const FloatRect&)>& accepts) {
  const auto isCaption = [](const Node& node) { return node && IsOfType(node, {u"Caption"}); };
  for (const auto& [figure, picture] : FindPictures(tree, page, pageIndex)) {
    if (!accepts(picture) || FindCellAround(figure) || !IsReadWithPage(figure, pageIndex)) continue;
    const Node block = FindOwnBlock(figure);
    // A caption counts whether it follows the block or is a part of it; the search then goes on
    // with the next picture.
    const bool hasCaption = isCaption(GetNextSibling(block)) || !PartsOf(block).captions.empty();
    if (!hasCaption) return {block->GetParentNode(), block, nullptr};
  }
  return {};
}

/// Pictures side by side may stand in front of all their captions, or of one that is for all of them. Nothing where
/// anything else is heard between the two.
std::optional<ITagTree::Nodes> FindPicturesBetween(const PageReferences& page, const Node& figure,
                                                   const Node& caption) {
  ITagTree::Nodes pictures;
  const auto getNext = [](const Node& node) { return FindNext({node->GetParentNode(), node, nullptr}); };
  // Goes on behind each node, not into it. With figures A and B before the caption, the result for
  // A is B alone. An empty list means that at most silent elements lie between; no list means that
  // something else is heard first or that the caption does not follow.
  for (Node next = getNext(figure); next; next = getNext(next)) {
    if (IsWithin(caption, next)) return pictures;
    if (IsOfType(next, {u"Figure"})) {
      pictures.push_back(next);
    } else if (!page.IsSilent(next)) {
      return {};
    }
  }
  return {};
}

/// It is not for all of the pictures: one of them stands below it, or has a text of its own at the same height.
bool IsCaptionOfOne(CTagTree& tree, QPD_Page* page, int pageIndex, const Node& caption,
                    const ITagTree::Nodes& pictures) {
  const FloatRect words = Unite(caption->GetPageIndexes()[pageIndex]);
  std::vector<FloatRect> texts, others, photos;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      const PageObjectLocation object = {page, list, listed.position};
      const ContentPiece piece = MakePiece(object, matrix);
      if (IsPath(piece) || IsBlankText(piece)) continue;
      // A text without a reference counts as well; only the caption's own words are left out.
      const Node reference = FindReferenceTo(tree, object);
      const auto isAround = [&](const Node& picture) { return reference && IsWithin(reference, picture); };
      if (!piece.IsText()) {
        if (std::ranges::any_of(pictures, isAround)) photos.push_back(piece.rect);
      } else if (!isAround(caption)) {
        (AreLevel(piece.rect, words) ? texts : others).push_back(piece.rect);
      }
    }
  });
  // Photos of several heights have their captions at several heights. One for all stands below more of them.
  const auto hasOwn = [&](const FloatRect& photo) {
    return !ShareColumn(photo, words) && std::ranges::any_of(others, [&](const FloatRect& text) {
      // A text below the caption may be the next one.
      const bool isNear = std::abs(photo.bottom - text.top) < text.top - text.bottom;
      // Under a photo that ends at 200, a text from 185 to 195 has a gap of 5, less than its
      // height of 10, and counts even below the caption. With a gap of 15 it counts only if it
      // lies above the caption.
      return StandsRightAbove(photo, text) && (isNear || text.bottom > words.top);
    });
  };
  if (std::ranges::any_of(photos, hasOwn)) return true;
  for (const auto& [figure, box] : FindPictures(tree, page, pageIndex)) {
    const auto isBelow = [&, picture = box](const FloatRect& text) { return ShareColumn(text, picture); };
    const bool isLower = box.top < words.top;
    // The list has all pictures of the page, so the count keeps to those in question. A text level
    // with the caption and in a picture's column is taken for that picture's own.
    if (std::ranges::count(pictures, figure) > 0 && (isLower || std::ranges::any_of(texts, isBelow))) return true;
  }
  return false;
}

void PutBehindPicture(CTagTree& tree, const Node& caption, const Node& figure) {
  const Node box = caption->GetParentNode(), text = figure->GetParentNode();
  const bool isInText = IsTextType(text->GetRoleMappedType());
  // The text is parted behind the figure first, so that the caption, which goes behind the part
  // with the figure, is not separated from it by the words that followed.
  if (isInText) PartBefore(tree, GetNextSibling(figure), text);
  const Node last = isInText ? text : figure;
  if (tree.MoveNode(caption, last->GetParentNode(), last)) tree.DeleteWhenEmpty(box);
}

}  // namespace

bool StandsRightAbove(const FloatRect& picture, const FloatRect& text) {
  // For words 10 high the distance must stay below 20, whether the picture ends above their top or
  // reaches over it: 300 and 285 pass, 300 and 275 do not. A text without height never passes.
  return std::abs(picture.bottom - text.top) < 2 * (text.top - text.bottom) && ShareColumn(picture, text);
}

TagNodeInsertPos FindPlaceBelowPicture(CTagTree& tree, int pageIndex, const PageObjectLocation& text) {
  const FloatRect box = GetBoxOnPage(text);
  return FindPlaceBehindPicture(tree, text.page, pageIndex, [&](const FloatRect& picture) {
    return picture.left - 1 < box.left && box.right < picture.right + 1 && StandsRightAbove(picture, box);
  });
}

TagNodeInsertPos FindPlaceOfStrayCaption(CTagTree& tree, int pageIndex, const std::vector<PageObjectLocation>& caption,
                                         const FloatRect& box) {
  const PageObjectLocation& first = caption.front();
  const Node reference = FindReferenceTo(tree, first);
  if (!reference || FindCellAround(reference)) return {};
  FloatRect line;
  // Skips blanks at the beginning. Only the height of this first visible object goes into the
  // distance allowed below: 12 allows less than 24, while a whole caption 36 high would allow 72.
  for (size_t i = 0; i < caption.size() && !HasExtent(line); ++i) line = GetBoxOnPage(caption[i]);
  const float middle = GetCentre(box).x;
  const TagNodeInsertPos place = FindPlaceBehindPicture(tree, first.page, pageIndex, [&](const FloatRect& picture) {
    return picture.left < middle && middle < picture.right &&
           StandsRightAbove(picture, {box.left, line.bottom, box.right, line.top});
  });
  if (!place.parent) return {};
  const std::vector<int> own = GetIndexPath(reference), picture = GetIndexPath(place.anchor);
  // Index paths compare in tree order, so {0, 2} is before {0, 5, 1}. A caption that comes before
  // its picture in the tree goes behind it without a further check.
  if (own < picture) return place;
  const ReadingOrder order(first.page);
  const auto isBetween = [&](const PageObjectLocation& object) {
    const Node other = FindReferenceTo(tree, object);
    if (!other || !IsHeardThrough(other, GetObjectAtLocation(object)) || IsWithin(other, place.anchor)) return false;
    const std::vector<int> path = GetIndexPath(other);
    return picture < path && path < own;
  };
  // The caption is behind the picture already, and moves only if something that the page has after
  // it is heard between the two.
  return std::ranges::any_of(order.GetBehind(order.GetPart(first).place), isBetween) ? place : TagNodeInsertPos();
}

TagNodeInsertPos FindPlaceBesideCaption(CTagTree& tree, QPD_Page* page, int pageIndex, const FloatRect& picture) {
  for (const Node& text : tree.EnumPageNodes(page)) {
    // In a frame with a picture there is nothing else.
    const bool isCaption =
        IsOfType(text, {u"Caption"}) || (IsTextType(text->GetRoleMappedType()) && FindFrameInText(text));
    if (!isCaption) continue;
    const FloatRect box = Unite(text->GetPageIndexes()[pageIndex]);
    const bool isBelow = GetCentre(box).y < GetCentre(picture).y;
    if (!HasExtent(box) || GetGap(box, picture) > box.top - box.bottom || IsTaken(text, isBelow)) continue;
    // The anchor is what the picture goes behind: the element before the caption if that stands
    // below the picture, else the caption itself.
    return {text->GetParentNode(), isBelow ? text->GetPrevSibling() : text, nullptr};
  }
  return {};
}

Node PassPicturesAbove(CTagTree& tree, int pageIndex, const Node& former, const std::vector<PageObjectLocation>& text) {
  // It may begin with a blank, which has no height.
  FloatRect words;
  for (const PageObjectLocation& object : text) words = FloatRectUnion(words, GetBoxOnPage(object));
  const float top = words.top;
  const auto measure = [pageIndex](const Node& node) { return Unite(node->GetPageIndexes()[pageIndex]); };
  const ITagTree::Nodes taken = tree.GetNodesOfContentItem(text);
  FloatRect rest;
  for (const Node& reference : CollectContentKids(former))
    if (std::ranges::count(taken, reference) == 0) rest = FloatRectUnion(rest, measure(reference));
  const auto pictures = FindPictures(tree, text.front().page, pageIndex);
  const auto isCaption = [&](const FloatRect& words) {
    return words.bottom > top &&
           std::ranges::any_of(pictures, [&](const auto& picture) { return StandsRightAbove(picture.second, words); });
  };
  Node last = former;
  // Nothing is passed unless what is left of the former element, without the text, is itself a
  // caption above that text.
  for (Node next = isCaption(rest) ? GetNextSibling(former) : nullptr; next; next = GetNextSibling(next)) {
    const FloatRect box = measure(next);
    // The first element that is neither a figure nor a caption above the text ends the walk, even
    // if more of them follow.
    if (!(IsOfType(next, {u"Figure"}) ? box.bottom > top : isCaption(box))) break;
    last = next;
  }
  return last;
}

void PutBesideCaption(CTagTree& tree, QPD_Page* page, int pageIndex, const Node& figure, const FloatRect& picture,
                      const Node& caption, const FloatRect& words) {
  if (FindCellAround(figure) || FindCellAround(caption)) return;
  const PageReferences references(tree, page);
  const auto isNext = [&](const Node& node, Node next) {
    do next = GetNextSibling(next);
    while (next && next != node && references.IsSilent(next));
    return next == node;
  };
  const float middle = GetCentre(words).y;
  // A paragraph may have each of its pictures behind the words beside it.
  const auto isBehind = [&] { return IsWithin(figure, FindNext({caption->GetParentNode(), caption, nullptr})); };
  // With the middle of the words at 100, a picture from 120 to 300 goes in front and one from 20
  // to 90 behind. One from 50 to 150 goes in front, unless it is read right behind the caption
  // already.
  const bool isFirst = picture.top > middle && (picture.bottom > middle || !isBehind());
  if (isFirst ? isNext(caption, figure) : isNext(figure, caption)) return;
  const auto between = isFirst ? FindPicturesBetween(references, figure, caption) : std::nullopt;
  const bool areSeveral = between && !between->empty();
  // Slides have a box around each caption.
  const Node next = GetNextSibling(figure);
  // The check above has ruled out that the next sibling is the caption itself, so it is a box
  // around it. The caption then leaves the box and the figure stays.
  const bool isInBox = isFirst && next && IsWithin(caption, next);
  if (isInBox || (areSeveral && IsCaptionOfOne(tree, page, pageIndex, caption, *between)))
    return PutBehindPicture(tree, caption, figure);
  // One caption for all of the pictures already follows them, so neither it nor the figure moves.
  if (areSeveral) return;
  const Node former = figure->GetParentNode();
  tree.MoveNode(figure, caption->GetParentNode(), isFirst ? caption->GetPrevSibling() : caption);
  tree.DeleteWhenEmpty(former);
}

}  // namespace lumarch
