// Page content and the nodes that refer to it.
#include <algorithm>
#include <map>
#include <span>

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

void AddOnce(Nodes& nodes, const Node& node) {
  if (node && std::ranges::find(nodes, node) == nodes.end()) nodes.push_back(node);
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
  // The pages last as long as the edit.
  std::map<int, CQPD_PageProxy> pages;
  ContentTagger tagger(*this);
  Nodes nodes;
  const auto add = [&](const Node& node) {
    if (node) nodes.push_back(node);
  };
  Node previous = anchor;
  for (const Item& item : items) {
    if (!item) continue;
    if (!item->IsContentItem()) {
      for (const Node& node : MergeNodesInto(std::static_pointer_cast<ITagTreeNode>(item), parent, previous)) add(node);
    } else {
      auto& content = static_cast<IPDF_ContentItem&>(*item);
      const int index = content.GetPageIndex(false);
      if (!pages.contains(index)) pages.emplace(index, GetProviderProxy()->GetPageProxy(GetDocument(), index));
      QPD_Page* page = pages.at(index).GetPage();
      if (content.GetAnnotDict()) {
        add(AddContentItems({{content.GetAnnotDict(), page}}, parent, previous)[0]);
      } else if (content.GetPageObject()) {
        const PageObjectLocation location = GetLocation(content, page);
        std::span<const PageObjectLocation> objects(&location, 1);
        const auto [reference, isChanged] = tagger.TagNext(objects, parent, previous);
        if (isChanged) add(reference);
        if (reference) previous = reference;
      }
    }
    if (!nodes.empty()) previous = nodes.back();
  }
  return nodes;
}

Nodes CTagTree::GetNodesOfContentItem(const std::vector<PageObjectLocation>& objects) {
  Nodes nodes;
  for (const PageObjectLocation& location : objects) {
    QPD_PageObject* object = GetObjectAtLocation(location);
    const Node node = FindObjectContentRefRaw(PDFPageGetDict(location.page), location.holder, object);
    AddOnce(nodes, node);
    QPD_PageObjectHolder* inside = node ? nullptr : GetFormObjects(object);
    std::vector<PageObjectLocation> objectsInside;
    for (const ListedObject& listed : ListObjects(inside))
      objectsInside.push_back({location.page, inside, listed.position});
    for (const Node& below : GetNodesOfContentItem(objectsInside)) AddOnce(nodes, below);
  }
  return nodes;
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

void CTagTree::RemoveContentMarks(const Nodes& nodes, uint32_t artifactType, uint32_t edges) {
  PageContentEdit edit(GetDocument());
  for (const Node& node : nodes) {
    if (!ContainsNode(node)) continue;
    if (QPD_MarkedContentRef* reference = StructNodeGetMCR(node->GetHostNode()))
      RemoveNodePageContent(edit, reference, {artifactType, edges, ""});
    DeleteNode(node, true);
  }
}

}  // namespace lumarch
