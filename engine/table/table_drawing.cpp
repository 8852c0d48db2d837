#include "engine/table/table_drawing.h"

#include <set>

#include "engine/content/provider_proxy.h"
#include "engine/document/page_index.h"
#include "engine/table/cell_element.h"

namespace lumarch {

namespace {

/// Which rows and columns have a header so far, while the cells are read row by row.
class HeaderScopes {
 public:
  void Add(int row, int column, const std::string& scope) {
    const bool headsBoth = scope == kScopeBoth || scope == kScopeNone;
    if (headsBoth || scope == kScopeRow) rows_.insert(row);
    if (headsBoth || scope == kScopeColumn) columns_.insert(column);
  }

  /// Nothing can head the corner.
  bool Cover(int row, int column) const {
    return (row == 0 && column == 0) || rows_.contains(row) || columns_.contains(column);
  }

 private:
  std::set<int> rows_;
  std::set<int> columns_;
};

OverlayKind GetFilm(const CPDF_CellAttribute& cell, bool isInScope) {
  const bool spans = cell.rowSpan > 1 || cell.colSpan > 1;
  if (cell.type == kHeaderCell) return spans ? kOverlaySpanningHeaderCells : kOverlayHeaderCells;
  if (!isInScope && cell.headers.empty()) return kOverlayDataCellsWithoutHeaders;
  return spans ? kOverlaySpanningDataCells : kOverlayDataCells;
}

}  // namespace

void DrawTableModel(QPD_Document* document, const CTableEditor_Table& table) {
  std::map<OverlayKind, std::list<OverlayRect>> shapes;
  std::list<OverlayLabel> labels;
  HeaderScopes scopes;
  for (const CTableEditor_RowItem& row : table.rows) {
    for (const CTableEditor_DataItem& cell : row.cells) {
      const CPDF_CellAttribute attributes = ReadCellAttributes(*cell.element);
      scopes.Add(row.rowIndex, cell.columnIndex, attributes.scope);
      if (!row.IsDrawn()) continue;
      shapes[kOverlayTableBorders].push_back({cell.gridRect});
      shapes[GetFilm(attributes, scopes.Cover(row.rowIndex, cell.columnIndex))].push_back({cell.gridRect});
      if (cell.isSelected) shapes[kOverlaySelectedCells].push_back({cell.gridRect});
      labels.push_back({attributes.type == kHeaderCell ? u"TH" : u"TD", cell.gridRect});
    }
  }
  const auto provider = GetProviderProxy();
  const int pageIndex = GetIndexOfPage(document, table.page);
  for (const OverlayKind kind :
       {kOverlayTableBorders, kOverlayHeaderCells, kOverlayDataCells, kOverlaySpanningHeaderCells,
        kOverlaySpanningDataCells, kOverlayHeaderCellsWithoutHeaders, kOverlayDataCellsWithoutHeaders})
    provider->DrawShapes(document, pageIndex, kind, shapes[kind]);
  provider->DrawLabeledRects(document, pageIndex, kOverlayCellTypeLabels, labels);
  provider->DrawShapes(document, pageIndex, kOverlaySelectedCells, shapes[kOverlaySelectedCells]);
}

}  // namespace lumarch
