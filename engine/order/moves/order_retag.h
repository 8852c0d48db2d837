// Changes the order in which a page is read to that of areas which a person has drawn on it.
#pragma once

#include <vector>

#include "engine/order/moves/reading_mover.h"
#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Runs one `IPDF_Order::RetagSelection`. The content of an area becomes one unit; content that lies in several areas
/// belongs to the first. Where content has to stay for the page's look, only the structure moves.
class CPDFOrder_RetagOper {
 public:
  CPDFOrder_RetagOper(QPD_Document* document, QPD_Page* page, int pageIndex);

  /// Puts the areas into this order. Call it within an edit. False when nothing changed.
  bool RetagSelection(const std::vector<FloatRect>& areas);

 private:
  void CollectSelectedContent(const std::vector<FloatRect>& areas);
  /// Gives the units their objects. True when a text was cut for that.
  bool SplitSelectedText(PageContentEdit& edit);
  bool OrderContent();
  bool OrderStructure();
  /// Returns the references to the page content, in the order in which they are heard.
  ITagTree::Nodes GetReferencesInOrder() const;

  QPD_Document* document_;
  const std::shared_ptr<CTagTree> tree_;
  QPD_Page* page_;
  const int pageIndex_;
  /// The units, one for each area.
  ReadingUnits units_;
  /// The page content of all areas, and the unit of each piece.
  ContentPieces pieces_;
  std::vector<size_t> unitOfPiece_;
};

}  // namespace lumarch
