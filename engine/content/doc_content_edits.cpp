// Deleting content, and making room for some.
#include "engine/content/content_events.h"
#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/doc_content.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree.h"
#include "platform/interface/page_object.h"

namespace lumarch {

namespace {

/// Takes the annotation out of the structure. The annotation itself is deleted by other means.
void DeleteAnnotationReference(ContentItemsEdit& edit, CPDF_ContentItem& annotation) {
  // Told in any case, also when there is no tag tree or no node for the annotation.
  GetProvider().NotifyAnnotTagged(edit.GetDocument(), annotation.GetAnnotDict());
  IInnerTagTree* tree = edit.GetTree();
  const auto node =
      tree ? tree->FindAnnotRefRaw(PDFPageGetDict(edit.GetPageOf(annotation)), annotation.GetAnnotDict()) : nullptr;
  if (node) tree->DeleteNode(node, true);
}

// All annotations share one pair of events around the change to the structure, and without
// annotations no event is sent.
void DeleteAnnotationReferences(ContentItemsEdit& edit, const ContentItems& items) {
  IPDF_ContentEventHandler::Items annotations;
  for (const ContentItem& item : items)
    if (item->GetAnnotDict()) annotations.push_back(item);
  if (annotations.empty()) return;
  FireContentEvent(edit.GetDocument(), &IPDF_ContentEventHandler::OnBeforeItemsRemoved, annotations);
  for (const auto& annotation : annotations) DeleteAnnotationReference(edit, *ToContentItem(annotation));
  FireContentEvent(edit.GetDocument(), &IPDF_ContentEventHandler::OnItemsRemoved, annotations);
}

}  // namespace

// Pages and the document itself are passed over, not refused. The objects are collected and
// checked before the first change, so a false result leaves all as it was.
bool CPDF_DocContent::DeleteItems(const Items& items) {
  ContentItemsEdit edit(GetDocument());
  ContentItems deleted = GetOutermostItems(items);
  std::erase_if(deleted, [](const ContentItem& item) {
    return item->GetType() == kContentDocument || item->GetType() == kContentPage;
  });
  const std::vector<PageObjectLocation> objects = edit.GetObjects(deleted);
  if (!CanUntagObjects(objects)) return false;
  DeleteAnnotationReferences(edit, deleted);
  // Called while the items still have their objects, as ContentMover does before a move.
  edit.KeepContainersWithout(deleted, nullptr);
  for (const PageObjectLocation& object : objects) {
    // The reference has to be noted while the object is still there. Several objects may share
    // one, so what is unused is decided only after the last removal.
    edit.WatchReferences(object);
    edit.Remove(object);
  }
  edit.DeleteUnusedReferences();
  return true;
}

// A sequence exists only as a mark on objects, so an empty container needs an object to carry it:
// an empty mark with the target's inner marks and the new tag.
bool CPDF_DocContent::InsertContainer(const Item& target, const std::string& tag) {
  const ContentItem item = ToContentItem(target);
  const bool canHaveChildren = item && !IsSingleObject(*item);
  if (!canHaveChildren || item->GetAnnotDict() || item->GetPageIndex() < 0 || tag.empty()) return false;
  // An unread page has to be filled first, as the steps below ask for the target's objects.
  LoadPageItems(target);
  ContentItemsEdit edit(GetDocument());
  QPD_Page* page = edit.GetPageOf(*item);
  // The new sequence goes behind the last object of the target, which is the whole list or a group within it.
  QPD_PageObjectHolder* list = item->GetList(page);
  // A form takes the container into its own list, not into the list where the form stands.
  if (item->GetType() == kContentForm) list = GetFormObjects(item->GetPageObject());
  if (!CanEditList(page, list)) return false;
  uint64_t last = ObjectContainerGetLastPosition(list);
  // A group ends before its list may end: with its objects at 10 and 20 in a list up to 40, the
  // place is behind 20. Behind 40 the container would stand apart from the group.
  if (item->GetType() != kContentForm && item->GetType() != kContentPage) {
    const std::vector<PageObjectLocation> objects = edit.GetObjects(*item);
    last = objects.empty() ? 0 : objects.back().position;
  }
  MarkItems marks = item->GetInnerMarks();
  // Marks run from the outside in, so the last one is the innermost: [A] becomes [A, tag].
  marks.emplace_back(tag, nullptr);
  return edit.Insert({page, list, last}, PageObjectCreate(kPageObjectEmptyMark), marks) != 0;
}

}  // namespace lumarch
