// A node of a document's content tree.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/tagtree/pdf_tree_node.h"

namespace lumarch {

enum ContentItemType : uint32_t {
  kContentDocument = 1,
  kContentPage = 2,
  kContentMarkedObject = 3,
  kContentTextGroup = 4,
  kContentText = 5,
  kContentPath = 6,
  kContentShading = 7,
  kContentImage = 8,
  kContentGroup = 9,
  kContentAnnotation = 10,
  kContentContainer = 11,
  kContentForm = 12,
};

/// The document, a page, or a piece of page content.
class IPDF_ContentItem : public IPDFTreeNode {
 public:
  virtual uint32_t GetType() = 0;
  /// The page's index now, or with `original` the one that it had when the item was made; -1 for the document.
  virtual int GetPageIndex(bool original) = 0;
  /// Empty when out of range. Under the document the child at a page index is that page's item.
  virtual std::shared_ptr<IPDF_ContentItem> GetChild(int index) = 0;
};

}  // namespace lumarch
