#include "engine/order/whole_links.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/object_container.h"
#include "engine/content/replacement_text.h"
#include "engine/content/sequence_cutter.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/link_tagger.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Some writers put the annotation beside its text, without a "Link" around both.
bool IsLink(const ITagTree::Node& element) {
  if (IsOfType(element, {u"Link"})) return true;
  for (int i = 0; const auto kid = IsInline(element) ? element->GetChild(i) : nullptr; ++i)
    if (IsLinkAnnotation(kid->GetReferencedObject())) return true;
  return false;
}

}  // namespace

WholeLinks::WholeLinks(CTagTree& tree, QPD_Page* page, const std::vector<Objects>& groups) : tree_(tree), page_(page) {
  std::map<QPD_PageObjectHolder*, std::set<uint64_t>> inLinks;
  std::vector<Objects> chosen;
  for (const Objects& group : groups) {
    Objects& ofLinks = chosen.emplace_back();
    for (const PageObjectLocation& object : group) {
      if (!FindLink(object)) continue;
      ofLinks.push_back(object);
      for (const PageObjectLocation& part : CollectReplacedObjects(object)) inLinks[part.list].insert(part.position);
    }
  }
  if (inLinks.empty()) return;
  {
    PageContentEdit edit(tree_.GetDocument());
    for (const auto& [list, positions] : inLinks) SeparateObjects(edit, &tree_, page_, list, positions);
  }
  const PageReferences content(tree_, page_);
  for (const Objects& ofLinks : chosen) {
    const ITagTree::Nodes nodes = tree_.GetNodesOfContentItem(ofLinks);
    const std::set<ITagTree::Node> references(nodes.begin(), nodes.end());
    for (const PageObjectLocation& object : ofLinks)
      if (const auto link = FindLink(object); content.ConsistsOf(link, references)) whole_.insert(link);
  }
}

ITagTree::Node WholeLinks::FindLink(const PageObjectLocation& object) {
  auto node = tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), object.list, GetObjectAtLocation(object));
  while (node && !IsLink(node)) node = node->GetParentNode();
  return node;
}

void WholeLinks::TakeAnnotation(const ITagTree::Node& element, QPD_Dictionary* annotation) {
  QPD_Dictionary* page = PDFPageGetDict(page_);
  const auto reference = tree_.FindAnnotRefRaw(page, annotation);
  EmptiedElements emptied(tree_, page_);
  if (reference) emptied.Watch(reference);
  auto link = reference ? reference->GetParentNode() : nullptr;
  if (!link || !IsLink(link)) {
    link = tree_.CreateNode({{element, element->GetLastChild(), page}, u"", u"Link"});
    tree_.CreateAnnotRefNode({link, nullptr, page}, annotation);
  } else if (link->GetChildCount() == 1 && !IsWithin(link, element)) {
    tree_.MoveNode(link, element, element->GetLastChild());
  }
  if (link->GetChildCount() == 1) TakeTextUnder(annotation, link);
  emptied.Delete();
}

void WholeLinks::TakeTextUnder(QPD_Dictionary* annotation, const ITagTree::Node& link) {
  ContentPieces texts =
      CollectItemsInRect(page_, nullptr, PDFDictionaryGetRect(annotation, "Rect"), TextChoice::kCentres);
  std::erase_if(texts, [&](const ContentPiece& piece) {
    const PageObjectLocation object = {page_, piece.list, piece.position};
    const MarkItems marks = GetMarkItems(GetObjectAtLocation(object));
    return !piece.IsText() || FindLink(object) || std::ranges::count(marks, "Artifact", &MarkItem::GetTag) > 0;
  });
  if (texts.empty() || !CanTagPieces(page_, texts, kTagAsReference)) return;
  const Objects objects = MakeOwnSequences(tree_, page_, texts);
  const ITagTree::Nodes references = tree_.GetNodesOfContentItem(objects);
  if (!references.empty())
    tree_.MoveNode(link, references.front()->GetParentNode(), references.front()->GetPrevSibling());
  tree_.TagPageContent(objects, link, link->GetLastChild());
}

void WholeLinks::TagInto(const ITagTree::Node& element, const Objects& group) {
  Objects run;
  const auto finishRun = [&] {
    if (!run.empty()) tree_.TagPageContent(std::exchange(run, {}), element, element->GetLastChild());
  };
  for (const PageObjectLocation& object : group) {
    const auto link = FindLink(object);
    if (!whole_.contains(link) || IsWithin(element, link)) {
      run.push_back(object);
    } else if (link != element->GetLastChild()) {
      finishRun();
      tree_.MoveNode(link, element, element->GetLastChild());
    }
  }
  finishRun();
}

}  // namespace lumarch
