/*
 * Places each text of a table area in the columns that it covers, line by line, for the code that
 * looks for heads and rows. The constructor gathers the rules near the area and then takes one of
 * two paths: spreadsheets get their cells from known edges, other tables get columns from edges or
 * from the gaps between texts. Guessed columns are tried out: a rival set is placed, scored by its
 * disorder or its shared columns, and replaced by the plain one if it is no better. An empty
 * `placed_` means that no usable columns were found. Heights grow upwards, so a lower line has a
 * smaller baseline.
 */
#include "platform/host/recognition/tables/rows/placed_lines.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/recognition/tables/rows/headed_columns.h"

namespace host {

namespace {

/// How far outside its text the rules of a table may lie, in points.
constexpr double kMargin = 10;
/// Cells are aligned if they begin, end or have their middle this close to each other, in points.
constexpr double kOnePlace = 1.5;

}  // namespace

PlacedLines::PlacedLines(const TableArea& area, const TableRules& rules) : area_(area), rules_(rules) {
  // An upright rule must lie strictly inside the area, since one on its border parts no columns.
  // Level rules may lie up to `kMargin` outside, so that those above the first line and below the
  // last one count.
  for (const TableRule& rule : rules.Vertical())
    if (rule.position > area.box.left && rule.position < area.box.right && rule.to > area.box.bottom &&
        rule.from < area.box.top)
      vertical_.push_back(rule);
  for (const TableRule& rule : rules.Horizontal())
    if (rule.position > area.box.bottom - kMargin && rule.position < area.box.top + kMargin &&
        rule.to > area.box.left && rule.from < area.box.right)
      horizontal_.push_back(rule);
  if (area.IsSpreadsheet()) {
    PlaceCells();
    return;
  }
  const std::vector<double>& edges = area.HasGroupedHead() ? area.lines.front().edges : area.edges;
  // Known edges are final. The trials below are for guessed columns only.
  const bool isKnown = !edges.empty();
  PlaceIn(isKnown ? ColumnsBetween(area.lines, edges) : FindColumns(area.lines, vertical_));
  if (isKnown) return;
  const std::vector<TableColumn> headed = FindHeadedColumns(area.lines, vertical_);
  if (!headed.empty()) {
    const std::vector<TableColumn> plain = columns_;
    const int disorder = Disorder();
    PlaceIn(headed);
    // The headed columns must be strictly better. If they can't be placed at all, their disorder
    // is the greatest int, and the plain ones come back.
    if (Disorder() >= disorder) PlaceIn(plain);
  }
  // This has to come before the loop below, because placing anew would discard the widened spans.
  JoinCheckBoxes();
  for (std::vector<Placed>& row : placed_)
    if (row.size() == 1 && IsInMiddle(row.front())) row.front() = {row.front().chunk, 0, Columns() - 1};
}

// Tells whether a lone text is centred under or over a rule that spans the table, and so belongs
// to all columns. One that is centred in its own column or begins at its left edge is an ordinary
// entry.
bool PlacedLines::IsInMiddle(const Placed& placed) const {
  const auto isCentred = [middle = placed.chunk->box.left + placed.chunk->box.right](double left, double right) {
    // Both sides are sums of two edges, that is twice a middle, hence twice the tolerance.
    return std::abs(left + right - middle) < 2 * kOnePlace;
  };
  const TableColumn& column = columns_[placed.first];
  return !isCentred(column.left, column.right) && std::abs(placed.chunk->box.left - column.left) > kOnePlace &&
         std::ranges::any_of(horizontal_, [&](const TableRule& rule) {
           return rule.from < Middle(0) && rule.to > Middle(Columns() - 1) && isCentred(rule.from, rule.to);
         });
}

void PlacedLines::JoinCheckBoxes() {
  const auto hasCheckBox = [](const TextChunk& chunk) { return !IsEmpty(chunk.checkBox); };
  if (std::ranges::none_of(area_.lines,
                           [&](const ChunkLine& line) { return std::ranges::any_of(line.chunks, hasCheckBox); }))
    return;
  const std::vector<TableColumn> joined = FindColumns(WithCheckBoxes(area_.lines), vertical_);
  // Taking the boxes along can only help if it merges a column of boxes with that of their texts.
  if (joined.size() >= columns_.size()) return;
  const std::vector<TableColumn> plain = columns_;
  const int shared = CountShared();
  PlaceIn(joined);
  if (placed_.empty() || CountShared() > shared) PlaceIn(plain);
}

// Replaces columns and places together. With fewer than 2 or more than 100 columns, `columns_` is
// set but `placed_` stays empty.
void PlacedLines::PlaceIn(const std::vector<TableColumn>& columns) {
  constexpr int kMostColumns = 100;
  columns_ = columns;
  placed_.clear();
  if (Columns() < 2 || Columns() > kMostColumns) return;
  for (const ChunkLine& line : area_.lines) {
    std::vector<Placed>& row = placed_.emplace_back();
    for (const TextChunk& chunk : line.chunks) row.push_back(Place(chunk, line.size));
    // The name of a sum may stand between its column and the one before.
    if (row.size() == 2 && row[0].first == row[1].first && row[0].first > 0 &&
        row[0].chunk->box.right < columns_[row[0].first].left)
      row[0].last = --row[0].first;
  }
}

// Merges neighbours in the same columns that are parted only by a stretched blank. The rows then
// point into `joined_`, so its elements must keep their addresses as it grows.
void PlacedLines::JoinWords() {
  for (std::vector<Placed>& row : placed_) {
    std::vector<Placed> kept;
    for (const Placed& placed : row) {
      const bool isNext = !kept.empty() && placed.first == placed.last && kept.back().first == placed.first &&
                          kept.back().last == placed.last && !placed.chunk->isParted &&
                          HasJustifiedBlank(*kept.back().chunk, *placed.chunk, placed.chunk->size);
      if (!isNext) {
        kept.push_back(placed);
        continue;
      }
      // The first merge copies the chunk, since those of the area are const. For words a, b and c,
      // a is copied, then b and c are both appended to that copy.
      if (joined_.empty() || kept.back().chunk != &joined_.back())
        kept.back().chunk = &joined_.emplace_back(*kept.back().chunk);
      joined_.back().Append(*placed.chunk);
    }
    row = std::move(kept);
  }
}

void PlacedLines::PlaceCells() {
  const std::vector<double>& edges = area_.edges;
  columns_ = ColumnsBetween(area_.lines, edges);
  if (Columns() < 2 || columns_.size() != edges.size() + 1) return;
  for (const ChunkLine& line : area_.lines) {
    std::vector<Placed>& row = placed_.emplace_back();
    // With a text for every column, order alone decides, even where a long text reaches over an
    // edge.
    const bool isFull = line.chunks.size() == columns_.size();
    for (const TextChunk& chunk : line.chunks) {
      const int next = row.empty() ? 0 : row.back().last + 1;
      // The limit keeps the index valid when the text before already took the last column.
      row.push_back(isFull ? Placed{&chunk, next, next} : PlaceCell(chunk, std::min(next, Columns() - 1)));
    }
  }
}

Placed PlacedLines::PlaceCell(const TextChunk& chunk, int next) const {
  const std::vector<double>& edges = area_.edges;
  const int first = std::max(next, static_cast<int>(FirstColumn(chunk, edges)));
  const int last = std::max(first, static_cast<int>(LastColumn(chunk, edges)));
  // Twice the distance between the middles: a text from 120 to 181 in cells from 100 to 200 gives
  // 1, which is below 3, so it spans them all.
  const double offCentre = chunk.box.left + chunk.box.right - columns_[first].left - columns_[last].right;
  if (std::abs(offCentre) < 2 * kOnePlace) return {&chunk, first, last};
  // A text that has no room in its cell reaches into the empty ones beside it.
  if (std::abs(chunk.box.left - columns_[first].left) < kOnePlace) return {&chunk, first, first};
  if (std::abs(chunk.box.right - columns_[last].right) < kOnePlace) return {&chunk, last, last};
  return {&chunk, first, last};
}

// Counts neighbours that begin in the same column, so three texts in one column count as two.
int PlacedLines::CountShared() const {
  int shared = 0;
  for (const std::vector<Placed>& row : placed_)
    for (size_t i = 1; i < row.size(); ++i) shared += row[i].first == row[i - 1].first;
  return shared;
}

// Lower is better. In three columns, a line whose only two texts share a column costs 4 for that
// and 1 for the places left without text.
int PlacedLines::Disorder() const {
  if (placed_.empty()) return std::numeric_limits<int>::max();
  constexpr int kShared = 4;  // as bad as so many places without text
  int disorder = kShared * CountShared();
  std::vector<int> numbers(Columns());
  std::vector<int> others(Columns());
  for (const std::vector<Placed>& row : placed_) {
    disorder += Columns() - static_cast<int>(row.size());
    for (const Placed& placed : row) {
      // The first line is left out, as a heading in words over numbers is no mixture.
      if (&row != &placed_.front()) ++(placed.chunk->IsNumber() ? numbers : others)[placed.first];
    }
  }
  // A column of five numbers and two other texts adds 2.
  for (int i = 0; i < Columns(); ++i) disorder += std::min(numbers[i], others[i]);
  return disorder;
}

// A text covers each column that it reaches into by a quarter of the size, such as 3 points at
// size 12. One that reaches into none goes to the column nearest to its middle, the left one if
// two are equally near.
Placed PlacedLines::Place(const TextChunk& chunk, double size) const {
  constexpr double kOverhang = 0.25;  // of the size
  const double slack = kOverhang * size;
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

// The check for an even number of texts also makes sure that each label has a text behind it to
// look at.
bool PlacedLines::HasLabels(int fewest) const {
  int labels = 0;
  if (Columns() % 2 > 0) return false;
  for (const std::vector<Placed>& row : placed_) {
    if (Columns() == 2 && row.front().first > 0) continue;  // the value goes on
    if (row.size() % 2 > 0) return false;
    for (size_t i = 0; i < row.size(); i += 2) {
      const TextChunk& value = *row[i + 1].chunk;  // dots, as in an index, are none
      if (!row[i].chunk->endsInColon || row[i].first % 2 > 0 || row[i + 1].first != row[i].first + 1 ||
          value.letters + value.digits == 0)
        return false;
      ++labels;
    }
  }
  return labels >= fewest;
}

// `below` may be the number of lines. The rule must then lie within `kMargin` under `top`.
bool PlacedLines::RunsBetween(const TableRule& rule, double top, int below, int first, int last) const {
  constexpr double kIntoLine = 0.4;  // of the size
  const double bottom = below < Lines() ? Line(below).baseline + kIntoLine * Line(below).size : top - kMargin;
  return rule.position < top && rule.position > bottom && rule.from < Middle(first) && rule.to > Middle(last);
}

// Returns the width of the widest such rule, and nothing if there is none, which differs from a
// rule of width 0.
std::optional<double> PlacedLines::RuleWidthBetween(int above, int below, int first, int last) const {
  constexpr double kAboveBaseline = 0.1;  // of the size
  const double top = Line(above).baseline + kAboveBaseline * Line(above).size;
  std::optional<double> width;
  for (const TableRule& rule : horizontal_)
    if (RunsBetween(rule, top, below, first, last)) width = std::max(rule.width, width.value_or(0));
  return width;
}

bool PlacedLines::HasWholeRuleBelow(int line) const {
  return std::ranges::any_of(horizontal_, [&](const TableRule& rule) {
    return rule.joints.empty() && RunsBetween(rule, Line(line).baseline, line + 1, 0, Columns() - 1);
  });
}

// Compares only the first and last text of the line, and returns 0 when their grounds differ.
uint64_t PlacedLines::GroundOf(int line) const {
  const auto groundOf = [this](const Placed& placed) {
    const FloatRect& box = placed.chunk->box;
    return rules_.GroundAt((box.left + box.right) / 2, (box.top + box.bottom) / 2);
  };
  const uint64_t ground = groundOf(Chunks(line).front());
  return ground == groundOf(Chunks(line).back()) ? ground : 0;
}

// Measures from the left edge of the text to the next column, or to the edge of the area behind
// the last one.
double PlacedLines::RoomOf(const Placed& placed) const {
  return (placed.last + 1 < Columns() ? columns_[placed.last + 1].left : area_.box.right) - placed.chunk->box.left;
}

bool PlacedLines::HasRuleInside() const {
  // The last line is not asked, so a rule that closes the table doesn't count.
  for (int i = 0; i + 1 < Lines(); ++i)
    if (HasRuleBelow(i)) return true;
  return false;
}

}  // namespace host
