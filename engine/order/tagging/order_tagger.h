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

/// Tags content of one page within one edit.
class OrderTagger {
 public:
  /// The element takes the content itself. Without one, or with the root, new elements are made.
  OrderTagger(const TaggedPage& page, const ITagTree::Node& element)
      : page_(page), tree_(page.tree), element_(element) {}

  /// Tags the pieces as any `OrderTagType` except tables. Annotations that are chosen with text stay what they are:
  /// links go around their text, fields and comments where they are read. Other annotations become elements of their
  /// own.
  void TagItemsAsType(ContentPieces pieces, uint32_t type);

  /// Moves fields and comments to where they are read.
  void PutBesideTexts(const std::vector<QPD_Dictionary*>& annotations);

  /// The elements that took content so far.
  const ITagTree::Nodes& GetTagged() const { return tagged_; }

 private:
  /// Takes the lines around fields out of the pieces when nothing else was chosen, because they say nothing by
  /// themselves.
  void TakeBordersOfFields(ContentPieces& pieces, EmptiedElements& emptied);
  /// Makes each field one element with the words on it, as on a button, or with the label right behind it. False, with
  /// nothing done, when other words or fields were chosen, too.
  bool TagWithPrints(const ContentPieces& pieces);
  void TagAnnotationAsType(QPD_Dictionary* annotation, uint32_t type);
  /// Gives an annotation an element of its own when it stands beside no chosen text.
  void TagAlone(QPD_Dictionary* annotation, uint32_t type);
  /// Puts a cell around the field, unless it fills one.
  void TagFieldAsCell(QPD_Dictionary* field);
  void PutAt(const TagNodeInsertPos& place, QPD_Dictionary* annotation);
  void TagObjects(const ContentPieces& run, uint32_t type);
  void TagAsFiguresAndCaptions(ContentPieces pieces);
  /// Moves the figure beside its caption, unless they are read together. Word processors tag a picture where it is
  /// anchored in the text.
  void PutBesideCaption(const ITagTree::Node& figure, const ITagTree::Node& caption, bool isAbove);
  /// Leaves out tagged blanks that a frame took along with a picture. They stay with their texts.
  void LeaveBlanksToTexts(ContentPieces& pieces);
  /// Returns the figure or formula that consists of the objects and has other content beside it, such as its sentence
  /// or its caption. It stays there.
  ITagTree::Node FindPictureInContext(const std::vector<PageObjectLocation>& objects);
  void BuildTaggedElement(ContentPieces pieces, uint32_t type);
  /// Returns the element for objects in that box. It is a new one, or the cell that lacks just this content.
  ITagTree::Node OpenElement(const std::vector<PageObjectLocation>& objects, const FloatRect& box, uint32_t type);
  /// The empty cells of a row whose content stands in the cell beside them. `words` is the one that lacks the chosen
  /// words, `rest` the one that lacks the others.
  struct LackingCells {
    ITagTree::Node words;
    ITagTree::Node rest;
  };
  LackingCells FindLackingCells(const std::vector<PageObjectLocation>& objects, const ITagTree::Node& cell);
  /// Gives the content of the last new cell back to this one, because it was all that this one has on the page. The
  /// cell keeps its spans and headers.
  void ReturnToCell(const ITagTree::Node& cell);
  TagNodeInsertPos FindPlace(const std::vector<PageObjectLocation>& objects, const FloatRect& box, uint32_t type);
  ITagTree::Node CreateElement(const TagNodeInsertPos& place, uint32_t type);

  const TaggedPage page_;
  CTagTree& tree_;
  const ITagTree::Node element_;
  ITagTree::Nodes tagged_;
  /// Whether the content that is tagged as figure and caption holds more than text.
  bool isPictureChosen_ = false;
};

}  // namespace lumarch
