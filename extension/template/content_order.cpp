/*
 * Sorts the kids of every element in a tree so that its references stand among its child elements
 * in the order in which their text is painted. The constructor goes through all pages and numbers
 * their texts in one sequence, so that places can be compared across pages. `Sort` then works from
 * the bottom up, because the place of an element is known only after its own kids are sorted.
 */
#include "extension/template/content_order.h"

#include <optional>
#include <unordered_map>

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "extension/elements.h"
#include "extension/page_text_entries.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace accessibility_plugin {

namespace {

/// The number of texts that are painted before a node's first one. Nothing for a node without text.
using Place = std::optional<size_t>;

struct PlacedNode {
  Place place;
  TagNode node;
};

class ReferenceSorter {
 public:
  ReferenceSorter(QPD_Document* document, lumarch::ITagTree& tree) : tree_(tree) {
    for (int i = 0, count = PDFDocumentGetPageCount(document); i < count; ++i) {
      QPD_Page* page = lumarch::GetProvider().GetPage(document, i);
      pages_.emplace(PDFPageGetDict(page), page);
      // The number is the size of the map before the insertion: 0 for the first text, 1 for the
      // next. It runs on from page to page.
      for (const PageTextEntry& text : CollectPageTextEntries(page)) places_.emplace(text.object, places_.size());
    }
  }

  /// Sorts the kids of the element and all below them. Returns where the element's text begins.
  Place Sort(const TagNode& element) {
    std::vector<PlacedNode> elements;
    std::vector<PlacedNode> references;
    // The kids are copied into two lists before any is moved, so the moves below do not disturb
    // this walk.
    for (const TagNode& kid : GetKids(*element)) {
      if (kid->GetKind() == kStructElement) {
        elements.push_back({Sort(kid), kid});
      } else {
        references.push_back({FindPlace(*kid), kid});
      }
    }

    Place first;
    TagNode previous;
    for (const auto& [place, kid] : Interleave(elements, references)) {
      // Moves a kid only if it does not already follow the right sibling, so a tree in order is
      // not edited. Without a previous kid it goes to the front.
      if (kid->GetPrevSibling() != previous) tree_.MoveNodes({kid}, element, previous);
      previous = kid;
      // Takes the first kid that has a place, as kids without text tell nothing about where the
      // element begins.
      if (!first) first = place;
    }
    return first;
  }

 private:
  static std::vector<PlacedNode> Interleave(const std::vector<PlacedNode>& elements,
                                            const std::vector<PlacedNode>& references) {
    std::vector<PlacedNode> kids;
    auto reference = references.begin();
    for (const PlacedNode& element : elements) {
      // An empty place is less than any number. With references at 0 and 5 and an element at 3,
      // the result is 0, element, 5. A reference without text goes in front of an element with
      // text, but nothing is put in front of an element without text, as no place is less than an
      // empty one.
      for (; reference != references.end() && reference->place < element.place; ++reference) kids.push_back(*reference);
      kids.push_back(element);
    }
    kids.insert(kids.end(), reference, references.end());
    return kids;
  }

  Place FindPlace(lumarch::ITagTreeNode& node) const {
    const auto page = pages_.find(StructNodeGetPage(node.GetHostNode()));
    if (page == pages_.end()) return {};
    // Objects of the marked content that are no listed text have no number and are passed over.
    for (const lumarch::PlacedObject& placed : page->second.Find(StructNodeGetMCR(node.GetHostNode())))
      if (const auto text = places_.find(placed.object); text != places_.end()) return text->second;
    return {};
  }

  lumarch::ITagTree& tree_;
  std::unordered_map<QPD_Dictionary*, lumarch::MarkedObjects> pages_;
  std::unordered_map<QPD_PageObject*, size_t> places_;
};

}  // namespace

void SortReferencesByContent(QPD_Document* document, lumarch::ITagTree& tree) {
  ReferenceSorter(document, tree).Sort(tree.GetRoot());
}

}  // namespace accessibility_plugin
