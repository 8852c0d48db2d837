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

  /// The number of columns that each cell of the row reaches over. Empty when the page shows two of them as one.
  std::vector<size_t> SpansOf(std::span<const TableCell> row);

 private:
  struct Page {
    /// The matrix from the page to the space of its tables.
    Matrix turn;
    std::vector<FoundTable> tables;
  };

  /// The cell as the page shows it. Null for an empty cell, and when the page shows no table.
  const FoundCell* FindShown(const QPD_StructElement& cell);

  QPD_Document& document_;
  ContentBoxes& boxes_;
  /// The pages that were read. Each is read once: a row may go on on the next page, and the row below it begins on the
  /// first one again.
  std::unordered_map<const QPD_Dictionary*, Page> pages_;
};

}  // namespace host
