// The table that chosen page content becomes.
#pragma once

#include <optional>

#include "engine/order/table_notes.h"
#include "engine/order/table_plan.h"

namespace lumarch {

struct FramedTable {
  std::vector<PlannedRow> rows = {};
  /// Without words it has no rows, so it stays what it is.
  ContentPieces picture = {};
  ContentPieces caption = {};
  bool isCaptionAbove = false;
  TableNotes notes = {};
  /// Those that were chosen with text.
  std::vector<QPD_Dictionary*> links = {};
  /// The rows are all that another table has on the page, and have its columns: they stay one with the rest.
  bool isPageOfTable = false;
  /// Of another table, or a single cell: alone it would be no table, so it stays there.
  bool isColumn = false;
};

bool IsHead(const PlannedRow& row);

/// Without a value when there is nothing to tag or the page cannot be recognised.
std::optional<FramedTable> PlanFramedTable(QPD_Document* document, QPD_Page* page, const ContentPieces& framed);

}  // namespace lumarch
