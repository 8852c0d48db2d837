// Finds the rows of a table whose rules part only groups of rows: the text between the rules tells them.
#pragma once

#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"
#include "platform/host/recognition/tables/drawn/rule_grid.h"

namespace host {

/// Drops rows without anything in them, and the columns that only they had. Such rows keep others apart, or belong to a
/// box that touches the table.
void DropEmptyRows(const PagePieces& page, RuleGrid* grid);
/// Parts cells that reach over several rows only because no rule parts them from an empty place above or below. Each
/// line of their text goes to the row that it stands beside.
void KeepToRows(const PagePieces& page, const TableRules& rules, FoundTable* table);
/// Parts each row that holds several: at the blank lines that run through all its columns, or else above each line that
/// was painted behind all that stands above it.
void SplitRows(const PagePieces& page, const TableRules& rules, FoundTable* table);

/// Returns a row with a cell between each two edges, which holds the texts there. Returns nothing when a text reaches
/// over an edge.
std::vector<FoundCell> CellsBetween(const std::vector<double>& edges, const FloatRect& box,
                                    const std::vector<ChunkLine>& lines);
/// Parts rows that are a single cell at the edges of the columns. The rules between columns may end below the head,
/// which then has no cells of its own.
void PartColumns(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges, FoundTable* table);

}  // namespace host
