#include "engine/content/artifact_marker.h"

#include <algorithm>

#include "engine/content/marked_content_edits.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

void ArtifactMarker::Run() {
  for (const ListedObject& listed : ListObjects(list_)) {
    const auto chosen = depths_.find(listed.position);
    chosen == depths_.end() ? Keep(listed) : MakeArtifact(listed, chosen->second);
  }
}

void ArtifactMarker::MakeArtifact(const ListedObject& listed, size_t depth) {
  const PageObjectLocation location = {page_, list_, listed.position};
  edit_.WatchReferences(location);
  UntagFormContent(edit_, location, nullptr, true, true);
  MarkItems marks = GetMarkItems(listed.object);
  for (MarkItem& item : marks) {
    if (item.GetMCID() < 0) continue;
    Progress& progress = GetProgress(item);
    progress.isCut |= progress.hasContent;
    item = untagged_.Get(item, [](const MarkItem& tagged) { return tagged.CopyWithMCID(-1); });
  }
  marks.insert(marks.begin() + static_cast<std::ptrdiff_t>(std::min(depth, marks.size())), artifact_);
  edit_.SetMarks(location, marks);
}

void ArtifactMarker::Keep(const ListedObject& listed) {
  const MarkItems old = GetMarkItems(listed.object);
  MarkItems marks = old;
  for (MarkItem& item : marks) {
    if (item.GetMCID() < 0) continue;
    Progress& progress = GetProgress(item);
    if (progress.isCut) CutOff(progress);
    progress.hasContent = true;
    item = progress.current;
  }
  if (marks != old) edit_.SetMarks({page_, list_, listed.position}, marks);
}

ArtifactMarker::Progress& ArtifactMarker::GetProgress(const MarkItem& item) {
  return progress_.try_emplace(item.Get(), Progress{item, item, false, false, nullptr}).first->second;
}

void ArtifactMarker::CutOff(Progress& progress) {
  const int mcid = edit_.GetFreeMCID(page_, list_);
  progress.current = progress.original.CopyWithMCID(mcid);
  progress.isCut = false;
  IInnerTagTree* tree = edit_.GetTree();
  if (!tree) return;
  QPD_Dictionary* page = PDFPageGetDict(page_);
  if (!progress.reference) progress.reference = tree->FindMarkedContentRaw(page, list_, progress.original.GetMCID());
  if (!progress.reference) return;
  const auto parent = progress.reference->GetParentNode();
  progress.reference = tree->CreateMarkedContentNode({parent, progress.reference, page}, list_, mcid);
}

}  // namespace lumarch
