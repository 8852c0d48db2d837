// Rules that only part groups of rows: the text between them tells the rows.
#pragma once

#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"
#include "platform/host/recognition/tables/drawn/rule_grid.h"

namespace host {

/// Rows without anything in them only keep others apart, or belong to a box that touches the table. The columns that
/// only they had go with them.
void DropEmptyRows(const PagePieces& page, RuleGrid* grid);
/// A cell that reaches into a row above or below, as nothing parts it from the empty place there, keeps to that of the
/// lines beside which its own were painted.
void KeepToRows(const PagePieces& page, const TableRules& rules, FoundTable* table);
/// Where all columns have a blank line at the same height, a new row begins, and with each line of a column of numbers
/// that has one beside it in all others. So it does with each line that was painted behind all above it.
void SplitRows(const PagePieces& page, const TableRules& rules, FoundTable* table);

/// A row with a cell between each two edges, which holds the texts there; nothing where a text reaches over an edge.
std::vector<FoundCell> CellsBetween(const std::vector<double>& edges, const FloatRect& box,
                                    const std::vector<ChunkLine>& lines);
/// The rules between the columns may end below the head: its cells are what stands between the same edges.
void PartColumns(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges, FoundTable* table);

}  // namespace host
