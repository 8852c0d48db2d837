#include "engine/content/artifact_marker.h"

#include <algorithm>

#include "engine/content/list_index.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/replacement_text.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

void ArtifactMarker::Choose(uint64_t position, size_t depth) {
  if (depths_.contains(position)) return;
  const MarkItems marks = GetMarkItems(ObjectContainerGetAt(list_, position));
  const size_t replacement = FindReplacement(marks);
  const size_t tagged =
      std::ranges::find_if(marks, [](const MarkItem& item) { return item.GetMCID() >= 0; }) - marks.begin();
  const bool cutsReplacement = depth <= replacement || tagged <= replacement;
  depths_[position] = depth;
  if (replacement == marks.size() || !cutsReplacement) return;
  for (const PageObjectLocation& object : CollectReplacedObjects({page_, list_, position}))
    depths_[object.position] = std::min(depth, replacement);
}

void ArtifactMarker::ChooseSequence(int mcid) {
  chosenMCIDs_.insert(mcid);
  const auto& objects = ListIndex::Of(list_).objectsByMCID;
  const auto own = objects.find(mcid);
  if (own == objects.end()) return;
  for (const ListedObject& listed : own->second) {
    // A replacement text around the sequence may stand for other tagged content too.
    const MarkItems marks = GetMarkItems(listed.object);
    const size_t replacement = FindReplacement(marks);
    const size_t sequence = std::ranges::find(marks, mcid, &MarkItem::GetMCID) - marks.begin();
    Choose(listed.position, replacement < sequence ? replacement + 1 : 0);
  }
}

void ArtifactMarker::Run() {
  for (const ListedObject& listed : ListObjects(list_)) {
    const auto chosen = depths_.find(listed.position);
    chosen == depths_.end() ? Keep(listed) : MakeArtifact(listed, chosen->second);
  }
}

void ArtifactMarker::MakeArtifact(const ListedObject& listed, size_t depth) {
  const PageObjectLocation location = {page_, list_, listed.position};
  edit_.WatchReferences(location);
  UntagFormContent(edit_, location, UntaggedContent::kArtifact);
  MarkItems marks = GetMarkItems(listed.object);
  for (MarkItem& item : marks) {
    if (item.GetMCID() < 0) continue;
    Progress& progress = GetProgress(item);
    progress.isCut |= progress.hasContent;
    item = Untag(item);
  }
  marks.insert(marks.begin() + static_cast<std::ptrdiff_t>(std::min(depth, marks.size())), artifact_);
  edit_.SetMarks(location, marks);
}

void ArtifactMarker::Keep(const ListedObject& listed) {
  const MarkItems old = GetMarkItems(listed.object);
  MarkItems marks = old;
  for (MarkItem& item : marks) {
    if (item.GetMCID() < 0) continue;
    if (chosenMCIDs_.contains(item.GetMCID())) {
      item = Untag(item);
      continue;
    }
    Progress& progress = GetProgress(item);
    if (progress.isCut) CutOff(progress);
    progress.hasContent = true;
    item = progress.current;
  }
  if (marks != old) edit_.SetMarks({page_, list_, listed.position}, marks);
}

const MarkItem& ArtifactMarker::Untag(const MarkItem& item) {
  return untagged_.Get(item, [](const MarkItem& tagged) { return tagged.CopyWithMCID(-1); });
}

ArtifactMarker::Progress& ArtifactMarker::GetProgress(const MarkItem& item) {
  return progress_.try_emplace(item.Get(), Progress{item, item, false, false, nullptr}).first->second;
}

void ArtifactMarker::CutOff(Progress& progress) {
  const int mcid = edit_.GetFreeMCID(page_, list_);
  progress.current = progress.original.CopyWithMCID(mcid);
  progress.isCut = false;
  // What follows may be an empty sequence and no more.
  edit_.WatchReference(page_, list_, mcid);
  IInnerTagTree* tree = edit_.GetTree();
  if (!tree) return;
  QPD_Dictionary* page = PDFPageGetDict(page_);
  if (!progress.reference) progress.reference = tree->FindMarkedContentRaw(page, list_, progress.original.GetMCID());
  if (!progress.reference) return;
  const auto parent = progress.reference->GetParentNode();
  progress.reference = tree->CreateMarkedContentNode({parent, progress.reference, page}, list_, mcid);
}

}  // namespace lumarch
