// Has a page read in the order of areas that a person has drawn on it.
#pragma once

#include <vector>

#include "engine/order/moves/reading_mover.h"
#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Serves one `IPDF_Order::RetagSelection`. What an area holds becomes one unit; what lies in several belongs to the
/// first. Where content has to stay for the page's look, only the structure moves.
class CPDFOrder_RetagOper {
 public:
  CPDFOrder_RetagOper(QPD_Document* document, QPD_Page* page, int pageIndex);

  /// To be called within an edit. False when nothing changed.
  bool RetagSelection(const std::vector<FloatRect>& areas);

 private:
  void CollectSelectedContent(const std::vector<FloatRect>& areas);
  /// Gives the units their objects. True when a text was cut for that.
  bool SplitSelectedText(PageContentEdit& edit);
  bool OrderContent();
  bool OrderStructure();
  /// To the page content, as they are heard.
  ITagTree::Nodes GetReferencesInOrder() const;

  QPD_Document* document_;
  const std::shared_ptr<CTagTree> tree_;
  QPD_Page* page_;
  const int pageIndex_;
  /// One for each area.
  ReadingUnits units_;
  /// The page content of all areas, and the unit of each piece.
  ContentPieces pieces_;
  std::vector<size_t> unitOfPiece_;
};

}  // namespace lumarch
