/*
 * Turns the model of a table on one page into the shapes and labels that the provider draws over
 * it. DrawTableModel first lets HeaderScopes read the scopes of the cells on all pages, then sorts
 * the drawn cells of its own page by kind, with GetFilm choosing the film. Attributes are read
 * from the elements on each call, so the drawing follows edits of them.
 */
#include "engine/table/table_drawing.h"

#include <algorithm>
#include <map>

#include "engine/content/provider_proxy.h"
#include "engine/document/page_index.h"
#include "engine/table/cell_element.h"

namespace lumarch {

namespace {

/// Which rows and columns of a table have a header, and where it stands.
class HeaderScopes {
 public:
  explicit HeaderScopes(const TableParts& parts) {
    for (const auto& [pageIndex, part] : parts)
      for (const CTableEditor_RowItem& row : part.rows)
        for (const CTableEditor_DataItem& cell : row.cells)
          Add(row.rowIndex, cell.columnIndex, ReadScope(*cell.element));
  }

  /// Whether a header stands left of the cell or above it. The corner needs none: nothing can head it.
  bool Cover(int row, int column) const {
    return (row == 0 && column == 0) || HasHeader(rows_, row, column) || HasHeader(columns_, column, row);
  }

 private:
  /// The place of the first header in a row or column, by its index.
  using Places = std::map<int, int>;

  void Add(int row, int column, const std::string& scope) {
    // A cell whose scope is kScopeNone is noted for its row and its column, just like one with
    // kScopeBoth.
    const bool headsBoth = scope == kScopeBoth || scope == kScopeNone;
    if (headsBoth || scope == kScopeRow) Note(rows_, row, column);
    if (headsBoth || scope == kScopeColumn) Note(columns_, column, row);
  }

  // Only the smallest place is kept, since one header before a cell is enough to cover it. The
  // order of the calls does not matter: places 3, 1 and 2 leave 1.
  static void Note(Places& places, int line, int place) {
    const auto first = places.try_emplace(line, place).first;
    first->second = std::min(first->second, place);
  }

  // With a header noted at column 0 of row 2, the cell at column 3 of that row is covered, as 0 is
  // not beyond 3. A line without an entry has no header.
  static bool HasHeader(const Places& places, int line, int place) {
    const auto first = places.find(line);
    return first != places.end() && first->second <= place;
  }

  Places rows_;
  Places columns_;
};

OverlayKind GetFilm(const CPDF_CellAttribute& cell, bool isInScope) {
  const bool spans = cell.rowSpan > 1 || cell.colSpan > 1;
  if (cell.type == kHeaderCell) return spans ? kOverlaySpanningHeaderCells : kOverlayHeaderCells;
  // This comes before the choice by span, so a spanning data cell that lacks a header is shown as
  // lacking one, not as spanning. Header cells have returned already and are not tested for
  // headers.
  if (!isInScope && cell.headers.empty()) return kOverlayDataCellsWithoutHeaders;
  return spans ? kOverlaySpanningDataCells : kOverlayDataCells;
}

}  // namespace

void DrawTableModel(QPD_Document* document, const CTableEditor_Table& table, const TableParts& parts) {
  std::map<OverlayKind, std::list<OverlayRect>> shapes;
  std::list<OverlayLabel> labels;
  const HeaderScopes scopes(parts);
  for (const CTableEditor_RowItem& row : table.rows) {
    // A row that is not drawn gets no shapes, but its headers already count in `scopes`.
    if (!row.IsDrawn()) continue;
    for (const CTableEditor_DataItem& cell : row.cells) {
      const CPDF_CellAttribute attributes = ReadCellAttributes(*cell.element);
      shapes[kOverlayTableBorders].push_back({cell.gridRect});
      shapes[GetFilm(attributes, scopes.Cover(row.rowIndex, cell.columnIndex))].push_back({cell.gridRect});
      if (cell.isSelected) shapes[kOverlaySelectedCells].push_back({cell.gridRect});
      labels.push_back({attributes.type == kHeaderCell ? u"TH" : u"TD", cell.gridRect});
    }
  }
  IPDF_Provider& provider = GetProvider();
  const int pageIndex = GetIndexOfPage(document, table.page);
  // The index operator makes an empty list for a kind without cells, so the provider gets a call
  // for each kind named here.
  for (const OverlayKind kind :
       {kOverlayTableBorders, kOverlayHeaderCells, kOverlayDataCells, kOverlaySpanningHeaderCells,
        kOverlaySpanningDataCells, kOverlayHeaderCellsWithoutHeaders, kOverlayDataCellsWithoutHeaders})
    provider.DrawShapes(document, pageIndex, kind, shapes[kind]);
  provider.DrawLabeledRects(document, pageIndex, kOverlayCellTypeLabels, labels);
  provider.DrawShapes(document, pageIndex, kOverlaySelectedCells, shapes[kOverlaySelectedCells]);
}

}  // namespace lumarch
