#include "platform/host/recognition/tables/drawn/field_rows.h"

#include <algorithm>
#include <functional>
#include <span>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/drawn/outer_rows.h"

namespace host {

namespace {

using Fields = std::span<const FloatRect>;

float MiddleOf(const FloatRect& field) { return (field.bottom + field.top) / 2; }

/// Whether the fields stand in the columns of the rows above, with no text beside or between them. Such text would name
/// the rows.
bool IsNextRow(Fields row, const FoundTable& table, const std::vector<ChunkLine>& lines) {
  const auto isBeside = [&](const ChunkLine& line) {
    const double middle = (line.bottom + line.top) / 2;
    return middle < table.box.top && middle > row.front().bottom;
  };
  return std::ranges::equal(row, std::span(table.cells).first(table.columns), AreAligned, {}, &FoundCell::box) &&
         std::ranges::none_of(lines, isBeside);
}

void AddRow(Fields row, FoundTable* table) {
  for (const FloatRect& field : row) {
    const int column = static_cast<int>(&field - row.data());
    table->cells.push_back({table->rows, column, 1, 1, false, field, {}});
    table->box = Union(table->box, field);
  }
  ++table->rows;
}

}  // namespace

std::vector<FoundTable> TakeRowsOfFields(const PagePieces& page, const TableRules& rules,
                                         const std::vector<FloatRect>& known, std::vector<ChunkLine>* lines) {
  std::vector<FloatRect> fields = page.Fields();
  std::erase_if(fields, [&](const FloatRect& field) {
    return std::ranges::any_of(known, [&](const FloatRect& box) { return HoldsCenter(box, field); });
  });
  std::ranges::sort(fields, std::greater(), MiddleOf);
  std::vector<FoundTable> tables;
  for (auto first = fields.begin(); first != fields.end();) {
    const float bottom = first->bottom;
    const auto end = std::find_if(first + 1, fields.end(), [&](const auto& field) { return MiddleOf(field) < bottom; });
    std::sort(first, end, [](const FloatRect& a, const FloatRect& b) { return a.left < b.left; });
    // The heads of fields may begin and end a little beside them.
    for (auto field = first + 1; field < end; ++field)
      field->left = field[-1].right = (field[-1].right + field->left) / 2;
    const Fields row(first, end);
    if (tables.empty() || !IsNextRow(row, tables.back(), *lines))
      tables.push_back({{}, 0, static_cast<int>(row.size()), {}});
    AddRow(row, &tables.back());
    first = end;
  }
  // A single row of fields has a label above each of them, and rows without heads are no table, unless a person says
  // so.
  std::erase_if(tables, [&](FoundTable& table) {
    if (table.columns < 2 || (table.rows < 2 && !page.isSelection)) return true;
    AddHeadOfGrid(rules, lines, &table);
    return !table.cells.front().isHeader && (table.rows < 2 || !page.isSelection);
  });
  return tables;
}

}  // namespace host
