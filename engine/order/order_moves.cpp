/*
 * Changes in which order a page is read, in its lists of page objects and in the tag tree alike.
 * Both entry points describe what moves as reading units, one for each item or area, and share one
 * ContentItemsEdit between the steps of a call. A ReadingMover first moves the page objects to a
 * place in a list, then a StructureMover moves the references of the same units in the tree. The
 * order matters: places and neighbours are found before anything moves, and the references of the
 * units are taken after that. Without a tag tree, the page content alone is changed.
 */
#include "engine/order/order_moves.h"

#include <algorithm>
#include <set>

#include "engine/content/object_container.h"
#include "engine/content/replacement_text.h"
#include "engine/order/reading_mover.h"
#include "engine/order/selection.h"
#include "engine/order/structure_mover.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

// Names the object behind which something is put, not the one in front of which it goes. FindTop
// gives 0 where it knows no object to go behind.
struct ListPlace {
  QPD_PageObjectHolder* list;
  uint64_t after;
};

// For items of page content only: MakeUnits keeps annotations away, as what ToContentItem returns
// is dereferenced here.
std::vector<PageObjectLocation> LocateObjects(ContentItemsEdit& edit, const OrderItem& item) {
  std::vector<PageObjectLocation> objects;
  for (const auto& content : item)
    std::ranges::copy(edit.GetObjects(*ToContentItem(content)), std::back_inserter(objects));
  return objects;
}

// Steps back by one object, because a place is given by what lies in front of it. What is put
// there comes directly before the object.
ListPlace InFrontOf(const PageObjectLocation& object) {
  uint64_t after = object.position;
  ObjectContainerGetPrev(object.holder, &after);
  return {object.holder, after};
}

/// In front of all tagged content: in the list that all units are in already, else on the page itself.
ListPlace FindTop(QPD_Page* page, const ReadingUnits& units) {
  const PaintedPage painted(page);
  const auto first = std::ranges::find_if(painted.GetObjects(), &PaintedObject::IsTagged);
  const PageObjectLocation& location = first->location;
  // Units of nothing but annotations have no objects and count as being in the list.
  const bool areInList = std::ranges::all_of(units, [&](const ReadingUnit& unit) {
    return std::ranges::all_of(unit.objects, [&](const auto& object) { return object.holder == location.holder; });
  });
  // Units from several lists cannot simply go into the form that holds the first tagged object.
  // They go in front of the form as a whole.
  const auto forms = FindEnclosingForms(page, location.holder);
  if (areInList || !forms || forms->empty()) return InFrontOf(location);
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  // The first of the enclosing forms is the one listed on the page itself, so it is looked up
  // there and not in the list of an inner form.
  for (const ListedObject& listed : ListObjects(list))
    if (listed.object == forms->front()) return InFrontOf({page, list, listed.position});
  return {list, 0};
}

// Keeps the order of the items, so that unit i belongs to item i. The unit of an annotation has no
// objects and takes part in the move of the structure only.
ReadingUnits MakeUnits(ContentItemsEdit& edit, const OrderItems& items) {
  ReadingUnits units;
  for (const OrderItem& item : items) {
    ReadingUnit& unit = units.emplace_back();
    if (IsAnnotation(item)) {
      unit.annotations.push_back(item[0]->GetAnnotDict());
    } else {
      unit.objects = LocateObjects(edit, item);
    }
  }
  return units;
}

ITagTree::Nodes GetReferences(const ReadingMover& mover, const ReadingUnits& units) {
  ITagTree::Nodes references;
  for (const ReadingUnit& unit : units) std::ranges::copy(mover.GetReferences(unit), std::back_inserter(references));
  return references;
}

/// Behind the last content of the items, or at the top of the page where they have none.
ListPlace FindPlaceBehind(QPD_Page* page, const ReadingUnits& before, const ReadingUnits& moving) {
  if (before.empty()) return FindTop(page, moving);
  // The caller has stepped over annotations, so the last unit has objects. The place is behind the
  // end of the sequence around the last one, lest the moved content land inside it.
  const PageObjectLocation& last = before.back().objects.back();
  return {last.holder, FindEndOfSequence(last.holder, last.position)};
}

/// What the areas hold, one unit for each.
struct AreaContent {
  // An area that holds nothing still has its unit. Only annotations are filled in here;
  // ReadAreasInOrder adds the objects once the pieces are cut out.
  ReadingUnits units;
  /// The page content of all units, and the unit of each piece.
  ContentPieces pieces;
  // Runs parallel to the pieces: two pieces in the first area and one in the second give 0, 0, 1.
  std::vector<size_t> unitOfPiece;
  bool isEmpty = true;
};

/// What lies in several areas belongs to the first.
AreaContent FindAreaContent(QPD_Document* document, QPD_Page* page, int pageIndex,
                            const std::vector<FloatRect>& areas) {
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(document, pageIndex);
  AreaContent content;
  CPDF_OrderDataInRect chosen(pageIndex, false);
  for (const FloatRect& area : areas) {
    CPDF_OrderDataInRect here(pageIndex, false);
    here.Add(FindPiecesInRect(page, annotations.GetAnnotList(), area, TextChoice::kCentres));
    // Takes away what earlier areas have chosen before this area's own pieces are added to that. A
    // piece in areas 0 and 1 thus ends up in unit 0 alone.
    here.Remove(chosen.GetPieces());
    chosen.Add(here.GetPieces());
    ReadingUnit& unit = content.units.emplace_back();
    for (const ContentPiece& piece : here.GetPieces()) {
      if (piece.annotation) {
        unit.annotations.push_back(piece.annotation);
      } else {
        content.pieces.push_back(piece);
        content.unitOfPiece.push_back(content.units.size() - 1);
      }
    }
  }
  content.isEmpty = chosen.GetPieces().empty();
  return content;
}

/// The index of the one that is painted first; -1 when none is painted by itself.
int FindFirstPainted(const PaintedPage& painted, const ReadingUnits& units) {
  // With indexes 7, -1 and 4 the result is 4: a negative index is skipped and does not count as
  // the smallest.
  int first = -1;
  for (const ReadingUnit& unit : units)
    for (const PageObjectLocation& object : unit.objects)
      if (const int index = painted.Find(object); index >= 0 && (first < 0 || index < first)) first = index;
  return first;
}

/// The references of the objects in front of the index, the nearest first.
ITagTree::Nodes GetReferencesBefore(CTagTree& tree, const PaintedPage& painted, int index) {
  std::vector<PageObjectLocation> objects;
  // Counts down, so index 3 gives the objects 2, 1, 0. For 0 and for -1 the loop does not run.
  for (int i = index - 1; i >= 0; --i) objects.push_back(painted.GetObjects()[i].location);
  return tree.GetNodesOfContentItem(objects);
}

}  // namespace

// Puts the picked items behind the item at the target, or at the top of the page when the target
// is negative.
OrderEditResult MoveOrderItems(CPDFOrder_DataOper& data, int pageIndex, const std::vector<int>& places, int target) {
  const OrderItems items = data.GetItems(pageIndex);
  const OrderItems moving = data.PickItems(pageIndex, places);
  if (moving.empty() || target >= static_cast<int>(items.size())) return kOrderUnchanged;
  std::vector<int> concerned = places;
  if (target >= 0) concerned.push_back(target);
  // Asked with the target as given and before any edit, as the answer describes the order that the
  // caller saw.
  const bool isNearAnnotation = data.IsNearAnnotation(pageIndex, concerned);
  // An item that moves itself cannot be what the others go behind, so the target steps back over
  // such items. With places 2 and 3 and target 3 it becomes 1.
  const auto isMoving = [&](int place) { return std::ranges::find(places, place) != places.end(); };
  while (target >= 0 && isMoving(target)) --target;
  // Annotations are in no list of page objects.
  int lastContent = target;
  while (lastContent >= 0 && (isMoving(lastContent) || IsAnnotation(items[lastContent]))) --lastContent;

  ContentItemsEdit edit(data.GetDocument());
  QPD_Page* page = edit.GetPageOf(*ToContentItem(moving[0][0]));
  const auto tree = FindTagTree(data.GetDocument());
  ReadingUnits units = MakeUnits(edit, moving);
  const ReadingUnits before = MakeUnits(edit, data.PickItems(pageIndex, {lastContent}));
  ReadingMover mover(edit, tree.get(), page);

  ITagTree::Node behind;
  if (tree) {
    const StructureMover structure(*tree, page, pageIndex);
    behind = structure.FindLastRead(GetReferences(mover, MakeUnits(edit, data.PickItems(pageIndex, {target}))));
    const TableMoves moves = data.GetOptions().groupLikeItems ? TableMoves::kKeepContent : TableMoves::kSingleContent;
    // Checked before MoveContent, so that a refusal by the structure leaves the content where it
    // is.
    if (!structure.CanMoveItems(GetReferences(mover, units), behind, moves)) return kOrderUnchanged;
  }
  if (!std::ranges::all_of(moving, IsAnnotation)) {
    const ListPlace place = FindPlaceBehind(page, before, units);
    if (!mover.MoveContent(units, place.list, place.after)) return kOrderUnchanged;
  }
  bool hasMoved = mover.HasMoved();
  // A target for which the tree has no last read node leaves the structure alone. Without a
  // target, the empty node stands for the front.
  if (tree && (behind || target < 0)) {
    StructureMover structure(*tree, page, pageIndex);
    structure.MoveItems(GetReferences(mover, units), behind);
    hasMoved |= structure.HasMoved();
  }
  if (!hasMoved) return kOrderUnchanged;
  return isNearAnnotation ? kOrderChangedNearAnnotation : kOrderChanged;
}

bool ReadAreasInOrder(QPD_Document* document, int pageIndex, const std::vector<FloatRect>& areas) {
  const CQPD_PageProxy proxy = GetProviderProxy()->GetPageProxy(document, pageIndex);
  QPD_Page* page = proxy.GetPage();
  auto [units, pieces, unitOfPiece, isEmpty] = FindAreaContent(document, page, pageIndex, areas);
  if (isEmpty) return false;

  ContentItemsEdit edit(document);
  const auto tree = FindTagTree(document);
  // Gives one object for each piece, in the same order, which is why index i serves for both
  // below.
  const std::vector<PageObjectLocation> objects = CutOut(edit, page, pieces);
  bool isCut = false;
  // Several pieces can lead to the same object, for instance through one replacement text. It is
  // listed once, in the unit that came first.
  std::set<std::pair<QPD_PageObjectHolder*, uint64_t>> taken;
  for (size_t i = 0; i < objects.size(); ++i) {
    // What one text stands for goes as a whole, with the first area that holds some of it.
    for (const PageObjectLocation& object : CollectReplacedObjects(objects[i]))
      if (taken.emplace(object.holder, object.position).second) units[unitOfPiece[i]].objects.push_back(object);
    // An object at another position than its piece was newly cut out, which is a change even if
    // nothing moves later.
    isCut |= pieces[i].position != objects[i].position;
  }
  // Looked up after the cutting, so that the indexes fit the objects as they are now.
  const PaintedPage painted(page);
  const int first = FindFirstPainted(painted, units);
  if (first < 0 && !objects.empty()) return false;

  ReadingMover mover(edit, tree.get(), page);
  mover.Separate(units);
  // Has to be read before MoveContent, which changes what lies in front of the first object.
  const ITagTree::Nodes before = tree ? GetReferencesBefore(*tree, painted, first) : ITagTree::Nodes();
  if (first >= 0) {
    // The areas gather where the earliest painted of their objects stands, whichever area that one
    // is in.
    const ListPlace place = InFrontOf(painted.GetObjects()[first].location);
    mover.MoveContent(units, place.list, place.after);
  }
  if (!tree) return isCut || mover.HasMoved();

  std::vector<ITagTree::Nodes> references;
  for (const ReadingUnit& unit : units) references.push_back(mover.GetReferences(unit));
  StructureMover structure(*tree, page, pageIndex);
  // Areas with annotations only have no painted object to find a place by, so their references are
  // gathered among themselves.
  objects.empty() ? structure.GatherAreas(references)
                  : structure.MoveAreas(references, structure.FindFirstRead(before));
  return isCut || mover.HasMoved() || structure.HasMoved();
}

}  // namespace lumarch
