#include "engine/order/reading_mover.h"

#include <algorithm>
#include <map>

#include "engine/content/form_use.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/object_transfer.h"
#include "engine/order/sequence_cutter.h"
#include "engine/order/structure_place.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Without tagged sequences around the one that the object is read with: they stay where they are.
MarkItems GetOwnMarks(QPD_PageObject* object) {
  MarkItems marks = GetMarkItems(object);
  const int mcid = GetObjectMCID(object);
  std::erase_if(marks, [&](const MarkItem& item) { return item.GetMCID() >= 0 && item.GetMCID() != mcid; });
  return marks;
}

bool IsWithin(Node node, const Node& top) {
  while (node && node != top) node = node->GetParentNode();
  return node != nullptr;
}

/// All that the element says is among the references. An annotation belongs to the text of its link.
bool IsWhole(const Node& element, const Nodes& references) {
  if (element->IsRoot() || element->GetChildCount() > 2 * references.size()) return false;
  Nodes content;
  CTagTree::CollectContentKids(element, content);
  return std::ranges::all_of(content, [&](const Node& kid) {
    const bool isOfLink = kid->GetKind() == kStructObjectReference && kid->GetParentNode()->GetType() == u"Link";
    return isOfLink || std::ranges::find(references, kid) != references.end();
  });
}

/// The elements that consist of the references, and those references that are only a part of their element.
Nodes GetMovingNodes(const Nodes& references) {
  Node common = references.front()->GetParentNode();
  for (const Node& reference : references)
    while (!IsWithin(reference, common)) common = common->GetParentNode();
  if (IsWhole(common, references)) return {common};
  Nodes nodes;
  for (const Node& reference : references) {
    const Node element = reference->GetParentNode();
    const Node node = IsWhole(element, references) ? element : reference;
    if (std::ranges::find(nodes, node) == nodes.end()) nodes.push_back(node);
  }
  return nodes;
}

/// What a form paints is cut off at its edges.
bool ShowsWhole(QPD_Page* page, QPD_PageObjectHolder* list, const FloatRect& box) {
  FloatMatrix matrix;
  for (QPD_PageObject* form : FindEnclosingForms(page, list).value_or(std::vector<QPD_PageObject*>())) {
    matrix = MatrixConcat(FormObjectGetMatrix(form), matrix);
    const FloatRect edges = PDFDictionaryGetRect(ObjectContainerGetDictionary(GetFormObjects(form)), "BBox");
    if (!FloatRectContains(MatrixTransformRect(matrix, edges), box)) return false;
  }
  return true;
}

/// Whether the object looks the same in that list.
bool CanHold(QPD_PageObjectHolder* list, const PaintedObject& object) {
  const auto& [page, from, position] = object.location;
  if (from == list) return true;
  // A form cannot be painted in itself.
  QPD_PageObjectHolder* form = GetFormObjects(GetObjectAtLocation(object.location));
  return !(form && Paints(form, list)) && ShowsWhole(page, from, object.box) && ShowsWhole(page, list, object.box);
}

}  // namespace

uint64_t FindEndOfSequence(QPD_PageObjectHolder* list, uint64_t position) {
  MarkItems around = GetMarkItems(ObjectContainerGetAt(list, position));
  std::erase_if(around, [](const MarkItem& item) { return item.GetMCID() < 0; });
  uint64_t next = position;
  ObjectContainerGetNext(list, &next);
  while (const uint64_t current = next) {
    const MarkItems marks = GetMarkItems(ObjectContainerGetNext(list, &next));
    const auto isAround = [&](const MarkItem& item) { return std::ranges::find(around, item) != around.end(); };
    if (std::ranges::none_of(marks, isAround)) break;
    position = current;
  }
  return position;
}

void ReadingMover::Separate(const ReadingUnits& units) {
  for (const ReadingUnit& unit : units) {
    std::map<QPD_PageObjectHolder*, std::set<uint64_t>> positions;
    for (const PageObjectLocation& object : unit.objects) positions[object.holder].insert(object.position);
    for (const auto& [list, ofList] : positions) SeparateObjects(edit_, tree_, page_, list, ofList);
  }
}

bool ReadingMover::MoveContent(ReadingUnits& units, QPD_PageObjectHolder* list, uint64_t after) {
  const PaintedPage painted(page_);
  std::vector<int> moving;
  for (const ReadingUnit& unit : units)
    for (const PageObjectLocation& object : unit.objects) moving.push_back(painted.Find(object));
  if (std::ranges::find(moving, -1) != moving.end()) return false;
  const auto plan = painted.PlanMove(moving, painted.GetIndexBehind(list, after));
  const auto canGo = [&](int index) { return CanHold(list, painted.GetObjects()[index]); };
  if (!plan || !std::ranges::all_of(*plan, canGo)) return false;

  Separate(units);
  std::map<uint64_t, uint64_t> newPositions;
  std::set<uint64_t> leaving;
  FloatMatrix matrix;
  for (const PaintedObject& object : painted.GetObjects())
    if (object.location.holder == list) matrix = object.matrix;
  for (const int index : *plan) leaving.insert(painted.GetObjects()[index].location.position);
  while (leaving.contains(after)) ObjectContainerGetPrev(list, &after);

  ObjectTransfer transfer(edit_);
  for (const int index : *plan) {
    const PaintedObject& object = painted.GetObjects()[index];
    const PageObjectLocation& from = object.location;
    const MarkItems marks = GetOwnMarks(GetObjectAtLocation(from));
    uint64_t before = from.position;
    if (from.holder == list) ObjectContainerGetPrev(list, &before);
    uint64_t position = from.position;
    if (from.holder != list) {
      position = transfer.Move(from, object.matrix, marks, {page_, list, after, {}, matrix});
    } else if (before != after) {
      position = edit_.Move(from, after);
    }
    if (!position) continue;
    hasMoved_ |= position != from.position;
    if (from.holder == list && GetMarkItems(ObjectContainerGetAt(list, position)) != marks)
      edit_.SetMarks({page_, list, position}, marks);
    newPositions[from.position] = after = position;
  }
  edit_.DeleteUnusedReferences();
  for (ReadingUnit& unit : units)
    for (PageObjectLocation& object : unit.objects)
      if (const auto moved = newPositions.find(object.position); moved != newPositions.end())
        object = {page_, list, moved->second};
  return true;
}

Nodes ReadingMover::GetReferences(const ReadingUnit& unit) const {
  Nodes references = tree_->GetNodesOfContentItem(unit.objects);
  for (QPD_Dictionary* annotation : unit.annotations)
    if (const Node reference = tree_->FindAnnotRefRaw(PDFPageGetDict(page_), annotation))
      references.push_back(reference);
  return references;
}

void ReadingMover::MoveStructure(const ReadingUnits& units, const Node& behind) { MoveStructure(units, behind, false); }

void ReadingMover::GatherStructure(const ReadingUnits& units) { MoveStructure(units, nullptr, true); }

void ReadingMover::MoveStructure(const ReadingUnits& units, const Node& behind, bool staysFirst) {
  if (!tree_) return;
  Separate(units);
  EmptiedElements emptied(*tree_);
  Nodes moving;
  for (const ReadingUnit& unit : units) {
    const Nodes references = GetReferences(unit);
    for (const Node& reference : references) emptied.Watch(reference);
    if (references.empty()) continue;
    for (const Node& node : GetMovingNodes(references)) moving.push_back(node);
  }
  Node last = staysFirst && !moving.empty() ? moving.front() : behind;
  for (const Node& node : moving) {
    if (last == node) continue;
    TagNodeInsertPos place;
    if (!last) {
      place = FindTopOfPage(*tree_, pageIndex_);
      while (place.anchor && std::ranges::find(moving, place.anchor) != moving.end())
        place.anchor = place.anchor->GetPrevSibling();
    } else if (last->GetKind() == kStructElement) {
      place = {last->GetParentNode(), last, nullptr};
    } else {
      place = FindPlaceBehind(last, node);
    }
    last = Place(node, place);
  }
  emptied.Delete();
}

Node ReadingMover::Place(const Node& node, TagNodeInsertPos place) {
  const Node parent = node->GetParentNode();
  const bool isElement = node->GetKind() == kStructElement;
  if (IsWithin(place.parent, node) || place.anchor == node) return node;
  if (parent == place.parent || (isElement && !HasFixedParent(node))) {
    if (parent == place.parent && node->GetPrevSibling() == place.anchor) return node;
    hasMoved_ |= tree_->MoveNode(node, place.parent, place.anchor);
    return node;
  }
  // The content goes without its element: that holds more, or would mean nothing there.
  const Node former = isElement ? node : parent;
  Nodes content = {node};
  if (isElement) {
    content.clear();
    CTagTree::CollectContentKids(node, content);
  }
  TagNodeCreateInfo info;
  static_cast<TagNodeInsertPos&>(info) = place;
  info.page = PDFPageGetDict(page_);
  info.type = HasFixedParent(former) ? u"P" : former->GetType();
  const Node element = tree_->CreateNode(info);
  for (const Node& reference : content) hasMoved_ |= tree_->MoveNode(reference, element, element->GetLastChild());
  return element;
}

}  // namespace lumarch
