/*
 * Walks the objects of a list in content order and keeps, for each MCID, the state of the stretch
 * it is in. Where objects in the given positions meet others of the same sequence, the next
 * stretch gets a free MCID and, if the tree refers to the sequence, a reference behind the last
 * one.
 */
#include "engine/order/sequence_cutter.h"

#include <map>

#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// A sequence, as far as its objects were seen.
struct Progress {
  bool isSeparate;
  /// Of the stretch that the next object belongs to.
  int mcid;
  MarkItemSuccessors successors;
  /// Empty for content that nothing refers to.
  ITagTree::Node reference;
};

}  // namespace

void SeparateObjects(PageContentEdit& edit, CTagTree* tree, QPD_Page* page, QPD_PageObjectHolder* list,
                     const std::set<uint64_t>& positions) {
  QPD_Dictionary* pageDict = PDFPageGetDict(page);
  std::map<int, Progress> sequences;
  for (const ListedObject& listed : ListObjects(list)) {
    const int mcid = GetObjectMCID(listed.object);
    // An empty sequence belongs to what is in front of it.
    const bool isEmpty = PageObjectGetType(listed.object) == kPageObjectEmptyMark;
    if (mcid < 0 || (isEmpty && !sequences.contains(mcid))) continue;
    // An empty mark takes over the state of its sequence, so it never starts a stretch.
    const bool isSeparate = isEmpty ? sequences.at(mcid).isSeparate : positions.contains(listed.position);
    const auto [known, isNew] = sequences.try_emplace(mcid, Progress{isSeparate, mcid, {}, nullptr});
    Progress& progress = known->second;
    if (isNew && tree) progress.reference = tree->FindMarkedContentRaw(pageDict, list, mcid);
    // With objects A, B, C under MCID 5 and only B chosen, A keeps 5, while B and C each get a new
    // number.
    if (progress.isSeparate != isSeparate) {
      progress.isSeparate = isSeparate;
      progress.mcid = edit.GetFreeMCID(page, list);
      progress.successors = {};
      if (progress.reference)
        progress.reference = tree->CreateMarkedContentNode(
            {progress.reference->GetParentNode(), progress.reference, pageDict}, list, progress.mcid);
    }
    if (progress.mcid == mcid) continue;
    MarkItems items = GetMarkItems(listed.object);
    const auto renumber = [&](const MarkItem& old) { return old.CopyWithMCID(progress.mcid); };
    // Only the item with the old MCID is replaced; other marks around the object stay.
    for (MarkItem& item : items)
      if (item.GetMCID() == mcid) item = progress.successors.Get(item, renumber);
    edit.SetMarks({page, list, listed.position}, items);
  }
}

}  // namespace lumarch
