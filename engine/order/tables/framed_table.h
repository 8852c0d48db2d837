// The table that chosen page content becomes.
#pragma once

#include <optional>

#include "engine/order/tables/table_plan.h"

namespace lumarch {

struct FramedTable {
  std::vector<PlannedRow> rows;
  ContentPieces caption = {};
  bool isCaptionAbove = false;
  /// The links that were chosen together with text.
  std::vector<QPD_Dictionary*> links = {};
  /// The form fields that are read beside words, and not in cells of their own.
  std::vector<QPD_Dictionary*> fields = {};
  /// Whether the rows are all that another table has on the page, and have its columns. They then stay one table with
  /// the rest.
  bool isPageOfTable = false;
};

/// Plans the table. Without a value when there is nothing to tag or the page cannot be recognised.
std::optional<FramedTable> PlanFramedTable(QPD_Document* document, QPD_Page* page, const ContentPieces& framed);

}  // namespace lumarch
