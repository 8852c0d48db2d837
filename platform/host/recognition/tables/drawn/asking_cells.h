// The cells of a form that hold the name of a field together with it. They say by themselves what is filled in there,
// so none of them heads the others. Whether rows of them are a form or a table is asked here; where no cells are drawn,
// `MarkFormLines` asks it of lines.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"

namespace host {

/// Returns the cells that hold both text and a field, row by row.
std::vector<const FoundCell*> FindAskingCells(const PagePieces& page, const FoundTable& table);

/// Returns how many rows above the cells with fields are only headings. The label of a single field below it is none.
int CountHeadings(const PagePieces& page, const TableRules& rules, const FoundTable& table);

struct FoundForm {
  /// Whether rows of such cells make a form, and no table. Below heads, or behind the name of their row, they are those
  /// of a table.
  bool isForm = false;
  /// The height that parts a heading from the fields, or such rows from others, which may be a table by themselves.
  std::optional<float> edge = {};
};

FoundForm FindForm(const PagePieces& page, const TableRules& rules, const FoundTable& table);

}  // namespace host
