/*
 * Gives callers the reading order under the present display settings and runs the edits on it. The
 * edits share one path: EditOrder checks that the document may be changed, RunAsOneStep wraps the
 * work in one undo step, and a failed edit ends in a message. Tagging first looks for obstacles
 * that have messages of their own. The edits are passed as functions that get the order, so they
 * do not fetch it themselves.
 */
#include "ui/order/order_items.h"

#include <algorithm>
#include <functional>
#include <optional>

#include "common/dialogs/damaged_page.h"
#include "common/dialogs/messages.h"
#include "common/document_access.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/document/edit_scope.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/view.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

using lumarch::IPDF_Order;
using lumarch::TagObstacle;

namespace {

using Edit = std::function<bool(IPDF_Order& order)>;

/// Runs the edit as one undo step. The panels show its result when all of it is done.
bool RunAsOneStep(QPD_Document* document, IPDF_Order& order, const Edit& edit) {
  // The sequence of these locals matters, since they are destroyed in reverse: the undo step
  // closes first, and only then does the tag panel's lock go.
  const auto tags = theApp.GetTagPanel()->FindView(document);
  std::optional<CTreePanelView::UpdateLock> lock;
  if (tags) lock.emplace(*tags);
  const lumarch::EditScope step(document);
  return edit(order);
}

// False has two meanings here: the document cannot be edited or has no order, which stays silent,
// or the edit itself failed, which `tell` reports.
bool EditOrder(QPD_Document* document, const std::set<int>& pages, const Edit& edit,
               decltype(TellOfDamagedPage) tell = TellOfDamagedPage) {
  IPDF_Order* order = CGeneralUtils::CanEditPdfDocument(document) ? GetDisplayedOrder(document) : nullptr;
  if (!order) return false;
  if (RunAsOneStep(document, *order, edit)) return true;
  tell(document, pages);
  return false;
}

// Chooses between two reasons for a refused move to the top: a page that begins with rest gets its
// own message, any other the one about damage. The set must hold a page, since its first one is
// read. Page index 0 is shown to the user as 1.
void TellOfRefusedTop(QPD_Document* document, const std::set<int>& pages) {
  const int page = *pages.begin();
  if (!GetDisplayedOrder(document)->BeginsWithRest(page)) return TellOfDamagedPage(document, pages);
  const std::u16string text = FormatWString(Translate(u"IDS_STR_PAGE_BEGINS_WITH_REST").c_str(), page + 1);
  ShowMessage({.text = text, .icon = kIconWarning});
}

/// Tells the user why the content cannot be tagged. True when there is an obstacle.
bool TellOfObstacle(TagObstacle obstacle) {
  if (obstacle == TagObstacle::kNone) return false;
  const bool areCells = obstacle == TagObstacle::kSeveralCells;
  ShowMessage({.text = Translate(areCells ? u"IDS_STR_SEVERAL_CELLS" : u"IDS_STR_ROWS_BELOW"), .icon = kIconWarning});
  return true;
}

std::set<int> GetPages(const SelectedItems& items) {
  std::set<int> pages;
  for (const SELECTITEM& one : items) pages.insert(one.page);
  return pages;
}

}  // namespace

// Within a page the items keep the sequence of the selection, and duplicates stay: (2, 7), (0, 1),
// (2, 4) becomes 0: {1} and 2: {7, 4}.
ItemsByPage GroupByPage(const SelectedItems& items) {
  ItemsByPage pages;
  for (const SELECTITEM& one : items) pages[one.page].push_back(one.item);
  return pages;
}

IPDF_Order* GetDisplayedOrder(QPD_Document* document) {
  IPDF_Order* order = document ? GetDocumentOrder(document) : nullptr;
  // The options are set anew at each call because the index of an item depends on them. An order
  // fetched by another way could count the items differently.
  if (order) order->SetDisplayOptions(theApp.GetReadingOrderTool()->GetDisplayOptions());
  return order;
}

std::unique_ptr<lumarch::IPDF_OrderDataiterator> GetDisplayedPage(QPD_Document* document, int pageIndex) {
  IPDF_Order* order = GetDisplayedOrder(document);
  return order ? order->GetPageIterator(pageIndex) : nullptr;
}

std::unique_ptr<lumarch::IPDF_OrderDataiterator> GetDisplayedPage(QN_PageView* pageView) {
  return GetDisplayedPage(DocumentGetPDFDocument(PageViewGetDocument(pageView)), PageViewGetPageIndex(pageView));
}

// All pages are checked for obstacles before the first one is changed, so an obstacle on the last
// page leaves the earlier ones as they were.
bool TagItemsAs(QPD_Document* document, lumarch::OrderTagType type, const SelectedItems& items) {
  for (const auto& [page, ofPage] : GroupByPage(items))
    if (TellOfObstacle(GetDisplayedOrder(document)->FindObstacle(page, type, ofPage))) return false;
  const auto tag = [&](IPDF_Order& order) {
    // Pages are taken in ascending order, and the first failure ends the run, so later pages are
    // not tried.
    return std::ranges::all_of(GroupByPage(items),
                               [&](const auto& page) { return order.TagPageItemsAs(page.first, type, page.second); });
  };
  return EditOrder(document, GetPages(items), tag, TellOfRefusedEdit);
}

bool TagContentAs(QPD_Document* document, lumarch::OrderTagType type, int pageIndex,
                  const IPDF_Order::Selection& content) {
  if (TellOfObstacle(GetDisplayedOrder(document)->FindObstacle(type, content))) return false;
  return EditOrder(
      document, {pageIndex}, [&](IPDF_Order& order) { return order.TagSelectionAs(type, content); }, TellOfRefusedEdit);
}

void DeleteStructureOfItems(QPD_Document* document, const SelectedItems& items) {
  const auto clear = [&](IPDF_Order& order) {
    bool isDone = true;
    // Unlike tagging, this goes on after a failure: `&=` still evaluates the call on its right.
    // One unchanged page is enough to bring up the message at the end.
    for (const auto& [page, ofPage] : GroupByPage(items))
      isDone &= order.ClearStructureOfItems(ofPage, page) != lumarch::kOrderUnchanged;
    return isDone;
  };
  EditOrder(document, GetPages(items), clear, TellOfRefusedEdit);
}

void ClearStructureOfPages(QPD_Document* document, const std::set<int>& pages, const std::function<bool()>& goesOn) {
  EditOrder(document, pages, [&](IPDF_Order& order) {
    bool isDone = true;
    for (const int page : pages) {
      isDone &= order.ClearStructure(page);
      // The user has cancelled, or the document has closed.
      if (!goesOn()) return true;
    }
    return isDone;
  });
}

bool MoveItemsBehind(QPD_Document* document, int pageIndex, const std::vector<int>& items, int target) {
  const auto move = [&](IPDF_Order& order) {
    return order.MoveItems(pageIndex, items, target) != lumarch::kOrderUnchanged;
  };
  // Only a move to the top of the page can fail because of what the page begins with, so only that
  // one gets the special message.
  return EditOrder(document, {pageIndex}, move,
                   target == IPDF_Order::kTopOfPage ? TellOfRefusedTop : TellOfDamagedPage);
}

bool ReadAreasInOrder(QPD_Document* document, int pageIndex, const std::vector<FloatRect>& areas) {
  return EditOrder(document, {pageIndex}, [&](IPDF_Order& order) { return order.RetagSelection(pageIndex, areas); });
}

}  // namespace accessibility_plugin
