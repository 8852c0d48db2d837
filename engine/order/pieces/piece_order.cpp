#include "engine/order/pieces/piece_order.h"

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/text_cutter.h"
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
    std::ranges::stable_sort(
        pieces, {}, [&](const ContentPiece& piece) { return std::pair(order_.at(piece.position), piece.first); });
  }

 private:
  void AddObjects(QPD_PageObjectHolder* list) {
    for (const ListedObject& listed : ListObjects(list)) {
      order_.emplace(listed.position, static_cast<int>(order_.size()));
      AddObjects(GetFormObjects(listed.object));
    }
  }

  /// The number of each object in the order of painting, by its position.
  std::map<uint64_t, int> order_;
};

/// Returns the pieces as the page is read by its looks. A text is cut where something else is read in between.
ContentPieces SortByLooks(QPD_Page* page, const ContentPieces& pieces) {
  const ReadingOrder order(page);
  std::vector<std::pair<int, ContentPiece>> placed;
  for (const ContentPiece& piece : pieces) {
    const std::vector<ReadingOrder::Part>& parts = order.GetParts(piece.GetPageObject());
    for (size_t i = 0; i < parts.size(); ++i) {
      ContentPiece part = piece;
      if (piece.IsText()) {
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

/// The tags of the pieces, and whether their order can be trusted.
class TaggedContent {
 public:
  TaggedContent(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) : order_(page) {
    for (const ContentPiece& piece : pieces) {
      const ITagTree::Nodes nodes = tree.GetNodesOfContentItem({piece.GetLocation(page)});
      if (nodes.empty()) {
        holdsNew_ = holdsNew_ || !IsBlankText(piece);
        continue;
      }
      references_.emplace(piece.position, nodes.front());
      const auto [box, isNew] = boxes_.try_emplace(nodes.front());
      if (isNew) inOrder_.push_back(nodes.front());
      if (piece.IsText() && !IsBlankText(piece)) box->second = FloatRectUnion(box->second, piece.rect);
    }
    SortNodesByPosition(inOrder_, /*descending=*/false);
  }

  /// Whether some of the content has no tags yet.
  bool HoldsNew() const { return holdsNew_; }

  /// Whether the tags read something behind what stands below it in its column, or on its right side in its line.
  bool ReadsBackwards() const {
    std::vector<FloatRect> passed;
    for (const ITagTree::Node& reference : inOrder_) {
      const FloatRect& box = boxes_.at(reference);
      if (!HasExtent(box)) continue;
      const auto isBehind = [&](const FloatRect& other) { return StandsAbove(box, other) || StandsLeftOf(box, other); };
      if (std::ranges::any_of(passed, isBehind)) return true;
      passed.push_back(box);
    }
    return false;
  }

  /// Returns the tags in the order of the pieces. Each stands where the first of its pieces does.
  ITagTree::Nodes GetTagsOf(const ContentPieces& pieces) const {
    ITagTree::Nodes inOrder;
    std::set<ITagTree::Node> known;
    for (const ContentPiece& piece : pieces)
      if (const auto reference = references_.find(piece.position);
          reference != references_.end() && known.insert(reference->second).second)
        inOrder.push_back(reference->second);
    return inOrder;
  }
  void ReadAs(const ContentPieces& pieces) { inOrder_ = GetTagsOf(pieces); }

  /// Lets the pieces with tags change places with each other, so that they follow the tags. The others stay. Pieces may
  /// have been cut since.
  ContentPieces PutInOrder(ContentPieces pieces) const {
    std::vector<size_t> places;
    std::map<ITagTree::Node, ContentPieces> tagged;
    for (size_t i = 0; i < pieces.size(); ++i) {
      const auto reference = references_.find(pieces[i].position);
      if (reference == references_.end()) continue;
      places.push_back(i);
      tagged[reference->second].push_back(pieces[i]);
    }
    auto place = places.begin();
    for (const ITagTree::Node& reference : inOrder_) {
      ContentPieces& ofReference = tagged[reference];
      // The order of painting counts here. By the looks of the page, text that lies over it would be woven in.
      if (std::ranges::none_of(ofReference, &ContentPiece::isReversed)) order_.Sort(ofReference);
      for (const ContentPiece& piece : ofReference) pieces[*place++] = piece;
    }
    return pieces;
  }

 private:
  /// Whether the box stands above the other one. The boxes of close lines may overlap.
  static bool StandsAbove(const FloatRect& box, const FloatRect& other) {
    return box.left < other.right && other.left < box.right && box.bottom > GetCentre(other).y &&
           other.top < GetCentre(box).y;
  }

  static bool StandsLeftOf(const FloatRect& box, const FloatRect& other) {
    const float height = GetCentre(box).y, otherHeight = GetCentre(other).y;
    return box.right <= other.left && box.bottom < otherHeight && otherHeight < box.top && other.bottom < height &&
           height < other.top;
  }

  const PaintingOrder order_;
  /// The tag of each object, by its position.
  std::map<uint64_t, ITagTree::Node> references_;
  ITagTree::Nodes inOrder_;
  std::map<ITagTree::Node, FloatRect> boxes_;
  bool holdsNew_ = false;
};

bool AreSame(const ContentPieces& a, const ContentPieces& b) {
  return std::ranges::equal(a, b, [](const ContentPiece& one, const ContentPiece& other) {
    return one.position == other.position && one.first == other.first && one.isReversed == other.isReversed;
  });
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

ContentPieces SortByReading(CTagTree* tree, QPD_Page* page, const ContentPieces& pieces) {
  const ContentPieces painted = SortByContent(page, pieces);
  if (!tree) return SortByLooks(page, painted);
  TaggedContent tags(*tree, page, painted);
  const bool areWrong = tags.ReadsBackwards();
  if (!areWrong && !tags.HoldsNew() && AreSame(tags.PutInOrder(painted), painted)) return painted;
  const ContentPieces looks = SortByLooks(page, painted);
  if (AreSame(looks, painted)) return painted;
  if (areWrong || tags.GetTagsOf(looks) == tags.GetTagsOf(painted)) tags.ReadAs(looks);
  return tags.PutInOrder(tags.HoldsNew() ? looks : painted);
}

}  // namespace lumarch
