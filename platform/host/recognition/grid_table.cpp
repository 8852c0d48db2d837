#include "platform/host/recognition/grid_table.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

struct Edge {
  double place;
  /// How much of it is drawn.
  double length;
};

/// Where rules part rows or columns. `centres` are the places of the texts, ascending: edges that lie close together
/// with no text between them are borders of neighbouring cells, or of a cell and its ground. They count as one.
std::vector<double> Edges(const std::vector<TableRule>& rules, double from, double to,
                          const std::vector<double>& centres, double textSize) {
  std::vector<Edge> all = {{from, 0}, {to, 0}};
  for (const TableRule& rule : rules) all.push_back({rule.position, rule.Length()});
  std::sort(all.begin(), all.end(), [](const Edge& a, const Edge& b) { return a.place < b.place; });
  std::vector<Edge> edges;
  for (const Edge& edge : all) {
    const bool isOne = !edges.empty() && edge.place - edges.back().place < std::max(3.0, 1.1 * textSize) &&
                       std::lower_bound(centres.begin(), centres.end(), edges.back().place) ==
                           std::lower_bound(centres.begin(), centres.end(), edge.place);
    if (!isOne)
      edges.push_back(edge);
    else if (edge.length > edges.back().length)
      edges.back() = edge;
  }
  std::vector<double> places;
  for (const Edge& edge : edges) places.push_back(edge.place);
  return places;
}

size_t Nearest(const std::vector<double>& edges, double place) {
  const size_t next = std::lower_bound(edges.begin(), edges.end(), place) - edges.begin();
  if (next == 0) return 0;
  return next == edges.size() || place - edges[next - 1] < edges[next] - place ? next - 1 : next;
}

/// For each edge and each step along it: is there a rule?
class Walls {
 public:
  Walls(const std::vector<TableRule>& rules, const std::vector<double>& edges, const std::vector<double>& along)
      : steps_(along.size() - 1), drawn_(edges.size() * steps_) {
    for (const TableRule& rule : rules) {
      const size_t edge = Nearest(edges, rule.position);
      for (size_t step = 0; step < steps_; ++step) {
        const double covered = std::min(rule.to, along[step + 1]) - std::max(rule.from, along[step]);
        if (covered > 0.6 * (along[step + 1] - along[step])) drawn_[edge * steps_ + step] = true;
      }
    }
  }
  bool Has(size_t edge, size_t step) const { return drawn_[edge * steps_ + step]; }

  /// Some tables rule only their numbers. The rules then hold for the row heads beside them.
  void FillOpenSteps() {
    const size_t edges = drawn_.size() / steps_;
    if (edges < 5) return;
    for (size_t step = 0; step < steps_; ++step) {
      size_t own = 0;
      for (size_t edge = 1; edge + 1 < edges; ++edge) own += Has(edge, step);
      if (own > 0.2 * (edges - 2)) continue;
      for (size_t edge = 1; edge + 1 < edges; ++edge) drawn_[edge * steps_ + step] = true;
    }
  }

 private:
  size_t steps_;
  std::vector<bool> drawn_;
};

bool HasLetters(const std::u16string& text) {
  return std::any_of(text.begin(), text.end(), [](char16_t c) { return c > u'@'; });
}

/// How many lines of the cell end in a number right below another one.
int StackedNumbers(const PagePieces& page, const std::vector<int>& texts) {
  std::vector<const TextPiece*> pieces;
  for (int index : texts) pieces.push_back(&page.texts[index]);
  std::sort(pieces.begin(), pieces.end(), [](const auto* a, const auto* b) { return a->baseline > b->baseline; });
  std::vector<const TextPiece*> ends;
  for (const TextPiece* piece : pieces) {
    if (ends.empty() || ends.back()->baseline - piece->baseline > 0.6 * piece->size)
      ends.push_back(piece);
    else if (piece->box.right > ends.back()->box.right)
      ends.back() = piece;
  }
  int stacked = 0;
  for (size_t i = 1; i < ends.size(); ++i) {
    const bool areNumbers = !HasLetters(ends[i - 1]->text) && !HasLetters(ends[i]->text);
    const double middles = ends[i]->box.left + ends[i]->box.right - ends[i - 1]->box.left - ends[i - 1]->box.right;
    constexpr double kAligned = 2;
    if (areNumbers &&
        (std::abs(ends[i]->box.right - ends[i - 1]->box.right) < kAligned || std::abs(middles) < kAligned))
      ++stacked;
  }
  return stacked;
}

/// Rules that part columns but not rows leave columns of numbers in one cell.
bool HasUndividedRows(const PagePieces& page, const FoundTable& table) {
  std::vector<int> crowded(table.rows);
  for (const FoundCell& cell : table.cells) {
    const int stacked = StackedNumbers(page, cell.texts);
    crowded[cell.row] += stacked > 4 ? 2 : stacked > 1;
  }
  return std::any_of(crowded.begin(), crowded.end(), [](int cells) { return cells > 1; });
}

/// The same the other way round: rules that part rows, and columns perhaps in the head alone.
bool HasUndividedColumns(const PagePieces& page, const FoundTable& table, const std::vector<double>& x) {
  int undivided = 0;
  for (const FoundCell& cell : table.cells) {
    if (cell.columnSpan < 2 || cell.texts.size() < 2) continue;
    std::vector<FloatRect> boxes;
    for (int index : cell.texts) boxes.push_back(page.texts[index].box);
    std::sort(boxes.begin(), boxes.end(), [](const FloatRect& a, const FloatRect& b) { return a.left < b.left; });
    const double size = page.texts[cell.texts.front()].size;
    double end = boxes.front().right;
    for (const FloatRect& box : boxes) {
      const auto edge = std::lower_bound(x.begin(), x.end(), end);
      if (box.left - end > size && edge != x.end() && *edge < box.left) {
        ++undivided;
        break;
      }
      end = std::max<double>(end, box.right);
    }
  }
  return undivided > 1;
}

/// Charts and plans have crossing lines too, but little text between them, and few of their lines go all the way.
bool IsDrawing(const PagePieces& page, const FoundTable& table) {
  const auto hasPicture = [&page](const FloatRect& cell) {
    return std::any_of(page.drawings.begin(), page.drawings.end(), [&cell](const Drawing& drawing) {
      const FloatRect& box = drawing.box;
      return drawing.isImage && box.left > cell.left - 1 && box.right < cell.right + 1 &&
             box.bottom > cell.bottom - 1 && box.top < cell.top + 1;
    });
  };
  const size_t filled = std::count_if(table.cells.begin(), table.cells.end(),
                                      [&](const auto& cell) { return !cell.texts.empty() || hasPicture(cell.box); });
  const size_t places = static_cast<size_t>(table.rows) * table.columns;
  if (table.cells.size() == places && 2 * filled >= places) return false;
  return filled < 4 || filled < 0.3 * table.cells.size() || 3 * table.cells.size() < places;
}

/// A frame may hold the title above the table and the notes below it. They are long, and stand over all columns.
void DropCaption(const PagePieces& page, FoundTable* table) {
  const auto isCaption = [&](const FoundCell& cell) {
    size_t letters = 0;
    for (int index : cell.texts) letters += page.texts[index].text.size();
    constexpr size_t kLongestHeading = 60;
    return cell.columnSpan == table->columns && letters > kLongestHeading;
  };
  while (table->cells.size() > 1 && isCaption(table->cells.back())) {
    const FoundCell& last = table->cells.back();
    table->rows = last.row;
    table->box.bottom = last.box.top;
    table->cells.pop_back();
  }
  while (table->cells.size() > 1 && isCaption(table->cells.front())) {
    const int rows = table->cells.front().rowSpan;
    table->rows -= rows;
    table->box.top = table->cells.front().box.bottom;
    table->cells.erase(table->cells.begin());
    for (FoundCell& cell : table->cells) cell.row -= rows;
  }
}

/// "1998" may head a column; other numbers don't.
bool IsYear(const std::u16string& text) { return text.size() == 4 && (text[0] == u'1' || text[0] == u'2'); }

/// The first row is the head, with the rows that its cells reach into or divide in. A table that begins with data has
/// none.
void MarkHead(const PagePieces& page, FoundTable* table) {
  int data = 0;
  int others = 0;
  int rows = 1;
  for (size_t first = 0, end; first < table->cells.size() && table->cells[first].row < rows; first = end) {
    // A heading over several columns has others below it, unless a heading of one column ends beside it.
    bool isDivided = false;
    bool isLast = false;
    for (end = first; end < table->cells.size() && table->cells[end].row == table->cells[first].row; ++end) {
      const FoundCell& cell = table->cells[end];
      rows = std::max(rows, cell.row + cell.rowSpan);
      if (cell.texts.empty()) continue;
      isDivided |= cell.columnSpan > 1;
      isLast |= cell.columnSpan == 1 && cell.rowSpan == 1;
      if (cell.column == 0) continue;
      std::u16string text;
      for (int index : cell.texts) text += page.texts[index].text;
      ++(HasLetters(text) || IsYear(text) ? others : data);
    }
    if (isDivided && !isLast) rows = std::max(rows, table->cells[first].row + 2);
  }
  if (data > others || rows >= table->rows) return;
  for (FoundCell& cell : table->cells) cell.isHeader = cell.row < rows;
}

}  // namespace

GridTable BuildGridTable(const PagePieces& page, const RuleNet& net, const std::vector<int>& texts) {
  if (texts.empty()) return {};
  std::vector<double> across;
  std::vector<double> up;
  double size = 0;
  for (int index : texts) {
    const TextPiece& piece = page.texts[index];
    across.push_back((piece.box.left + piece.box.right) / 2);
    up.push_back(piece.baseline + 0.3 * piece.size);
    size += piece.size / texts.size();
  }
  std::sort(across.begin(), across.end());
  std::sort(up.begin(), up.end());
  const std::vector<double> x = Edges(net.vertical, net.box.left, net.box.right, across, size);
  const std::vector<double> y = Edges(net.horizontal, net.box.bottom, net.box.top, up, size);
  constexpr size_t kMostCells = 20'000;
  if (x.size() < 3 || y.size() < 3 || x.size() * y.size() > kMostCells) return {};
  const int columns = static_cast<int>(x.size()) - 1;
  const int rows = static_cast<int>(y.size()) - 1;
  const Walls sides(net.vertical, x, y);
  Walls floors(net.horizontal, y, x);
  floors.FillOpenSteps();

  FoundTable table;
  table.box = net.box;
  std::vector<int> cellAt(static_cast<size_t>(rows) * columns, -1);  // from the top
  const auto at = [&](int row, int column) -> int& { return cellAt[static_cast<size_t>(row) * columns + column]; };
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      if (at(row, column) >= 0) continue;
      // Rows count from the top, the edges from the bottom.
      const auto isOpenRight = [&](int r, int c) { return !sides.Has(c + 1, rows - 1 - r); };
      const auto isOpenBelow = [&](int r, int c) { return !floors.Has(rows - 1 - r, c); };
      int wide = 1;
      while (column + wide < columns && at(row, column + wide) < 0 && isOpenRight(row, column + wide - 1)) ++wide;
      int high = 1;
      const auto goesOnBelow = [&] {
        if (row + high >= rows) return false;
        for (int c = column; c < column + wide; ++c)
          if (!isOpenBelow(row + high - 1, c) || at(row + high, c) >= 0 ||
              (c + 1 < column + wide && !isOpenRight(row + high, c)))
            return false;
        return true;
      };
      while (goesOnBelow()) ++high;
      for (int r = row; r < row + high; ++r)
        for (int c = column; c < column + wide; ++c) at(r, c) = static_cast<int>(table.cells.size());
      table.cells.push_back(
          {row,
           column,
           high,
           wide,
           false,
           {float(x[column]), float(y[rows - row - high]), float(x[column + wide]), float(y[rows - row])},
           {}});
    }
  table.rows = rows;
  table.columns = columns;

  const auto gap = [](const std::vector<double>& edges, double place) {
    const auto next = std::upper_bound(edges.begin(), edges.end(), place);
    return std::clamp<int>(static_cast<int>(next - edges.begin()) - 1, 0, static_cast<int>(edges.size()) - 2);
  };
  for (int index : texts) {
    const TextPiece& piece = page.texts[index];
    const int column = gap(x, (piece.box.left + piece.box.right) / 2);
    const int row = rows - 1 - gap(y, piece.baseline + 0.3 * piece.size);
    table.cells[at(row, column)].texts.push_back(index);
  }
  DropCaption(page, &table);
  if (HasUndividedRows(page, table) || HasUndividedColumns(page, table, x)) return {};
  if (IsDrawing(page, table)) return {GridTable::kDrawing, {}};
  MarkHead(page, &table);
  return {GridTable::kTable, std::move(table)};
}

}  // namespace host
