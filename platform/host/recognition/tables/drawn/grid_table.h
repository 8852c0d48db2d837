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
    /// A chart, a plan, or lines of a form with a note beside them. What is written there stands in no table.
    kNoTable,
  };

  Kind kind = kText;
  FoundTable table;
};

/// `texts` are the pieces inside the net.
GridTable BuildGridTable(const PagePieces& page, const TableRules& rules, const RuleNet& net,
                         const std::vector<int>& texts);

}  // namespace host
