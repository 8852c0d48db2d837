#include "platform/host/recognition/tables/cells/centred_names.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

struct Row {
  int number;
  /// What stands behind the name.
  FloatRect box;
};

double MiddleOf(const FloatRect& first, const FloatRect& last) { return (first.top + last.bottom) / 2; }

/// Returns how many rows each name stands in the middle of, from the first row on. Returns nothing when one doesn't, or
/// begins with a row that has more lines than the others.
std::vector<int> RowsAround(const std::vector<FoundCell*>& names, const std::vector<Row>& rows) {
  constexpr double kOffMiddle = 0.25;  // of the distance between rows
  const double pitch = (rows.front().box.top - rows.back().box.top) / (rows.size() - 1);
  std::vector<int> counts;
  size_t first = 0;
  for (const FoundCell* name : names) {
    size_t last = first;
    const auto offMiddle = [&] { return MiddleOf(rows[first].box, rows[last].box) - MiddleOf(name->box, name->box); };
    while (last < rows.size() && offMiddle() > kOffMiddle * pitch) ++last;
    if (last == rows.size() || offMiddle() < -kOffMiddle * pitch) return {};
    const auto beginsWith = [&](const Row& row) { return std::abs(row.box.top - name->box.top) < kOffMiddle * pitch; };
    counts.push_back(static_cast<int>(last + 1 - first));
    if (counts.back() % 2 == 0 && std::any_of(rows.begin() + first, rows.begin() + last + 1, beginsWith)) return {};
    first = last + 1;
  }
  return first == rows.size() ? counts : std::vector<int>();
}

}  // namespace

void SpreadCentredNames(FoundTable* table) {
  std::vector<FoundCell*> names;
  std::vector<Row> rows;
  int head = 0;
  for (FoundCell& cell : table->cells) {
    if (cell.isHeader) head = std::max(head, cell.row + cell.rowSpan);
    if (cell.isHeader || cell.texts.empty()) continue;
    if (cell.rowSpan > 1 || cell.columnSpan > 1) return;
    if (cell.column == 0) {
      names.push_back(&cell);
    } else if (rows.empty() || rows.back().number < cell.row) {
      rows.push_back({cell.row, cell.box});
    } else {
      rows.back().box = Union(rows.back().box, cell.box);
    }
  }
  if (names.size() < 2 || rows.size() <= names.size()) return;
  // An accent or a root may stand above its line, and is no row.
  const auto overlap = [](const Row& row, const Row& next) { return AreBeside(row.box, next.box); };
  if (std::ranges::adjacent_find(rows, overlap) != rows.end()) return;
  const std::vector<int> counts = RowsAround(names, rows);
  // One name may stand in the middle by chance, for a table may go on with rows whose name is on the last page.
  const auto isBetweenRows = [](int count) { return count % 2 == 0; };
  const auto isOnRow = [](int count) { return count > 1; };
  if (counts.empty() || (std::ranges::none_of(counts, isBetweenRows) &&
                         (counts.front() == 1 || std::ranges::count_if(counts, isOnRow) < 2)))
    return;
  std::vector<int> numbers(table->rows, -1);  // of the rows without those that only hold a name
  for (int i = 0; i < head; ++i) numbers[i] = i;
  for (size_t i = 0; i < rows.size(); ++i) numbers[rows[i].number] = head + static_cast<int>(i);
  int next = head;
  for (size_t i = 0; i < names.size(); ++i) {
    names[i]->rowSpan = counts[i];
    names[i]->row = next;
    next += counts[i];
  }
  std::erase_if(table->cells, [&](const FoundCell& cell) {
    return cell.row >= head && cell.texts.empty() && (cell.column == 0 || numbers[cell.row] < 0);
  });
  for (FoundCell& cell : table->cells)
    if (cell.column > 0) cell.row = numbers[cell.row];
  table->rows = next;
  SortCells(table);
}

}  // namespace host
