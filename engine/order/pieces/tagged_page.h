// A page of a document with tags.
#pragma once

#include "engine/document/page_index.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

/// The page whose content is tagged or moved, together with the structure that it has its place in. It can be given
/// wherever only the page is asked for. Valid while the page stays loaded.
struct TaggedPage {
  TaggedPage(CTagTree& tree, QPD_Page* page)
      : tree(tree), page(page), index(GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(page))) {}

  operator QPD_Page*() const { return page; }

  /// Returns the reference to the annotation; empty when the structure does not know it.
  ITagTree::Node FindReferenceTo(QPD_Dictionary* annotation) const {
    return tree.FindAnnotRefRaw(PDFPageGetDict(page), annotation);
  }

  CTagTree& tree;
  QPD_Page* page;
  int index;
};

}  // namespace lumarch
