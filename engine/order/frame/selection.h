// What a person has chosen on a page.
#pragma once

#include <algorithm>
#include <map>
#include <utility>

#include "engine/order/order.h"
#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Pieces of one page, none of them twice. Characters of one text that stand together are one piece.
class CPDF_OrderDataInRect : public IPDF_OrderDataInRect {
 public:
  CPDF_OrderDataInRect(int pageIndex, bool textOnly) : pageIndex_(pageIndex), textOnly_(textOnly) {}

  std::vector<FloatRect> GetItems() override;
  bool IsEmpty() const override { return std::ranges::all_of(chosen_, &ContentPieces::empty); }

  int GetPageIndex() const { return pageIndex_; }
  /// Returns the pieces in the order in which their objects were first chosen.
  ContentPieces GetPieces() const;

  void Add(const ContentPieces& pieces);
  void Remove(const ContentPieces& pieces);

 private:
  /// An annotation, or the position of an object.
  using Content = std::pair<QPD_Dictionary*, uint64_t>;

  /// Returns what is chosen of the piece's object; null when nothing of it was ever chosen.
  ContentPieces* FindChosenOf(const ContentPiece& piece);

  const int pageIndex_;
  const bool textOnly_;
  /// The pieces of each object or annotation. Only a text has more than one.
  std::vector<ContentPieces> chosen_;
  std::map<Content, size_t> indexes_;
};

}  // namespace lumarch
