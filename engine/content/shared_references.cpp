/*
 * Hands the structure references of a form's content over to another page that paints the same
 * form: LeaveToOtherPage finds that page and the reference of an MCID, and MoveReferenceToPage
 * puts a new node in the old one's place.
 */
#include "engine/content/shared_references.h"

#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

void MoveReferenceToPage(IInnerTagTree& tree, const ITagTree::Node& reference, QPD_PageObjectHolder* form,
                         QPD_Dictionary* page) {
  // Place and MCID are read before the deletion, since both come from the node that goes.
  const TagNodeInsertPos place = {reference->GetParentNode(), reference->GetPrevSibling(), page};
  const int mcid = MarkedContentRefGetMCID(StructNodeGetMCR(reference->GetHostNode()));
  // The old reference goes first: as long as it is there, it stands for the other page, too.
  tree.DeleteNode(reference, /*recordUndo=*/true);
  tree.CreateMarkedContentNode(place, form, mcid);
}

std::set<int> LeaveToOtherPage(IInnerTagTree& tree, QPD_Page* page, QPD_PageObjectHolder* list,
                               const std::set<int>& mcids) {
  QPD_Form* form = mcids.empty() ? nullptr : PageObjectHolderGetForm(list);
  QPD_Dictionary* other = form ? PDFFormFindOtherPage(form, PDFPageGetDict(page)) : nullptr;
  // Without MCIDs, a form or another page nothing can be handed over, so the caller gets its set
  // back unchanged.
  if (!other) return mcids;
  for (const int mcid : mcids)
    if (const auto reference = tree.FindMarkedContentRaw(PDFPageGetDict(page), list, mcid))
      MoveReferenceToPage(tree, reference, list, other);
  return {};
}

}  // namespace lumarch
