// Order items as the tool, the dialog, the menus and the panel name them, and the edits that all of those make.
//
// An item is named by its place on its page, which depends on the display settings: whoever names items gets the order
// from here.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "engine/order/order.h"

namespace accessibility_plugin {

struct SELECTITEM {
  int page = 0;
  int item = 0;

  bool operator==(const SELECTITEM&) const = default;
};

using SelectedItems = std::vector<SELECTITEM>;
using ItemsByPage = std::map<int, std::vector<int>>;

ItemsByPage GroupByPage(const SelectedItems& items);

/// The document's order with the present display settings; null for a document that may not be read.
lumarch::IPDF_Order* GetDisplayedOrder(QPD_Document* document);
/// One page of that order. Null also when there is no such page.
std::unique_ptr<lumarch::IPDF_OrderDataiterator> GetDisplayedPage(QPD_Document* document, int pageIndex);
std::unique_ptr<lumarch::IPDF_OrderDataiterator> GetDisplayedPage(QN_PageView* pageView);

// Each of these is one undo step, however many pages it touches, and does nothing to a document that may not be
// changed. The user is told when a damaged page is in the way; the document may close meanwhile.

/// Tags the items page by page. False at the first page that fails.
bool TagItemsAs(QPD_Document* document, lumarch::OrderTagType type, const SelectedItems& items);
bool TagContentAs(QPD_Document* document, lumarch::OrderTagType type, int pageIndex,
                  const lumarch::IPDF_Order::Selection& content);
void DeleteStructureOfItems(QPD_Document* document, const SelectedItems& items);
/// Takes the pages out of the structure, one by one while `goesOn` is true.
void ClearStructureOfPages(
    QPD_Document* document, const std::set<int>& pages, const std::function<bool()>& goesOn = [] { return true; });
bool MoveItemsBehind(QPD_Document* document, int pageIndex, const std::vector<int>& items, int target);
bool ReadAreasInOrder(QPD_Document* document, int pageIndex, const std::vector<FloatRect>& areas);

}  // namespace accessibility_plugin
