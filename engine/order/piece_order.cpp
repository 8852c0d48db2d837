/*
 * Puts chosen pieces into the order of the page content or into reading order. Sorting by content
 * drops pieces that the page no longer holds as they were chosen, and the other sort builds on
 * that result. For reading, untagged words bring in the order by looks, and tagged pieces are then
 * rearranged among their own places to follow the tag tree.
 */
#include "engine/order/piece_order.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

class PaintingOrder {
 public:
  explicit PaintingOrder(QPD_Page* page) { AddObjects(PDFPageGetObjectHolder(page)); }

  bool Contains(const ContentPiece& piece) const { return order_.contains(piece.position); }

  void Sort(ContentPieces& pieces) const {
    // Looks positions up with at(), which throws for an unknown one, so pieces must have passed
    // Contains. Pieces of one text object follow each other by their first character.
    std::ranges::stable_sort(
        pieces, {}, [&](const ContentPiece& piece) { return std::pair(order_.at(piece.position), piece.first); });
  }

 private:
  void AddObjects(QPD_PageObjectHolder* list) {
    for (const ListedObject& listed : ListObjects(list)) {
      // A form gets its number before the objects in it, so its content sorts behind it and before
      // whatever follows the form.
      order_.emplace(listed.position, static_cast<int>(order_.size()));
      AddObjects(GetFormObjects(listed.object));
    }
  }

  /// By position: as which one each object of the page is painted.
  std::map<uint64_t, int> order_;
};

/// As the page is read by its looks.
ContentPieces SortByLooks(QPD_Page* page, const ContentPieces& pieces) {
  const ReadingOrder order(page);
  std::vector<std::pair<int, ContentPiece>> placed;
  for (const ContentPiece& piece : pieces) {
    const std::vector<ReadingOrder::Part>& parts = order.GetParts(ObjectContainerGetAt(piece.list, piece.position));
    for (size_t i = 0; i < parts.size(); ++i) {
      ContentPiece part = piece;
      if (piece.IsText()) {
        // A piece is cut where the parts of its text begin: characters 2 to 9 with parts from 0
        // and from 5 become 2 to 4 and 5 to 9. A further part from 12 would be left empty and is
        // skipped.
        if (i > 0) part.first = std::max(piece.first, parts[i].first);
        if (i + 1 < parts.size()) part.last = std::min(piece.last, parts[i + 1].first - 1);
        if (part.first > part.last) continue;
      }
      part.isReversed = parts[i].isReversed;
      placed.emplace_back(parts[i].place, part);
    }
  }
  std::ranges::stable_sort(placed, {}, &std::pair<int, ContentPiece>::first);
  ContentPieces sorted;
  for (const auto& [place, piece] : placed) sorted.push_back(piece);
  return sorted;
}

}  // namespace

ContentPieces SortByContent(QPD_Page* page, const ContentPieces& pieces) {
  const PaintingOrder order(page);
  ContentPieces sorted;
  for (const ContentPiece& piece : pieces)
    if (order.Contains(piece) && piece.IsCurrent()) sorted.push_back(piece);
  order.Sort(sorted);
  return sorted;
}

ContentPieces SortByReading(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const auto findReference = [&](const ContentPiece& piece) {
    const ITagTree::Nodes nodes = tree.GetNodesOfContentItem({{page, piece.list, piece.position}});
    return nodes.empty() ? nullptr : nodes.front();
  };
  const auto isNew = [&](const ContentPiece& piece) { return !findReference(piece) && !IsBlankText(piece); };
  ContentPieces sorted = SortByContent(page, pieces);
  // Blanks without a tag do not cause this, since they have no looks to go by.
  if (std::ranges::any_of(sorted, isNew)) sorted = SortByLooks(page, sorted);

  std::vector<size_t> places;
  ITagTree::Nodes references;
  std::map<ITagTree::Node, ContentPieces> tagged;
  for (size_t i = 0; i < sorted.size(); ++i) {
    const ITagTree::Node reference = findReference(sorted[i]);
    if (!reference) continue;
    // Remembers the places that tagged pieces hold. The loop at the end fills exactly these again,
    // so untagged pieces keep theirs.
    places.push_back(i);
    ContentPieces& ofReference = tagged[reference];
    if (ofReference.empty()) references.push_back(reference);
    // As it was: whoever has tagged it has settled how its letters run.
    ofReference.push_back(sorted[i]);
  }
  SortNodesByPosition(references, /*descending=*/false);
  const PaintingOrder order(page);
  auto place = places.begin();
  for (const ITagTree::Node& reference : references) {
    ContentPieces& ofReference = tagged[reference];
    // By its looks, text that lies over it would be woven in.
    if (std::ranges::none_of(ofReference, &ContentPiece::isReversed)) order.Sort(ofReference);
    // If B1, an untagged x, A1 and B2 are sorted and A comes before B in the tree, the result is
    // A1, x, B1, B2.
    for (const ContentPiece& piece : ofReference) sorted[*place++] = piece;
  }
  return sorted;
}

}  // namespace lumarch
