#include "engine/content/content_mover.h"

#include <cmath>
#include <ranges>

#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"

namespace lumarch {

bool Invert(const FloatMatrix& m, FloatMatrix* inverse) {
  const double determinant = static_cast<double>(m.a) * m.d - static_cast<double>(m.b) * m.c;
  if (determinant == 0 || !std::isfinite(1 / determinant)) return false;
  *inverse = {static_cast<float>(m.d / determinant),
              static_cast<float>(-m.b / determinant),
              static_cast<float>(-m.c / determinant),
              static_cast<float>(m.a / determinant),
              static_cast<float>((static_cast<double>(m.c) * m.f - static_cast<double>(m.d) * m.e) / determinant),
              static_cast<float>((static_cast<double>(m.b) * m.e - static_cast<double>(m.a) * m.f) / determinant)};
  return true;
}

void ContentMover::MoveInto(CPDF_ContentItem& target) {
  edit_.KeepContainersWithout(items_, &target);
  QPD_Page* page = edit_.GetPageOf(target);
  Destination destination = {page, target.GetList(page), 0, target.GetInnerMarks(), target.GetMatrixToPage(page)};
  if (target.GetType() == kContentForm) {
    QPD_PageObject* form = GetObjectAtLocation(edit_.Locate(target));
    destination.list = GetFormObjects(form);
    destination.matrix = MatrixConcat(FormObjectGetMatrix(form), destination.matrix);
  } else if (const ContentItems objects = CollectObjectItems(target.shared_from_this()); !objects.empty()) {
    destination.after = objects.front()->GetObjectPosition();
    ObjectContainerGetPrev(destination.list, &destination.after);
  }
  MoveTo(destination);
}

void ContentMover::MoveBehind(CPDF_ContentItem& target) {
  const auto parent = target.GetParentItem();
  edit_.KeepContainersWithout(items_, parent.get());
  QPD_Page* page = edit_.GetPageOf(target);
  const ContentItems objects = CollectObjectItems(target.shared_from_this());
  MoveTo({page, target.GetList(page), objects.empty() ? 0 : objects.back()->GetObjectPosition(),
          parent->GetInnerMarks(), target.GetMatrixToPage(page)});
}

uint64_t ContentMover::FindAnchor(QPD_PageObjectHolder* list, uint64_t position) const {
  while (moving_.contains(position)) ObjectContainerGetPrev(list, &position);
  return position;
}

void ContentMover::MoveTo(const Destination& place) {
  for (const auto& item : items_) {
    for (const auto& object : CollectObjectItems(item)) moving_.insert(object->GetObjectPosition());
  }
  Destination destination = place;
  destination.after = FindAnchor(place.list, place.after);
  // Each goes right behind the anchor, so the last one is the first to go.
  for (const auto& item : items_ | std::views::reverse) {
    const size_t outerMarks = item->GetParentItem()->GetInnerMarks().size();
    for (const auto& object : CollectObjectItems(item) | std::views::reverse) {
      MoveObject(*object, outerMarks, destination);
    }
  }
}

void ContentMover::MoveObject(CPDF_ContentItem& object, size_t outerMarks, const Destination& destination) {
  const PageObjectLocation from = edit_.Locate(object);
  MarkItems ownMarks = GetMarkItems(GetObjectAtLocation(from));
  ownMarks.erase(ownMarks.begin(),
                 ownMarks.begin() + static_cast<std::ptrdiff_t>(std::min(outerMarks, ownMarks.size())));
  if (from.holder != destination.list) {
    Transfer(from, object.GetMatrixToPage(from.page), ownMarks, destination);
    return;
  }
  const uint64_t position = edit_.Move(from, destination.after);
  MarkItems marks = destination.marks;
  marks.insert(marks.end(), ownMarks.begin(), ownMarks.end());
  edit_.SetMarks({from.page, from.holder, position}, marks);
}

void ContentMover::Transfer(const PageObjectLocation& from, const FloatMatrix& matrix, const MarkItems& ownMarks,
                            const Destination& destination) {
  QPD_PageObject* object = GetObjectAtLocation(from);
  QPD_PageObject* copy = PageObjectClone(object);
  FloatMatrix toList;
  if (Invert(destination.matrix, &toList)) PageObjectTransform(copy, MatrixConcat(matrix, toList));
  MarkItems marks = destination.marks;
  for (const MarkItem& item : ownMarks) {
    marks.push_back(TransferSequence(item, {from.page, from.holder}, destination));
  }
  const uint64_t position = edit_.Insert(destination.page, destination.list, destination.after, copy, marks);
  if (!position) return;
  if (PDFPageGetDict(from.page) != PDFPageGetDict(destination.page)) {
    TransferFormReferences(GetFormObjects(copy), destination.page);
  }
  edit_.Remove(from);
  edit_.Follow(from.position, position);
}

MarkItem ContentMover::TransferSequence(const MarkItem& item, const Stream& from, const Destination& destination) {
  return transferred_.Get(item, [&](const MarkItem& old) {
    const int mcid = old.GetMCID();
    if (mcid < 0) return old.CopyWithMCID(-1);
    const int newMCID = edit_.GetFreeMCID(destination.page, destination.list);
    TransferReference(from, mcid, {destination.page, destination.list}, newMCID);
    return old.CopyWithMCID(newMCID);
  });
}

void ContentMover::TransferReference(const Stream& from, int mcid, const Stream& to, int newMCID) {
  IInnerTagTree* tree = edit_.GetTree();
  const auto node = tree ? tree->FindMarkedContentRaw(PDFPageGetDict(from.first), from.second, mcid) : nullptr;
  if (!node) return;
  const auto parent = std::static_pointer_cast<ITagTreeNode>(node->GetParent());
  tree->CreateMarkedContentNode({parent, node, PDFPageGetDict(to.first)}, to.second, newMCID);
  edit_.WatchReference(from.first, from.second, mcid);
}

void ContentMover::TransferFormReferences(QPD_PageObjectHolder* form, QPD_Page* page) {
  IInnerTagTree* tree = edit_.GetTree();
  for (const int mcid : tree ? GetUsedMCIDs(form) : std::set<int>()) {
    const auto node = tree->FindMarkedContentRaw(PDFPageGetDict(page), form, mcid);
    if (!node) continue;
    const TagNodeInsertPos place = {std::static_pointer_cast<ITagTreeNode>(node->GetParent()), node->GetPrevSibling(),
                                    PDFPageGetDict(page)};
    tree->DeleteNode(node, true);
    tree->CreateMarkedContentNode(place, form, mcid);
  }
  for (const ListedObject& listed : ListObjects(form)) TransferFormReferences(GetFormObjects(listed.object), page);
}

}  // namespace lumarch
