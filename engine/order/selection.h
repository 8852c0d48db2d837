// What a person has chosen on a page.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/order/order.h"

namespace lumarch {

/// Pieces of one page, none of them twice. Characters of one text that stand together are one piece.
class CPDF_OrderDataInRect : public IPDF_OrderDataInRect {
 public:
  CPDF_OrderDataInRect(int pageIndex, bool textOnly) : pageIndex_(pageIndex), textOnly_(textOnly) {}

  std::vector<FloatRect> GetItems() override;

  int GetPageIndex() const { return pageIndex_; }
  const ContentPieces& GetPieces() const { return pieces_; }

  void Add(const ContentPieces& pieces) { Change(pieces, true); }
  void Remove(const ContentPieces& pieces) { Change(pieces, false); }

 private:
  void Change(const ContentPieces& pieces, bool isAdded);
  void ChangeText(const ContentPiece& piece, bool isAdded);

  const int pageIndex_;
  const bool textOnly_;
  ContentPieces pieces_;
};

}  // namespace lumarch
