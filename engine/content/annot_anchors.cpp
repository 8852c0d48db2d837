/*
 * Finds the content that each tagged annotation of a page is read next to, by comparing their
 * paths in the structure tree. Annotations and content are sorted into two multimaps by path, and
 * each annotation's path is then looked up among those of the content. Annotations that claim a
 * tag but have no reference are set aside and added last, without content.
 */
#include "engine/content/annot_anchors.h"

#include <map>

#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/pdf_dictionary.h"

namespace lumarch {

namespace {

using Item = std::shared_ptr<IPDF_ContentItem>;
/// Content items by the paths of their references in the structure, and so in the order in which they are read.
using ItemsInStructure = std::multimap<std::vector<int>, Item>;

/// Returns the reference to the item, or else to the first tagged content in it.
std::shared_ptr<ITagTreeNode> FindFirstReference(IPDF_ContentItem& item, IInnerTagTree& tree) {
  auto reference = tree.GetNodeByHandle(item.GetStructNode());
  for (int i = 0; !reference && item.GetChild(i); ++i) reference = FindFirstReference(*item.GetChild(i), tree);
  return reference;
}

AnnotAnchor FindAnnotAnchor(const Item& annotation, const std::vector<int>& place, const ItemsInStructure& contents) {
  if (contents.empty()) return {annotation, nullptr};
  // Paths compare number by number. With content at {0,1} and {0,4}, an annotation at {0,2} finds
  // {0,4} here and is tied after the one before it, {0,1}. An annotation at {0,0} finds the very
  // first entry and is tied before that.
  const auto next = contents.lower_bound(place);
  if (next == contents.begin()) return {.annotation = annotation, .content = next->second, .after = false};
  return {annotation, std::prev(next)->second};
}

}  // namespace

std::vector<AnnotAnchor> TieAnnotsToStructure(IPDF_ContentItem& page, const std::vector<Item>& contents,
                                              IInnerTagTree& tree) {
  ItemsInStructure tagged;
  std::vector<AnnotAnchor> lost;
  const Item annotations = page.GetChild(0);
  // The page's first child holds the annotations; the loop ends at the first missing one, or at
  // once without that child.
  for (int i = 0; const Item annotation = annotations ? annotations->GetChild(i) : nullptr; ++i) {
    if (const auto reference = FindFirstReference(*annotation, tree)) {
      tagged.emplace(GetIndexPath(reference), annotation);
    } else if (PDFDictionaryKeyExist(annotation->GetAnnotDict(), "StructParent")) {
      lost.push_back({annotation, nullptr});
    }
  }
  if (tagged.empty()) return lost;

  ItemsInStructure read;
  for (const Item& content : contents)
    if (const auto reference = FindFirstReference(*content, tree)) read.emplace(GetIndexPath(reference), content);
  std::vector<AnnotAnchor> anchors;
  for (const auto& [place, annotation] : tagged) anchors.push_back(FindAnnotAnchor(annotation, place, read));
  anchors.insert(anchors.end(), lost.begin(), lost.end());
  return anchors;
}

}  // namespace lumarch
