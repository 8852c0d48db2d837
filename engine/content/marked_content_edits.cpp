/*
 * Changes the marked-content sequences of a list: renames their tags, takes away their MCIDs, or
 * turns them into artifacts. The edits mostly find the sequences with FindSequences first and then
 * hand them to the PageContentEdit of the caller, which makes the change. Untag also brings the
 * structure tree into line, and it does so after the content was changed, because it has to see
 * which MCIDs are still painted. The functions that release MCIDs leave the tree alone.
 */
#include "engine/content/marked_content_edits.h"

#include <algorithm>
#include <unordered_set>

#include "engine/content/content_limits.h"
#include "engine/content/content_mgr.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/replacement_text.h"
#include "engine/content/shared_references.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// Returns each sequence of the list that `isMeant` picks, once and in content order.
template <typename IsMeant>
MarkItems FindSequences(QPD_PageObjectHolder* list, IsMeant isMeant) {
  MarkItems found;
  // A sequence that spans several objects appears in the marks of each of them, as the same item.
  // It is recognised by its pointer.
  std::unordered_set<QPD_ContentMarkItem*> seen;
  for (const ListedObject& listed : ListObjects(list)) {
    for (const MarkItem& item : GetMarkItems(listed.object)) {
      // The insertion comes first, so `isMeant` is asked just once for a sequence, whatever it
      // answers.
      if (seen.insert(item.Get()).second && isMeant(item)) found.push_back(item);
    }
  }
  return found;
}

/// Whether readers say the replacement text of the sequence. They do so only under this tag.
bool IsReplacementSpan(const MarkItem& item) { return item.GetTag() == "Span" && IsReplacement(item); }

void RemoveSequences(PageContentEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, const MarkItems& sequences) {
  std::unordered_set<QPD_ContentMarkItem*> removed;
  for (const MarkItem& item : sequences) removed.insert(item.Get());
  for (const ListedObject& listed : ListObjects(list)) {
    MarkItems items = GetMarkItems(listed.object);
    // Only objects that lose a mark are written back. One with the marks P and Span keeps P when
    // Span is removed, and the content itself stays.
    if (std::erase_if(items, [&](const MarkItem& item) { return removed.contains(item.Get()); })) {
      edit.SetMarks({page, list, listed.position}, items);
    }
  }
}

void Untag(PageContentEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, const MarkItems& sequences,
           UntaggedContent becomes) {
  std::set<int> mcids;
  // The MCIDs are noted before the edit, because turning a sequence into an artifact sets its MCID
  // to -1.
  for (const MarkItem& item : sequences) mcids.insert(item.GetMCID());
  if (becomes == UntaggedContent::kArtifact) {
    // An artifact stays a sequence with the same content, but under another tag and without an
    // MCID. Otherwise the marks are removed altogether.
    edit.ChangeSequences(page, list, sequences, [](const MarkItem& item) {
      item.SetMCID(-1);
      item.SetTag("Artifact");
    });
  } else {
    RemoveSequences(edit, page, list, sequences);
  }
  const auto tree = GetInnerTagTree(edit.GetDocument());
  if (!tree) return;
  // Another painting of the same stream can still use an MCID, and its node must then stay. If 3
  // and 4 were untagged and 4 is still painted, only 3 goes on to the next step.
  for (const int mcid : GetPaintedMCIDs(page, list)) mcids.erase(mcid);
  for (const int mcid : LeaveToOtherPage(*tree, page, list, mcids))
    tree->DeleteMarkedContentNode(PDFPageGetDict(page), list, mcid, nullptr);
}

}  // namespace

// Only direct kids count, not those of nested elements. Kids on other pages are passed over, and
// the MCIDs are grouped by stream because the same number can occur in the page and in a form.
MCIDsByStream FindOwnMCIDs(QPD_Page* page, QPD_StructElement* element) {
  const MarkedObjects marked(page);
  MCIDsByStream mcids;
  for (int i = 0, count = StructElementCountKids(element); i < count; ++i) {
    QPD_StructNode* kid = StructElementGetKid(element, i);
    if (QPD_MarkedContentRef* reference = StructNodeGetMCR(kid);
        reference && StructNodeGetPage(kid) == PDFPageGetDict(page))
      mcids[marked.FindStream(reference)].insert(MarkedContentRefGetMCID(reference));
  }
  return mcids;
}

void RenameMarkedContentTags(PageContentEdit& edit, QPD_Page* page, const MCIDsByStream& mcids,
                             const std::string& tag) {
  std::set<QPD_PageObjectHolder*> seen;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    const auto meant = mcids.find(ObjectContainerGetDictionary(list));
    // The walk calls once for each painting, so a list that comes up again is not edited twice.
    if (meant == mcids.end() || !seen.insert(list).second) return;
    const MarkItems sequences = FindSequences(list, [&](const MarkItem& item) {
      // Sequences that have the tag already are left out, so that a list with nothing to rename is
      // not edited. A span with a replacement text keeps its tag, because the text is read only
      // under "Span".
      return meant->second.contains(item.GetMCID()) && item.GetTag() != tag && !IsReplacementSpan(item);
    });
    if (!sequences.empty() && CanEditList(page, list))
      edit.ChangeSequences(page, list, sequences, [&](const MarkItem& item) { item.SetTag(tag); });
  });
}

MarkItem MakeArtifactItem(const ArtifactProperties& artifact) {
  constexpr std::pair<uint32_t, const char*> kEdgeNames[] = {
      {kLeftEdge, "Left"}, {kTopEdge, "Top"}, {kRightEdge, "Right"}, {kBottomEdge, "Bottom"}};
  const HostHolder<PDFDictionaryRelease> properties(PDFDictionaryNew());
  // The array is written only when an edge is set. Left and top together give "Left" and "Top", in
  // the order of the table.
  if (artifact.edges) {
    const HostHolder<PDFArrayRelease> attached(PDFArrayNew());
    for (const auto& [edge, name] : kEdgeNames) {
      if (artifact.edges & edge) PDFArrayAddName(attached, name);
    }
    PDFDictionarySetDirect(properties, "Attached", AsObject(attached.Get()));
  }
  // Any type other than pagination and layout is written as "Page".
  PDFDictionarySetName(properties, "Type",
                       artifact.type == kPaginationArtifact ? "Pagination"
                       : artifact.type == kLayoutArtifact   ? "Layout"
                                                            : "Page");
  if (!artifact.subtype.empty()) PDFDictionarySetName(properties, "Subtype", artifact.subtype.c_str());
  return MarkItem("Artifact", properties);
}

void UntagFormContent(PageContentEdit& edit, const PageObjectLocation& location, UntaggedContent becomes) {
  // An object that is no form has no list inside, which also ends the recursion below.
  QPD_PageObjectHolder* inside = GetFormObjects(GetObjectAtLocation(location));
  if (!inside) return;
  // Sequences without an MCID, such as artifacts and layers, are not touched.
  const MarkItems tagged = FindSequences(inside, [](const MarkItem& item) { return item.GetMCID() >= 0; });
  if (!tagged.empty()) Untag(edit, location.page, inside, tagged, becomes);
  for (const ListedObject& listed : ListObjects(inside))
    UntagFormContent(edit, {location.page, inside, listed.position}, becomes);
  // Nothing in the form has a structure parent any more. The entry stays when the form is painted elsewhere, too.
  QPD_Dictionary* form = ObjectContainerGetDictionary(inside);
  if (PDFDictionaryKeyExist(form, "StructParents") && !PageObjectHolderIsShared(inside))
    PDFDictionaryRemoveKey(form, "StructParents");
}

void ReleaseEmptyMarks(PageContentEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, const std::set<int>& mcids) {
  if (mcids.empty()) return;
  const std::vector<ListedObject> objects = ListObjects(list);
  // The objects are taken in runs of neighbours with the same innermost MCID. For the MCIDs 5, 5,
  // -1, 5 the runs are 5, 5, then -1, then 5, and each run is judged by itself.
  for (auto next = objects.begin(); next != objects.end();) {
    const int mcid = GetObjectMCID(next->object);
    const auto end = std::find_if(next, objects.end(),
                                  [&](const ListedObject& listed) { return GetObjectMCID(listed.object) != mcid; });
    // One object that is not an empty mark is enough for the whole run to keep its MCID.
    const bool isEmpty = std::all_of(
        next, end, [](const ListedObject& listed) { return PageObjectGetType(listed.object) == kPageObjectEmptyMark; });
    // An empty sequence in the middle of a tagged one would part it.
    const auto last = isEmpty && mcid >= 0 && mcids.contains(mcid) ? end : next;
    for (; next != last; ++next) {
      MarkItems marks = GetMarkItems(next->object);
      // The mark is replaced by a copy, so other objects that share the sequence keep their MCID.
      // ReleaseSequences changes the sequence itself instead, for all its objects.
      for (MarkItem& item : marks)
        if (item.GetMCID() == mcid) item = item.CopyWithMCID(-1);
      edit.SetMarks({page, list, next->position}, marks);
    }
    // A run holds at least one object, so this moves on even when nothing was released.
    next = end;
  }
}

void ReleaseSequences(PageContentEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, const std::set<int>& mcids) {
  // The tag and the content stay; only the link by MCID is cut. Sequences are found by any of an
  // object's marks, not just by the innermost MCID.
  const MarkItems released = FindSequences(list, [&](const MarkItem& item) { return mcids.contains(item.GetMCID()); });
  if (!released.empty()) edit.ChangeSequences(page, list, released, [](const MarkItem& item) { item.SetMCID(-1); });
}

}  // namespace lumarch
