// What is known of the reading order of a document's pages.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/order/items/content_rects.h"
#include "engine/order/order.h"

namespace lumarch {

/// The order items of the pages that somebody has asked for. Each page is worked out when it is first needed. Nothing
/// is patched here: after a change all pages are forgotten.
class CPDFOrder_DataOper {
 public:
  explicit CPDFOrder_DataOper(QPD_Document* document) : document_(document) {}

  QPD_Document* GetDocument() const { return document_; }
  const OrderDisplayOptions& GetOptions() const { return options_; }
  void SetOptions(const OrderDisplayOptions& options);

  /// Returns the items of the page; none when there is no such page.
  const OrderItems& GetItems(int pageIndex);
  /// Returns the items at these places, ascending and each once. Places without an item are left out.
  OrderItems PickItems(int pageIndex, std::vector<int> places);
  /// Returns the number of the item and its text, such as "[1] Introduction".
  std::u16string GetItemText(int pageIndex, int item);
  FloatRect GetItemRect(int pageIndex, int item);
  FloatRect GetRect(int pageIndex, const OrderItem& item);
  /// Whether one of the items is an annotation, or stands beside one.
  bool IsNearAnnotationItem(int pageIndex, const std::vector<int>& items);

  /// What the overlay shows beside the order items.
  struct Overlay {
    /// The boxes with their elements. The texts are read when they are drawn, because attributes change without notice.
    using Elements = std::vector<std::pair<FloatRect, IPDF_Order::Node>>;
    Elements figures;
    Elements tables;
    std::vector<FloatRect> cells;
  };
  /// Returns the overlay of the page. The caller makes it when it is first needed.
  std::optional<Overlay>& GetOverlay(int pageIndex) { return FindPage(pageIndex).overlay; }

  void ForgetAll() { pages_.clear(); }

 private:
  struct KnownPage {
    OrderItems items;
    ContentRects rects;
    std::optional<Overlay> overlay;
  };

  using PageItem = std::shared_ptr<IPDF_ContentItem>;

  KnownPage& FindPage(int pageIndex);
  KnownPage BuildPageOrder(int pageIndex, const PageItem& pageItem) const;

  QPD_Document* document_;
  OrderDisplayOptions options_;
  /// The known pages by their page items, which stay the same wherever the page moves.
  std::map<PageItem, KnownPage> pages_;
};

}  // namespace lumarch
