/*
 * Moves items of the reading order both in the structure and in the content of the page. The
 * constructor turns the places into units of objects or annotations, settles which item they go
 * behind and plans both moves without making them; the move is possible only if both plans are.
 * `MoveItems` then carries them out, the content first and the structure after it. Target and
 * content place are found separately, because annotations are in the structure but not among the
 * page objects.
 */
#include "engine/order/moves/order_move.h"

#include <algorithm>
#include <set>

#include "engine/content/object_container.h"
#include "engine/order/moves/structure_mover.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Returns the place in front of all tagged content: in the list that all units are in already, else on the page
/// itself.
ListPlace FindTop(QPD_Page* page, const PaintedPage& painted, const ReadingUnits& units) {
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  const auto first = std::ranges::find_if(painted.GetObjects(), &PaintedObject::IsTagged);
  if (first == painted.GetObjects().end()) return {list, 0};
  const PageObjectLocation& location = first->location;
  // If all units are in the list of the first tagged object, they can go right in front of it.
  // Otherwise the place is in front of the outermost form around that object, on the page itself.
  const bool areInList = std::ranges::all_of(units, [&](const ReadingUnit& unit) {
    return std::ranges::all_of(unit.objects, [&](const auto& object) { return object.list == location.list; });
  });
  const auto forms = FindEnclosingForms(page, location.list);
  if (areInList || !forms || forms->empty()) return InFrontOf(location);
  for (const ListedObject& listed : ListObjects(list))
    if (listed.object == forms->front()) return InFrontOf({page, list, listed.position});
  return {list, 0};
}

/// Returns the place behind the marked content that the object is in.
ListPlace BehindSequenceOf(const PageObjectLocation& object) {
  MarkItems around = GetMarkItems(GetObjectAtLocation(object));
  // Only marks with an MCID tie content to the structure. Without one the place is right behind
  // the object.
  std::erase_if(around, [](const MarkItem& item) { return item.GetMCID() < 0; });
  const auto isAround = [&](const MarkItem& item) { return std::ranges::find(around, item) != around.end(); };
  ListPlace place = {object.list, object.position};
  uint64_t next = object.position;
  // Only steps past the object itself. The loop then goes on as long as the next object shares one
  // of the marks, so that the place never lies within a sequence, and ends at the end of the list,
  // where the position is zero.
  ObjectContainerGetNext(place.list, &next);
  while (const uint64_t current = next) {
    if (std::ranges::none_of(GetMarkItems(ObjectContainerGetNext(place.list, &next)), isAround)) break;
    place.after = current;
  }
  return place;
}

}  // namespace

CPDFOrder_MoveOper::CPDFOrder_MoveOper(CPDFOrder_DataOper& data, QPD_Page* page, int pageIndex,
                                       const std::vector<int>& places, int target)
    : data_(data), tree_(FindTagTree(data.GetDocument())), page_(page), pageIndex_(pageIndex) {
  moving_ = MakeUnits(places);
  const OrderItems& items = data.GetItems(pageIndex);
  if (moving_.empty() || target >= std::ssize(items)) return;

  const std::set<int> isMoving(places.begin(), places.end());
  // An annotation that has lost its tag has no place in the structure, so nothing can follow it.
  const auto isLost = [&](int place) { return IsAnnotation(items[place]) && !items[place][0]->GetStructNode(); };
  while (target >= 0 && (isMoving.contains(target) || isLost(target))) --target;
  // Annotations are in no list of page objects, so the content goes behind the last item that is none.
  int lastContent = target;
  while (lastContent >= 0 && (isMoving.contains(lastContent) || IsAnnotation(items[lastContent]))) --lastContent;
  // `PlanStructure` may step further back, but on its own copy of the target, so the place of the
  // content does not depend on that.
  isPossible_ = PlanStructure(target) && PlanContent(lastContent);
}

// Makes one unit of each item, even if that has several pieces of content, so that they stay
// together.
ReadingUnits CPDFOrder_MoveOper::MakeUnits(const std::vector<int>& places) const {
  ReadingUnits units;
  for (const OrderItem& item : data_.PickItems(pageIndex_, places)) {
    ReadingUnit& unit = units.emplace_back();
    if (IsAnnotation(item)) {
      unit.annotations.push_back(item[0]->GetAnnotDict());
      continue;
    }
    for (const auto& content : item)
      std::ranges::copy(CollectObjects(*ToContentItem(content), page_), std::back_inserter(unit.objects));
  }
  return units;
}

ITagTree::Nodes CPDFOrder_MoveOper::GetReferences(const ReadingUnits& units) const {
  ITagTree::Nodes references;
  for (const ReadingUnit& unit : units)
    std::ranges::copy(unit.GetReferences({*tree_, page_}), std::back_inserter(references));
  return references;
}

bool CPDFOrder_MoveOper::PlanStructure(int target) {
  // Without a structure only the content moves.
  if (!tree_) return true;
  const StructureMover structure({*tree_, page_});
  const ITagTree::Nodes moving = GetReferences(moving_);
  // Reads `target` anew with each call, so that the loop below can step back and ask again.
  const auto findTarget = [&] { return structure.FindLastRead(GetReferences(MakeUnits({target}))); };
  ITagTree::Node behind = findTarget();
  // The ground of words says nothing by itself and may go along with them. Then the place is behind what is read before
  // it.
  const bool isKnown = !GetReferences(MakeUnits({target})).empty();
  while (isKnown && target >= 0 && (!behind || structure.TakesAlong(moving, behind))) {
    --target;
    behind = findTarget();
  }
  // A null node means the top, in front of everything. If nothing was found and the target is
  // still an item, `behind_` stays without a value and `MoveItems` leaves the structure alone.
  if (behind || target < 0) behind_ = behind;
  const TableMoves moves = data_.GetOptions().groupLikeItems ? TableMoves::kKeepContent : TableMoves::kSingleContent;
  return structure.CanMoveItems(moving, behind, moves);
}

bool CPDFOrder_MoveOper::PlanContent(int lastContent) {
  // Annotations alone need no move of content, so `content_` stays empty and the move is still
  // possible.
  if (std::ranges::all_of(moving_, [](const ReadingUnit& unit) { return unit.objects.empty(); })) return true;
  const PaintedPage painted(page_);
  const ReadingUnits before = MakeUnits({lastContent});
  const ListPlace place =
      before.empty() ? FindTop(page_, painted, moving_) : BehindSequenceOf(before[0].objects.back());
  content_ = PlanContentMove(page_, painted, moving_, place);
  return content_.has_value();
}

bool CPDFOrder_MoveOper::MoveItems() {
  if (!isPossible_) return false;
  bool hasMoved = false;
  // The edit ends with this block, before the structure is touched.
  if (content_) {
    ContentItemsEdit edit(data_.GetDocument());
    ReadingMover mover(edit, tree_.get(), page_);
    mover.Separate(moving_);
    hasMoved = mover.MoveContent(*content_, moving_);
  }
  if (!behind_) return hasMoved;
  StructureMover structure({*tree_, page_});
  // The references are collected again here and not kept from the plan, as the content has been
  // separated and moved since.
  structure.MoveItems(GetReferences(moving_), *behind_);
  return hasMoved || structure.HasMoved();
}

}  // namespace lumarch
