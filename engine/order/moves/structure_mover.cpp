/*
 * Puts nodes of the tag tree at another place in the reading order and leaves the painted content
 * alone. References are gathered into the outermost nodes that go as a whole, and these into runs
 * of siblings; then a place is sought for each run. A run goes behind what the run before it gave
 * back, which keeps the order asked for. The sets of moving and placed nodes steer the search, so
 * they are filled as the work goes on. Elements that may lose content are watched before the runs
 * move and dealt with at the end.
 */
#include "engine/order/moves/structure_mover.h"

#include <algorithm>
#include <utility>

#include "engine/order/places/document_place.h"
#include "engine/order/places/text_parter.h"
#include "engine/order/tagging/link_taker.h"
#include "engine/order/tagging/whole_elements.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

bool IsReference(const Node& node) { return node->GetKind() != kStructElement; }

// A place is a parent and the kid to stand behind. `Place` takes a null anchor as the front of the
// parent.
TagNodeInsertPos Behind(const Node& node) { return {node->GetParentNode(), node, nullptr}; }

/// Returns the kid of the parent that the node is or lies in; empty for a node elsewhere.
Node FindKidAround(const Node& parent, Node node) {
  while (node && node->GetParentNode() != parent) node = node->GetParentNode();
  return node;
}

/// Returns the paragraph, heading or the like that an element is or lies in, within its cell or list item.
Node FindTextAround(const Node& element) {
  // The walk goes on after a match, so the outermost one wins: from a Span in a P it returns the
  // P.
  Node text;
  for (Node above = element; above && !HasFixedParent(above); above = above->GetParentNode())
    if (TakesNoBlocks(above)) text = above;
  return text;
}

/// Whether the element begins what is read next behind the place.
bool IsInFrontOf(const TagNodeInsertPos& place, const Node& element) {
  // Only first kids are followed. If a list comes next, the list and its first item match, but its
  // second item does not.
  Node next = FindNext(place);
  while (next && next != element) next = next->GetChild(0);
  return next != nullptr;
}

/// Returns the reference in the element that is read first on the page.
Node FindFirstOf(const Node& element, int pageIndex) {
  return FindReference(element, [&](const Node& reference) { return reference->GetPageIndex() == pageIndex; });
}

}  // namespace

StructureMover::StructureMover(const TaggedPage& page)
    : page_(page), tree_(page.tree), references_(page), emptied_(page) {}

Node StructureMover::FindFirstRead(const Nodes& references) const {
  const auto first = std::ranges::find_if(references, [&](const Node& one) { return references_.IsHeard(one); });
  return first == references.end() ? nullptr : *first;
}

Node StructureMover::FindLastRead(const Nodes& references) const {
  Nodes read = references;
  std::erase_if(read, [&](const Node& reference) { return !references_.IsHeard(reference); });
  SortNodesByPosition(read, false);
  return read.empty() ? nullptr : read.back();
}

std::vector<StructureMover::Run> StructureMover::GetRuns(const Nodes& references) const {
  std::vector<Run> runs;
  for (const Node& node : references_.GetOutermostNodes(references)) {
    // Nodes that may stand only in certain parents follow other rules than their siblings, so they
    // never share a run. With P1 and P2 going whole and one reference of their sibling P3, the
    // runs are [P1, P2] and [reference]. No run is empty, so callers may use its first node.
    const bool goesOn = !runs.empty() && runs.back()[0]->GetParentNode() == node->GetParentNode() &&
                        HasFixedParent(runs.back()[0]) == HasFixedParent(node);
    if (!goesOn) runs.emplace_back();
    runs.back().push_back(node);
  }
  return runs;
}

bool StructureMover::CanReadFirst(const std::vector<Run>& runs) const {
  const Node continued = FindContinued(page_);
  if (!continued) return true;
  // A single run that already holds the first content of the page would change nothing by moving
  // there.
  const bool standsThere = runs.size() == 1 && IsWithin(FindFirstOf(continued, page_.index), runs[0][0]);
  return CanBeParted(tree_, continued) && !standsThere;
}

void StructureMover::OpenTop() {
  const Node continued = FindContinued(page_);
  if (continued && CanBeParted(tree_, continued)) Part(FindFirstOf(continued, page_.index), continued);
}

void StructureMover::Part(const Node& before, const Node& text) {
  // The rest may hold nothing but what is about to move and a ground in front of it, so it is watched.
  for (const Node& part : PartBefore(tree_, before, text)) {
    // A cut changes the structure even if no node moves afterwards.
    hasMoved_ = true;
    for (const Node& reference : CollectContentKids(part)) emptied_.Watch(reference);
  }
}

TagNodeInsertPos StructureMover::FindTop() const {
  TagNodeInsertPos place = FindTopOfPage(page_);
  // The walk goes up to the root, so the place ends behind the outermost moving node around it.
  // Moving anchors are then passed over: if A and B lead the parent and both move, the anchor goes
  // from B to A to null, the front.
  for (Node above = place.parent; above; above = above->GetParentNode())
    if (moving_.contains(above)) place = Behind(above);
  while (moving_.contains(place.anchor)) place.anchor = place.anchor->GetPrevSibling();
  return place;
}

/// Returns the place behind the outermost element that ends there and does not hold the node. Only a section leaves a
/// section.
TagNodeInsertPos StructureMover::FindPlace(const Node& node, const Node& behind) const {
  if (!behind) return FindTop();
  Node anchor = behind;
  // What was just placed is followed directly. Climbing out of its parents could put the next run
  // too far away.
  if (placed_.contains(behind) && !HasFixedParent(behind)) return Behind(anchor);
  // `last` climbs while it ends its parent, but the anchor follows only where the node may stand.
  // Behind the last words of a P that ends a section, a paragraph goes behind the P and stays in
  // the section, while a section goes behind the section.
  for (Node last = behind; !IsWithin(node, last->GetParentNode()) && references_.EndsItsParent(last);) {
    last = last->GetParentNode();
    const bool isLeft = !IsGrouping(last) || IsGrouping(node);
    if (isLeft && !HasFixedParent(last) && !HasFixedKids(last->GetParentNode())) anchor = last;
  }
  // A label holds nothing but itself, so the place is in the text of its item.
  const Node label = anchor->GetParentNode();
  const Node body = IsOfType(label, {u"Lbl"}) && !IsWithin(node, label) ? GetNextSibling(label) : nullptr;
  if (body && IsOfType(body, {u"LBody"})) return {body, nullptr, nullptr};
  return Behind(anchor);
}

std::optional<TagNodeInsertPos> StructureMover::FindPlaceAmongSiblings(const Node& node, const Node& behind) const {
  const Node parent = node->GetParentNode();
  // In a list A, B, C, moving C behind text in A gives A, C, B. Behind text just in front of the
  // list, C becomes the first item.
  if (const Node sibling = FindKidAround(parent, behind)) return Behind(sibling);
  if (IsInFrontOf(FindPlace(node, behind), parent)) return TagNodeInsertPos{parent, nullptr, nullptr};
  return std::nullopt;
}

bool StructureMover::TakesAlong(const Nodes& references, const Node& node) const {
  return std::ranges::any_of(references_.GetOutermostNodes(references),
                             [&](const Node& moving) { return IsWithin(node, moving); });
}

bool StructureMover::CanMoveItems(const Nodes& references, const Node& behind, TableMoves moves) const {
  const std::vector<Run> runs = GetRuns(references);
  if (runs.empty()) return true;
  if (!behind && !CanReadFirst(runs)) return false;
  const Node first = runs[0][0];
  // Cells and items move only as one run, and only where a place among their siblings exists.
  if (std::ranges::any_of(runs, [](const Run& run) { return HasFixedParent(run[0]); }))
    return runs.size() == 1 && FindPlaceAmongSiblings(first, behind);
  // Outside all tables and lists both sides are null and match, so ordinary text passes under
  // either rule.
  const Node around = FindTableOrList(FindPlace(first, behind).parent);
  const auto stays = [&](const Run& run) { return FindTableOrList(run[0]->GetParentNode()) == around; };
  return moves == TableMoves::kSingleContent || std::ranges::all_of(runs, stays);
}

void StructureMover::MoveItems(const Nodes& references, const Node& behind) {
  // Watching starts while the references still stand in their old elements.
  for (const Node& reference : references) emptied_.Watch(reference);
  // The cut comes before the runs are formed, because it can change which nodes go as a whole.
  if (!behind) OpenTop();
  const std::vector<Run> runs = GetRuns(references);
  for (const Run& run : runs) moving_.insert(run.begin(), run.end());
  Node last = behind;
  for (const Run& run : runs) {
    const auto place = HasFixedParent(run[0]) ? FindPlaceAmongSiblings(run[0], last) : FindPlace(run[0], last);
    if (place) last = Place(run, *place);
  }
  LeaveNothingEmpty();
}

void StructureMover::GatherAreas(const std::vector<Nodes>& areas) {
  // The first node serves as its own anchor. `Place` sees that it is already there and leaves it.
  for (const Nodes& area : areas)
    if (const std::vector<Run> runs = GetRuns(area); !runs.empty()) return MoveAreas(areas, runs[0][0]);
}

void StructureMover::MoveAreas(const std::vector<Nodes>& areas, const Node& behind) {
  if (!behind) OpenTop();
  std::vector<Run> runs;
  for (const Nodes& area : areas) {
    for (const Node& reference : area) emptied_.Watch(reference);
    // Runs are formed for each area by itself: a paragraph shared by two areas goes as its
    // references, not as a whole. All are collected before the first move, so that `moving_` is
    // complete when places are sought.
    for (Run& run : GetRuns(area)) {
      moving_.insert(run.begin(), run.end());
      runs.push_back(std::move(run));
    }
  }
  Node last = behind;
  for (const Run& run : runs) last = MoveInArea(run, last);
  LeaveNothingEmpty();
}

void StructureMover::LeaveNothingEmpty() {
  // A link may have lost its text to several places.
  if (const auto links = emptied_.FindLinksWithoutText(); !links.empty())
    TakeLinks(page_, FindEndOfPage(page_).parent, links);
  emptied_.Delete();
}

/// Moves a run of nodes behind the reference. Returns what the next run goes behind.
Node StructureMover::MoveInArea(const Run& run, const Node& behind) {
  const Node parent = run[0]->GetParentNode();
  const Node table = FindTableOrList(parent);
  if (!table) return HasFixedParent(run[0]) ? run.back() : Place(run, FindPlaceBesideTables(run[0], behind));
  if (!IsWithin(behind, table)) {
    // If area 1 holds item 2, the whole list goes there. If area 2 holds item 1, it is put behind
    // item 2; but if area 2 holds other text and area 3 item 1, that item gets a new list behind
    // the text.
    if (placed_.contains(table) && parent == table && IsOfType(table, {u"L"})) return MoveIntoOwnList(run, behind);
    if (!placed_.contains(table) && !references_.HasContentOnOtherPages(table))
      Place({table}, FindPlaceBesideTables(table, behind));
    return run.back();
  }
  const Node sibling = FindKidAround(parent, behind);
  // Cells and rows keep their order, while the content inside one cell may change places.
  const bool isOrdered = IsOfType(run[0], {u"LI", u"TOCI"}) || !HasFixedKids(parent);
  return sibling && isOrdered ? Place(run, Behind(sibling)) : run.back();
}

Node StructureMover::MoveIntoOwnList(const Run& items, const Node& behind) {
  const Node former = items[0]->GetParentNode();
  TagNodeCreateInfo info = {FindPlaceBesideTables(former, behind), u"", former->GetType()};
  info.page = PDFPageGetDict(page_);
  const Node list = tree_.CreateNode(info);
  // The copy leaves the former list its own attribute.
  if (QPD_Object* numbering = former->GetAttribute("List", "ListNumbering"))
    list->SetAttribute("List", "ListNumbering", PDFObjectClone(numbering, 0));
  return Place(items, {list, nullptr, nullptr});
}

TagNodeInsertPos StructureMover::FindPlaceBesideTables(const Node& node, const Node& behind) const {
  const Node table = FindTableOrList(behind);
  return table ? Behind(table) : FindPlace(node, behind);
}

bool StructureMover::IsHeard(const Run& run) const {
  return std::ranges::any_of(run, [&](const Node& node) {
    return FindReference(node, [&](const Node& reference) { return references_.IsHeard(reference); }) != nullptr;
  });
}

TagNodeInsertPos StructureMover::OpenText(const Node& text, const TagNodeInsertPos& place) {
  // With a, b, c in a paragraph and the place behind a, the block comes between a and the rest. An
  // element of another type is not cut, and the block goes behind all of it.
  if (IsTextType(text->GetRoleMappedType())) Part(FindNext(place, text), text);
  return Behind(text);
}

/// Moves the run to the place. Returns the last node that then stands there.
Node StructureMover::Place(const Run& run, TagNodeInsertPos place) {
  // A run cannot go into itself, so it stays, and the next run follows it.
  if (std::ranges::any_of(run, [&](const Node& node) { return IsWithin(place.parent, node); })) return run.back();
  const Node former = run[0]->GetParentNode();
  Node text = FindTextAround(place.parent);
  const bool isPart = std::ranges::any_of(run, IsReference);
  const auto isBlock = [](const Node& node) { return !IsInline(node) && !IsOfType(node, {u"Figure", u"Formula"}); };
  // A part of a heading doesn't become words of a paragraph.
  const Node own = isPart ? FindTextAround(former) : nullptr;
  // Words of an H1 stay apart from a P, but words of one P may join another. Among whole elements
  // only blocks stay apart; inline ones, figures and formulas may stand in a text.
  const bool staysApart =
      isPart ? text && own && own->GetRoleMappedType() != text->GetRoleMappedType() : std::ranges::any_of(run, isBlock);
  if (text && staysApart && !IsWithin(run[0], text)) {
    // A line or a ground is not heard, so the text must not be cut for it.
    place = IsHeard(run) ? OpenText(text, place) : Behind(text);
    text = nullptr;
  }
  Node element;
  const bool isOfText = isPart || std::ranges::all_of(run, IsInline);
  // Loose words or inline elements that come to a new parent outside any text need an element
  // around them.
  if (former != place.parent && isOfText && !text) {
    TagNodeCreateInfo info = {place, u"", u"P"};
    info.page = PDFPageGetDict(page_);
    // Part of an H2 gets a new H2. Words that lay directly in a cell, a section or an inline
    // element get a P, as those types cannot serve as a text of their own here.
    if (!HasFixedParent(former) && !HasFixedKids(former) && !IsGrouping(former) && !IsInline(former))
      info.type = former->GetType();
    element = tree_.CreateNode(info);
    place = {element, nullptr, nullptr};
  }
  for (const Node& node : run) {
    const bool isThere =
        node == place.anchor || (node->GetParentNode() == place.parent && node->GetPrevSibling() == place.anchor);
    // Nodes already in place are skipped, so `hasMoved_` tells of real changes. `|=` still makes
    // each later move after it is true.
    if (!isThere) hasMoved_ |= tree_.MoveNode(node, place.parent, place.anchor);
    place.anchor = node;
  }
  // An underline that has left its text makes no text of its own.
  if (element) emptied_.Watch(run[0]);
  // The new element is returned rather than the node in it, so that the next run goes behind the
  // element and not into it.
  return *placed_.insert(element ? element : run.back()).first;
}

}  // namespace lumarch
