// Where the annotations of a page are read among its content.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/content_item.h"

namespace lumarch {

class IInnerTagTree;

/// The content that an annotation is read next to. It is what the structure has before the annotation on the page, or,
/// when that is nothing, what follows it.
struct AnnotAnchor {
  std::shared_ptr<IPDF_ContentItem> annotation;
  /// Empty when none of the content is tagged, and for an annotation that claims a tag which the structure has lost.
  std::shared_ptr<IPDF_ContentItem> content;
  bool after = true;
};

/// Ties the annotations of a page item to some of the items in `contents`, which lie on that page. The anchors come in
/// the order of the structure, those of lost tags last. Annotations that never had a tag get none.
std::vector<AnnotAnchor> TieAnnotsToStructure(IPDF_ContentItem& page,
                                              const std::vector<std::shared_ptr<IPDF_ContentItem>>& contents,
                                              IInnerTagTree& tree);

}  // namespace lumarch
