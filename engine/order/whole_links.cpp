/*
 * Moves complete links along when page content is tagged into another element, and brings link
 * annotations to the content under them. The constructor separates the objects that stand in links
 * and fills whole_ with the links that one group covers completely. TagInto relies on that set to
 * choose between moving a link as a node and tagging single objects. TakeAnnotation handles one
 * annotation: it finds the content below, then joins the link there or has PutAround supply one.
 */
#include "engine/order/whole_links.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/replacement_text.h"
#include "engine/content/sequence_cutter.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/link_tagger.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Some writers put the annotation beside its text, without a "Link" around both.
bool IsLink(const ITagTree::Node& element) {
  if (IsOfType(element, {u"Link"})) return true;
  // The loop runs for inline elements only; for others the condition is null from the start.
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
  // Groups without content in links leave the page unedited and whole_ empty.
  if (inLinks.empty()) return;
  {
    // The edit has to end with this block, before PageReferences reads the page.
    PageContentEdit edit(tree_.GetDocument());
    for (const auto& [list, positions] : inLinks) SeparateObjects(edit, &tree_, page_, list, positions);
  }
  const PageReferences content(tree_, page_);
  for (const Objects& ofLinks : chosen) {
    const ITagTree::Nodes nodes = tree_.GetNodesOfContentItem(ofLinks);
    const std::set<ITagTree::Node> references(nodes.begin(), nodes.end());
    // References come from one group at a time, so a link divided between two groups is complete
    // in neither and does not get into whole_.
    for (const PageObjectLocation& object : ofLinks)
      if (const auto link = FindLink(object); content.ConsistsOf(link, references)) whole_.insert(link);
  }
}

// Climbs from the object's reference to the nearest link and gives null when the object is
// untagged or in no link.
ITagTree::Node WholeLinks::FindLink(const PageObjectLocation& object) {
  auto node = tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), object.list, GetObjectAtLocation(object));
  while (node && !IsLink(node)) node = node->GetParentNode();
  return node;
}

void WholeLinks::TakeAnnotation(const ITagTree::Node& element, QPD_Dictionary* annotation) {
  const auto reference = tree_.FindAnnotRefRaw(PDFPageGetDict(page_), annotation);
  const auto former = reference ? reference->GetParentNode() : nullptr;
  const bool isInLink = former && IsLink(former);
  // A link with content besides this annotation keeps it, and nothing changes.
  if (isInLink && former->GetChildCount() > 1 && !PageReferences(tree_, page_).ConsistsOf(former, {})) return;
  const ContentPieces content = FindContentUnder(annotation);
  if (content.empty()) {
    // A link over nothing gets no new element, for that would have no word. The one that it has goes along: it must not
    // keep an empty table alive.
    if (!isInLink || IsGrouping(element) || IsWithin(element, former)) return;
    // Read before the move, which gives former another parent.
    const auto around = former->GetParentNode();
    tree_.MoveNode(former, element, element->GetLastChild());
    return tree_.DeleteWhenEmpty(around);
  }
  EmptiedElements emptied(tree_, page_);
  // Watched in its old place, before PutAround or the new reference can change it; the deletion
  // comes last for the same reason.
  if (reference) emptied.Watch(reference);
  // Each line of a link may have an annotation of its own.
  auto link = FindLink({page_, content[0].list, content[0].position});
  if (!link) link = PutAround(content, isInLink ? former : nullptr, element);
  // If the former link itself was used, the annotation is in it already and needs no reference.
  if (link != former) tree_.CreateAnnotRefNode({link, link->GetLastChild(), PDFPageGetDict(page_)}, annotation);
  emptied.Delete();
}

// Looks for text with its centre in the rectangle first, and for pictures only when there is no
// visible text. An empty result tells TakeAnnotation that the link lies over nothing.
ContentPieces WholeLinks::FindContentUnder(QPD_Dictionary* annotation) {
  FloatRect rect = PDFDictionaryGetRect(annotation, "Rect");
  FloatRectNormalize(&rect);
  const auto isArtifact = [&](const ContentPiece& piece) {
    const MarkItems marks = GetMarkItems(ObjectContainerGetAt(piece.list, piece.position));
    return std::ranges::count(marks, "Artifact", &MarkItem::GetTag) > 0;
  };
  ContentPieces content = CollectItemsInRect(page_, nullptr, rect, TextChoice::kCentres);
  std::erase_if(content, [&](const ContentPiece& piece) { return !piece.IsText() || isArtifact(piece); });
  // An empty list passes this test as well, so pictures are also looked for where there is no text
  // at all.
  if (std::ranges::all_of(content, IsBlankText)) {
    const FloatPoint centre = GetCentre(rect);
    content = CollectItemsAtPoint(page_, centre);
    std::erase_if(content, [&](const ContentPiece& image) {
      const FloatPoint middle = GetCentre(image.rect);
      // A large background lies under the centre of many links, but its own middle is seldom in
      // one: a picture from 0 to 600 is dropped for a link from 50 to 150.
      return !FloatRectContainsPoint(rect, middle.x, middle.y) || isArtifact(image);
    });
  }
  // Moves content outside of links to the front and keeps the order within both parts; the
  // returned range is the part in links.
  const auto inLinks = std::ranges::stable_partition(content, [&](const ContentPiece& piece) {
    return !FindLink({page_, piece.list, piece.position});
  });
  const ContentPieces free(content.begin(), inLinks.begin());
  // Content in links counts only when the rest is blank or missing, and then the annotation joins
  // the link that is there.
  if (std::ranges::all_of(free, IsBlankText)) return {inLinks.begin(), inLinks.end()};
  return CanTagPieces(page_, free, kTagAsReference) ? free : ContentPieces();
}

// The link takes the place of the first tagged object, or the end of the element when no object
// has a reference.
ITagTree::Node WholeLinks::PutAround(const ContentPieces& content, ITagTree::Node link, const ITagTree::Node& element) {
  const Objects objects = MakeOwnSequences(tree_, page_, content);
  const ITagTree::Nodes references = tree_.GetNodesOfContentItem(objects);
  auto first = references.empty() ? nullptr : references.front();
  // What is in a figure with an alternate text is not heard.
  const auto around = first ? first->GetParentNode() : nullptr;
  // A figure moves into the link as a node only when it holds nothing but these objects.
  const bool isFigure = around && IsOfType(around, {u"Figure"}) &&
                        PageReferences(tree_, page_).ConsistsOf(around, {references.begin(), references.end()});
  if (isFigure) first = around;
  const auto parent = first ? first->GetParentNode() : element;
  // Parent and anchor are read before the link or the figure moves; a null anchor means the first
  // place in the parent.
  const auto anchor = first ? first->GetPrevSibling() : element->GetLastChild();
  if (link) {
    tree_.MoveNode(link, parent, anchor);
  } else {
    link = tree_.CreateNode({{parent, anchor, PDFPageGetDict(page_)}, u"", u"Link"});
  }
  isFigure ? tree_.MoveNode(first, link, link->GetLastChild())
           : tree_.TagPageContent(objects, link, link->GetLastChild()) != nullptr;
  return link;
}

void WholeLinks::TagInto(const ITagTree::Node& element, const Objects& group) {
  Objects run;
  const auto finishRun = [&] {
    if (!run.empty()) tree_.TagPageContent(std::exchange(run, {}), element, element->GetLastChild());
  };
  for (const PageObjectLocation& object : group) {
    const auto link = FindLink(object);
    // A link that the element itself stands in cannot be moved into it, so its objects are tagged
    // singly, like those of incomplete links.
    if (!whole_.contains(link) || IsWithin(element, link)) {
      run.push_back(object);
    } else if (link != element->GetLastChild()) {
      // The words before the link are tagged first to keep their order. Once moved, the link is
      // the last kid, and its objects that follow directly need nothing more.
      finishRun();
      tree_.MoveNode(link, element, element->GetLastChild());
    }
  }
  finishRun();
}

}  // namespace lumarch
