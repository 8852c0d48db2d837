/*
 * Moves an object by inserting a transformed copy at the destination and then removing the
 * original. On the way, its own sequences get MCIDs that are free in the new stream, and the tag
 * tree gets nodes that refer to them. Forms keep their inner MCIDs, so only the page in their
 * references changes.
 */
#include "engine/content/object_transfer.h"

#include "engine/content/inverse_matrix.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/shared_references.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"

namespace lumarch {

uint64_t ObjectTransfer::Move(const PageObjectLocation& from, const FloatMatrix& matrix, const MarkItems& ownMarks,
                              const Destination& destination) {
  QPD_PageObject* object = GetObjectAtLocation(from);
  QPD_PageObject* copy = PageObjectClone(object);
  // First to the page, then back into the space of the destination: if the old list is shifted by
  // 100 and the new one by 30, the copy is shifted by 70.
  PageObjectTransform(copy, MatrixConcat(matrix, InvertMatrix(destination.matrix)));
  MarkItems marks = destination.marks;
  // The sequences around the destination come first, and the object's own ones are added behind
  // them.
  for (const MarkItem& item : ownMarks) {
    marks.push_back(TransferSequence(item, {from.page, from.list}, destination));
  }
  // Inserting goes before removing, so that the original is still in its list when the destination
  // refuses the copy.
  const uint64_t position = edit_.Insert({destination.page, destination.list, destination.after}, copy, marks);
  if (!position) return 0;
  if (PDFPageGetDict(from.page) != PDFPageGetDict(destination.page)) {
    TransferFormReferences(GetFormObjects(copy), from.page, destination.page);
  }
  edit_.Remove(from);
  edit_.Follow(from.position, position);
  return position;
}

MarkItem ObjectTransfer::TransferSequence(const MarkItem& item, const Stream& from, const Destination& destination) {
  return transferred_.Get(item, [&](const MarkItem& old) {
    const int mcid = old.GetMCID();
    // A sequence without an MCID has no reference to transfer, and uses up no free MCID.
    if (mcid < 0) return old.CopyWithMCID(-1);
    const int newMCID = edit_.GetFreeMCID(destination.page, destination.list);
    TransferReference(from, mcid, {destination.page, destination.list}, newMCID);
    return old.CopyWithMCID(newMCID);
  });
}

void ObjectTransfer::TransferReference(const Stream& from, int mcid, const Stream& to, int newMCID) {
  IInnerTagTree* tree = edit_.GetTree();
  const auto node = tree ? tree->FindMarkedContentRaw(PDFPageGetDict(from.first), from.second, mcid) : nullptr;
  if (!node) return;
  const auto parent = node->GetParentNode();
  // The new node gets the same parent as the old one, with the old node given as its place. The
  // old reference is not deleted here but handed to WatchReference.
  tree->CreateMarkedContentNode({parent, node, PDFPageGetDict(to.first)}, to.second, newMCID);
  edit_.WatchReference(from.first, from.second, mcid);
}

void ObjectTransfer::TransferFormReferences(QPD_PageObjectHolder* form, QPD_Page* from, QPD_Page* page) {
  IInnerTagTree* tree = edit_.GetTree();
  for (const int mcid : tree ? GetUsedMCIDs(form) : std::set<int>()) {
    const auto node = tree->FindMarkedContentRaw(PDFPageGetDict(from), form, mcid);
    if (node) MoveReferenceToPage(*tree, node, form, PDFPageGetDict(page));
  }
  // Nested forms are reached through every object; for one that is not a form the list is null,
  // and the recursion ends there.
  for (const ListedObject& listed : ListObjects(form))
    TransferFormReferences(GetFormObjects(listed.object), from, page);
}

}  // namespace lumarch
