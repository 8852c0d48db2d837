/*
 * Moves the objects of content items to another place in their list or into another list. The
 * constructor notes each item's objects, the number of marks around it and its matrix while the
 * page is still unchanged. MoveInto and MoveBehind work out a destination, and MoveTo puts
 * everything behind one anchor there. MoveObject reorders an object within its list, or leaves the
 * work to the transfer when the list changes. The noted positions are not renewed after a move, so
 * a mover serves for one move.
 */
#include "engine/content/content_mover.h"

#include <ranges>

#include "engine/content/marked_content_edits.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

ContentMover::ContentMover(ContentItemsEdit& edit, const ContentItems& items)
    : edit_(edit), items_(items), transfer_(edit) {
  // Each item needs a parent, as the parent's inner marks are those around the item. If an object
  // has the marks [A, B, C] and the parent's are [A, B], outerMarks is 2 and only C travels along.
  for (const auto& item : items)
    pieces_.push_back({edit.GetObjects(*item), item->GetParentItem()->GetInnerMarks().size(),
                       item->GetMatrixToPage(edit.GetPageOf(*item))});
}

void ContentMover::MoveInto(CPDF_ContentItem& target) {
  edit_.KeepContainersWithout(items_, &target);
  QPD_Page* page = edit_.GetPageOf(target);
  Destination destination = {page, target.GetList(page), 0, target.GetInnerMarks(), target.GetMatrixToPage(page)};
  // Content of a form goes into the form's own list, at its front since `after` stays 0. Its space
  // lies one step deeper, so the form's matrix is joined with that of the list around it.
  if (target.GetType() == kContentForm) {
    QPD_PageObject* form = GetObjectAtLocation(edit_.Locate(target));
    destination.list = GetFormObjects(form);
    destination.matrix = MatrixConcat(FormObjectGetMatrix(form), destination.matrix);
  } else if (const auto objects = edit_.GetObjects(target); !objects.empty()) {
    // The anchor is the object before the target's first one: in a list 10, 20, 30 with a target
    // that starts at 20, it becomes 10.
    destination.after = objects.front().position;
    ObjectContainerGetPrev(destination.list, &destination.after);
  }
  MoveTo(destination);
}

void ContentMover::MoveBehind(CPDF_ContentItem& target) {
  const auto parent = target.GetParentItem();
  edit_.KeepContainersWithout(items_, parent.get());
  QPD_Page* page = edit_.GetPageOf(target);
  const std::vector<PageObjectLocation> objects = edit_.GetObjects(target);
  // The marks are the parent's, because the moved objects become neighbours of the target and not
  // a part of it.
  MoveTo({page, target.GetList(page), objects.empty() ? 0 : objects.back().position, parent->GetInnerMarks(),
          target.GetMatrixToPage(page)});
}

// An anchor that moves itself would be no fixed point. If 20 and 30 move, a start at 30 steps back
// over 20 and ends at 10.
uint64_t ContentMover::FindAnchor(QPD_PageObjectHolder* list, uint64_t position) const {
  while (moving_.contains(position)) ObjectContainerGetPrev(list, &position);
  return position;
}

void ContentMover::ReleaseUnreadSequences(const Destination& destination) {
  QPD_StructTree* tree = edit_.GetTree() ? edit_.GetTree()->GetStructTreeHandle() : nullptr;
  std::set<int> unread;
  for (const MarkItem& item : destination.marks)
    if (!FindReferenceTo(tree, PDFPageGetDict(destination.page), destination.list, item.GetMCID()))
      unread.insert(item.GetMCID());
  unread.erase(-1);
  ReleaseSequences(edit_, destination.page, destination.list, unread);
}

void ContentMover::MoveTo(Destination destination) {
  // Done before the first object arrives, so that none enters a sequence whose MCID is about to
  // go.
  ReleaseUnreadSequences(destination);
  // The set has to be complete before the anchor is sought, or the search could stop at an object
  // that moves later.
  for (const Piece& piece : pieces_)
    for (const PageObjectLocation& object : piece.objects) moving_.insert(object.position);
  destination.after = FindAnchor(destination.list, destination.after);
  // All objects go right behind the same anchor, so the last one has to go first.
  for (const Piece& piece : pieces_ | std::views::reverse)
    for (const PageObjectLocation& object : piece.objects | std::views::reverse) MoveObject(object, piece, destination);
}

void ContentMover::MoveObject(const PageObjectLocation& from, const Piece& piece, const Destination& destination) {
  MarkItems ownMarks = GetMarkItems(GetObjectAtLocation(from));
  // The limit covers an object that has fewer marks than lie around its item.
  ownMarks.erase(ownMarks.begin(),
                 ownMarks.begin() + static_cast<std::ptrdiff_t>(std::min(piece.outerMarks, ownMarks.size())));
  if (from.list != destination.list) {
    transfer_.Move(from, piece.matrix, ownMarks, destination);
    return;
  }
  // The move gives the object a new position, so its marks have to be set there and not at `from`.
  const uint64_t position = edit_.Move(from, destination.after);
  MarkItems marks = destination.marks;
  // Outer sequences come first: the destination's [A] and the object's own [C] make [A, C].
  marks.insert(marks.end(), ownMarks.begin(), ownMarks.end());
  edit_.SetMarks({from.page, from.list, position}, marks);
}

}  // namespace lumarch
