// Tags what was chosen on a page.
#pragma once

#include <string>

#include "engine/content/page_content_edit.h"
#include "engine/order/content_piece.h"
#include "engine/order/order.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

class EmptiedElements;
class FormerPlace;

/// The structure of the document, which gets one when it has none. Null when it may not have any.
std::shared_ptr<CTagTree> GetStructureForTagging(QPD_Document* document);

/// The `OrderTagType` that makes such an element; that of paragraphs for any other.
uint32_t FindTagType(std::u16string_view element);

/// Where the figure is and how large, by what it shows.
void DescribeFigure(ITagTreeNode& figure, const ContentPieces& pieces);

/// Whether the content of the page lets the pieces be tagged so, see content_limits.h.
bool CanTagPieces(QPD_Page* page, ContentPieces pieces, uint32_t type);

/// Gives the marked content of the elements their types as tags: content that was tagged before has that of its former
/// one.
void NameSequences(QPD_Document* document, QPD_Page* page, const ITagTree::Nodes& elements);

/// Serves one tagging of content of one page, which is one edit.
class OrderTagger {
 public:
  /// The element takes the content itself. Without one, or with the root, new elements are made.
  OrderTagger(CTagTree& tree, QPD_Page* page, int pageIndex, const ITagTree::Node& element)
      : tree_(tree), page_(page), pageIndex_(pageIndex), element_(element) {}

  /// Any `OrderTagType` but tables. Annotations that are chosen with text stay what they are: links around their text,
  /// fields and comments where they are read. Others become elements of their own.
  void TagItemsAsType(ContentPieces pieces, uint32_t type);

  /// The elements that took content so far.
  const ITagTree::Nodes& GetTagged() const { return tagged_; }

 private:
  /// What is printed around fields that were chosen alone says nothing by itself.
  void TakeBordersOfFields(ContentPieces& pieces, EmptiedElements& emptied);
  /// The cell that the words and fields are all of; empty for words that have no tags.
  ITagTree::Node FindWholeCell(const ContentPieces& pieces);
  /// As it is, but for headings in it.
  void LeaveCell(const ITagTree::Node& cell);
  /// The cell or list item that the object is in.
  ITagTree::Node FindRoom(const PageObjectLocation& object);
  /// Those that were chosen, once the text that was chosen with them has its tags.
  void TagAnnotations(const std::vector<QPD_Dictionary*>& annotations, uint32_t type);
  void TagAlone(QPD_Dictionary* annotation, uint32_t type);
  /// Whoever frames one text with its fields says what these are for, whatever the page looks like.
  void PutBesideOnlyText(const ContentPieces& pieces);
  /// Those that were heard behind a list, though they stand in it.
  void PutPicturesBetweenItems(uint32_t type);
  /// Fields and comments go where they are read.
  void PutBesideTexts(const std::vector<QPD_Dictionary*>& annotations);
  void TagObjects(const ContentPieces& run, uint32_t type);
  void TagAsFigures(const ContentPieces& pieces);
  void TagAsCaptions(const ContentPieces& pieces);
  void TagAsFiguresAndCaptions(const ContentPieces& pieces);
  void TagAsFigureAndCaption(ContentPieces pieces);
  /// Tagged ones that a frame took along with a picture.
  void LeaveBlanksToTexts(ContentPieces& pieces);
  void BuildTaggedElement(ContentPieces pieces, uint32_t type);
  /// For objects in that box: a new one, the figure that they are in a text, or the cell that lacks just this content.
  ITagTree::Node OpenElement(const std::vector<PageObjectLocation>& objects, const FloatRect& box, uint32_t type,
                             FormerPlace& former);
  /// With all of the objects and nothing else; empty where these are anything else.
  ITagTree::Node FindFigureInText(const std::vector<PageObjectLocation>& objects);
  enum class Fields { kCount, kBelongToWords };
  /// On other pages the cell may go on, or stand again as the head there.
  bool IsHeardHere(const ITagTree::Node& cell, Fields fields);
  /// Empty ones beside a cell that is two in one: its words stand in their columns.
  struct LackingCells {
    ITagTree::Node words;
    ITagTree::Node rest;
  };
  LackingCells FindLackingCells(const std::vector<PageObjectLocation>& objects, const ITagTree::Node& cell);
  /// The last new cell has taken all that this one has on the page. It spans what it spanned and has its headers.
  void ReturnToCell(const ITagTree::Node& cell);
  bool IsInHeading(const PageObjectLocation& object);
  TagNodeInsertPos FindPlace(const std::vector<PageObjectLocation>& objects, const FloatRect& box, uint32_t type);
  ITagTree::Node CreateElement(const TagNodeInsertPos& place, uint32_t type);

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
  const ITagTree::Node element_;
  ITagTree::Nodes tagged_;
  /// What is tagged as "Figure/Caption" is more than text.
  bool isPictureChosen_ = false;
  /// Fields are tagged with the text.
  bool haveFields_ = false;
};

}  // namespace lumarch
