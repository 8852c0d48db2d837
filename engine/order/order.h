// The order in which a document's content is read, page by page, and the edits that change it.
//
// An order item is what the reading-order overlay puts into one box and the Order panel into one row: content that is
// read as a unit, or an annotation. Items are named by their place on the page, which edits change.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "platform/interface/types.h"

namespace lumarch {

class IPDF_ContentItem;
class ITagTreeNode;

/// What content can be tagged as.
enum OrderTagType : uint32_t {
  kTagAsParagraph = 0,
  kTagAsFigure = 1,
  kTagAsForm = 2,
  /// Tags texts as captions and all else as figures.
  kTagAsFigureWithCaption = 3,
  kTagAsCaption = 4,
  kTagAsHeading1 = 5,
  kTagAsHeading2 = 6,
  kTagAsHeading3 = 7,
  kTagAsHeading4 = 8,
  kTagAsHeading5 = 9,
  kTagAsHeading6 = 10,
  /// Rows and cells are recognised.
  kTagAsTable = 11,
  kTagAsCell = 12,
  kTagAsFormula = 13,
  kTagAsReference = 14,
  kTagAsNote = 15,
  /// Takes the content out of the document's text.
  kTagAsArtifact = 16,
};

/// Why content cannot get the tag.
enum class TagObstacle {
  kNone,
  /// One cell cannot have the content of several.
  kSeveralCells,
  /// Rows from the middle of a table: those below would lose their headers.
  kRowsBelow,
};

/// What the boxes of the order items say.
enum class OrderLabels : uint32_t { kNumbers = 0, kTypes = 1, kNone = 2 };

struct OrderDisplayOptions {
  OrderLabels labels = OrderLabels::kTypes;
  bool showTablesAndFigures = true;
  /// Content that belongs together, such as the lines of a heading, is one item.
  bool groupLikeItems = false;
  bool showCells = true;
};

/// How an edit of order items ended. Where annotations are among the items or beside them, others may have changed
/// their places too.
enum OrderEditResult : int { kOrderUnchanged = 0, kOrderChangedNearAnnotation = 1, kOrderChanged = 2 };

/// Content of one page that a person has chosen: page objects, characters of text objects, annotations.
class IPDF_OrderDataInRect {
 public:
  virtual ~IPDF_OrderDataInRect() = default;

  /// Returns where each piece lies, in page space.
  virtual std::vector<FloatRect> GetItems() = 0;
  /// Whether nothing is chosen any more.
  virtual bool IsEmpty() const = 0;
};

/// The order items of a page as they are at each call. Places without an item are answered neutrally.
class IPDF_OrderDataiterator {
 public:
  using Selection = std::shared_ptr<IPDF_OrderDataInRect>;
  using Node = std::shared_ptr<ITagTreeNode>;
  using ContentEnds = std::pair<std::shared_ptr<IPDF_ContentItem>, std::shared_ptr<IPDF_ContentItem>>;

  virtual ~IPDF_OrderDataiterator() = default;

  virtual int GetCount() = 0;
  /// Returns the number of the item and its text, such as "[1] Introduction".
  virtual std::u16string GetItemText(int item) = 0;
  /// Returns the `ContentItemType` of the item's first content; 0 without one.
  virtual uint32_t GetItemType(int item) = 0;
  /// Returns the item's box in page space; all zero for an item without extent.
  virtual FloatRect GetItemRect(int item) = 0;
  /// Returns the content that the item begins and ends with; nothing without an item. An item that has the same ends
  /// after an edit is the same one, whatever its place.
  virtual ContentEnds GetItemEnds(int item) = 0;

  /// Chooses what lies wholly in the rectangle, and of texts the words that have their middle there. `exactText` takes
  /// the letters whose glyphs lie wholly in it, and the blanks beside them.
  virtual Selection GetItemsInRect(const FloatRect& rect, bool textOnly, bool exactText) = 0;
  /// Chooses the topmost image at the point, if there is one.
  virtual Selection GetItemsAtPoint(const FloatPoint& point) = 0;
  /// Adds what lies in the rectangle to the selection.
  virtual void CollectObjectInfos(const Selection& selection, const FloatRect& rect) = 0;
  /// Takes what lies in the rectangle out of the selection.
  virtual void CollectObjectInfosEx(const Selection& selection, const FloatRect& rect) = 0;

  // These return the structure that order items or chosen content belong to. They return nothing unless all of the
  // items, or one piece of the chosen content, belong to such a thing.
  /// Returns the reference in a table.
  virtual Node GetItemsElement(const std::vector<int>& items) = 0;
  virtual Node GetContentElement(const Selection& selection) = 0;
  /// Returns the figure.
  virtual QPD_StructElement* GetItemsElementHandle(const std::vector<int>& items) = 0;
  virtual QPD_StructElement* GetContentElementHandle(const Selection& selection) = 0;
  /// Returns the form field of a widget.
  virtual QPD_FormField* GetItemsStructParent(const std::vector<int>& items) = 0;
  virtual QPD_FormField* GetContentStructParent(const Selection& selection) = 0;
};

/// The reading order of one document. Every edit is one undo step, and pages look the same after it.
class IPDF_Order {
 public:
  using Selection = std::shared_ptr<IPDF_OrderDataInRect>;
  using Node = std::shared_ptr<ITagTreeNode>;

  /// A page index that stands for every page.
  static constexpr int kAllPages = -1;
  /// A target of `MoveItems` that stands for the top of the page.
  static constexpr int kTopOfPage = -1;

  virtual ~IPDF_Order() = default;

  /// Finds the order items of the page. Null when there is no such page or the document may not be read.
  virtual std::unique_ptr<IPDF_OrderDataiterator> GetPageIterator(int pageIndex) = 0;

  /// Takes everything on the page, or on all pages, out of the structure. False when there is no such page, or when a
  /// page is damaged and stays as it is.
  virtual bool ClearStructure(int pageIndex) = 0;
  /// Makes the items artifacts; annotations only lose their place in the structure.
  virtual OrderEditResult ClearStructureOfItems(const std::vector<int>& items, int pageIndex) = 0;

  /// Tags what was chosen, except the objects in `leftOut`. The element takes the content itself. Without an element a
  /// new one is made, and with the root a new one below that. True also when nothing is left to be tagged.
  virtual bool TagContentAs(uint32_t type, const Selection& selection, const Node& element,
                            const std::vector<PageObjectLocation>& leftOut) = 0;
  virtual bool TagSelectionAs(uint32_t type, const Selection& selection) = 0;
  /// Do the same for order items.
  virtual bool TagRegionAs(int pageIndex, uint32_t type, const std::vector<int>& items, const Node& element) = 0;
  virtual bool TagPageItemsAs(int pageIndex, uint32_t type, const std::vector<int>& items) = 0;

  /// Ask what speaks against the new elements that `TagSelectionAs` and `TagPageItemsAs` would make.
  virtual TagObstacle FindObstacle(uint32_t type, const Selection& selection) = 0;
  virtual TagObstacle FindObstacle(int pageIndex, uint32_t type, const std::vector<int>& items) = 0;

  /// Draws the overlay of the page through the provider. Call it while the editor paints the page.
  virtual void PreparePage(int pageIndex) = 0;

  /// Moves the items, so that they are read right behind the target item, in the order that they have. Nothing changes
  /// when a page would then look different, or a table or list would lose a cell or an item.
  virtual OrderEditResult MoveItems(int pageIndex, const std::vector<int>& items, int target) = 0;
  /// False for items of several pages, for items that the target is the first of, and wherever `MoveItems` would
  /// refuse.
  virtual bool CanMoveItems(const std::map<int, std::vector<int>>& itemsByPage, int pageIndex, int target) = 0;
  /// Whether the page begins with the rest of a table, a list or the like. These stay whole, so nothing can be moved to
  /// the top of the page.
  virtual bool BeginsWithRest(int pageIndex) = 0;

  /// Changes the order in which the page is read to that of the rectangles. Their content comes together where the
  /// first of it stands.
  virtual bool RetagSelection(int pageIndex, const std::vector<FloatRect>& rects) = 0;

  virtual void SetDisplayOptions(const OrderDisplayOptions& options) = 0;
  /// Forgets the items, so that they are worked out anew. For changes that no event tells of, such as one of the role
  /// map.
  virtual void ForgetItems() = 0;

  /// Makes characters of the page's text, given as inclusive ranges, the content of a "Link" with the annotation.
  virtual void RetagSelectionWithLinks(int pageIndex, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                       QPD_Annot* link) = 0;
};

}  // namespace lumarch
