// Turning content into artifacts and back.
#include <set>

#include "engine/content/artifact_marker.h"
#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/doc_content.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"

namespace lumarch {

namespace {

/// Returns the artifact container that the item is or lies in; empty when there is none.
ContentItem FindArtifact(ContentItem item) {
  while (item && !item->IsArtifact()) item = item->GetParentItem();
  return item;
}

}  // namespace

// Collects the objects of the chosen items by page and list and leaves the marking to one run over
// all of them. The check comes before that, so a refusal changes nothing.
bool CPDF_DocContent::MarkItemsAsArtifact(const Items& items, uint32_t type, uint32_t edges,
                                          const std::string& subtype) {
  ContentItemsEdit edit(GetDocument());
  const ContentItems chosen = GetOutermostItems(items);
  if (!CanUntagObjects(edit.GetObjects(chosen))) return false;
  ArtifactMarkers markers(edit, MakeArtifactItem({type, edges, subtype}));
  for (const ContentItem& item : chosen) {
    const ContentItem parent = item->GetParentItem();
    // The depth tells how many sequences lie around the item: a parent with the inner marks [A, B]
    // gives 2, and no parent gives 0.
    const size_t depth = parent ? parent->GetInnerMarks().size() : 0;
    for (const PageObjectLocation& object : edit.GetObjects(*item))
      markers.Get(object.page, object.list).Choose(object.position, depth);
  }
  // Run stands first, so it is called in any case; a call without items counts as done.
  const bool isDone = markers.Run() || items.empty();
  edit.DeleteUnusedReferences();
  return isDone;
}

bool CPDF_DocContent::UnwrapItems(const Items& items) {
  if (items.empty()) return false;
  ContentItems artifacts;
  std::set<ContentItem> known;
  for (const Item& item : items) {
    const ContentItem artifact = FindArtifact(ToContentItem(item));
    // Several items may lie in one artifact. The set lets it through once, and the vector keeps
    // the order in which they were given.
    if (artifact && known.insert(artifact).second) artifacts.push_back(artifact);
  }
  ContentItemsEdit edit(GetDocument());
  if (!CanEditObjects(edit.GetObjects(artifacts))) return false;
  for (const ContentItem& artifact : artifacts) {
    const MarkItem sequence = artifact->GetContainer()->GetSequence();
    for (const PageObjectLocation& location : edit.GetObjects(*artifact)) {
      MarkItems marks = GetMarkItems(GetObjectAtLocation(location));
      // Sequences around and inside the artifact stay: with the artifact's sequence S, [A, S, B]
      // becomes [A, B].
      std::erase(marks, sequence);
      edit.SetMarks(location, marks);
    }
  }
  return true;
}

}  // namespace lumarch
