#include "engine/order/order_moves.h"

#include <algorithm>
#include <functional>

#include "engine/content/object_container.h"
#include "engine/order/reading_mover.h"
#include "engine/order/selection.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

struct ListPlace {
  QPD_PageObjectHolder* list;
  uint64_t after;
};

std::vector<PageObjectLocation> LocateObjects(ContentItemsEdit& edit, const OrderItem& item) {
  std::vector<PageObjectLocation> objects;
  for (const auto& content : item)
    for (const auto& object : CollectObjectItems(ToContentItem(content))) objects.push_back(edit.Locate(*object));
  return objects;
}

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
  const bool areInList = std::ranges::all_of(units, [&](const ReadingUnit& unit) {
    return std::ranges::all_of(unit.objects, [&](const auto& object) { return object.holder == location.holder; });
  });
  const auto forms = FindEnclosingForms(page, location.holder);
  if (areInList || !forms || forms->empty()) return InFrontOf(location);
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  for (const ListedObject& listed : ListObjects(list))
    if (listed.object == forms->front()) return InFrontOf({page, list, listed.position});
  return {list, 0};
}

}  // namespace

OrderEditResult MoveOrderItems(CPDFOrder_DataOper& data, int pageIndex, const std::vector<int>& places, int target) {
  const OrderItems items = data.GetItems(pageIndex);
  const OrderItems moving = data.PickItems(pageIndex, places);
  if (moving.empty() || target >= static_cast<int>(items.size())) return kOrderUnchanged;
  std::vector<int> concerned = places;
  if (target >= 0) concerned.push_back(target);
  const bool isNearAnnotation = data.IsNearAnnotation(pageIndex, concerned);
  const auto isMoving = [&](int place) { return std::ranges::find(places, place) != places.end(); };
  while (target >= 0 && isMoving(target)) --target;
  // Annotations are in no list of page objects.
  int lastContent = target;
  while (lastContent >= 0 && (isMoving(lastContent) || IsAnnotation(items[lastContent]))) --lastContent;

  ContentItemsEdit edit(data.GetDocument());
  QPD_Page* page = edit.GetPageOf(*ToContentItem(moving[0][0]));
  const auto tree = GetTagTreeManagerImpl().FindTagTree(data.GetDocument(), false, true);
  ReadingUnits units, contentUnits;
  for (const OrderItem& item : moving) {
    ReadingUnit unit;
    if (IsAnnotation(item)) {
      unit.annotations.push_back(item[0]->GetAnnotDict());
    } else {
      unit.objects = LocateObjects(edit, item);
    }
    units.push_back(std::move(unit));
  }

  ReadingMover mover(edit, tree.get(), page, pageIndex);
  const bool hasContent = std::ranges::any_of(units, [](const ReadingUnit& unit) { return !unit.objects.empty(); });
  if (hasContent) {
    ListPlace place;
    if (lastContent >= 0) {
      const PageObjectLocation last = LocateObjects(edit, items[lastContent]).back();
      place = {last.holder, FindEndOfSequence(last.holder, last.position)};
    } else {
      place = FindTop(page, units);
    }
    if (!mover.MoveContent(units, place.list, place.after)) return kOrderUnchanged;
  }
  ITagTree::Node behind;
  if (tree && target >= 0) {
    if (IsAnnotation(items[target])) {
      behind = tree->FindAnnotRefRaw(PDFPageGetDict(page), items[target][0]->GetAnnotDict());
    } else if (const auto references = tree->GetNodesOfContentItem(LocateObjects(edit, items[target]));
               !references.empty()) {
      behind = references.back();
    }
  }
  if (behind || target < 0) mover.MoveStructure(units, behind);
  if (!mover.HasMoved()) return kOrderUnchanged;
  return isNearAnnotation ? kOrderChangedNearAnnotation : kOrderChanged;
}

bool ReadAreasInOrder(QPD_Document* document, int pageIndex, const std::vector<FloatRect>& areas) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, pageIndex);
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(document, pageIndex);
  // What lies in several areas belongs to the first.
  ContentPieces objects;
  ReadingUnits units;
  std::vector<size_t> counts;
  CPDF_OrderDataInRect chosen(pageIndex, false);
  for (const FloatRect& area : areas) {
    CPDF_OrderDataInRect here(pageIndex, false);
    here.Add(FindPiecesInRect(page.GetPage(), annotations.GetAnnotList(), area, TextChoice::kCentres));
    here.Remove(chosen.GetPieces());
    chosen.Add(here.GetPieces());
    ReadingUnit& unit = units.emplace_back();
    counts.push_back(0);
    for (const ContentPiece& piece : here.GetPieces()) {
      if (piece.annotation) {
        unit.annotations.push_back(piece.annotation);
      } else {
        objects.push_back(piece);
        ++counts.back();
      }
    }
  }
  if (chosen.GetPieces().empty()) return false;

  ContentItemsEdit edit(document);
  const auto tree = GetTagTreeManagerImpl().FindTagTree(document, false, true);
  const std::vector<PageObjectLocation> locations = CutOut(edit, page.GetPage(), objects);
  auto next = locations.begin();
  for (size_t i = 0; i < units.size(); ++i) {
    units[i].objects.assign(next, next + static_cast<std::ptrdiff_t>(counts[i]));
    next += static_cast<std::ptrdiff_t>(counts[i]);
  }
  ReadingMover mover(edit, tree.get(), page.GetPage(), pageIndex);
  if (locations.empty()) {
    if (tree) mover.GatherStructure(units);
    return mover.HasMoved();
  }

  const PaintedPage painted(page.GetPage());
  int first = static_cast<int>(painted.GetObjects().size());
  for (const PageObjectLocation& location : locations) {
    const int index = painted.Find(location);
    if (index >= 0) first = std::min(first, index);
  }
  if (first == static_cast<int>(painted.GetObjects().size())) return false;
  ITagTree::Node behind;
  for (int i = first - 1; tree && i >= 0 && !behind; --i) {
    const auto references = tree->GetNodesOfContentItem({painted.GetObjects()[i].location});
    if (!references.empty()) behind = references.back();
  }
  const ListPlace place = InFrontOf(painted.GetObjects()[first].location);
  mover.MoveContent(units, place.list, place.after);
  mover.MoveStructure(units, behind);
  const auto isCut = [](const ContentPiece& piece, const PageObjectLocation& location) {
    return piece.position != location.position;
  };
  return mover.HasMoved() || !std::ranges::equal(objects, locations, std::not_fn(isCut));
}

}  // namespace lumarch
