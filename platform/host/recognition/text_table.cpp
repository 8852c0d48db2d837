#include "platform/host/recognition/text_table.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/table_columns.h"

namespace host {

namespace {

/// A chunk and the columns that it stands over.
struct Placed {
  const TextChunk* chunk;
  int first;
  int last;
};

class TextTable {
 public:
  TextTable(const TableArea& area, const TableRules& rules) : area_(area), lines_(area.lines) {
    for (const TableRule& rule : rules.Vertical())
      if (rule.position > area.box.left && rule.position < area.box.right && rule.to > area.box.bottom &&
          rule.from < area.box.top)
        vertical_.push_back(rule);
    for (const TableRule& rule : rules.Horizontal())
      if (rule.position > area.box.bottom - 10 && rule.position < area.box.top + 10 && rule.to > area.box.left &&
          rule.from < area.box.right)
        horizontal_.push_back(rule);
    columns_ = area.edges.empty() ? FindColumns(lines_, vertical_) : ColumnsBetween(lines_, area.edges);
  }

  std::optional<FoundTable> Build() {
    constexpr int kMost = 100;
    if (Columns() < 2 || Columns() > kMost) return {};
    for (const ChunkLine& line : lines_) {
      std::vector<Placed>& row = placed_.emplace_back();
      for (const TextChunk& chunk : line.chunks) row.push_back(Place(chunk, line.size));
    }
    if (IsList() || IsContents() || (!area_.isRuled && !IsTable())) return {};
    head_ = HeadLines();
    FindApartRows();
    GroupLines();
    return MakeTable();
  }

 private:
  Placed Place(const TextChunk& chunk, double size) const {
    const double slack = 0.25 * size;
    Placed placed = {&chunk, -1, -1};
    for (int i = 0; i < Columns(); ++i) {
      if (chunk.box.left > columns_[i].right - slack || chunk.box.right < columns_[i].left + slack) continue;
      if (placed.first < 0) placed.first = i;
      placed.last = i;
    }
    if (placed.first >= 0) return placed;
    const double centre = (chunk.box.left + chunk.box.right) / 2;
    int nearest = 0;
    const auto distance = [&](int i) { return std::max({columns_[i].left - centre, centre - columns_[i].right, 0.0}); };
    for (int i = 1; i < Columns(); ++i)
      if (distance(i) < distance(nearest)) nearest = i;
    return {&chunk, nearest, nearest};
  }

  int Columns() const { return static_cast<int>(columns_.size()); }
  int Lines() const { return static_cast<int>(lines_.size()); }

  const TableColumn& Column(int i) const { return columns_[i]; }

  double Middle(int column) const { return (columns_[column].left + columns_[column].right) / 2; }

  /// A rule between the line and the next one that runs along the columns.
  bool HasRuleBelow(int line, int first, int last) const {
    const double top = lines_[line].baseline + 0.1 * lines_[line].size;
    const double bottom = line + 1 < Lines() ? lines_[line + 1].baseline + 0.4 * lines_[line + 1].size : top - 10;
    for (const TableRule& rule : horizontal_)
      if (rule.position < top && rule.position > bottom && rule.from < Middle(first) && rule.to > Middle(last))
        return true;
    return false;
  }

  bool IsNumber(const TextChunk& chunk) const { return chunk.digits > 0 && chunk.digits >= chunk.letters; }

  /// Bullets or numbers with text behind them.
  bool IsList() const {
    int items = 0;
    int markers = 0;
    int texts = 0;
    int numbers = 0;
    for (const std::vector<Placed>& row : placed_) {
      const TextChunk& first = *row.front().chunk;
      if (row.size() > 1 && row.front().first == 0) {
        ++items;
        markers += first.letters < 2 && first.letters + first.digits < 4;
      }
      for (size_t i = 1; i < row.size(); ++i) ++(IsNumber(*row[i].chunk) ? numbers : texts);
    }
    return Columns() < 4 && markers > 0.7 * items && texts > numbers;
  }

  /// Titles and the pages that they stand on, perhaps with dots between them.
  bool IsContents() const {
    int entries = 0;
    int led = 0;
    int rising = 0;
    int last = 0;
    for (const std::vector<Placed>& row : placed_) {
      const TextChunk& page = *row.back().chunk;
      if (row.size() < 2 || page.letters > 0 || page.digits == 0 || page.digits > 4) continue;
      if (row.size() > 2 && IsNumber(*row[row.size() - 2].chunk)) continue;
      ++entries;
      led += row[row.size() - 2].chunk->endsInLeader;
      rising += page.number >= last;
      last = page.number;
    }
    constexpr int kFewest = 4;
    return entries >= kFewest && 2 * entries > Lines() && rising > 0.9 * entries && led > 0;
  }

  /// A column of text beside a numbered list.
  bool HasListBeside() const {
    int items = 0;
    int others = 0;
    int last = 0;
    for (const std::vector<Placed>& row : placed_)
      for (size_t i = 0; i + 1 < row.size(); ++i) {
        const TextChunk& chunk = *row[i].chunk;
        if (row[i].first + 2 != Columns() || row[i + 1].first + 1 != Columns()) continue;
        const bool isItem =
            chunk.letters == 0 && chunk.digits > 0 && chunk.number > last && !IsNumber(*row[i + 1].chunk);
        ++(isItem ? items : others);
        last = chunk.number;
      }
    return Columns() == 3 && items > 1 && others == 0;
  }

  /// Notes and forms have text in columns too. Without rules a table shows itself by numbers or by its head.
  bool IsTable() const {
    if (HasListBeside()) return false;
    int entries = 0;
    int numbers = 0;
    for (const std::vector<Placed>& row : placed_)
      for (const Placed& placed : row) {
        entries += placed.first > 0;
        numbers += placed.first > 0 && IsNumber(*placed.chunk);
      }
    const int least = HasRuleInside() ? 2 : 3;
    if (numbers > 0.4 * entries && Lines() >= least) return true;
    return HasWideGaps() && (HasBoldHead() || HasEvenRows() || HasManyColumns());
  }

  bool HasBoldHead() const {
    const auto isBold = [](const Placed& placed) { return placed.chunk->isBold; };
    return static_cast<int>(placed_[0].size()) == Columns() &&
           std::all_of(placed_[0].begin(), placed_[0].end(), isBold) &&
           std::none_of(placed_.back().begin(), placed_.back().end(), isBold);
  }

  /// Gaps that no justified line has.
  bool HasWideGaps() const {
    const double least = (Columns() > 3 ? 0.5 : 1) * lines_[0].size;  // lines seldom have several at the same places
    for (int i = 1; i < Columns(); ++i)
      if (columns_[i].left - columns_[i - 1].right < least) return false;
    const auto divided = std::count_if(placed_.begin(), placed_.end(), [](const auto& row) { return row.size() > 1; });
    return divided > 2 || divided == Lines();
  }

  bool HasRuleInside() const {
    for (int i = 0; i + 1 < Lines(); ++i)
      if (HasRuleBelow(i, 0, Columns() - 1)) return true;
    return false;
  }

  /// Text that is no table has gaps at one place by chance, but not at several places.
  bool HasManyColumns() const {
    const auto full = std::count_if(placed_.begin(), placed_.end(), [](const auto& row) { return row.size() > 3; });
    return Columns() > 3 && full > 4 && full > 0.7 * Lines();
  }

  /// Many rows, each with all cells, one exactly below the other.
  bool HasEvenRows() const {
    constexpr int kMany = 8;
    int even = 0;
    for (const std::vector<Placed>& row : placed_)
      even += static_cast<int>(row.size()) == Columns() &&
              std::all_of(row.begin(), row.end(), [this](const Placed& placed) {
                constexpr double kHair = 1;
                const TableColumn& column = columns_[placed.first];
                return std::min(placed.chunk->box.left - column.left, column.right - placed.chunk->box.right) < kHair;
              });
    return even >= kMany && even > 0.9 * Lines();
  }

  /// A line with a row head and numbers.
  bool IsData(int line) const {
    const std::vector<Placed>& row = placed_[line];
    const auto numbers = std::count_if(
        row.begin(), row.end(), [this](const Placed& placed) { return placed.first > 0 && IsNumber(*placed.chunk); });
    return row.front().first == 0 && numbers > 0 && 2 * numbers >= static_cast<int>(row.size()) - 1;
  }

  /// How many lines stand in the head: those above the first rule across the table, and on to the next one as long as
  /// no line has a row head; without rules those above the first line of data.
  int HeadLines() const {
    const int most = std::min(Lines() - 1, 15);
    int ruled = 0;
    bool hasLabel = false;
    for (int i = 0; i < most; ++i) {
      if (i > 0 && IsData(i)) {
        if (ruled > 0) return ruled;
        // Numbers may head columns: a rule sets them off.
        return HasRuleBelow(i, 0, Columns() - 1) && !HasRuleBelow(i + 1, 0, Columns() - 1) ? i + 1 : i;
      }
      hasLabel |= placed_[i].front().first == 0;
      if (!HasRuleBelow(i, 0, Columns() - 1)) continue;
      ruled = i + 1;
      if (hasLabel) return ruled;
    }
    return std::max(ruled, 1);
  }

  /// Would the first word of the chunk below have fitted behind the chunk above? Then the line was ended on purpose.
  bool IsWrapped(const TextChunk& above, const TextChunk& below, int column, double size) const {
    const double word = below.firstWord;
    return above.Width() + 0.2 * size + word > 0.97 * (columns_[column].right - columns_[column].left);
  }

  /// Two lines of one column, one below the other.
  struct Pair {
    int above;
    int below;
    bool areNumbers;
    bool isWrapped;
    double distance;
  };

  std::vector<Pair> Pairs() const {
    std::vector<Pair> pairs;
    std::vector<std::pair<int, const TextChunk*>> last(Columns(), {-1, nullptr});
    for (int i = 0; i < Lines(); ++i)
      for (const Placed& placed : placed_[i]) {
        if (placed.first != placed.last) continue;
        auto& [above, chunk] = last[placed.first];
        if (chunk && above < i)
          pairs.push_back({above, i, IsNumber(*chunk) && IsNumber(*placed.chunk),
                           IsWrapped(*chunk, *placed.chunk, placed.first, lines_[i].size),
                           lines_[above].baseline - lines_[i].baseline});
        above = i;
        chunk = placed.chunk;
      }
    return pairs;
  }

  /// Without rules, rows show by the white between them when it is wider than that between the lines of a cell: no cell
  /// then reaches from one row into the next, whether it stands at the top of its row or in the middle.
  void FindApartRows() {
    if (HasRuleInside()) return;
    const std::vector<Pair> pairs = Pairs();
    double closest = 1e9;
    for (const Pair& pair : pairs)
      if (pair.distance > 0.85 * lines_[pair.below].size) closest = std::min(closest, pair.distance);
    int close = 0;
    int wrapped = 0;
    std::vector<int> reach(Lines());
    std::iota(reach.begin(), reach.end(), 0);
    for (const Pair& pair : pairs) {
      if (pair.distance > WithinCell(closest, lines_[pair.below].size)) continue;
      if (pair.areNumbers) return;
      ++close;
      wrapped += pair.isWrapped;
      for (int i = pair.above; i < pair.below; ++i) reach[i] = std::max(reach[i], pair.below);
    }
    if (close == 0 || close == static_cast<int>(pairs.size()) || wrapped < 0.8 * close) return;
    std::vector<int> rows(Lines());
    for (int i = 1; i < Lines(); ++i) rows[i] = rows[i - 1] + (reach[i - 1] < i);
    // Text beside the table runs through its rows.
    for (const Pair& pair : pairs)
      if (pair.areNumbers && rows[pair.above] == rows[pair.below]) return;
    apart_ = std::move(rows);
    closest_ = closest;
    while (head_ > 1 && head_ < Lines() && apart_[head_ - 1] == apart_[head_]) --head_;
  }

  static double WithinCell(double closest, double size) { return closest + 0.1 * size; }

  /// Gives each line of the body the number of its row.
  void GroupLines() {
    if (!apart_.empty()) {
      for (int row : apart_) rowOf_.push_back(row - apart_[head_]);
      return;
    }
    int small = 0;
    int heads = 0;
    for (int i = head_; i < Lines(); ++i) {
      if (placed_[i].front().first != 0) continue;
      ++heads;
      small += placed_[i].front().chunk->startsSmall;
    }
    beginsWithCapitals_ = 2 * small < heads;
    rowOf_.assign(Lines(), 0);
    // The first lines below rules across the table, and below gaps wider than those within a cell.
    std::vector<int> bands = {head_};
    const double widest = 1.2 * ClosestLines();
    for (int i = head_ + 1; i < Lines(); ++i)
      if (HasRuleBelow(i - 1, 0, Columns() - 1) || Distance(i) > widest) bands.push_back(i);
    bands.push_back(Lines());
    int row = -1;
    for (size_t band = 0; band + 1 < bands.size(); ++band) {
      const bool isRow = bands.size() > 2 && IsOneRow(bands[band], bands[band + 1]);
      for (int i = bands[band]; i < bands[band + 1]; ++i) {
        const bool goesOn = i > head_ && ((isRow && i > bands[band]) || GoesOn(i - 1, i));
        if (!goesOn) ++row;
        rowOf_[i] = row;
      }
    }
  }

  /// From the line above.
  double Distance(int line) const { return lines_[line - 1].baseline - lines_[line].baseline; }

  double ClosestLines() const {
    double closest = 1e9;
    for (int i = head_ + 1; i < Lines(); ++i)
      if (Distance(i) > 0.85 * lines_[i].size) closest = std::min(closest, Distance(i));
    return closest;
  }

  /// For lines between two rules: is there no line that begins anew in most of its columns?
  bool IsOneRow(int first, int end) const {
    for (int i = first + 1; i < end; ++i) {
      int shared = 0;
      int begun = 0;
      for (const Placed& lower : placed_[i])
        for (const Placed& upper : placed_[i - 1]) {
          if (upper.last < lower.first || lower.last < upper.first) continue;
          if (upper.first != lower.first || upper.last != lower.last) return false;
          ++shared;
          const bool areNumbers = IsNumber(*upper.chunk) && IsNumber(*lower.chunk);
          const bool isEnded =
              upper.last == upper.first && !IsWrapped(*upper.chunk, *lower.chunk, upper.first, lines_[i].size);
          begun += areNumbers || (isEnded && !lower.chunk->startsSmall);
        }
      if (begun > 0 && 2 * begun >= shared) return false;
    }
    return true;
  }

  bool GoesOn(int above, int below) const {
    if (HasRuleBelow(above, 0, Columns() - 1)) return false;
    const double distance = lines_[above].baseline - lines_[below].baseline;
    if (distance > 1.6 * lines_[below].size) return false;
    const std::vector<Placed>& a = placed_[above];
    const std::vector<Placed>& b = placed_[below];
    // Cells of one row need not have their lines at one height.
    const auto isFree = [&a](const Placed& placed) {
      return std::none_of(a.begin(), a.end(),
                          [&](const Placed& p) { return p.first <= placed.last && placed.first <= p.last; });
    };
    if (distance < 0.85 * lines_[below].size && std::all_of(b.begin(), b.end(), isFree)) return true;
    if (beginsWithCapitals_ && std::all_of(b.begin(), b.end(), [&](const Placed& placed) {
          return placed.chunk->startsSmall && !isFree(placed);
        }))
      return true;
    // One cell in several lines: the others have their text beside the first or the last of them.
    const std::vector<Placed>& less = b.size() <= a.size() ? b : a;
    if (less.size() > 1) return false;
    const int column = less.front().first;
    if (less.front().last != column) return false;
    const auto find = [column](const std::vector<Placed>& row) {
      return std::find_if(row.begin(), row.end(),
                          [column](const Placed& p) { return p.first == column && p.last == column; });
    };
    const auto upper = find(a);
    const auto lower = find(b);
    if (upper == a.end() || lower == b.end()) return false;
    // A row head that begins anew and stands no closer to this one than to the next.
    const bool isClose = below + 1 < Lines() && distance < 0.9 * (lines_[below].baseline - lines_[below + 1].baseline);
    if (lower->chunk->startsWithCapital && !isClose) return false;
    return upper->chunk->isBold == lower->chunk->isBold && !IsNumber(*lower->chunk) &&
           IsWrapped(*upper->chunk, *lower->chunk, column, lines_[below].size);
  }

  struct Cell {
    int row;
    int column;
    int rowSpan;
    int columnSpan;
    std::vector<const TextChunk*> chunks;
    int lastLine = 0;

    int End() const { return column + columnSpan; }
  };

  /// The columns that a heading stands over, as far as rules tell: those between upright rules beside it, or above the
  /// rule under it.
  Placed Stretched(int line, size_t index) const {
    const std::vector<Placed>& row = placed_[line];
    const Placed& placed = row[index];
    const double y = lines_[line].baseline + 0.3 * lines_[line].size;
    const FloatRect& box = placed.chunk->box;
    double left = -1e9;
    double right = 1e9;
    bool isEnclosed = false;
    for (const TableRule& rule : vertical_) {
      if (rule.from > y || rule.to < y) continue;
      isEnclosed = true;
      if (rule.position < box.left + 2) left = std::max(left, rule.position);
      if (rule.position > box.right - 2) right = std::min(right, rule.position);
    }
    const double below = lines_[line].baseline - 1.8 * lines_[line].size;
    const double centre = (box.left + box.right) / 2;
    for (const TableRule& rule : horizontal_) {
      if (rule.position > lines_[line].baseline || rule.position < below || rule.from > centre || rule.to < centre)
        continue;
      if (rule.from < Middle(0) && rule.to > Middle(Columns() - 1)) continue;
      isEnclosed = true;
      left = std::max(left, rule.from - 2);
      right = std::min(right, rule.to + 2);
    }
    if (!isEnclosed) return placed;
    Placed stretched = placed;
    // A heading of several columns has theirs below it.
    const auto isHeaded = [&](int i) {
      for (int below = line + 1; below < head_; ++below)
        for (const Placed& other : placed_[below])
          if (other.first <= i && other.last >= i) return true;
      return false;
    };
    const auto isInside = [&](int i) { return Middle(i) > left && Middle(i) < right && isHeaded(i); };
    const int first = index > 0 ? row[index - 1].last + 1 : 0;
    const int last = index + 1 < row.size() ? row[index + 1].first - 1 : Columns() - 1;
    while (stretched.first > first && isInside(stretched.first - 1)) --stretched.first;
    while (stretched.last < last && isInside(stretched.last + 1)) ++stretched.last;
    return stretched;
  }

  /// The head by levels: a heading over several columns stands above those of the single columns, and one with nothing
  /// above or below it takes all the height.
  std::vector<Cell> MakeHead(int* rows) const {
    std::vector<Cell> cells;
    std::vector<int> lowest(Columns(), -1);  // the cell that a column has had last
    for (int i = 0; i < head_; ++i)
      for (size_t index = 0; index < placed_[i].size(); ++index) {
        const Placed placed = Stretched(i, index);
        int above = -1;
        for (int c = placed.first; c <= placed.last; ++c)
          if (lowest[c] >= 0 && (above < 0 || cells[lowest[c]].row > cells[above].row)) above = lowest[c];
        if (above >= 0 && GoesOnInHead(cells[above], placed, i)) {
          cells[above].chunks.push_back(placed.chunk);
          cells[above].lastLine = i;
          continue;
        }
        for (int c = placed.first; c <= placed.last; ++c) lowest[c] = static_cast<int>(cells.size());
        cells.push_back(
            {above < 0 ? 0 : cells[above].row + 1, placed.first, 1, placed.last - placed.first + 1, {placed.chunk}, i});
      }
    *rows = 0;
    for (const Cell& cell : cells) *rows = std::max(*rows, cell.row + 1);
    for (Cell& cell : cells) {
      const auto overlaps = [&cell](const Cell& other) {
        return other.row > cell.row && other.column < cell.End() && cell.column < other.End();
      };
      int next = *rows;
      for (const Cell& other : cells)
        if (overlaps(other)) next = std::min(next, other.row);
      cell.rowSpan = next - cell.row;
    }
    return cells;
  }

  bool GoesOnInHead(const Cell& above, const Placed& placed, int line) const {
    const bool isSame = above.column == placed.first && above.End() == placed.last + 1;
    const bool areWide = above.columnSpan > 1 && placed.last > placed.first;
    if (above.lastLine == line) return isSame;
    if (!isSame && !areWide) return false;
    const double distance = lines_[above.lastLine].baseline - lines_[line].baseline;
    if (distance > (apart_.empty() ? 1.7 * lines_[line].size : WithinCell(closest_, lines_[line].size))) return false;
    for (int i = above.lastLine; i < line; ++i)
      if (HasRuleBelow(i, placed.first, placed.last)) return false;
    return true;
  }

  /// A heading between rows, in the middle above the columns beside the row heads.
  bool StandsOverAll(const Placed& placed) const {
    const double middle = (columns_[1].left + columns_.back().right) / 2;
    const double centre = (placed.chunk->box.left + placed.chunk->box.right) / 2;
    return placed.last > placed.first && placed.first > 0 &&
           std::abs(centre - middle) < 0.1 * (columns_.back().right - columns_[1].left);
  }

  /// A row of one cell, in a table whose rules or grounds are drawn cell by cell: those of this row are in one piece.
  bool IsOneCell(int line) const {
    if (area_.edges.empty() || placed_[line].size() > 1 || placed_[line].front().first > 0) return false;
    const double top = lines_[line].baseline;
    const double bottom = line + 1 < Lines() ? lines_[line + 1].baseline + 0.4 * lines_[line + 1].size : top - 10;
    return std::any_of(horizontal_.begin(), horizontal_.end(), [&](const TableRule& rule) {
      return rule.position < top && rule.position > bottom && rule.from < Middle(0) &&
             rule.to > Middle(Columns() - 1) && rule.joints.empty();
    });
  }

  FoundTable MakeTable() {
    int headRows = 0;
    std::vector<Cell> cells = MakeHead(&headRows);
    const size_t headCells = cells.size();
    const int rows = headRows + rowOf_.back() + 1;
    std::vector<int> cellAt(static_cast<size_t>(rows) * Columns(), -1);
    const auto at = [&](int row, int column) -> int& { return cellAt[static_cast<size_t>(row) * Columns() + column]; };
    for (size_t i = 0; i < headCells; ++i)
      for (int r = 0; r < cells[i].rowSpan; ++r)
        for (int c = 0; c < cells[i].columnSpan; ++c) at(cells[i].row + r, cells[i].column + c) = i;
    for (int i = head_; i < Lines(); ++i)
      for (const Placed& placed : placed_[i]) {
        const int row = headRows + rowOf_[i];
        const bool isOneCell = IsOneCell(i);
        const bool isHeading = isOneCell || (placed_[i].size() == 1 && StandsOverAll(placed));
        const int first = isHeading && !isOneCell ? 1 : placed.first;
        int& cell = at(row, first);
        if (cell < 0) {
          cell = static_cast<int>(cells.size());
          cells.push_back({row, first, 1, isHeading ? Columns() - first : 1, {}});
          for (int c = first; isHeading && c < Columns(); ++c)
            if (at(row, c) < 0) at(row, c) = cell;
        }
        cells[cell].chunks.push_back(placed.chunk);
      }
    for (int r = 0; r < rows; ++r)
      for (int c = 0; c < Columns(); ++c)
        if (at(r, c) < 0) cells.push_back({r, c, 1, 1, {}});
    std::sort(cells.begin(), cells.end(),
              [](const Cell& a, const Cell& b) { return a.row != b.row ? a.row < b.row : a.column < b.column; });

    FoundTable table;
    table.box = area_.box;
    table.rows = rows;
    table.columns = Columns();
    table.doubt = 2;
    for (const Cell& cell : cells) {
      FoundCell& found = table.cells.emplace_back();
      found.row = cell.row;
      found.column = cell.column;
      found.rowSpan = cell.rowSpan;
      found.columnSpan = cell.columnSpan;
      found.isHeader = cell.row < headRows;
      for (const TextChunk* chunk : cell.chunks) {
        found.box = Union(found.box, chunk->box);
        found.texts.insert(found.texts.end(), chunk->texts.begin(), chunk->texts.end());
      }
    }
    return table;
  }

  const TableArea& area_;
  const std::vector<ChunkLine>& lines_;
  std::vector<TableRule> horizontal_;
  std::vector<TableRule> vertical_;
  std::vector<TableColumn> columns_;
  std::vector<std::vector<Placed>> placed_;  // by line
  int head_ = 0;
  std::vector<int> apart_;           // by line, the rows that white parts; empty when it doesn't
  double closest_ = 0;               // the lines of a cell, where white parts rows
  std::vector<int> rowOf_;           // by line, behind the head
  bool beginsWithCapitals_ = false;  // most rows do
};

}  // namespace

std::optional<FoundTable> BuildTextTable(const TableArea& area, const TableRules& rules) {
  return TextTable(area, rules).Build();
}

}  // namespace host
