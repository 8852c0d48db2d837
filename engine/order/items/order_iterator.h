// The order items of one page, for those who show them.
#pragma once

#include "engine/order/frame/framed_content.h"
#include "engine/order/items/order_data.h"
#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Lives no longer than the document's order.
class CPDF_OrderDataiterator : public IPDF_OrderDataiterator {
 public:
  CPDF_OrderDataiterator(CPDFOrder_DataOper& data, int pageIndex) : data_(data), pageIndex_(pageIndex) {}

  int GetCount() override { return static_cast<int>(data_.GetItems(pageIndex_).size()); }
  std::u16string GetItemText(int item) override { return data_.GetItemText(pageIndex_, item); }
  uint32_t GetItemType(int item) override;
  FloatRect GetItemRect(int item) override { return data_.GetItemRect(pageIndex_, item); }
  ContentEnds GetItemEnds(int item) override;

  Selection GetItemsInRect(const FloatRect& rect, bool textOnly, bool exactText) override;
  Selection GetItemsAtPoint(const FloatPoint& point) override;
  void CollectObjectInfos(const Selection& selection, const FloatRect& rect) override;
  void CollectObjectInfosEx(const Selection& selection, const FloatRect& rect) override;

  Node GetItemsElement(const std::vector<int>& items) override;
  Node GetContentElement(const Selection& selection) override;
  QPD_StructElement* GetItemsElementHandle(const std::vector<int>& items) override;
  QPD_StructElement* GetContentElementHandle(const Selection& selection) override;
  QPD_FormField* GetItemsStructParent(const std::vector<int>& items) override;
  QPD_FormField* GetContentStructParent(const Selection& selection) override;

 private:
  ContentPieces FindInRect(int pageIndex, const FloatRect& rect, TextChoice choice) const;
  /// Returns the references to an order item. An annotation has one.
  std::vector<Node> GetReferences(const OrderItem& item) const;
  std::vector<Node> GetReferences(const ContentPiece& piece) const;
  /// Returns the first reference that is in a table which the table editor can open.
  Node FindInTable(const std::vector<Node>& references) const;
  QPD_FormField* GetFormFieldOfDict(QPD_Dictionary* widget) const;

  CPDFOrder_DataOper& data_;
  const int pageIndex_;
};

}  // namespace lumarch
