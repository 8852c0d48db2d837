// Page content and the nodes that refer to it.
#include <map>
#include <span>
#include <unordered_set>

#include "engine/content/content_item.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/content_tagger.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;
using Item = std::shared_ptr<IPDFTreeNode>;

PageObjectLocation GetLocation(IPDF_ContentItem& item, QPD_Page* page) {
  QPD_Form* form = item.GetFormContent();
  return {page, form ? PDFFormGetObjectHolder(form) : PDFPageGetObjectHolder(page), item.GetObjectPosition()};
}

/// The references to the objects that were not met before, and to what is in forms that have none themselves.
void CollectReferences(CTagTree& tree, const std::vector<PageObjectLocation>& objects, std::unordered_set<Node>& seen,
                       Nodes& references) {
  for (const PageObjectLocation& location : objects) {
    QPD_PageObject* object = GetObjectAtLocation(location);
    if (const Node node = tree.FindObjectContentRefRaw(PDFPageGetDict(location.page), location.holder, object)) {
      if (seen.insert(node).second) references.push_back(node);
      continue;
    }
    QPD_PageObjectHolder* form = GetFormObjects(object);
    std::vector<PageObjectLocation> inside;
    for (const ListedObject& listed : ListObjects(form)) inside.push_back({location.page, form, listed.position});
    CollectReferences(tree, inside, seen, references);
  }
}

}  // namespace

Node CTagTree::TagPageContent(const std::vector<PageObjectLocation>& objects, const Node& parent, const Node& anchor) {
  ContentTagger tagger(*this);
  Node last, previous = anchor;
  for (std::span<const PageObjectLocation> rest(objects); !rest.empty();) {
    const auto [reference, isChanged] = tagger.TagNext(rest, parent, previous);
    if (reference) previous = reference;
    if (isChanged) last = reference;
  }
  tagger.MoveTogether();
  return last;
}

Nodes CTagTree::TagContentItems(const std::vector<Item>& items, const Node& parent, const Node& anchor) {
  Nodes nodes;
  if (!CanHoldKids(parent)) return nodes;
  // The pages last as long as the edit.
  std::map<int, CQPD_PageProxy> pages;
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
      // Its own content may have stayed where it was. What follows goes behind it all the same.
      if (item == parent) previous = parent->GetLastChild();
      continue;
    }
    auto& content = static_cast<IPDF_ContentItem&>(*item);
    const int index = content.GetPageIndex(false);
    if (!pages.contains(index)) pages.emplace(index, GetProviderProxy()->GetPageProxy(GetDocument(), index));
    QPD_Page* page = pages.at(index).GetPage();
    if (QPD_Dictionary* annotation = content.GetAnnotDict()) {
      const Node reference = AddContentItems({{annotation, page}}, parent, previous)[0];
      if (reference) add({reference});
    } else if (content.GetPageObject()) {
      const PageObjectLocation location = GetLocation(content, page);
      std::span<const PageObjectLocation> objects(&location, 1);
      const auto [reference, isChanged] = tagger.TagNext(objects, parent, previous);
      if (isChanged) nodes.push_back(reference);
      if (reference) previous = reference;
    }
  }
  return nodes;
}

Nodes CTagTree::GetNodesOfContentItem(const std::vector<PageObjectLocation>& objects) {
  std::unordered_set<Node> seen;
  Nodes references;
  CollectReferences(*this, objects, seen, references);
  return references;
}

Nodes CTagTree::GetNodesOfContentItems(const std::vector<Item>& items) {
  Nodes nodes;
  for (const Item& item : items) {
    if (!item) continue;
    if (!item->IsContentItem()) {
      const Node node = std::static_pointer_cast<ITagTreeNode>(item);
      if (node->GetKind() == kStructElement) {
        CollectContentKids(node, nodes);
      } else if (!node->IsRoot()) {
        nodes.push_back(node);
      }
      continue;
    }
    auto& content = static_cast<IPDF_ContentItem&>(*item);
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(GetDocument(), content.GetPageIndex(false));
    const Nodes found = content.GetAnnotDict() ? GetNodesOfObjects({{content.GetAnnotDict(), page.GetPage()}})
                                               : GetNodesOfContentItem({GetLocation(content, page.GetPage())});
    if (!found.empty()) nodes.push_back(found.front());
  }
  return nodes;
}

bool CTagTree::RemoveContentMarks(const Nodes& nodes, uint32_t artifactType, uint32_t edges) {
  PageContentEdit edit(GetDocument());
  bool removed = false;
  for (const Node& node : nodes) {
    if (!ContainsNode(node)) continue;
    if (QPD_MarkedContentRef* reference = StructNodeGetMCR(node->GetHostNode()))
      RemoveNodePageContent(edit, reference, {artifactType, edges, ""});
    removed |= DeleteNode(node, true);
  }
  return removed;
}

}  // namespace lumarch
