/*
 * Derives a reading order from layout recognition and applies it to content pieces. The
 * constructor numbers the recognised runs of entries with rising places, and `AddObjects` then
 * gives a place to each object that was not recognised; `Sort` and `GetBefore` work from these
 * stored results. `SortByReading` adds the tags to this: it has the page recognised only when
 * needed, then rearranges the tagged pieces among themselves by their position in the structure.
 */
#include "engine/order/reading_order.h"

#include <algorithm>
#include <limits>
#include <map>

#include "engine/content/object_container.h"
#include "engine/content/recognized_elements.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// All content below a recognised element, in reading order.
void CollectContent(QPD_LR_StructureElementRef* element, std::vector<RecognizedContent>& contents) {
  // Inner elements are entered where they stand, which keeps the order; kids that give no content
  // are passed over.
  ForEachRecognizedKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
    if (!LRStructureElementIsEmpty(inner)) return CollectContent(inner, contents);
    if (const auto content = ReadContent(kid)) contents.push_back(*content);
  });
}

// Empty when recognition fails. Then every object ends up with place 0, and the stable sorts leave
// the order of painting.
std::vector<RecognizedContent> RecognizeContent(QPD_Page* page) {
  std::vector<RecognizedContent> contents;
  const HostHolder<LRRelease> context(LRCreate(page));
  if (!context || !Recognize(context)) return contents;
  const RecognizedElement root(LRStructureElementRefCreate());
  LRGetRootElement(context, root);
  if (LRStructureElementIsEmpty(root)) return contents;
  CollectContent(root, contents);
  LRReleaseStructure(root);
  return contents;
}

}  // namespace

ReadingOrder::ReadingOrder(QPD_Page* page) : page_(page) {
  int place = 0;
  const RecognizedContent* last = nullptr;
  const std::vector<RecognizedContent> contents = RecognizeContent(page);
  for (const RecognizedContent& content : contents) {
    // Entries 0 to 4 followed directly by 5 to 9 of the same text share a place. If something else
    // is read in between, the second run starts a new part at 5. Reversed runs always stay apart.
    const bool goesOn = last && content.object && content.object == last->object &&
                        content.first == last->first + last->count && !content.isReversed && !last->isReversed;
    last = &content;
    if (goesOn) continue;
    ++place;
    if (!content.object) {
      annotations_.emplace(content.annotation, place);
      continue;
    }
    parts_[content.object].push_back({place, content.first, content.isReversed});
  }
  // `Sort` takes the end of a part from the start of the next, and `FindPlace` takes the part with
  // the lowest entry, so both need this order.
  for (auto& [object, parts] : parts_) std::ranges::sort(parts, {}, &Part::first);
  AddObjects(PDFPageGetObjectHolder(page));
  // Stable, so that objects with the same place stay in the order of painting.
  std::ranges::stable_sort(objects_, {},
                           [&](const PageObjectLocation& object) { return FindPlace(GetObjectAtLocation(object)); });
}

// Lists a form in front of the objects inside it. An unrecognised form takes the place of its
// first inner object, any other unrecognised object that of the one listed before it. Afterwards
// each listed object has parts, which `Sort` relies on.
void ReadingOrder::AddObjects(QPD_PageObjectHolder* list) {
  for (const ListedObject& listed : ListObjects(list)) {
    // The index that the first object inside will have, once this one is added.
    const size_t inside = objects_.size() + 1;
    const int before = objects_.empty() ? 0 : FindPlace(GetObjectAtLocation(objects_.back()));
    objects_.push_back({page_, list, listed.position});
    AddObjects(GetFormObjects(listed.object));
    if (parts_.contains(listed.object)) continue;
    const int place = inside < objects_.size() ? FindPlace(GetObjectAtLocation(objects_[inside])) : before;
    parts_[listed.object] = {{place, 0, false}};
  }
}

int ReadingOrder::FindPlace(QPD_PageObject* object) const {
  const auto parts = parts_.find(object);
  return parts == parts_.end() ? 0 : parts->second.front().place;
}

ContentPieces ReadingOrder::Sort(const ContentPieces& pieces) const {
  std::vector<std::pair<int, ContentPiece>> placed;
  for (const ContentPiece& piece : pieces) {
    if (piece.annotation) {
      const auto place = annotations_.find(piece.annotation);
      // An annotation that was not recognised goes to the end.
      placed.emplace_back(place == annotations_.end() ? std::numeric_limits<int>::max() : place->second, piece);
      continue;
    }
    const std::vector<Part>& parts = parts_.at(ObjectContainerGetAt(piece.list, piece.position));
    // With parts that start at 0 and 5, a piece with the entries 3 to 8 becomes 3 to 4 and 5 to 8.
    // A piece with 6 to 8 has nothing in the first part, which is skipped.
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

// For an object that is not listed, the search ends behind the last one, and all objects are
// returned.
std::vector<PageObjectLocation> ReadingOrder::GetBefore(const PageObjectLocation& object) const {
  std::vector<PageObjectLocation> before(objects_.begin(), std::ranges::find(objects_, object));
  std::ranges::reverse(before);
  return before;
}

ContentPieces SortByReading(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const auto findReference = [&](const ContentPiece& piece) {
    const auto nodes = piece.annotation ? ITagTree::Nodes{tree.FindAnnotRefRaw(PDFPageGetDict(page), piece.annotation)}
                                        : tree.GetNodesOfContentItem({{page, piece.list, piece.position}});
    return nodes.empty() ? nullptr : nodes.front();
  };
  const auto isNew = [&](const ContentPiece& piece) { return !findReference(piece) && !IsBlankText(piece); };
  // If each piece has a reference or is blank, the given order is kept and nothing is recognised.
  ContentPieces sorted = std::ranges::any_of(pieces, isNew) ? ReadingOrder(page).Sort(pieces) : pieces;

  // Tagged pieces only swap places with each other. For T2, N, T1, where N has no tag and T1 comes
  // first in the structure, the places are 0 and 2 and the result is T1, N, T2.
  std::vector<size_t> places;
  ITagTree::Nodes references;
  std::map<ITagTree::Node, ContentPieces> tagged;
  for (size_t i = 0; i < sorted.size(); ++i) {
    const ITagTree::Node reference = findReference(sorted[i]);
    if (!reference) continue;
    places.push_back(i);
    // Cutting may have made several pieces of one reference; they stay together, and the reference
    // is listed once.
    ContentPieces& ofReference = tagged[reference];
    if (ofReference.empty()) references.push_back(reference);
    // As it was: whoever has tagged it has settled how its letters run.
    ofReference.push_back(sorted[i]);
  }
  SortNodesByPosition(references, /*descending=*/false);
  auto place = places.begin();
  for (const ITagTree::Node& reference : references)
    for (const ContentPiece& piece : tagged[reference]) sorted[*place++] = piece;
  return sorted;
}

}  // namespace lumarch
