// What is known of the reading order of a document's pages.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/order/items/content_rects.h"
#include "engine/order/order.h"

namespace lumarch {

/// The order items of the pages that somebody has asked for, each page found when it is first needed. Nothing here is
/// patched: after a change all is forgotten.
class CPDFOrder_DataOper {
 public:
  explicit CPDFOrder_DataOper(QPD_Document* document) : document_(document) {}

  QPD_Document* GetDocument() const { return document_; }
  const OrderDisplayOptions& GetOptions() const { return options_; }
  void SetOptions(const OrderDisplayOptions& options);

  /// None when there is no such page.
  const OrderItems& GetItems(int pageIndex);
  /// Those at the places, ascending and each once; places without an item are left out.
  OrderItems PickItems(int pageIndex, std::vector<int> places);
  /// "[1] " and what the item says.
  std::u16string GetItemText(int pageIndex, int item);
  FloatRect GetItemRect(int pageIndex, int item);
  FloatRect GetRect(int pageIndex, const OrderItem& item);
  /// Whether one of the items is an annotation, or stands beside one.
  bool IsNearAnnotationItem(int pageIndex, const std::vector<int>& items);

  /// What the overlay shows beside the order items.
  struct Overlay {
    /// Their texts are read when they are drawn: attributes change without notice.
    using Elements = std::vector<std::pair<FloatRect, IPDF_Order::Node>>;
    Elements figures;
    Elements tables;
    std::vector<FloatRect> cells;
  };
  /// Made by the caller when it is first needed.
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
  /// By page item, which stays the same wherever the page moves.
  std::map<PageItem, KnownPage> pages_;
};

}  // namespace lumarch
