// Turning content into artifacts and back.
#include <map>

#include "engine/content/artifact_marker.h"
#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/doc_content.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"

namespace lumarch {

namespace {

using ContentItem = std::shared_ptr<CPDF_ContentItem>;

/// The artifact container that the item is or lies in; empty when there is none.
ContentItem FindArtifact(ContentItem item) {
  while (item && !item->IsArtifact()) item = item->GetParentItem();
  return item;
}

}  // namespace

bool CPDF_DocContent::MarkItemsAsArtifact(const Items& items, uint32_t type, uint32_t edges,
                                          const std::string& subtype) {
  ContentItemsEdit edit(GetDocument());
  const ContentItems chosen = GetOutermostItems(items);
  if (!CanEditObjects(edit.GetObjects(chosen))) return false;
  std::map<QPD_PageObjectHolder*, ArtifactMarker> markers;
  for (const ContentItem& item : chosen) {
    const ContentItem parent = item->GetParentItem();
    const size_t depth = parent ? parent->GetInnerMarks().size() : 0;
    for (const PageObjectLocation& object : edit.GetObjects(*item)) {
      if (!markers.contains(object.holder))
        markers.try_emplace(object.holder, edit, object.page, object.holder, MakeArtifactItem({type, edges, subtype}));
      markers.at(object.holder).Choose(object.position, depth);
    }
  }
  for (auto& [list, marker] : markers) marker.Run();
  edit.DeleteUnusedReferences();
  return !markers.empty() || items.empty();
}

bool CPDF_DocContent::UnwrapItems(const Items& items) {
  if (items.empty()) return false;
  Items artifacts;
  for (const ContentItem& item : GetOutermostItems(items)) artifacts.push_back(FindArtifact(item));
  ContentItemsEdit edit(GetDocument());
  const ContentItems outermost = GetOutermostItems(artifacts);
  if (!CanEditObjects(edit.GetObjects(outermost))) return false;
  for (const ContentItem& artifact : outermost) {
    const MarkItem sequence = artifact->GetContainer()->GetSequence();
    for (const PageObjectLocation& location : edit.GetObjects(*artifact)) {
      MarkItems marks = GetMarkItems(GetObjectAtLocation(location));
      std::erase(marks, sequence);
      edit.SetMarks(location, marks);
    }
  }
  return true;
}

}  // namespace lumarch
