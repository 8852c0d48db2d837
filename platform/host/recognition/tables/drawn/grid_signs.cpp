#include "platform/host/recognition/tables/drawn/grid_signs.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/figures/arrows.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/chunks/white_strips.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Counts the lines of the cell that end in a number or a sign right below another one.
int StackedNumbers(const PagePieces& page, const TableRules& rules, const FoundCell& cell) {
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(cell.texts);
  const auto isSingle = [](const TextChunk& chunk) { return chunk.IsNumber() || chunk.letters == 0; };
  int stacked = 0;
  for (size_t i = 1; i < lines.size(); ++i) {
    const TextChunk& above = lines[i - 1].chunks.back();
    const TextChunk& below = lines[i].chunks.back();
    stacked += isSingle(above) && isSingle(below) && AreAligned(above.box, below.box);
  }
  return stacked;
}

/// Whether the rules part columns but not rows, which leaves columns of numbers in one cell.
bool HasUndividedRows(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  std::vector<int> crowded(table.rows);
  for (const FoundCell& cell : table.cells) {
    const int stacked = StackedNumbers(page, rules, cell);
    crowded[cell.row] += stacked > 4 ? 2 : stacked > 1;
  }
  return std::any_of(crowded.begin(), crowded.end(), [](int cells) { return cells > 1; });
}

/// Whether a text of the cell runs from one column into the next.
bool RunsAcrossEdge(const PagePieces& page, const TableRules& rules, const FoundCell& cell,
                    const std::vector<double>& x) {
  constexpr double kOverhang = 2;
  const auto runsAcross = [&x](const TextChunk& chunk) {
    const auto edge = std::ranges::lower_bound(x, chunk.box.left + kOverhang);
    return edge != x.end() && *edge < chunk.box.right - kOverhang;
  };
  return std::ranges::any_of(ChunkReader(page, rules).Lines(cell.texts),
                             [&](const ChunkLine& line) { return std::ranges::any_of(line.chunks, runsAcross); });
}

/// Whether the rules part rows but not columns, or columns in the head alone. Forms have wide cells below narrow ones,
/// too, but what stands apart in them keeps to none of the columns above.
bool HasUndividedColumns(const PagePieces& page, const TableRules& rules, const FoundTable& table,
                         const std::vector<double>& x) {
  int undivided = 0;
  for (const FoundCell& cell : table.cells) {
    if (cell.columnSpan < 2 || cell.texts.size() < 2 || RunsAcrossEdge(page, rules, cell, x)) continue;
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

/// Whether a text in the margin goes on from row to row, beside what each of them says. The rules that part the lines
/// of a form end before such a text, and it is read in one go.
bool HasTextBesideRows(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  constexpr int kFewest = 2;
  constexpr float kFlush = 2;
  float margin = table.box.right;
  for (const FoundCell& cell : table.cells)
    for (const int text : cell.texts) margin = std::min(margin, page.texts[text].box.left);
  const auto isBeside = [margin](const TextChunk& chunk) { return chunk.box.left < margin + kFlush; };
  int rows = 0;
  std::optional<TextChunk> last;
  for (const FoundCell& cell : table.cells) {
    if (cell.column > 0) continue;
    std::vector<TextChunk> beside;
    bool isNamed = false;
    for (const ChunkLine& line : ChunkReader(page, rules).Lines(cell.texts)) {
      if (isBeside(line.chunks.front())) beside.push_back(line.chunks.front());
      isNamed |= !isBeside(line.chunks.back());
    }
    if (beside.empty()) continue;
    rows += isNamed && last && last->GoesOnIn(beside.front());
    last = std::move(beside.back());
  }
  return rows >= kFewest;
}

/// Whether the cell holds columns of its own: it has as many lines as the table has rows, or more, and a white strip
/// runs through all of them.
bool HoldsColumns(const PagePieces& page, const TableRules& rules, const FoundTable& table, const FoundCell& cell) {
  constexpr size_t kFewestLines = 3;
  constexpr size_t kSides = 2;
  if (cell.texts.size() < 2 * kFewestLines) return false;
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(cell.texts);
  if (lines.size() < std::max<size_t>(kFewestLines, table.rows)) return false;
  WhiteStrips white(lines.front());
  for (const ChunkLine& line : lines) {
    // The marks of a list are no column.
    const TextChunk& first = line.chunks.front();
    if (line.chunks.size() < 2 || (first.letters + first.digits < 2 && !line.chunks[1].IsNumber())) return false;
    white = white.With(line);
  }
  return white.Count() > kSides;
}

/// Whether rules part only groups of columns, so that the rows of one group show the same gaps. If there is a single
/// gap, most rows must hold nothing but numbers, for an amount may stand apart from its sign.
bool HoldsGroupOfColumns(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  constexpr int kFewestRows = 4;
  constexpr size_t kFewestStrips = 3;  // with those at the sides
  std::vector<std::vector<int>> texts(table.columns);
  for (const FoundCell& cell : table.cells)
    if (cell.columnSpan == 1 && cell.rowSpan == 1)
      texts[cell.column].insert(texts[cell.column].end(), cell.texts.begin(), cell.texts.end());
  return std::ranges::any_of(texts, [&](const std::vector<int>& column) {
    const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(column);
    if (std::ssize(lines) < kFewestRows) return false;
    WhiteStrips white(lines.front());
    for (const ChunkLine& line : lines) white = white.With(line);
    const auto areNumbers = [](const ChunkLine& line) {
      return std::ranges::all_of(line.chunks, &TextChunk::IsNumber);
    };
    const bool isCrowded =
        white.Count() > kFewestStrips ||
        (white.Count() == kFewestStrips && 2 * std::ranges::count_if(lines, areNumbers) > std::ssize(lines));
    constexpr double kMost = 0.75;
    const auto divided = std::ranges::count_if(lines, [](const ChunkLine& line) { return line.chunks.size() > 1; });
    return isCrowded && divided > kMost * lines.size();
  });
}

/// Whether the net parts only the rows, as grounds may: all text stands in one of its columns, and most rows have a gap
/// there.
bool DividesOnlyRows(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  std::vector<int> texts;
  int column = -1;
  for (const FoundCell& cell : table.cells) {
    if (cell.texts.empty()) continue;
    if (column >= 0 && cell.column != column) return false;
    column = cell.column;
    texts.insert(texts.end(), cell.texts.begin(), cell.texts.end());
  }
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(texts);
  return 2 * std::ranges::count_if(lines, [](const ChunkLine& line) { return line.chunks.size() > 1; }) > table.rows;
}

/// Whether text stands in a free corner of the net. Boxes that touch or overlap, such as the grounds of words in two
/// lines of a paragraph, leave corners free: text in them stands beside the boxes, in no cell. Rules that cross leave
/// both corners of a row open.
bool IsOpenAtCorner(const RuleNet& net, const FoundTable& table) {
  constexpr int kMostRows = 3;  // of two boxes that overlap
  if (table.rows > kMostRows) return false;
  const auto isClosed = [](const std::vector<TableRule>& rules, float side, float from, float to) {
    constexpr double kMost = 0.6;
    constexpr double kNear = 3;
    return std::ranges::any_of(rules, [&](const TableRule& rule) {
      const double common = std::min<double>(rule.to, to) - std::max<double>(rule.from, from);
      return std::abs(rule.position - side) < kNear && common > kMost * (to - from);
    });
  };
  std::vector<int> open;  // the rows of such corners
  for (const FoundCell& cell : table.cells) {
    const bool isAtSide = cell.column == 0 || cell.column + cell.columnSpan == table.columns;
    const bool isAtEnd = cell.row == 0 || cell.row + 1 == table.rows;
    if (cell.texts.empty() || cell.rowSpan > 1 || !isAtSide || !isAtEnd) continue;
    const FloatRect& box = cell.box;
    const bool isRowSide = cell.column == 0 ? isClosed(net.vertical, net.box.left, box.bottom, box.top)
                                            : isClosed(net.vertical, net.box.right, box.bottom, box.top);
    const bool isEnd = cell.row == 0 ? isClosed(net.horizontal, net.box.top, box.left, box.right)
                                     : isClosed(net.horizontal, net.box.bottom, box.left, box.right);
    if (!isRowSide && !isEnd) open.push_back(cell.row);
  }
  return !open.empty() &&
         (std::ranges::adjacent_find(open) == open.end() || std::ranges::none_of(net.horizontal, &TableRule::isDrawn));
}

/// Whether a person has framed the table, and no text stands beside it. The boxes of a form are cells then, but not
/// those in a line of text.
bool IsFramed(const PagePieces& page, const FoundTable& table) {
  return page.isSelection && std::ranges::none_of(page.texts, [&table](const TextPiece& text) {
           const float height = (text.box.bottom + text.box.top) / 2;
           return !HoldsCenter(table.box, text.box) && height > table.box.bottom && height < table.box.top;
         });
}

bool IsBelowHead(const FoundTable& table, const FoundCell& cell) {
  return cell.row > 0 && std::ranges::any_of(table.cells, [&cell](const FoundCell& head) {
           return head.row == 0 && !head.texts.empty() && head.column <= cell.column &&
                  cell.column < head.column + head.columnSpan;
         });
}

/// Whether the net is a drawing. Charts and plans have crossing lines, too, but little text between them, and few of
/// their lines go all the way.
bool IsDrawing(const PagePieces& page, const FoundTable& table) {
  const auto hasPicture = [&page](const FloatRect& cell) {
    return std::any_of(page.drawings.begin(), page.drawings.end(),
                       [&cell](const Drawing& drawing) { return drawing.isImage && Overhang(drawing.box, cell) < 1; });
  };
  // A field below a head is what its cell holds. Without one, the boxes beside a label are no columns.
  const std::vector<FloatRect> fields = page.Fields();
  const bool isFramed = IsFramed(page, table);
  const auto hasAnswer = [&](const FoundCell& cell) {
    return (isFramed || IsBelowHead(table, cell)) &&
           std::ranges::any_of(fields, [&cell](const FloatRect& field) { return HoldsCenter(cell.box, field); });
  };
  const size_t filled = std::ranges::count_if(table.cells, [&](const FoundCell& cell) {
    return !cell.texts.empty() || hasPicture(cell.box) || hasAnswer(cell);
  });
  const size_t places = static_cast<size_t>(table.rows) * table.columns;
  if (table.cells.size() == places && 2 * filled >= places) return false;
  constexpr size_t kFewestFilled = 4;
  constexpr double kLeastFilled = 0.3;
  return filled < kFewestFilled || filled < kLeastFilled * table.cells.size() || 3 * table.cells.size() < places;
}

/// Whether the drawing is the tip of an arrow, which is painted right behind its line.
bool IsTip(const PagePieces& page, const Drawing& drawing) {
  return &drawing != page.drawings.data() && std::prev(&drawing)->isArrow;
}

/// Whether arrows lead from one box to the next. What a cell holds stays inside of it, but a curve may touch one side,
/// and a line through all of it says that it is left out, or parts its corner.
bool HasArrows(const PagePieces& page, const FoundTable& table) {
  constexpr int kFewest = 2;
  constexpr double kRoundCorners = 0.1;  // of the sides
  constexpr float kTouch = 0.5;
  const auto isArrow = [&](const Drawing& drawing) {
    const FloatRect& box = drawing.box;
    if (drawing.isImage || drawing.slanted < kRoundCorners * (box.right - box.left + box.top - box.bottom))
      return false;
    return HoldsCenter(table.box, box) && std::ranges::none_of(table.cells, [&](const FoundCell& cell) {
             const FloatRect& room = cell.box;
             const int touched = (box.left < room.left + kTouch) + (box.right > room.right - kTouch) +
                                 (box.bottom < room.bottom + kTouch) + (box.top > room.top - kTouch);
             const int most = RunsAslant(drawing) || IsTip(page, drawing) ? 0 : 1;
             return (touched <= most && Overhang(box, room) < kTouch) || Overhang(room, box) < 2;
           });
  };
  return std::ranges::count_if(page.drawings, isArrow) >= kFewest;
}

/// Whether several boxes hold more than labels. What is said there at length is heard better row by row than as a
/// picture.
bool SaysMuch(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  constexpr int kFewest = 2;
  constexpr size_t kFewestLines = 3;
  return std::ranges::count_if(table.cells, [&](const FoundCell& cell) {
           return cell.texts.size() >= kFewestLines &&
                  ChunkReader(page, rules).Lines(cell.texts).size() >= kFewestLines;
         }) >= kFewest;
}

/// Whether the net consists of grounds that all begin at the left, one below the other. In the cells of a column such
/// bars show how large its numbers are.
bool AreBarsInCells(const PagePieces& page, const RuleNet& net) {
  return net.IsOfGrounds() && std::ranges::none_of(net.horizontal, &TableRule::isDrawn) &&
         std::ranges::all_of(page.boxes, [&](const FilledBox& ground) {
           return !HoldsCenter(net.box, ground.box) || std::abs(ground.box.left - net.box.left) < kHair;
         });
}

/// Whether nearly all cells have text. Such a net is no drawing, but the grounds of a title and of heads that touch
/// each other.
bool AreFilled(const FoundTable& table) {
  return std::ranges::count_if(table.cells, [](const FoundCell& cell) { return cell.texts.empty(); }) < 2;
}

/// Whether the cells are frames beside each other with some lines in each, such as the addresses of seller and buyer.
/// The lines of rows would have been painted one by one, or have numbers below each other.
bool AreFramedTexts(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  constexpr size_t kFewestLines = 2;
  int last = -1;
  for (const FoundCell& cell : table.cells) {
    if (ChunkReader(page, rules).Lines(cell.texts).size() < kFewestLines || StackedNumbers(page, rules, cell) > 0 ||
        std::ranges::min(cell.texts) < last)
      return false;
    last = std::ranges::max(cell.texts);
  }
  return table.cells.size() > 1;
}

}  // namespace

GridTable::Kind KindOfGrid(const PagePieces& page, const TableRules& rules, const RuleNet& net, const RuleGrid& grid) {
  const FoundTable& table = grid.table;
  if (table.rows < 2) return AreFramedTexts(page, rules, table) ? GridTable::kNoTable : GridTable::kText;
  if (!page.isSelection && HasTextBesideRows(page, rules, table)) return GridTable::kNoTable;
  if (IsOpenAtCorner(net, table) || HasUndividedRows(page, rules, table) ||
      HasUndividedColumns(page, rules, table, grid.edges))
    return GridTable::kText;
  if (std::ranges::any_of(table.cells, [&](const FoundCell& cell) { return HoldsColumns(page, rules, table, cell); }))
    return GridTable::kText;
  if (DividesOnlyRows(page, rules, table) || HoldsGroupOfColumns(page, rules, table)) return GridTable::kText;
  if (HasArrows(page, table) && !SaysMuch(page, rules, table)) return GridTable::kNoTable;
  if (IsDrawing(page, table))
    return AreFilled(table) || AreBarsInCells(page, net) ? GridTable::kText : GridTable::kNoTable;
  return GridTable::kTable;
}

}  // namespace host
