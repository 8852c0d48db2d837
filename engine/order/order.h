// The order in which a document's content is read, page by page, and the edits that change it.
//
// An order item is what the reading-order overlay puts into one box and the Order panel into one row: content that is
// read as a unit, or an annotation. Items are named by their place on the page, which edits change.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// What content can be tagged as.
enum OrderTagType : uint32_t {
  kTagAsParagraph = 0,
  kTagAsFigure = 1,
  kTagAsForm = 2,
  /// Texts become captions, all else figures.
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

/// Why content cannot be tagged so.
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

  /// Where each piece lies in page space.
  virtual std::vector<FloatRect> GetItems() = 0;
  /// Nothing is chosen any more.
  virtual bool IsEmpty() const = 0;
};

/// The order items of a page as they are at each call. Places without an item are answered neutrally.
class IPDF_OrderDataiterator {
 public:
  using Selection = std::shared_ptr<IPDF_OrderDataInRect>;
  using Node = std::shared_ptr<ITagTreeNode>;

  virtual ~IPDF_OrderDataiterator() = default;

  virtual int GetCount() = 0;
  /// "[1] " and what the item says.
  virtual std::u16string GetItemText(int item) = 0;
  /// The `ContentItemType` of its first content; 0 without one.
  virtual uint32_t GetItemType(int item) = 0;
  /// In page space; all zero for an item without extent.
  virtual FloatRect GetItemRect(int item) = 0;

  /// What lies wholly in the rectangle, of texts the words that have their middle there. `exactText` takes the letters
  /// whose glyphs lie wholly in it, and the blanks beside them.
  virtual Selection GetItemsInRect(const FloatRect& rect, bool textOnly, bool exactText) = 0;
  /// The topmost image at the point, if any.
  virtual Selection GetItemsAtPoint(const FloatPoint& point) = 0;
  /// Adds what lies in the rectangle.
  virtual void CollectObjectInfos(const Selection& selection, const FloatRect& rect) = 0;
  /// Takes it out.
  virtual void CollectObjectInfosEx(const Selection& selection, const FloatRect& rect) = 0;

  // The structure that order items or chosen content belong to. Empty or null unless all of the items, or one piece of
  // the chosen content, belong to such a thing.
  /// The reference in a table.
  virtual Node GetItemsElement(const std::vector<int>& items) = 0;
  virtual Node GetContentElement(const Selection& selection) = 0;
  /// The figure.
  virtual QPD_StructElement* GetItemsElementHandle(const std::vector<int>& items) = 0;
  virtual QPD_StructElement* GetContentElementHandle(const Selection& selection) = 0;
  /// The form field of a widget.
  virtual QPD_FormField* GetItemsStructParent(const std::vector<int>& items) = 0;
  virtual QPD_FormField* GetContentStructParent(const Selection& selection) = 0;
};

/// The reading order of one document. Every edit is one undo step, and pages look the same after it.
class IPDF_Order {
 public:
  using Selection = std::shared_ptr<IPDF_OrderDataInRect>;
  using Node = std::shared_ptr<ITagTreeNode>;

  /// As a page index: every page.
  static constexpr int kAllPages = -1;
  /// As a target of `MoveItems`: the top of the page.
  static constexpr int kTopOfPage = -1;

  virtual ~IPDF_Order() = default;

  /// Finds the order items of the page. Null when there is no such page or the document may not be read.
  virtual std::unique_ptr<IPDF_OrderDataiterator> GetPageIterator(int pageIndex) = 0;

  /// Takes everything on the page, or on all pages, out of the structure. False when there is no such page, or when
  /// one is damaged and stays as it is.
  virtual bool ClearStructure(int pageIndex) = 0;
  /// Makes the items artifacts; annotations only lose their place in the structure.
  virtual OrderEditResult ClearStructureOfItems(const std::vector<int>& items, int pageIndex) = 0;

  /// Tags what was chosen, but for the objects to be left out. The element takes the content itself; without one a new
  /// element is made, and so it is below the root. True also when nothing is left to be tagged.
  virtual bool TagContentAs(uint32_t type, const Selection& selection, const Node& element,
                            const std::vector<PageObjectLocation>& leftOut) = 0;
  virtual bool TagSelectionAs(uint32_t type, const Selection& selection) = 0;
  /// The same for order items.
  virtual bool TagRegionAs(int pageIndex, uint32_t type, const std::vector<int>& items, const Node& element) = 0;
  virtual bool TagPageItemsAs(int pageIndex, uint32_t type, const std::vector<int>& items) = 0;

  /// For new elements, which `TagSelectionAs` and `TagPageItemsAs` make.
  virtual TagObstacle FindObstacle(uint32_t type, const Selection& selection) = 0;
  virtual TagObstacle FindObstacle(int pageIndex, uint32_t type, const std::vector<int>& items) = 0;

  /// Draws the overlay of the page through the provider. To be called while the editor paints the page.
  virtual void PreparePage(int pageIndex) = 0;

  /// Has the items read right behind the target item, in the order that they have. Nothing changes when a page would
  /// look different then, or a table or list would lose a cell or an item.
  virtual OrderEditResult MoveItems(int pageIndex, const std::vector<int>& items, int target) = 0;
  /// False for items of several pages, for those that the target begins, and wherever `MoveItems` would refuse.
  virtual bool CanMoveItems(const std::map<int, std::vector<int>>& itemsByPage, int pageIndex, int target) = 0;
  /// True when the page begins with the rest of a table, a list or the like: these stay whole, so nothing can be moved
  /// to the top of the page.
  virtual bool BeginsWithRest(int pageIndex) = 0;

  /// Has the page read in the order of the rectangles: what lies in them comes together where the first of it stands.
  virtual bool RetagSelection(int pageIndex, const std::vector<FloatRect>& rects) = 0;

  virtual void SetDisplayOptions(const OrderDisplayOptions& options) = 0;
  /// Has the items found anew after a change that no event tells of, such as one of the role map.
  virtual void ForgetItems() = 0;

  /// Makes characters of the page's text, given as inclusive ranges, the content of a "Link" with the annotation.
  virtual void RetagSelectionWithLinks(int pageIndex, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                       QPD_Annot* link) = 0;
};

}  // namespace lumarch
