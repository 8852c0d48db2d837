// Merged cells as the page shows them, for rows whose tags don't say how far their cells reach.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "platform/host/pdfua/content_boxes.h"
#include "platform/host/recognition/page_text.h"
#include "platform/host/structure/table_layout.h"

namespace host {

class MergedCells {
 public:
  MergedCells(QPD_Document& document, ContentBoxes& boxes) : document_(document), boxes_(boxes) {}

  /// The columns that each cell of the row reaches over; empty where the page shows two of them as one.
  std::vector<size_t> SpansOf(std::span<const TableCell> row);

 private:
  /// Null for an empty cell, and where the page shows no table.
  const FoundCell* FindShown(const QPD_StructElement& cell);

  QPD_Document& document_;
  ContentBoxes& boxes_;
  /// The rows of one page come one after another, and it is read once.
  QPD_Dictionary* page_ = nullptr;
  std::optional<PageText> text_;
};

}  // namespace host
