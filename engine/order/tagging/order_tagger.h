// Tags what was chosen on a page.
#pragma once

#include <string>

#include "engine/content/page_content_edit.h"
#include "engine/order/order.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"
#include "engine/order/tagging/new_elements.h"

namespace lumarch {

class EmptiedElements;

/// Serves one tagging of content of one page, which is one edit.
class OrderTagger {
 public:
  /// The element takes the content itself. Without one, or with the root, new elements are made.
  OrderTagger(const TaggedPage& page, const ITagTree::Node& element)
      : page_(page), tree_(page.tree), element_(element) {}

  /// Any `OrderTagType` but tables. Annotations that are chosen with text stay what they are: links around their text,
  /// fields and comments where they are read. Others become elements of their own.
  void TagItemsAsType(ContentPieces pieces, uint32_t type);

  /// The elements that took content so far.
  const ITagTree::Nodes& GetTagged() const { return tagged_; }

 private:
  /// What is printed around fields that were chosen alone says nothing by itself.
  void TakeBordersOfFields(ContentPieces& pieces, EmptiedElements& emptied);
  void TagAnnotationAsType(QPD_Dictionary* annotation, uint32_t type);
  /// For one that stands beside no text that was chosen.
  void TagAlone(QPD_Dictionary* annotation, uint32_t type);
  /// Puts a cell around the field, unless it fills one.
  void TagFieldAsCell(QPD_Dictionary* field);
  /// Fields and comments go where they are read.
  void PutBesideTexts(const std::vector<QPD_Dictionary*>& annotations);
  void PutAt(const TagNodeInsertPos& place, QPD_Dictionary* annotation);
  void TagObjects(const ContentPieces& run, uint32_t type);
  void TagAsFiguresAndCaptions(ContentPieces pieces);
  /// Unless they are read together. Word processors tag a picture where it is anchored in the text.
  void PutBesideCaption(const ITagTree::Node& figure, const ITagTree::Node& caption, bool isAbove);
  /// Tagged ones that a frame took along with a picture.
  void LeaveBlanksToTexts(ContentPieces& pieces);
  void BuildTaggedElement(ContentPieces pieces, uint32_t type);
  /// For objects in that box: a new one, or the figure or cell that lacks just this content.
  ITagTree::Node OpenElement(const std::vector<PageObjectLocation>& objects, const FloatRect& box, uint32_t type);
  /// Empty ones beside a cell that is two in one: its words stand in their columns.
  struct LackingCells {
    ITagTree::Node words;
    ITagTree::Node rest;
  };
  LackingCells FindLackingCells(const std::vector<PageObjectLocation>& objects, const ITagTree::Node& cell);
  /// The last new cell has taken all that this one has on the page. It spans what it spanned and has its headers.
  void ReturnToCell(const ITagTree::Node& cell);
  TagNodeInsertPos FindPlace(const std::vector<PageObjectLocation>& objects, const FloatRect& box, uint32_t type);
  ITagTree::Node CreateElement(const TagNodeInsertPos& place, uint32_t type);

  const TaggedPage page_;
  CTagTree& tree_;
  const ITagTree::Node element_;
  ITagTree::Nodes tagged_;
  /// What is tagged as "Figure/Caption" is more than text.
  bool isPictureChosen_ = false;
};

}  // namespace lumarch
