#include "platform/host/recognition/tables/drawn/outer_rows.h"

#include <algorithm>

#include "platform/host/recognition/tables/areas/aligned_lines.h"
#include "platform/host/recognition/tables/areas/prose.h"
#include "platform/host/recognition/tables/chunks/white_strips.h"
#include "platform/host/recognition/tables/drawn/grid_rows.h"
#include "platform/host/recognition/tables/rows/head_groups.h"
#include "platform/host/recognition/tables/rows/head_lines.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

// How far apart the baselines of lines outside the rules may be, in font sizes.
constexpr double kNextOuterLine = 1.35;
constexpr double kNextLineOfHeading = 1.7;
constexpr double kNextOuterRow = 2.5;
constexpr double kFarthestOuterHead = 3;
/// How far an outer row may stand from the next one, measured in the widest distance between the other rows.
constexpr double kWidestOuterPitch = 1.2;

double PitchOf(const TableArea& area) {
  double pitch = 0;
  for (size_t i = 1; i < area.lines.size(); ++i)
    pitch = std::max(pitch, area.lines[i - 1].baseline - area.lines[i].baseline);
  return pitch;
}

bool IsBold(const ChunkLine& line) { return std::ranges::all_of(line.chunks, &TextChunk::isBold); }

/// Whether the heading has a rule below it that ends where its columns do, and begins behind the names of the rows.
/// These names may have no heading of their own.
bool IsOverRule(const TableRules& rules, const ChunkLine& heading, const ChunkLine& next, const TableArea& area) {
  const FloatRect& box = heading.chunks.front().box;
  const FloatRect& below = next.chunks.front().box;
  return std::any_of(rules.Horizontal().begin(), rules.Horizontal().end(), [&](const TableRule& rule) {
    return rule.position < heading.baseline && rule.position > next.baseline && rule.from < box.left + kHair &&
           rule.to > box.right - kHair && rule.Length() > box.right - box.left + 2 * next.size &&
           rule.from > area.box.left + next.size && (rule.from > below.right || rule.from < below.left);
  });
}

/// Whether all columns have a heading. Where there are more than two, one may lack it, as the names of the rows often
/// do.
bool AreHeaded(const std::vector<bool>& columns) {
  return std::count(columns.begin(), columns.end(), false) <= (columns.size() > 2 ? 1 : 0);
}

/// Whether the area has two columns, with a plain value behind the bold name of the second row. The first row is no
/// head then, even if its value is bold because it matters most.
bool BeginsWithBoldNames(const TableArea& area) {
  const std::vector<TextChunk>& next = area.lines[1].chunks;
  return area.lines.front().chunks.size() == 2 && next.size() == 2 && next.front().isBold && !next.back().isBold;
}

/// Whether the first row says what stands below it, in a look of its own. The colour of a link is no such look.
bool HasHead(const TableArea& area, const TableRules& rules) {
  if (area.lines.size() < 2 || area.lines.front().chunks.size() < 2) return false;
  const PlacedLines lines(area, rules);
  if (lines.Chunks().empty()) return false;
  const ChunkLine& first = area.lines.front();
  const double contrast = ContrastBetween(lines, first.bottom, first.top);
  return contrast >= 0 &&
         (contrast > 0 || (IsBold(first) && !BeginsWithBoldNames(area)) || lines.GroundOf(0) != lines.GroundOf(1)) &&
         HasOwnLook(lines, first.bottom, first.top);
}

/// Whether the line above the rule is the last item above the sums: it ends in an amount, and begins in front of the
/// rule. Years don't count as amounts, for they head columns, too.
bool IsItemAboveSums(const ChunkLine& line, const TableRule& rule) {
  const TextChunk last = Between(line, rule.from, rule.to).chunks.back();
  return last.wording.isAmount && !last.wording.hasYear && line.chunks.front().box.right < rule.from;
}

/// Returns the lines above the rule that head the columns between the edges of the area, from below. Returns none when
/// they leave some columns without a heading.
std::vector<ChunkLine> HeadOverCells(const std::vector<ChunkLine>& lines, const TableRules& rules, const TableRule& top,
                                     const TableArea& area) {
  const std::vector<double>& edges = area.edges;
  if (edges.empty()) return {};
  const double pitch = PitchOf(area);
  std::vector<ChunkLine> head;
  std::vector<bool> isHeaded(edges.size() + 1);
  bool hasHead = HasHead(area, rules);  // names and values may stand above it
  for (auto line = FirstBelow(lines, top.position); line != lines.begin();) {
    ChunkLine part = Between(*--line, top.from, top.to);
    if (part.chunks.empty()) continue;
    if (line->isForm || line->IsHead() || IsItemAboveSums(*line, top)) break;
    const bool isBold = IsBold(part);
    part = Joined(std::move(part), edges);
    const double distance = part.baseline - (head.empty() ? top.position : head.back().baseline);
    const bool isAlone = part.chunks.size() == 1;
    // The large heading of the table stands further away than its size tells.
    const double size = head.empty() ? part.size : std::min(part.size, head.back().size);
    // Browsers leave more white between the lines of a heading than there is below some titles, which stand over the
    // first one.
    const bool isHeading =
        !head.empty() && FirstColumn(part.chunks.front(), edges) > 0 && BeginsHeadings(part, head.back());
    const double nextLine = isHeading ? kNextLineOfHeading : kNextOuterLine;
    if (distance > (isAlone ? nextLine * size : std::max(kNextOuterRow * part.size, kWidestOuterPitch * pitch))) break;
    const bool isInside =
        std::ranges::all_of(part.chunks, [&](const TextChunk& chunk) { return KeepsToColumn(chunk, edges); });
    // Above a whole head, another line over several columns is the title, or text.
    const bool isFull = AreHeaded(isHeaded);
    if (!isInside && (head.empty() || ((isAlone || isFull) && !IsOverRule(rules, part, head.back(), area)))) break;
    if (isFull && isInside && distance > nextLine * part.size) break;
    if (HasProse(part) || (hasHead && isInside && !isBold)) break;
    for (const TextChunk& chunk : part.chunks)
      std::fill(isHeaded.begin() + FirstColumn(chunk, edges), isHeaded.begin() + LastColumn(chunk, edges) + 1, true);
    hasHead |= isBold && AreHeaded(isHeaded);
    head.push_back(std::move(part));
  }
  if (!AreHeaded(isHeaded)) head.clear();
  return head;
}

/// Whether the line has a heading right above each column of the next one, except for the names in front.
bool HeadsValues(const ChunkLine& line, const ChunkLine& next) {
  return line.chunks.size() > 1 && line.chunks.size() + 1 == next.chunks.size() &&
         std::equal(line.chunks.begin(), line.chunks.end(), next.chunks.begin() + 1,
                    [](const TextChunk& head, const TextChunk& cell) { return AreAligned(head.box, cell.box); });
}

/// Whether the line has a text for each column of the other one. One column may lack it if there are more than two
/// texts.
bool FillsColumns(const ChunkLine& line, const ChunkLine& other) {
  const size_t count = line.chunks.size();
  const bool isRow = count > 2 ? count + 1 >= other.chunks.size()
                               : count > 1 && std::ranges::equal(line.chunks, other.chunks, AreAligned, &TextChunk::box,
                                                                 &TextChunk::box);
  return isRow && WhiteStrips(line).With(other).Count() >= other.chunks.size();
}

/// Whether the line has a heading for each column of the next one. Two bold ones need not stand right above the cells.
bool HeadsColumns(const ChunkLine& line, const ChunkLine& next) {
  return FillsColumns(line, next) || (line.chunks.size() == 2 && next.chunks.size() == 2 && IsBold(line) &&
                                      !IsBold(next) && WhiteStrips(line).With(next).Count() >= 2);
}

/// Returns the first line of the area with several cells. Lines above it may name some rows.
const ChunkLine& FirstRowOf(const TableArea& area) {
  const auto row = std::ranges::find_if(area.lines, [](const ChunkLine& line) { return line.chunks.size() > 1; });
  return row == area.lines.end() ? area.lines.front() : *row;
}

/// Returns the last line of the area with several cells. It may be followed by other lines of a long cell.
const ChunkLine& LastRowOf(const TableArea& area) {
  const auto row = std::find_if(area.lines.rbegin(), area.lines.rend(),
                                [](const ChunkLine& line) { return line.chunks.size() > 1; });
  return row == area.lines.rend() ? area.lines.back() : *row;
}

/// Whether the line has a name, and a number below those of rows with as many cells or more.
bool IsSum(const ChunkLine& line, const TableArea& area) {
  const TextChunk& sum = line.chunks.back();
  return line.chunks.size() > 1 && sum.IsNumber() && std::ranges::any_of(area.lines, [&](const ChunkLine& row) {
           const TextChunk& number = row.chunks.back();
           return row.chunks.size() >= line.chunks.size() && number.IsNumber() && AreAligned(number.box, sum.box);
         });
}

/// Whether the line names a group of rows, as others in the table do.
bool NamesGroup(const ChunkLine& line, const TableArea& area) {
  const auto isName = [](const ChunkLine& other) { return other.chunks.size() == 1 && IsBold(other); };
  return isName(line) && std::ranges::any_of(area.lines, isName);
}

/// Returns the distance from the rule to the first line below it.
double HeadroomOf(const std::vector<ChunkLine>& lines, const TableRule& rule) {
  for (auto line = FirstBelow(lines, rule.position); line != lines.end(); ++line)
    if (!Between(*line, rule.from, rule.to).chunks.empty()) return rule.position - line->baseline;
  return 0;
}

/// Whether the line goes on with a cell of the line above, which had no room for it.
bool GoesOnInCell(const ChunkLine& above, const ChunkLine& line, const TableRule& table, const TableArea& area) {
  const TextChunk& rest = line.chunks.front();
  if (above.baseline - line.baseline > kNextOuterLine * line.size) return false;
  const size_t column = FirstColumn(rest, area.edges);
  const double end = column < area.edges.size() ? area.edges[column] : table.to;
  return std::ranges::any_of(above.chunks, [&](const TextChunk& cell) {
    return FirstColumn(cell, area.edges) == column && AreAligned(cell.box, rest.box) &&
           IsWrapped(cell, rest, end - cell.box.left, line.size);
  });
}

/// Whether upright rules beside the line end above the table. They belong to another table then, which ends there. The
/// grounds of every other row end there, too, but they are no rules.
bool StandsInOtherTable(const ChunkLine& line, const TableRules& rules, const TableRule& top) {
  constexpr double kTouch = 3;
  return std::ranges::any_of(rules.Vertical(), [&](const TableRule& rule) {
    return rule.isDrawn && rule.position > top.from - kTouch && rule.position < top.to + kTouch &&
           rule.to > line.baseline && rule.from < line.baseline && rule.from > top.position + kTouch;
  });
}

}  // namespace

std::vector<double> EdgesOf(const FoundTable& table) {
  std::vector<double> edges(table.columns - 1, table.box.right);
  for (const FoundCell& cell : table.cells)
    if (cell.column > 0) edges[cell.column - 1] = std::min<double>(edges[cell.column - 1], cell.box.left);
  return edges;
}

double AddHead(const std::vector<ChunkLine>& lines, const TableRules& rules, const TableRule& top, TableArea* area) {
  double begin = top.position;
  for (ChunkLine& line : HeadOverCells(lines, rules, top, *area)) {
    begin = line.top;
    area->AddAbove(std::move(line));
  }
  std::vector<ChunkLine> wrapped;  // lines of one cell, which belong to what stands above them
  for (auto line = FirstBelow(lines, begin); line != lines.begin();) {
    ChunkLine part = Between(*--line, top.from, top.to);
    if (part.chunks.empty()) continue;
    if ((area->HasGroupedHead() && !line->IsHead()) || line->isForm || IsItemAboveSums(*line, top)) break;
    const bool isBold = IsBold(part);
    part = Joined(std::move(part), area->edges);
    const ChunkLine& next = area->lines.front();
    const double distance = part.baseline - (wrapped.empty() ? next : wrapped.back()).baseline;
    const double farthest = wrapped.empty()                     ? kFarthestOuterHead
                            : NamesGroup(wrapped.back(), *area) ? kNextOuterRow
                                                                : kNextOuterLine;
    if (!line->IsHead() && (distance > farthest * next.size || HasProse(part) ||
                            GoesOnInText(lines, line - lines.begin()) || StandsInOtherTable(part, rules, top)))
      break;
    const ChunkLine& row = FirstRowOf(*area);
    const bool isHead = (HeadsColumns(part, row) || HeadsValues(part, row)) && (isBold || !HasHead(*area, rules));
    const bool isFirstRow = line != lines.begin() && std::prev(line)->IsHead();
    if (!line->IsHead() && !isFirstRow && !isHead && !IsOverRule(rules, part, next, *area) &&
        !HeadsGroups(part, next)) {
      if (part.chunks.size() > 1) break;
      wrapped.push_back(std::move(part));
      continue;
    }
    begin = part.top;
    for (ChunkLine& one : wrapped) area->AddAbove(std::move(one));
    wrapped.clear();
    area->AddAbove(std::move(part));
  }
  return begin;
}

double AddRowsBelow(const std::vector<ChunkLine>& lines, const std::vector<const TableRule*>& rules, TableArea* area) {
  const TableRule& bottom = *rules.back();
  double end = bottom.position;
  if (area->edges.empty()) return end;
  double pitch = PitchOf(*area);
  double last = area->lines.back().baseline;
  // The lines of wrapped heads are closer to each other than the rows.
  const double headroom = HeadroomOf(lines, bottom);
  if (headroom < HeadroomOf(lines, *rules.front()) + kHair) pitch = std::max(pitch, last - end + headroom);
  std::vector<ChunkLine> rows;  // a row of one cell counts when others follow
  for (auto line = FirstBelow(lines, bottom.position); line != lines.end(); ++line) {
    ChunkLine part = Joined(Between(*line, bottom.from, bottom.to), area->edges);
    if (part.chunks.empty()) continue;
    if (last - part.baseline > kWidestOuterPitch * pitch) break;
    last = part.baseline;
    rows.push_back(std::move(part));
    if (rows.back().chunks.size() < 2) continue;
    end = rows.back().bottom;
    for (ChunkLine& row : rows) area->AddBelow(std::move(row));
    rows.clear();
  }
  for (ChunkLine& line : rows) {
    if (!GoesOnInCell(area->lines.back(), line, bottom, *area)) break;
    end = line.bottom;
    area->AddBelow(std::move(line));
  }
  return end;
}

double AddLastRow(const std::vector<ChunkLine>& lines, const std::vector<const TableRule*>& rules, TableArea* area) {
  const TableRule& bottom = *rules.back();
  const double headroom = HeadroomOf(lines, bottom);
  const bool isNext = std::any_of(rules.begin(), rules.end() - 1,
                                  [&](const TableRule* rule) { return headroom < HeadroomOf(lines, *rule) + kHair; });
  double end = bottom.position;
  const double pitch = kWidestOuterPitch * PitchOf(*area);
  bool hasSum = false;
  for (auto line = FirstBelow(lines, bottom.position); line != lines.end(); ++line) {
    ChunkLine part = Joined(Between(*line, bottom.from, bottom.to), area->edges);
    if (part.chunks.empty()) continue;
    part.SetByChunks();
    const ChunkLine& last = area->lines.back();
    const double distance = last.baseline - part.baseline;
    const bool isFirst = end == bottom.position;
    const bool isRow = isNext && distance <= pitch && FillsColumns(part, LastRowOf(*area));
    const bool isSum =
        (isFirst || hasSum) && distance <= std::max(pitch, kNextOuterRow * part.size) && IsSum(part, *area);
    // A line may go on with the row above it, but one that stands close below a sum is text.
    const bool goesOn = !isFirst && !hasSum && distance <= kNextOuterLine * part.size;
    const TextChunk& first = part.chunks.front();
    const bool isText = first.isProse && !first.isFixed && first.box.left < FirstRowOf(*area).chunks.front().box.right;
    if (isText || (!isRow && !isSum && !goesOn)) break;
    hasSum |= isSum && !isRow;
    end = part.bottom;
    area->AddBelow(std::move(part));
  }
  return end;
}

void AddHeadOfGrid(const TableRules& rules, std::vector<ChunkLine>* lines, FoundTable* table) {
  if (table->columns < 2 || table->cells.front().isHeader) return;
  TableArea area;
  area.edges = EdgesOf(*table);
  TableRule top;
  top.position = table->box.top;
  top.from = table->box.left;
  top.to = table->box.right;
  const std::vector<ChunkLine> head = HeadOverCells(*lines, rules, top, area);
  const auto hasNumber = [](const ChunkLine& line) { return std::ranges::any_of(line.chunks, &TextChunk::IsNumber); };
  if (head.empty() || std::ranges::any_of(head, hasNumber)) return;

  std::vector<double> edges = {top.from};
  edges.insert(edges.end(), area.edges.begin(), area.edges.end());
  edges.push_back(top.to);
  const FloatRect box = {table->box.left, table->box.top, table->box.right, static_cast<float>(head.back().top)};
  std::vector<FoundCell> cells = CellsBetween(edges, box, head);
  if (cells.empty()) return;
  for (FoundCell& cell : cells) cell.isHeader = true;
  for (ChunkLine& line : *lines)
    if (line.baseline > top.position && line.baseline <= head.back().baseline)
      std::erase_if(line.chunks, [&](const TextChunk& c) { return c.box.right >= top.from && c.box.left <= top.to; });
  std::erase_if(*lines, [](const ChunkLine& line) { return line.chunks.empty(); });
  for (FoundCell& cell : table->cells) ++cell.row;
  table->cells.insert(table->cells.begin(), cells.begin(), cells.end());
  ++table->rows;
  table->box.top = box.top;
}

}  // namespace host
