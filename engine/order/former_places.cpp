#include "engine/order/former_places.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <set>
#include <utility>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/bare_figures.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "platform/interface/heading_level.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// It holds one paragraph, picture or the like beside the other.
bool HoldsBlocks(const Node& element) {
  // Browsers put one around most texts.
  if (IsOfType(element, {u"NonStruct"})) {
    const auto isElement = [&](int index) { return element->GetChild(index)->GetKind() == kStructElement; };
    return element->GetChildCount() > 1 && (isElement(0) || isElement(element->GetChildCount() - 1));
  }
  return element->IsRoot() || HasFixedKids(element) ||
         IsOfType(element, {u"Document", u"DocumentFragment", u"Part", u"Art", u"Sect", u"Div", u"Aside", u"BlockQuote",
                            u"LBody", u"TOCI", u"TD", u"TH", u"Note", u"FENote"});
}

/// The paragraph, picture or the like that the reference is a part of, the innermost one; else the reference.
Node FindOwnElement(const Node& reference) {
  Node own = reference;
  for (Node above = own->GetParentNode(); !HoldsBlocks(above); above = above->GetParentNode()) {
    own = above;
    if (IsTextType(own->GetRoleMappedType()) || IsOfType(own, {u"Figure", u"Formula", u"Form", u"Reference"})) break;
  }
  return own;
}

/// From the top, without the root.
Nodes GetElementsAround(const Node& node) {
  Nodes elements;
  for (Node above = node->GetParentNode(); above && !above->IsRoot(); above = above->GetParentNode())
    elements.push_back(above);
  std::ranges::reverse(elements);
  return elements;
}

/// The one with so many elements around it that the reference is in, or is itself.
Node FindKidAround(Node reference, int count) {
  for (auto above = std::ssize(GetElementsAround(reference)); above > count; --above)
    reference = reference->GetParentNode();
  return reference;
}

Node GetNext(const Node& node, Side side) {
  return side == Side::kBefore ? node->GetPrevSibling() : GetNextSibling(node);
}

using Condition = std::function<bool(const Node&)>;

/// The first one or the last one in the node that is accepted, of references and elements without kids.
Node FindAtEnd(const Node& node, Side end, const Condition& accepts) {
  const bool isFirst = end == Side::kBefore;
  Node kid = isFirst ? node->GetChild(0) : node->GetLastChild();
  if (!kid) return accepts(node) ? node : nullptr;
  for (; kid; kid = GetNext(kid, isFirst ? Side::kBehind : Side::kBefore))
    if (const Node found = FindAtEnd(kid, end, accepts)) return found;
  return nullptr;
}

/// The nearest of them outside of the element.
Node FindBeside(const Node& element, Side side, const Condition& accepts) {
  const Side end = side == Side::kBefore ? Side::kBehind : Side::kBefore;
  for (Node around = element; !around->IsRoot(); around = around->GetParentNode())
    for (Node next = GetNext(around, side); next; next = GetNext(next, side))
      if (const Node found = FindAtEnd(next, end, accepts)) return found;
  return nullptr;
}

const std::optional<PlaceNote::Neighbour>& GetNeighbour(const PlaceNote& note, Side side) {
  return side == Side::kBefore ? note.before : note.behind;
}

/// What a text or a picture was in says nothing without that.
bool CanBeMadeAnew(const std::u16string& type) {
  constexpr std::u16string_view kTypes[] = {u"Part",      u"Art", u"Sect", u"Div",   u"Aside", u"BlockQuote",
                                            u"NonStruct", u"L",   u"LI",   u"LBody", u"TOC",   u"TOCI"};
  return std::ranges::find(kTypes, type) != std::end(kTypes);
}

float GetDifference(const FloatRect& a, const FloatRect& b) {
  return std::abs(a.left - b.left) + std::abs(a.bottom - b.bottom) + std::abs(a.right - b.right) +
         std::abs(a.top - b.top);
}

/// What was taken from beside the element before, and is still in the background.
std::optional<PlaceNote::Neighbour> FindSilenced(PlacedContent& content, const Node& element,
                                                 const std::set<Node>& silenced, Side side) {
  std::optional<PlaceNote::Neighbour> found, known;
  bool isBeside = false;
  for (const PlacedContent::Spot& spot : content.GetSpots(0)) {
    if (!spot.note) continue;
    const auto& other = GetNeighbour(*spot.note, side == Side::kBefore ? Side::kBehind : Side::kBefore);
    if (!other || other->page != 0) continue;
    // All words of a text have the same.
    if (known != other) {
      known = other;
      const PlacedContent::Spot* next = content.Find(0, other->box);
      isBeside = next && silenced.contains(next->node) && IsWithin(next->node, element);
    }
    if (!isBeside) continue;
    found = {0, spot.box, other->shared};
    if (side == Side::kBehind) break;
  }
  return found;
}

std::optional<PlaceNote::Neighbour> FindHeard(PlacedContent& content, int pageIndex, const Node& node,
                                              const Nodes& around, Side side) {
  const Side near = side == Side::kBefore ? Side::kBehind : Side::kBefore;
  const auto isHeard = [&](const Node& node) { return content.FindEnd(node, near) != nullptr; };
  const Node next = FindBeside(node, side, isHeard);
  if (!next) return std::nullopt;
  const auto isShared = [&](const Node& above) { return IsWithin(next, above); };
  const auto shared = std::ranges::find_if_not(around, isShared) - around.begin();
  return PlaceNote::Neighbour{next->GetPageIndex() - pageIndex, content.FindEnd(next, near)->box,
                              static_cast<int>(shared)};
}

/// Between the kid and the other end there was nothing else, so what is there now has come back before. Answers what
/// the object goes behind, as the page is read.
Node FindAnchorAmongParts(CTagTree& tree, const Node& kid, Side side, const Node& end,
                          const PageObjectLocation& object) {
  const ReadingOrder order(object.page);
  const Nodes before = tree.GetNodesOfContentItem(order.GetBefore(object));
  const std::set<Node> ahead(before.begin(), before.end());
  const int page = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(object.page));
  const auto isAhead = [&](const Node& reference) {
    return ahead.contains(reference) || (reference->GetPageIndex() >= 0 && reference->GetPageIndex() < page);
  };
  const bool isBehind = side == Side::kBehind;
  Node anchor = isBehind ? kid : nullptr;
  for (Node part = GetNext(kid, side); part && !(end && IsWithin(end, part)); part = GetNext(part, side)) {
    const bool goesBefore = FindReference(part, isAhead) != nullptr;
    if (goesBefore) anchor = part;
    if (goesBefore != isBehind) break;
  }
  return anchor;
}

/// What the page shows in the first box may have been cut since.
bool StandsAt(const FloatRect& box, const FloatRect& former) {
  return GetGap(box, former) < 0 || GetDifference(box, former) < 1;
}

/// What is in the background, where it stands.
struct NotedBox {
  PlaceNote note;
  FloatRect box;
};

/// The second one was inside the element of the first, or right beside it in an item, as its text is behind its label.
bool WereOneText(const NotedBox& one, const NotedBox& next) {
  if (one.note == next.note) return true;
  const auto countShared = [](const std::optional<PlaceNote::Neighbour>& neighbour, const FloatRect& box) {
    return neighbour && neighbour->page == 0 && StandsAt(box, neighbour->box) ? neighbour->shared : 0;
  };
  const int shared = std::max(countShared(next.note.before, one.box), countShared(one.note.behind, next.box));
  const int around = static_cast<int>(std::min(one.note.path.size(), next.note.path.size()));
  return shared > around || (shared == around && (one.note.type.empty() || one.note.type == u"Lbl"));
}

}  // namespace

std::vector<ContentPieces> PartByFormerTexts(const ContentPieces& pieces) {
  std::vector<ContentPieces> parts(1);
  std::optional<NotedBox> last;
  FloatRect line;
  for (const ContentPiece& piece : pieces) {
    const auto note = PlaceNote::Read(ObjectContainerGetAt(piece.list, piece.position));
    // What stands in one line may be a text in pieces.
    const float middle = GetCentre(piece.rect).y;
    const bool isInLine =
        line.bottom < middle && middle < line.top && piece.rect.left - line.right < 3 * FloatRectHeight(line);
    if (note && last && !isInLine && !WereOneText(*last, {*note, piece.rect})) parts.emplace_back();
    if (note) last = {*note, piece.rect};
    if (!IsBlankText(piece)) line = piece.rect;
    parts.back().push_back(piece);
  }
  return parts;
}

std::vector<ContentPieces> PartByFormerPictures(const ContentPieces& pieces) {
  std::vector<ContentPieces> parts(1);
  std::vector<PlaceNote> notes;
  size_t place = 0;
  for (const ContentPiece& piece : pieces) {
    const auto note = PlaceNote::Read(ObjectContainerGetAt(piece.list, piece.position));
    if (note && note->type == u"Figure") {
      place = std::ranges::find(notes, *note) - notes.begin();
      if (place == notes.size()) notes.push_back(*note);
      if (place == parts.size()) parts.emplace_back();
    }
    parts[place].push_back(piece);
  }
  return parts;
}

const PlacedContent::Spots& PlacedContent::GetSpots(int page) {
  const auto [entry, isNew] = spots_.try_emplace(page);
  if (!isNew) return entry->second;
  const CQPD_PageProxy proxy = GetProviderProxy()->GetPageProxy(tree_.GetDocument(), pageIndex_ + page);
  if (!proxy.GetPage()) return entry->second;
  QPD_Dictionary* dictionary = PDFPageGetDict(proxy.GetPage());
  ForEachObjectList(proxy.GetPage(), [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const auto& [position, object] : ListObjects(list)) {
      const Node reference = tree_.FindObjectContentRefRaw(dictionary, list, object);
      if (reference && !IsHeardThrough(reference, object)) continue;
      const auto note = reference ? std::nullopt : PlaceNote::Read(object);
      if (reference || note)
        entry->second.push_back({MatrixTransformRect(matrix, GetVisibleBox(object)), object, reference, note});
    }
  });
  for (const auto& [figure, box] : BareFigures(tree_, proxy.GetPage()).GetAll())
    entry->second.push_back({box, nullptr, figure, {}});
  return entry->second;
}

const PlacedContent::Spot* PlacedContent::Find(int page, const FloatRect& box) {
  const Spot* nearest = nullptr;
  for (const Spot& spot : GetSpots(page)) {
    if (StandsAt(spot.box, box) && (!nearest || GetDifference(spot.box, box) < GetDifference(nearest->box, box)))
      nearest = &spot;
  }
  return nearest;
}

const PlacedContent::Spot* PlacedContent::FindEnd(const Node& node, Side side) {
  const Spot* end = nullptr;
  FindAtEnd(node, side, [&](const Node& one) {
    const int page = one->GetPageIndex();
    if (page < 0) return false;
    for (const Spot& spot : GetSpots(page - pageIndex_))
      if (spot.node == one && (!end || side == Side::kBehind)) end = &spot;
    return end != nullptr;
  });
  return end;
}

SilencedPlaces::SilencedPlaces(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces)
    : tree_(tree) {
  const BareFigures bareFigures(tree, page);
  std::set<Node> silenced;
  for (const ContentPiece& piece : pieces) {
    if (piece.annotation) continue;
    const PageObjectLocation object = {page, piece.list, piece.position};
    const Node reference = FindReferenceTo(tree, object);
    const bool isHeard = reference && IsHeardThrough(reference, GetObjectAtLocation(object)) && !IsPartOfText(piece);
    const Node node = isHeard ? reference : piece.IsText() ? nullptr : bareFigures.Find(piece.rect);
    if (!node) continue;
    silenced.insert(node);
    places_[FindOwnElement(node)].objects.push_back(object);
    if (const Node row = FindAround(node, {u"TR"})) {
      const Node table = FindTableOfRow(row);
      places_[table].objects.push_back(object);
      places_[FindOwnElement(node)].table = table;
    }
  }
  PlacedContent content(tree, pageIndex);
  const auto isSilenced = [&](const Node& node) { return silenced.contains(node); };
  for (auto& [element, place] : places_) {
    PlaceNote& note = place.note;
    if (element->GetKind() == kStructElement) note.type = element->GetRoleMappedType();
    place.mayLeaveLabel = FindAround(element, {u"LI"}) && !IsInMidst(content, element, place);
    const Nodes around = GetElementsAround(element);
    for (const Node& above : around) note.path.push_back(above->GetType());
    for (const Side side : {Side::kBefore, Side::kBehind}) {
      const Node end = FindAtEnd(element, side, isSilenced);
      auto& neighbour = side == Side::kBefore ? note.before : note.behind;
      neighbour = FindSilenced(content, element, silenced, side);
      if (!neighbour) neighbour = FindHeard(content, pageIndex, end, around, side);
      // An element around both may have gone since.
      if (neighbour) neighbour->shared = std::min(neighbour->shared, static_cast<int>(around.size()));
    }
  }
}

bool SilencedPlaces::IsInMidst(PlacedContent& content, const Node& element, const Place& place) {
  std::set<QPD_PageObject*> silenced;
  for (const PageObjectLocation& object : place.objects) silenced.insert(GetObjectAtLocation(object));
  bool isLeftBefore = false, isBehind = false;
  for (const PlacedContent::Spot& spot : content.GetSpots(0)) {
    if (!spot.object || !spot.node || !IsWithin(spot.node, element)) continue;
    if (silenced.contains(spot.object)) {
      isBehind = isLeftBefore;
    } else if (isBehind) {
      return true;
    } else {
      isLeftBefore = true;
    }
  }
  return false;
}

void SilencedPlaces::KeepPlaces() {
  PageContentEdit edit(tree_.GetDocument());
  for (const auto& [element, place] : places_) {
    // What is left of it tells where the rest was.
    if (tree_.ContainsNode(element) && !place.mayLeaveLabel) continue;
    // All of a table comes back at once.
    if (place.table && !tree_.ContainsNode(place.table)) continue;
    MarkItemSuccessors artifacts;
    for (const PageObjectLocation& object : place.objects) {
      MarkItems marks = GetMarkItems(GetObjectAtLocation(object));
      const auto artifact = std::ranges::find(marks, "Artifact", &MarkItem::GetTag);
      if (artifact == marks.end()) continue;
      *artifact = artifacts.Get(*artifact, [&](const MarkItem& old) { return place.note.AddTo(old); });
      edit.SetMarks(object, marks);
    }
  }
}

/// From one piece to what is heard beside it, over what is in the background.
struct FormerPlace::Walk {
  End end;
  /// How many elements were around all pieces on the way, and around these and what came next.
  int inside = std::numeric_limits<int>::max();
  int beside = 0;
};

FormerPlace::Walk FormerPlace::Follow(PlaceNote note, Side side, PlacedContent& content, Notes& left) {
  Walk walk;
  int page = 0, shared = walk.inside;
  bool isInside = true;
  std::set<const PlacedContent::Spot*> known;
  while (const auto next = GetNeighbour(note, side)) {
    const PlacedContent::Spot* spot = content.Find(page += next->page, next->box);
    // Notes may be damaged.
    if (!spot || !known.insert(spot).second) break;
    shared = std::min(shared, next->shared);
    const auto piece = spot->note ? std::ranges::find(left, *spot->note) : left.end();
    if (piece != left.end()) {
      left.erase(piece);
      walk.inside = shared;
    } else if (std::exchange(isInside, false)) {
      walk.beside = shared;
    }
    if (spot->node) {
      walk.end = {spot->node, shared};
      break;
    }
    note = PlaceNote(*spot->note);
  }
  walk.end.isEdge = !GetNeighbour(note, side);
  return walk;
}

FormerPlace::FormerPlace(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces) : tree_(tree) {
  Notes notes;
  for (const ContentPiece& piece : pieces) {
    if (piece.annotation) continue;
    const auto note = PlaceNote::Read(ObjectContainerGetAt(piece.list, piece.position));
    if (note && std::ranges::count(notes, *note) == 0) notes.push_back(*note);
  }
  // Whoever frames it with other words wants something else of it.
  if (notes.empty() || !FindReferencesTo(tree, page, pieces).empty()) return;
  const PlaceNote first = notes.front();
  notes.erase(notes.begin());
  const bool areSeveral = !notes.empty();
  PlacedContent content(tree, pageIndex);
  const Walk before = Follow(first, Side::kBefore, content, notes),
             behind = Follow(first, Side::kBehind, content, notes);
  if (!notes.empty()) return;
  type_ = first.type;
  path_ = first.path;
  const size_t inside = std::min(before.inside, behind.inside);
  if (areSeveral && inside < path_.size()) {
    // Items of a list become one of it, but all of them a text in its place.
    const bool isInList = inside > 0 && (path_[inside - 1] == u"L" || path_[inside - 1] == u"TOC");
    const bool isWhole = std::max(before.beside, behind.beside) < static_cast<int>(inside);
    path_.resize(isInList ? (isWhole ? inside - 1 : inside + 1) : inside);
  }
  before_ = before.end;
  behind_ = behind.end;
}

TagNodeInsertPos FormerPlace::Open(const std::u16string& type, const PageObjectLocation& object) {
  // Cells become texts one after the other.
  if (type_ == u"Table" && type != type_) return {};
  // A heading parts the list.
  if (HeadingLevel(type) > 0 && HeadingLevel(type_) == 0 && std::ranges::count(path_, u"LI") > 0) return {};
  for (End* end : {&before_, &behind_}) {
    if (!end->reference) continue;
    // A picture that came back before is in a figure of its own, and not in the one that was around both.
    const Node own = FindOwnElement(end->reference);
    const Nodes around = GetElementsAround(IsOfType(own, {u"Figure"}) ? own : end->reference);
    const auto isSame = [](const Node& element, const std::u16string& former) { return element->GetType() == former; };
    const auto same = std::ranges::mismatch(around, path_, isSame).in1 - around.begin();
    end->shared = std::min(end->shared, static_cast<int>(same));
  }
  const bool isBefore = before_.reference && (!behind_.reference || before_.shared >= behind_.shared);
  const End &end = isBefore ? before_ : behind_, &other = isBefore ? behind_ : before_;
  if (!end.reference) return {};
  Node kid = FindKidAround(end.reference, end.shared);
  // The figure around a picture with its caption goes before they do, and the picture's own text would silence one in
  // it.
  if (type == u"Caption" && IsOfType(kid->GetParentNode(), {u"Figure"}) && !IsPictureFrame(kid->GetParentNode()))
    kid = kid->GetParentNode();
  const Node parent = kid->GetParentNode();
  // It was in the midst of a text that is still there.
  if (other.reference && kid->GetKind() == kStructElement && IsWithin(other.reference, kid)) return {};
  const bool isOpened = end.shared < std::ssize(path_) && CanBeMadeAnew(path_[end.shared]);
  const bool holdsItems = HasFixedKids(parent) && !IsOfType(parent, {u"LI"});
  const bool isRoom = (type == u"Caption" && !IsOfType(parent, {u"TR"})) ||
                      !(holdsItems || (IsTextType(type) && TakesNoBlocks(parent)));
  if (!isOpened && !isRoom) return {};
  // A damaged note may lead there.
  if (IsOfType(kid, {u"Document"})) return {};
  TagNodeInsertPos place = {parent, isBefore ? kid : kid->GetPrevSibling(), nullptr};
  if (const Node between = isBefore ? GetNextSibling(kid) : place.anchor;
      between && (other.isEdge || (other.reference && !IsWithin(other.reference, between))))
    place.anchor = FindAnchorAmongParts(tree_, kid, isBefore ? Side::kBehind : Side::kBefore, other.reference, object);
  for (size_t i = end.shared; i < path_.size(); ++i) {
    if (!CanBeMadeAnew(path_[i])) break;
    place = {tree_.CreateNode({place, u"", path_[i]}), nullptr, nullptr};
  }
  return place;
}

}  // namespace lumarch
