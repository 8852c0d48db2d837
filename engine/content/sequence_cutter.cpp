/*
 * Splits marked content while walking once through a list's objects. SeparateObjects compares an
 * object with the one before it that has the same MCID and calls Cut where only one of the two is
 * to be separated. Mark then writes the MCIDs of the latest stretches into the object, so Cut has
 * to come first.
 */
#include "engine/content/sequence_cutter.h"

#include <algorithm>

#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

int SequenceCutter::Cut(int mcid) {
  QPD_Dictionary* page = PDFPageGetDict(page_);
  const auto [known, isFirst] = stretches_.try_emplace(mcid);
  Stretch& stretch = known->second;
  // Only the first cut searches by the page's MCID. Later cuts go on from the reference made last,
  // so the new pieces line up behind one another.
  if (isFirst && tree_) stretch.reference = tree_->FindMarkedContentRaw(page, list_, mcid);
  stretch.mcid = edit_.GetFreeMCID(page_, list_);
  // Copies made for the former stretch carry its MCID, so the new stretch must not reuse them.
  stretch.successors = {};
  if (stretch.reference)
    stretch.reference = tree_->CreateMarkedContentNode({stretch.reference->GetParentNode(), stretch.reference, page},
                                                       list_, stretch.mcid);
  return stretch.mcid;
}

MarkItem SequenceCutter::Get(const MarkItem& item) {
  const auto found = stretches_.find(item.GetMCID());
  if (found == stretches_.end()) return item;
  Stretch& stretch = found->second;
  return stretch.successors.Get(item, [&](const MarkItem& old) { return old.CopyWithMCID(stretch.mcid); });
}

void SequenceCutter::Mark(const ListedObject& listed) {
  const MarkItems before = GetMarkItems(listed.object);
  MarkItems marks = before;
  std::ranges::transform(marks, marks.begin(), [this](const MarkItem& item) { return Get(item); });
  if (marks != before) edit_.SetMarks({page_, list_, listed.position}, marks);
}

void SeparateObjects(PageContentEdit& edit, IInnerTagTree* tree, QPD_Page* page, QPD_PageObjectHolder* list,
                     const std::set<uint64_t>& positions) {
  SequenceCutter cutter(edit, tree, page, list);
  // For each MCID, whether the last of its objects was one to be separated.
  std::map<int, bool> areSeparate;
  for (const ListedObject& listed : ListObjects(list)) {
    const bool isSeparate = positions.contains(listed.position);
    // An empty sequence belongs to what is in front of it.
    const bool isEmpty = PageObjectGetType(listed.object) == kPageObjectEmptyMark;
    for (const MarkItem& item : isEmpty ? MarkItems() : GetMarkItems(listed.object)) {
      const int mcid = item.GetMCID();
      if (mcid < 0) continue;
      // The first object with an MCID sets the value itself, so it causes no cut. With three
      // objects of MCID 5 and only the middle one chosen, the second and the third cause a cut
      // each, and the first keeps 5.
      bool& wasSeparate = areSeparate.try_emplace(mcid, isSeparate).first->second;
      if (wasSeparate != isSeparate) cutter.Cut(mcid);
      wasSeparate = isSeparate;
    }
    cutter.Mark(listed);
  }
}

}  // namespace lumarch
