// A table whose cells are drawn: each cell is what rules or the edges of filled boxes enclose.
#pragma once

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"

namespace host {

struct GridTable {
  enum Kind {
    /// The rules enclose no cells, or not all of them: the text inside may be a table that tells its columns itself.
    kText,
    kTable,
    /// The cells of a form, each with the name of its own field. Among them may be a table.
    kForm,
    /// A chart, a plan, or lines of a form with a note beside them. What is written there stands in no table.
    kNoTable,
  };

  Kind kind = kText;
  FoundTable table;
  /// The parts of the net that may be tables by themselves.
  std::vector<RuleNet> parts = {};
};

/// `texts` are the pieces inside the net.
GridTable BuildGridTable(const PagePieces& page, const TableRules& rules, const RuleNet& net,
                         const std::vector<int>& texts);

}  // namespace host
