// Tags fields, links and comments that were chosen on a page, or whose text was.
#pragma once

#include <string>
#include <vector>

#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

class AnnotationTagger {
 public:
  AnnotationTagger(CTagTree& tree, QPD_Page* page, int pageIndex) : tree_(tree), page_(page), pageIndex_(pageIndex) {}

  /// For one that stands beside no text that was chosen. Fields stay fields, and links those of their words.
  void TagAs(QPD_Dictionary* annotation, const std::u16string& type);

  /// Each goes where it is read. Of those in cells some belong to the words that were tagged last, if any were.
  void PutBesideTexts(const std::vector<QPD_Dictionary*>& annotations, const ITagTree::Node& lastTagged);

  /// With the element that it has already, if any.
  void PutAt(const TagNodeInsertPos& place, QPD_Dictionary* annotation);

 private:
  void TagAlone(QPD_Dictionary* annotation, const std::u16string& type);
  /// Puts a cell around the field, unless it fills one.
  void TagFieldAsCell(QPD_Dictionary* field);
  /// Where a field that is in no cell stands in an empty one; without a parent elsewhere.
  TagNodeInsertPos FindPlaceInEmptyCell(QPD_Dictionary* annotation);
  ITagTree::Node CreateElement(const TagNodeInsertPos& place, const std::u16string& type);

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
};

}  // namespace lumarch
