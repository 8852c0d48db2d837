// Page content and the nodes that refer to it.
#include <algorithm>
#include <iterator>
#include <ranges>
#include <span>
#include <unordered_set>

#include "engine/content/artifact_marker.h"
#include "engine/content/content_item.h"
#include "engine/content/content_limits.h"
#include "engine/content/marked_content.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/replacement_text.h"
#include "engine/tagtree/content_tagger.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;
using Item = std::shared_ptr<IPDFTreeNode>;

/// Returns the reference to a form around the object; empty without one. A form that is painted within marked content
/// belongs to that with all that it holds.
Node FindReferenceAround(CTagTree& tree, const PageObjectLocation& location) {
  const std::vector<QPD_PageObject*> forms =
      FindEnclosingForms(location.page, location.list).value_or(std::vector<QPD_PageObject*>());
  for (size_t i = forms.size(); i-- > 0;) {
    QPD_PageObjectHolder* list = i > 0 ? GetFormObjects(forms[i - 1]) : PDFPageGetObjectHolder(location.page);
    if (const Node node = tree.FindObjectContentRefRaw(PDFPageGetDict(location.page), list, forms[i])) return node;
  }
  return nullptr;
}

/// The references to page objects, and to what is in forms that have none themselves, each once.
class ReferenceCollector {
 public:
  explicit ReferenceCollector(CTagTree& tree) : tree_(tree) {}

  /// Adds the reference to the object, or for a form without one those to what is in it. False when there is none.
  bool Add(const PageObjectLocation& location) {
    QPD_PageObject* object = GetObjectAtLocation(location);
    if (Add(tree_.FindObjectContentRefRaw(PDFPageGetDict(location.page), location.list, object))) return true;
    QPD_PageObjectHolder* form = GetFormObjects(object);
    bool isFound = false;
    for (const ListedObject& listed : ListObjects(form)) isFound |= Add({location.page, form, listed.position});
    return isFound;
  }
  bool Add(const Node& reference) {
    if (reference && seen_.insert(reference).second) references_.push_back(reference);
    return reference != nullptr;
  }
  const Nodes& GetReferences() const { return references_; }

 private:
  CTagTree& tree_;
  std::unordered_set<Node> seen_;
  Nodes references_;
};

/// Returns the objects in their order. Each brings along all that shares a replacement text with it. Objects that were
/// taken before are left out.
std::vector<PageObjectLocation> TakeWhole(const std::vector<PageObjectLocation>& objects,
                                          std::unordered_set<uint64_t>& taken) {
  std::vector<PageObjectLocation> whole;
  for (const PageObjectLocation& object : objects) {
    if (taken.contains(object.position)) continue;
    for (const PageObjectLocation& part : CollectReplacedObjects(object))
      if (taken.insert(part.position).second) whole.push_back(part);
  }
  return whole;
}

std::vector<PageObjectLocation> LocateObjects(const std::vector<Item>& items, ItemPages& pages) {
  std::vector<PageObjectLocation> objects;
  for (const Item& item : items)
    if (const auto content = std::dynamic_pointer_cast<CPDF_ContentItem>(item))
      objects.push_back(pages.Locate(*content));
  return objects;
}

std::vector<QPD_PageObjectHolder*> FindListsOfStream(QPD_Page* page, QPD_Dictionary* stream) {
  std::vector<QPD_PageObjectHolder*> lists;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    if (ObjectContainerGetDictionary(list) == stream) lists.push_back(list);
  });
  return lists;
}

}  // namespace

Node CTagTree::TagPageContent(const std::vector<PageObjectLocation>& objects, const Node& parent, const Node& anchor) {
  if (!CanTagObjects(objects)) return nullptr;
  ContentTagger tagger(*this);
  const Node last = TagPageContent(tagger, objects, parent, anchor);
  tagger.MoveTogether();
  return last;
}

Node CTagTree::TagPageContent(ContentTagger& tagger, const std::vector<PageObjectLocation>& objects, const Node& parent,
                              const Node& anchor) {
  std::unordered_set<uint64_t> taken;
  const std::vector<PageObjectLocation> whole = TakeWhole(objects, taken);
  Node last, previous = anchor;
  for (std::span<const PageObjectLocation> rest(whole); !rest.empty();) {
    const auto [reference, isChanged] = tagger.TagNext(rest, parent, previous);
    if (reference) previous = reference;
    if (isChanged) last = reference;
  }
  return last;
}

Nodes CTagTree::TagContentItems(const std::vector<Item>& items, const Node& parent, const Node& anchor) {
  Nodes nodes;
  // Keeps the pages open as long as the edit.
  ItemPages pages;
  if (!CanHoldKids(parent) || !CanTagObjects(LocateObjects(items, pages))) return nodes;
  std::unordered_set<uint64_t> taken;
  ContentTagger tagger(*this);
  Node previous = anchor;
  const auto add = [&](const Nodes& placed) {
    nodes.insert(nodes.end(), placed.begin(), placed.end());
    if (!placed.empty()) previous = placed.back();
  };
  for (const Item& item : items) {
    if (!item) continue;
    if (!item->IsContentItem()) {
      add(MergeNodesInto(std::static_pointer_cast<ITagTreeNode>(item), parent, previous));
      // The content of the parent may have stayed where it was, but what follows has to go behind it.
      if (item == parent) previous = parent->GetLastChild();
      continue;
    }
    auto& content = static_cast<CPDF_ContentItem&>(*item);
    QPD_Page* page = pages.GetPageOf(content);
    if (QPD_Dictionary* annotation = content.GetAnnotDict()) {
      const Node reference = AddContentItems({{annotation, page}}, parent, previous)[0];
      if (reference) add({reference});
    } else if (content.GetPageObject()) {
      const std::vector<PageObjectLocation> whole = TakeWhole({pages.Locate(content)}, taken);
      std::span<const PageObjectLocation> objects(whole);
      const auto [reference, isChanged] = tagger.TagNext(objects, parent, previous);
      if (isChanged) nodes.push_back(reference);
      if (reference) previous = reference;
    }
  }
  return nodes;
}

Nodes CTagTree::GetNodesOfContentItem(const std::vector<PageObjectLocation>& objects) {
  ReferenceCollector references(*this);
  for (const PageObjectLocation& object : objects)
    if (!references.Add(object)) references.Add(FindReferenceAround(*this, object));
  return references.GetReferences();
}

Nodes CTagTree::GetNodesOfContentItems(const std::vector<Item>& items) {
  Nodes nodes;
  ItemPages pages;
  for (const Item& item : items) {
    if (!item) continue;
    if (!item->IsContentItem()) {
      const Node node = std::static_pointer_cast<ITagTreeNode>(item);
      if (!node->IsRoot()) std::ranges::copy(CollectContentKids(node), std::back_inserter(nodes));
      continue;
    }
    auto& content = static_cast<CPDF_ContentItem&>(*item);
    const Nodes found = content.GetAnnotDict() ? GetNodesOfObjects({{content.GetAnnotDict(), pages.GetPageOf(content)}})
                                               : GetNodesOfContentItem({pages.Locate(content)});
    if (!found.empty()) nodes.push_back(found.front());
  }
  return nodes;
}

bool CTagTree::RemoveContentMarks(const Nodes& nodes, uint32_t artifactType, uint32_t edges) {
  ContentItemsEdit edit(GetDocument());
  ArtifactMarkers markers(edit, MakeArtifactItem({artifactType, edges, ""}));
  for (const Node& node : nodes) {
    QPD_MarkedContentRef* reference = ContainsNode(node) ? StructNodeGetMCR(node->GetHostNode()) : nullptr;
    QPD_Page* page = reference ? edit.GetPage(GetDocument(), node->GetPageIndex()) : nullptr;
    for (QPD_PageObjectHolder* list : FindListsOfStream(page, MarkedObjects(page).FindStream(reference))) {
      if (!markers.Has(list) && !CanEditList(page, list)) return false;
      markers.Get(page, list).ChooseSequence(MarkedContentRefGetMCID(reference));
    }
  }
  markers.Run();
  Nodes parents;
  const auto remove = [&](const Node& node) {
    if (!ContainsNode(node)) return false;
    parents.push_back(node->GetParentNode());
    return DeleteNode(node, /*recordUndo=*/true);
  };
  // Nodes go from the last to the first, so that no sibling has to move up.
  const bool removed = std::ranges::count_if(nodes | std::views::reverse, remove) > 0;
  // Readers stop at a figure even when nothing is in it.
  for (const Node& parent : parents)
    if (ContainsNode(parent) && IsOfType(parent, {u"Figure", u"Formula"})) DeleteWhenEmpty(parent);
  edit.DeleteUnusedReferences();
  return removed;
}

}  // namespace lumarch
