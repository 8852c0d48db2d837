/*
 * Turns the regions of a page into structure elements, with object references and marked content
 * below them. A `Place` works as a cursor: `Add` steers `place_` through the top blocks,
 * `AddRegion` finds or makes an element and walks into it with a place of its own, and `Put`
 * inserts a node and moves the cursor behind it. What earlier pages left in `blocks_`,
 * `partedBefore_` and `rows_` decides where a region goes on, so the order of the pages matters.
 */
#include "platform/host/tagging/element_builder.h"

#include <algorithm>
#include <map>
#include <string>
#include <utility>

#include "platform/host/structure/header_scopes.h"
#include "platform/host/tagging/element_attributes.h"
#include "platform/host/tagging/element_type.h"

namespace host {

namespace {

std::vector<QPD_StructElement*> LastRows(const QPD_StructElement& table, size_t count) {
  std::vector<QPD_StructElement*> rows;
  const std::vector<QPD_StructNode*>& kids = table.Kids();
  // Of 5 kids and a count of 2, those at 3 and 4 are taken. A kid that is no element is passed
  // over, so fewer rows than asked for can come back.
  for (size_t i = kids.size() - std::min(count, kids.size()); i < kids.size(); ++i)
    if (QPD_StructElement* row = kids[i]->Element()) rows.push_back(row);
  return rows;
}

/// True when the region is only the end of an item that begins on the page before.
bool IsRestOfItem(const Region& region) {
  // A list with a second kid has an item of its own, and so needs a list element.
  if (region.type == Region::kList) return region.kids.size() == 1 && IsRestOfItem(region.kids.front());
  return region.goesOn && (region.type == Region::kListItem || region.type == Region::kListBody);
}

/// The last kid; null when it is of another type, or when there is none.
QPD_StructElement* LastKid(const QPD_StructElement& element, std::string_view type) {
  QPD_StructElement* last = element.Kids().empty() ? nullptr : element.Kids().back()->Element();
  return last && last->Type() == type ? last : nullptr;
}

}  // namespace

ElementBuilder::ElementBuilder(QPD_StructTree* tree) : tree_(tree) {
  const auto isDocument = [](QPD_StructNode* kid) { return kid->Element()->MappedTypeInNamespaces() == "Document"; };
  const auto document = std::ranges::find_if(tree_->Kids(), isDocument);
  if (document != tree_->Kids().end())
    place_.parent = (*document)->Element();
  else if (tree_->Kids().empty())
    place_.parent = AddDocument();
}

QPD_StructElement* ElementBuilder::AddDocument() {
  // A copy, because the tree's own list changes as soon as the new element is inserted.
  const std::vector<QPD_StructNode*> kids = tree_->Kids();
  QPD_StructElement* document = tree_->NewElement("Document");
  tree_->Insert(document, nullptr, 0);
  for (QPD_StructNode* kid : kids) tree_->Insert(kid, document, static_cast<int>(document->Kids().size()));
  return document;
}

void ElementBuilder::Add(QPD_Dictionary* page, const OpenRegions& regions, const ContentMarker& marks) {
  page_ = page;
  marks_ = &marks;
  // Drops the page before the last. With 3 older blocks and 4 of the last page, the 3 go, and
  // `lastPage_` becomes 4: blocks from there on belong to this page.
  blocks_.erase(blocks_.begin(), blocks_.begin() + lastPage_);
  lastPage_ = blocks_.size();
  partedBefore_ = std::exchange(parted_, {});
  std::map<QPD_StructNode*, Place> joined;  // behind what went on with the text of a node
  for (size_t i = 0; i < regions.page.kids.size(); ++i) {
    const RegionPlace place = regions.places.empty() ? RegionPlace() : regions.places[i];
    if (place.joins) {
      Place beside = PlaceOf(place);
      const bool isBehind = place.neighbour && !place.isBefore;
      // Regions behind the same neighbour N share one place. If each began anew right behind N, A
      // and B would end up as N, B, A.
      AddKids(regions.page.kids[i], isBehind ? &joined.try_emplace(place.neighbour, beside).first->second : &beside);
      continue;
    }
    if (place.neighbour) GoTo(PlaceOf(place));
    AddRegion(regions.page.kids[i], &place_);
  }
}

void ElementBuilder::GoTo(const Place& place) {
  if (place == place_) return;
  place_ = place;
  // At another place the earlier blocks no longer stand directly before the next one, so nothing
  // may go on in them.
  blocks_.clear();
  lastPage_ = 0;
  parted_.clear();
  partedBefore_.clear();
}

void ElementBuilder::Finish() const {
  for (const QPD_StructElement* table : tables_) WriteScopes(*table);
}

ElementBuilder::Place ElementBuilder::PlaceOf(const RegionPlace& place) const {
  if (place.holder) return EndOf(place.holder);
  QPD_StructElement* parent = place.neighbour->Parent();
  if (!place.isBefore) return {parent, place.neighbour};
  const std::vector<QPD_StructNode*>& kids = parent ? parent->Kids() : tree_->Kids();
  const auto neighbour = std::ranges::find(kids, place.neighbour);
  // The place before a node is the one behind its left sibling, or the front when it has none.
  return {parent, neighbour == kids.begin() ? nullptr : *(neighbour - 1)};
}

ElementBuilder::Place ElementBuilder::EndOf(QPD_StructElement* element) {
  return {element, element->Kids().empty() ? nullptr : element->Kids().back()};
}

void ElementBuilder::Put(QPD_StructNode* node, Place* place) {
  // Taken out first, since the index below counts the kids without it.
  tree_->Remove(node);
  const std::vector<QPD_StructNode*>& kids = place->parent ? place->parent->Kids() : tree_->Kids();
  // Searched from the end, where most places are.
  const auto before = std::find(kids.rbegin(), kids.rend(), place->before);
  // Among A, B, C with `before` at B the index is 2, right behind B. A null `before` is not found
  // and gives 0, the front.
  tree_->Insert(node, place->parent, static_cast<int>(kids.rend() - before));
  place->before = node;
}

void ElementBuilder::AddRegion(const Region& region, Place* place) {
  if (region.type == Region::kArtifact || !HasContent(region)) return;
  const bool isShownBefore = !region.content.empty() && IsOfOtherPage(region.content.front().annotation);
  if (region.type == Region::kSpan || isShownBefore) return AddKids(region, place);
  if (region.pageBeside && AddToRows(region)) return;
  QPD_StructElement* element = region.goesOn ? FindOpen(region, *place) : nullptr;
  if (!element) {
    // The rest of an item is read by itself when the page before was tagged by another program: this page was put in
    // later.
    if (IsRestOfItem(region)) return AddKids(region, place);
    if (!place->parent) place->parent = AddDocument();
    // An annotation that has an element already brings it along: it is moved here and keeps its
    // attributes.
    QPD_StructElement* own = FindOwn(region);
    element = own ? own : tree_->NewElement(ElementType(region), page_);
    Put(element, place);
    if (!own) WriteAttributes(region, element);
    if (region.type == Region::kTable) tables_.push_back(element);
    if (region.type == Region::kNote) NameNote(element);
  }
  // Comparing addresses tells top blocks from nested regions, which have a place of their own.
  const bool isFirstOfPage = place == &place_ && blocks_.size() == lastPage_;
  if (isFirstOfPage && region.goesOn && region.type == Region::kList) TakeIntoLastItem(element);
  // An element that goes on is entered again, so that it is still found when the blocks of the
  // page before are dropped.
  if (place == &place_) blocks_.push_back(element);
  if (region.partedAs > 0) parted_[region.partedAs] = element;
  Place inside = EndOf(element);
  AddKids(region, &inside);
  // The rows of this page are the last ones, also when the table began earlier.
  if (region.type == Region::kTable) rows_[page_] = LastRows(*element, region.kids.size());
}

void ElementBuilder::TakeIntoLastItem(QPD_StructElement* list) {
  const std::vector<QPD_StructNode*>& blocks = list->Parent() ? list->Parent()->Kids() : tree_->Kids();
  const auto first = std::ranges::find(blocks, list), last = std::find(first, blocks.end(), place_.before);
  // A list that was only just made is itself `place_.before`, so there is nothing behind it to
  // move.
  if (first == last || last == blocks.end()) return;
  const std::vector<QPD_StructNode*> pictures(first + 1, last + 1);
  const auto isPicture = [](QPD_StructNode* node) {
    const QPD_StructElement* element = node->Element();
    return element && (element->Type() == "Figure" || element->Type() == "Caption");
  };
  // One block of another type, such as a paragraph, and nothing is moved.
  if (!std::ranges::all_of(pictures, isPicture)) return;
  QPD_StructElement* body = nullptr;
  // Goes down through nested lists to the innermost last body, where the text broke off.
  for (QPD_StructElement* inner = list; inner; inner = LastKid(*body, "L")) {
    QPD_StructElement* item = LastKid(*inner, "LI");
    QPD_StructElement* text = item ? LastKid(*item, "LBody") : nullptr;
    if (!text) break;
    body = text;
  }
  if (!body) return;
  Place inside = EndOf(body);
  for (QPD_StructNode* picture : pictures) Put(picture, &inside);
  // The old `before` has moved into the item. Left there, it would not be found among the blocks,
  // and `Put` would insert the next one at the front.
  place_.before = list;
}

bool ElementBuilder::AddToRows(const Region& table) {
  const std::vector<QPD_StructElement*> rows = rows_[table.pageBeside];
  if (rows.size() != table.kids.size()) return false;
  for (size_t i = 0; i < rows.size(); ++i) {
    Place inside = EndOf(rows[i]);
    AddKids(table.kids[i], &inside);
  }
  // Noted for this page too, so that a further page beside it can add to the same rows.
  rows_[page_] = rows;
  return true;
}

void ElementBuilder::NameNote(QPD_StructElement* note) {
  std::string id;
  // Numbers in use are skipped: if the tree has Note1, the first new note becomes Note2.
  do id = "Note" + std::to_string(++notes_);
  while (tree_->FindId(id));
  note->SetId(id);
}

void ElementBuilder::AddKids(const Region& region, Place* place) {
  for (const RegionContent& content : region.content) AddContent(content, place);
  for (const Region& kid : region.kids) AddRegion(kid, place);
}

void ElementBuilder::AddContent(const RegionContent& content, Place* place) {
  // `emplace` keeps the first page, which stays the owner when later pages show the annotation
  // too.
  if (content.annotation) pageOf_.emplace(content.annotation, page_);
  if (content.annotation && !tree_->FindObject(content.annotation))
    Put(tree_->NewObjectReference(page_, content.annotation), place);
  // Only the content that begins a sequence finds it, so a sequence shared by several contents is
  // put in once.
  if (const TaggedSequence* sequence = marks_->Find(content))
    Put(tree_->NewMarkedContent(page_, sequence->list->Dict(), sequence->mcid), place);
}

bool ElementBuilder::HasContent(const Region& region) const {
  const bool isCell = region.type == Region::kHeaderCell || region.type == Region::kDataCell;
  // An empty cell counts as well, or the cells behind it would slip into the wrong column.
  return isCell ||
         std::ranges::any_of(region.content,
                             [this](const RegionContent& content) {
                               return (content.annotation && !IsOfOtherPage(content.annotation)) ||
                                      marks_->Find(content);
                             }) ||
         std::ranges::any_of(region.kids, [this](const Region& kid) { return HasContent(kid); });
}

bool ElementBuilder::IsOfOtherPage(const QPD_Dictionary* annotation) const {
  const auto known = pageOf_.find(annotation);
  return known != pageOf_.end() && known->second != page_;
}

QPD_StructElement* ElementBuilder::FindOpen(const Region& region, const Place& place) const {
  if (region.type == Region::kParagraph) {
    const auto parted = partedBefore_.find(region.restOf);
    return parted == partedBefore_.end() ? nullptr : parted->second;
  }
  const std::string type = ElementType(region);
  const auto find = [&type](const auto& nodes, size_t end, int behind) -> QPD_StructElement* {
    // Counts matches from the end. With T1, P, T2 and `behind` 1, T2 is passed, P does not count,
    // and T1 is the result.
    for (size_t i = end; i-- > 0;)
      if (QPD_StructElement* element = nodes[i]->Element(); element && element->Type() == type && behind-- == 0)
        return element;
    return nullptr;
  };
  if (&place != &place_) return find(place.parent->Kids(), place.parent->Kids().size(), 0);
  // A table is sought among the blocks of the page before only, so that one already added on this
  // page is not taken for it.
  return region.type == Region::kTable ? find(blocks_, lastPage_, region.tablesBehind)
                                       : find(blocks_, blocks_.size(), 0);
}

QPD_StructElement* ElementBuilder::FindOwn(const Region& region) const {
  QPD_Dictionary* annotation = region.content.empty() ? nullptr : region.content.front().annotation;
  const QPD_ObjectRef* reference = annotation ? tree_->FindObject(annotation) : nullptr;
  return reference ? reference->Parent() : nullptr;
}

}  // namespace host
