/*
 * Works in two phases: Choose and ChooseSequence only note which objects become artifacts and at
 * what depth, then Run walks the list and rewrites the marks. All choices must be made before Run,
 * because an artifact affects how the objects after it are tagged. `progress_` carries that along
 * the walk: for each MCID, whether kept content was seen and whether an artifact has followed it.
 */
#include "engine/content/artifact_marker.h"

#include <algorithm>
#include <utility>

#include "engine/content/list_index.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/replacement_text.h"
#include "platform/interface/pdf_dictionary.h"

namespace lumarch {

void ArtifactMarker::Choose(uint64_t position, size_t depth) {
  // The first choice for a position wins, even if a later one asks for another depth.
  if (depths_.contains(position)) return;
  const MarkItems marks = GetMarkItems(ObjectContainerGetAt(list_, position));
  const size_t replacement = FindReplacement(marks);
  const size_t tagged =
      std::ranges::find_if(marks, [](const MarkItem& item) { return item.GetMCID() >= 0; }) - marks.begin();
  // The replacement is cut when the artifact goes around it, or when an MCID at or outside its
  // depth would be lost. With the replacement at 1 and the first MCID at 2, depth 1 cuts it and
  // depth 2 doesn't.
  const bool cutsReplacement = depth <= replacement || tagged <= replacement;
  depths_[position] = depth;
  if (replacement == marks.size() || !cutsReplacement) return;
  for (const PageObjectLocation& object : CollectReplacedObjects({page_, list_, position}))
    depths_[object.position] = std::min(depth, replacement);
}

void ArtifactMarker::ChooseSequence(int mcid) {
  // Noted even if no object has this MCID innermost, since Keep must still take it off objects
  // that have another one further inside.
  chosenMCIDs_.insert(mcid);
  const auto& objects = ListIndex::Of(list_).objectsByMCID;
  const auto own = objects.find(mcid);
  if (own == objects.end()) return;
  for (const ListedObject& listed : own->second) {
    // A replacement text around the sequence may stand for other tagged content too.
    const MarkItems marks = GetMarkItems(listed.object);
    const size_t replacement = FindReplacement(marks);
    // With the replacement at 0 and this MCID at 2, as the first one, the depth is 1: the artifact
    // goes inside the replacement, and Choose leaves its other objects alone.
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
  MarkItems around, inside;
  for (const MarkItem& item : GetMarkItems(listed.object)) {
    const bool isAround = around.size() < depth;
    MarkItems& marks = isAround ? around : inside;
    if (item.GetMCID() < 0) {
      marks.push_back(item);
      continue;
    }
    Progress& progress = progress_[item.GetMCID()];
    // An artifact cuts a sequence only after kept content. In "kept, artifact, kept" the last part
    // gets a new sequence; in "artifact, kept" the old MCID is still free for it.
    progress.isCut |= progress.hasContent;
    const MarkItem& untagged = Untag(item);
    // An artifact doesn't keep the name of an element, or readers would look for text in it.
    if (isAround || PDFDictionaryGetCount(untagged.GetProperties()) > 0) marks.push_back(untagged);
  }
  around.push_back(artifact_);
  around.insert(around.end(), inside.begin(), inside.end());
  edit_.SetMarks(location, around);
}

void ArtifactMarker::Keep(const ListedObject& listed) {
  const MarkItems old = GetMarkItems(listed.object);
  MarkItems marks = old;
  for (MarkItem& item : marks) {
    if (item.GetMCID() < 0) continue;
    // The object itself stays as it is; only this outer tag goes.
    if (chosenMCIDs_.contains(item.GetMCID())) {
      item = Untag(item);
      continue;
    }
    Progress& progress = progress_[item.GetMCID()];
    // The rest of the sequence may hold no content, so its new reference is watched.
    if (std::exchange(progress.isCut, false)) edit_.WatchReference(page_, list_, cutter_.Cut(item.GetMCID()));
    progress.hasContent = true;
    item = cutter_.Get(item);
  }
  if (marks != old) edit_.SetMarks({page_, list_, listed.position}, marks);
}

const MarkItem& ArtifactMarker::Untag(const MarkItem& item) {
  return untagged_.Get(item, [](const MarkItem& tagged) { return tagged.CopyWithMCID(-1); });
}

}  // namespace lumarch
