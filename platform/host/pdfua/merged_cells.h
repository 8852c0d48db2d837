// Merged cells as the page shows them, for rows whose tags don't say how far their cells reach.
#pragma once

#include <span>
#include <unordered_map>
#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/pdfua/content_boxes.h"
#include "platform/host/recognition/tables/table_finder.h"
#include "platform/host/structure/table_layout.h"

namespace host {

class MergedCells {
 public:
  MergedCells(QPD_Document& document, ContentBoxes& boxes) : document_(document), boxes_(boxes) {}

  /// The columns that each cell of the row reaches over; empty where the page shows two of them as one.
  std::vector<size_t> SpansOf(std::span<const TableCell> row);

 private:
  struct Page {
    /// To the space of the tables.
    Matrix turn;
    std::vector<FoundTable> tables;
  };

  /// Null for an empty cell, and where the page shows no table.
  const FoundCell* FindShown(const QPD_StructElement& cell);

  QPD_Document& document_;
  ContentBoxes& boxes_;
  /// Each is read once: a row may go on on the next page, and the row below it begins on the first one again.
  std::unordered_map<const QPD_Dictionary*, Page> pages_;
};

}  // namespace host
