/*
 * Works out the order items of a page on first request and keeps them until ForgetAll. Queries
 * about a page go through FindPage, which looks it up by its page item or has BuildPageOrder load
 * and collect it. Queries by place use PickItems, so a place without an item gives an empty
 * result. A page's items, rectangles and overlay share one entry and are dropped together.
 */
#include "engine/order/items/order_data.h"

#include <algorithm>

#include "engine/content/content_label.h"
#include "engine/content/content_mgr.h"
#include "engine/content/marked_content.h"
#include "engine/content/provider_proxy.h"
#include "engine/order/items/page_order.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

/// Returns the word "Image" of a format such as "Image (%d x %d)".
std::u16string GetShortImageLabel() {
  const std::u16string label = GetProvider().GetContentLabel(kImageLabel);
  // The blank before the parenthesis stays, so "Image (%d x %d)" gives "Image ". A format without
  // a parenthesis gives no text.
  const size_t end = label.find(u'(');
  return end == std::u16string::npos ? std::u16string() : label.substr(0, end);
}

void AppendText(IPDF_ContentItem& item, std::u16string& text) {
  if (item.GetType() == kContentImage) {
    text += GetShortImageLabel();
  } else if (item.GetType() == kContentText) {
    text += GetUntrimmedText(item.GetPageObject());
  } else if (IsSingleObject(item)) {
    text += item.GetDisplayText();
  }
  // Children follow their parent's own text, at any depth. The first null child ends the loop.
  for (int i = 0; const auto child = item.GetChild(i); ++i) AppendText(*child, text);
}

}  // namespace

void CPDFOrder_DataOper::SetOptions(const OrderDisplayOptions& options) {
  // Of the options, grouping decides which items a page has; a change of the others keeps the
  // known pages and their overlays.
  if (options.groupLikeItems != options_.groupLikeItems) ForgetAll();
  options_ = options;
}

CPDFOrder_DataOper::KnownPage& CPDFOrder_DataOper::FindPage(int pageIndex) {
  const auto pageItem = GetContentMgr().GetDocContent(document_, true)->GetRootItem()->GetChild(pageIndex);
  if (const auto known = pages_.find(pageItem); known != pages_.end()) return known->second;
  // Loading the page makes the order forget all pages, so this one is entered only afterwards.
  KnownPage built = BuildPageOrder(pageIndex, pageItem);
  return pages_.emplace(pageItem, std::move(built)).first->second;
}

CPDFOrder_DataOper::KnownPage CPDFOrder_DataOper::BuildPageOrder(int pageIndex, const PageItem& pageItem) const {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
  KnownPage built = {{}, ContentRects(PDFPageGetBox(page.GetPage())), {}};
  // A page number without a page item gets an entry with no items.
  if (!pageItem) return built;
  GetContentMgr().GetDocContent(document_, true)->LoadPageItems(pageItem);
  built.items = CollectPageOrderItems(*pageItem, FindTagTree(document_).get(), built.rects, options_.groupLikeItems);
  return built;
}

const OrderItems& CPDFOrder_DataOper::GetItems(int pageIndex) { return FindPage(pageIndex).items; }

OrderItems CPDFOrder_DataOper::PickItems(int pageIndex, std::vector<int> places) {
  std::ranges::sort(places);
  // Unique removes only neighbours, hence the sort before it: {3, 1, 3} becomes {1, 3}.
  places.erase(std::ranges::unique(places).begin(), places.end());
  const OrderItems& items = GetItems(pageIndex);
  OrderItems picked;
  for (const int place : places)
    if (place >= 0 && place < static_cast<int>(items.size())) picked.push_back(items[place]);
  return picked;
}

std::u16string CPDFOrder_DataOper::GetItemText(int pageIndex, int index) {
  constexpr size_t kLongEnough = 50;
  const OrderItems items = PickItems(pageIndex, {index});
  if (items.empty()) return {};
  std::u16string text = FormatWString(u"[%d] ", index + 1);
  if (IsAnnotation(items[0])) return text + items[0][0]->GetDisplayText();
  // The length is checked before each piece of content, not within it, and counts the number in
  // front. With 49 characters so far, a piece of 200 is still added whole, and then nothing more.
  for (const auto& content : items[0])
    if (text.size() < kLongEnough) AppendText(*content, text);
  return text;
}

FloatRect CPDFOrder_DataOper::GetRect(int pageIndex, const OrderItem& item) {
  return FindPage(pageIndex).rects.Get(item);
}

FloatRect CPDFOrder_DataOper::GetItemRect(int pageIndex, int item) {
  const OrderItems items = PickItems(pageIndex, {item});
  return items.empty() ? FloatRect() : GetRect(pageIndex, items[0]);
}

bool CPDFOrder_DataOper::IsNearAnnotationItem(int pageIndex, const std::vector<int>& items) {
  std::vector<int> near;
  // For item 0 this asks for -1, 0 and 1; PickItems drops the -1, as it does a place past the end.
  for (const int item : items) near.insert(near.end(), {item - 1, item, item + 1});
  return std::ranges::any_of(PickItems(pageIndex, near), IsAnnotation);
}

}  // namespace lumarch
