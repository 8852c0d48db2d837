#include "engine/order/moves/order_retag.h"

#include <algorithm>
#include <set>

#include "engine/content/object_container.h"
#include "engine/content/replacement_text.h"
#include "engine/order/frame/framed_content.h"
#include "engine/order/frame/selection.h"
#include "engine/order/moves/structure_mover.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/tagging/bare_figures.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "engine/tagtree/tree_position.h"

namespace lumarch {

namespace {

/// Adds the object and all that has to go with it: the objects that share a replacement text, and all parts of a form
/// that is read in parts. No object is taken twice.
void TakeObject(const PageObjectLocation& location, std::set<uint64_t>& taken, std::vector<PageObjectLocation>& out) {
  for (const PageObjectLocation& object : CollectReplacedObjects(location)) {
    if (!taken.insert(object.position).second) continue;
    if (!IsReadInParts(GetObjectAtLocation(object))) {
      out.push_back(object);
      continue;
    }
    QPD_PageObjectHolder* form = GetFormObjects(GetObjectAtLocation(object));
    for (const ListedObject& listed : ListObjects(form)) TakeObject({object.page, form, listed.position}, taken, out);
  }
}

/// Returns the indexes of the units' objects in the order of painting. Annotations have none.
std::set<int> FindObjects(const PaintedPage& painted, const ReadingUnits& units) {
  std::set<int> indexes;
  for (const ReadingUnit& unit : units)
    for (const PageObjectLocation& object : unit.objects) indexes.insert(painted.Find(object));
  indexes.erase(-1);
  return indexes;
}

/// Returns the object that is read first. Borders and grounds are painted in front of all the words, and count only
/// where nothing else is there.
int ChooseFirst(CTagTree* tree, const PaintedPage& painted, const std::set<int>& indexes) {
  const auto isRead = [&](int index) {
    const PageObjectLocation& object = painted.GetObjects()[index].location;
    const ITagTree::Nodes references = tree ? tree->GetNodesOfContentItem({object}) : ITagTree::Nodes();
    return !references.empty() && IsHeardThrough(references.front(), GetObjectAtLocation(object));
  };
  const auto first = std::ranges::find_if(indexes, isRead);
  return first == indexes.end() ? *indexes.begin() : *first;
}

}  // namespace

CPDFOrder_RetagOper::CPDFOrder_RetagOper(QPD_Document* document, QPD_Page* page, int pageIndex)
    : document_(document), tree_(FindTagTree(document)), page_(page), pageIndex_(pageIndex) {}

bool CPDFOrder_RetagOper::RetagSelection(const std::vector<FloatRect>& areas) {
  CollectSelectedContent(areas);
  const bool isAnyFilled = tree_ && FillBareFigures({*tree_, page_}, pieces_);
  const bool hasChanged = OrderContent() || isAnyFilled;
  return OrderStructure() || hasChanged;
}

void CPDFOrder_RetagOper::CollectSelectedContent(const std::vector<FloatRect>& areas) {
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(document_, pageIndex_);
  const PaintedPage painted(page_);
  // A part of a form has no place of its own unless the form is read in parts.
  const auto hasOwnPlace = [&](const ContentPiece& piece) { return painted.IsOpen(piece.list); };
  ContentPieces chosen;
  for (const FloatRect& area : areas) {
    CPDF_OrderDataInRect here(pageIndex_, false);
    here.Add(CollectItemsInRect(page_, annotations.GetAnnotList(), area, TextChoice::kWords));
    here.Remove(chosen);
    ReadingUnit& unit = units_.emplace_back();
    for (const ContentPiece& piece : here.GetPieces()) {
      chosen.push_back(piece);
      if (piece.annotation) {
        if (!IsPopupAnnotation(piece.annotation)) unit.annotations.push_back(piece.annotation);
      } else if (hasOwnPlace(piece)) {
        pieces_.push_back(piece);
        unitOfPiece_.push_back(units_.size() - 1);
      }
    }
  }
}

bool CPDFOrder_RetagOper::SplitSelectedText(PageContentEdit& edit) {
  const std::vector<PageObjectLocation> objects = SplitTextObjects(edit, page_, pieces_);
  std::set<uint64_t> taken;
  for (size_t i = 0; i < objects.size(); ++i) TakeObject(objects[i], taken, units_[unitOfPiece_[i]].objects);
  return !std::ranges::all_of(pieces_, &ContentPiece::IsCurrent);
}

bool CPDFOrder_RetagOper::OrderContent() {
  ContentItemsEdit edit(document_);
  const bool isCut = SplitSelectedText(edit);
  const PaintedPage painted(page_);
  const std::set<int> moving = FindObjects(painted, units_);
  ReadingMover mover(edit, tree_.get(), page_);
  mover.Separate(units_);
  if (moving.empty()) return isCut;
  const int first = ChooseFirst(tree_.get(), painted, moving);
  // The page is looked at again, because separating has given out new MCIDs.
  const auto move = PlanContentMove(page_, PaintedPage(page_), units_, InFrontOf(painted.GetObjects()[first].location));
  return (move && mover.MoveContent(*move, units_)) || isCut;
}

bool CPDFOrder_RetagOper::OrderStructure() {
  if (!tree_) return false;
  std::vector<ITagTree::Nodes> areas;
  std::set<ITagTree::Node> moving;
  for (const ReadingUnit& unit : units_) {
    // The references are sorted as they are heard: word processors paint pictures and boxes far from their text.
    SortNodesByPosition(areas.emplace_back(unit.GetReferences({*tree_, page_})), false);
    moving.insert(areas.back().begin(), areas.back().end());
  }
  StructureMover structure({*tree_, page_});
  // The areas come together where the first of their content is heard. It may not be painted first, as browsers paint
  // some blocks last.
  ITagTree::Nodes before = GetReferencesInOrder();
  const auto isFirst = [&](const ITagTree::Node& one) {
    return moving.contains(one) && structure.FindFirstRead({one});
  };
  const auto first = std::ranges::find_if(before, isFirst);
  if (first == before.end()) {
    structure.GatherAreas(areas);
  } else {
    before.erase(first, before.end());
    std::ranges::reverse(before);
    structure.MoveAreas(areas, structure.FindFirstRead(before));
  }
  return structure.HasMoved();
}

ITagTree::Nodes CPDFOrder_RetagOper::GetReferencesInOrder() const {
  std::vector<PageObjectLocation> objects;
  const PaintedPage painted(page_);
  for (const PaintedObject& object : painted.GetObjects()) objects.push_back(object.location);
  ITagTree::Nodes references = tree_->GetNodesOfContentItem(objects);
  SortNodesByPosition(references, false);
  return references;
}

}  // namespace lumarch
