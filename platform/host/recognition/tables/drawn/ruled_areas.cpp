#include "platform/host/recognition/tables/drawn/ruled_areas.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "platform/host/recognition/tables/chunks/table_columns.h"
#include "platform/host/recognition/tables/drawn/cell_grounds.h"
#include "platform/host/recognition/tables/drawn/outer_rows.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// How far the ends of the rules of one table may differ, in points.
constexpr double kSameWidth = 4;
/// Text that goes on for more than this part of the width of the rules is a sentence, and stands in no column.
constexpr double kSentence = 0.8;
/// Rules that are no further apart than this have one line between them, in font sizes.
constexpr double kOneLine = 2.2;
constexpr int kLinesOfRowHead = 3;
constexpr double kTitle = 1.5;  // of the size of other lines

class RuledAreaFinder {
 public:
  RuledAreaFinder(std::vector<ChunkLine>* lines, const TableRules& rules, const LineRoom& room)
      : lines_(*lines), rules_(rules), room_(room) {}

  std::vector<TableArea> Find() {
    const std::vector<TableRule>& all = rules_.Horizontal();
    // The widest first: short rules stand under the headings of a table.
    std::vector<size_t> order(all.size());
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin(), order.end(), [&all](size_t a, size_t b) { return all[a].Length() > all[b].Length(); });
    // The edge of a filled box begins no table, for the grounds of program text are of one width, too. Only the grounds
    // of cells show joints. Where they do, edges without joints are those of whole rows.
    const auto isGround = [&all](size_t i) { return !all[i].isDrawn && all[i].joints.empty(); };
    std::vector<bool> isUsed(all.size());
    for (size_t i = 0; i < all.size(); ++i) isUsed[i] = IsBeyond(all[i]);
    for (size_t widest : order) {
      if (isUsed[widest] || isGround(widest)) continue;
      std::vector<const TableRule*> alike;
      for (size_t i = all.size(); i-- > 0;) {
        if (isUsed[i] || (isGround(i) && all[widest].isDrawn) ||
            std::abs(all[i].from - all[widest].from) > kSameWidth || std::abs(all[i].to - all[widest].to) > kSameWidth)
          continue;
        isUsed[i] = true;
        alike.push_back(&all[i]);
      }
      FindBetween(alike);
    }
    return std::move(areas_);
  }

 private:
  /// Whether the rule lies outside the room of the lines, and no upright rule joins it to that. A frame around the
  /// lines may hold other text, too.
  bool IsBeyond(const TableRule& rule) const {
    constexpr double kCorner = 3;
    const auto reachesIn = [&](const TableRule& side) {
      return std::min(std::abs(side.position - rule.from), std::abs(side.position - rule.to)) < kCorner &&
             side.from < room_.top && side.to > room_.bottom &&
             std::min(std::abs(side.from - rule.position), std::abs(side.to - rule.position)) < kCorner;
    };
    return (rule.position > room_.top || rule.position < room_.bottom) &&
           std::ranges::none_of(rules_.Vertical(), reachesIn);
  }

  /// Finds the chains of rules with rows between them, and takes what stands between the first and the last of each.
  /// The rules go downwards.
  void FindBetween(const std::vector<const TableRule*>& rules) {
    std::vector<const TableRule*> chain;
    const TableRule* tried = nullptr;  // the rule below a heading that stands alone in the table
    for (const TableRule* rule : rules) {
      if (!chain.empty() && IsDouble(*chain.back(), *rule)) {
        if (!tried) chain.push_back(rule);
        continue;
      }
      if (!chain.empty() && !tried &&
          (BeginsWithHead(*chain.back(), *rule) || (chain.size() > 2 && BeginsWithHeading(*chain.back(), *rule)))) {
        Take(chain);
        chain.clear();
      } else if (!chain.empty() && HasRows(chain, tried ? *tried : *chain.back(), *rule)) {
        if (tried) chain.push_back(tried);
        tried = nullptr;
      } else if (!tried && IsInTable(chain) && IsOneLine(*chain.back(), *rule)) {
        tried = rule;
        continue;
      } else {
        Take(chain);
        chain.clear();
        if (tried) chain.push_back(tried);
        if (tried && !HasRows({}, *tried, *rule)) chain.clear();
        tried = nullptr;
      }
      chain.push_back(rule);
    }
    Take(chain);
  }

  /// Whether the chain has come into a table: it has a row between its rules, or its only rule is drawn cell by cell or
  /// has a head above it.
  bool IsInTable(const std::vector<const TableRule*>& chain) const {
    return chain.size() > 1 || (chain.size() == 1 && (!chain.front()->joints.empty() || HasHeadAbove(*chain.front())));
  }

  /// Whether the text below the upper rule begins with the heading of another table. That is a bold line without a rule
  /// below it, where each row has one. Right below the head of a table such a line names rows.
  bool BeginsWithHeading(const TableRule& top, const TableRule& bottom) const {
    const auto next = std::find_if(FirstBelow(lines_, top.position), lines_.cend(), [&](const ChunkLine& line) {
      return !Between(line, top.from, top.to).chunks.empty();
    });
    if (next == lines_.end() || std::next(next) == lines_.end()) return false;
    const ChunkLine heading = Between(*next, top.from, top.to);
    const ChunkLine row = Between(*std::next(next), top.from, top.to);
    constexpr double kApart = 1.7;  // of the size, between the baselines
    return heading.chunks.size() == 1 && heading.chunks.front().isBold && row.baseline > bottom.position &&
           row.chunks.size() > 1 && std::ranges::none_of(row.chunks, &TextChunk::isBold) &&
           heading.baseline - row.baseline > kApart * row.size;
  }

  /// Whether a text stands alone between the rules, and below it the bold head of another table. The first line of a
  /// wrapped heading is as bold and close to the next one, and a heading over several columns begins behind the first.
  bool BeginsWithHead(const TableRule& top, const TableRule& bottom) const {
    constexpr double kWrapped = 1.5;  // of the size, between the baselines
    const ChunkLine* above = nullptr;
    for (auto line = FirstBelow(lines_, top.position); line != lines_.end() && line->baseline > bottom.position;
         ++line) {
      const std::vector<TextChunk> cells = Between(*line, top.from, top.to).chunks;
      if (cells.empty()) continue;
      if (cells.size() > 1)
        return above && std::ranges::all_of(cells, &TextChunk::isBold) &&
               (!above->chunks.front().isBold || above->baseline - line->baseline > kWrapped * line->size);
      if (cells.front().box.left > top.from + line->size) return false;
      above = &*line;
    }
    return false;
  }

  /// Whether the last line above the rule is a bold one that stands alone, closer to the text below it than to the last
  /// row. It names no row then, but what follows.
  bool EndsWithHeading(const TableArea& area, const TableRule& bottom) const {
    const ChunkLine& heading = area.lines.back();
    if (area.lines.size() < 2 || heading.chunks.size() > 1 || !heading.chunks.front().isBold) return false;
    const auto next = std::find_if(FirstBelow(lines_, bottom.position), lines_.cend(), [&](const ChunkLine& line) {
      return !Between(line, bottom.from, bottom.to).chunks.empty();
    });
    const double text = next == lines_.end() ? room_.bottom : next->baseline;
    return heading.baseline - text < std::prev(area.lines.end(), 2)->baseline - heading.baseline;
  }

  bool HasHeadAbove(const TableRule& rule) const {
    const auto below = FirstBelow(lines_, rule.position);
    if (below == lines_.begin()) return false;
    const ChunkLine& line = *std::prev(below);
    const ChunkLine head = Between(line, rule.from, rule.to);
    return head.chunks.size() > 1 && line.baseline - rule.position < kOneLine * line.size &&
           std::ranges::all_of(head.chunks, &TextChunk::isBold);
  }

  /// Returns the places where the pieces of two rules or more meet.
  static std::vector<double> CommonJoints(const std::vector<const TableRule*>& rules) {
    struct Joint {
      double place;
      const TableRule* rule;
    };
    std::vector<Joint> all;
    for (const TableRule* rule : rules)
      for (double joint : rule->joints) all.push_back({joint, rule});
    std::sort(all.begin(), all.end(), [](const Joint& a, const Joint& b) { return a.place < b.place; });
    constexpr double kSamePlace = 3;
    std::vector<double> common;
    for (size_t first = 0, end; first < all.size(); first = end) {
      bool isShared = false;
      for (end = first + 1; end < all.size() && all[end].place - all[first].place < kSamePlace; ++end)
        isShared |= all[end].rule != all[first].rule;
      if (isShared) common.push_back((all[first].place + all[end - 1].place) / 2);
    }
    return common;
  }

  /// Whether both texts, the first cells of a row, stand as those of the next row above or below the rules do.
  bool AreInColumns(const TextChunk& first, const TextChunk& second, const TableRule& top,
                    const TableRule& bottom) const {
    const auto isRow = [&top](const ChunkLine& line) { return Between(line, top.from, top.to).chunks.size() > 1; };
    const auto isAlike = [&](const ChunkLine& line) {
      constexpr float kFlush = 0.5;
      const ChunkLine row = Between(line, top.from, top.to);
      return AreAligned(row.chunks[0].box, first.box) && std::abs(row.chunks[1].box.left - second.box.left) < kFlush;
    };
    const auto above = std::find_if(std::reverse_iterator(FirstBelow(lines_, top.position)), lines_.crend(), isRow);
    const auto below = std::find_if(FirstBelow(lines_, bottom.position), lines_.cend(), isRow);
    return (above != lines_.crend() && isAlike(*above)) || (below != lines_.cend() && isAlike(*below));
  }

  /// Whether the line stands alone in the column of a cell right above or below it. The other cells of its row are
  /// empty, or hold pictures.
  bool IsCellAlone(size_t number, const TableRule& top) const {
    const ChunkLine part = Between(lines_[number], top.from, top.to);
    if (part.chunks.size() != 1) return false;
    const FloatRect& box = part.chunks.front().box;
    const auto isInLine = [&box](const TextChunk& cell) {
      return cell.box.right > box.left && cell.box.left < box.right;
    };
    const auto isRow = [&](auto next, auto end) {
      // Lines without text between the rules belong to other columns of the page.
      std::vector<TextChunk> cells;
      for (; next != end && cells.empty() && std::abs(next->baseline - part.baseline) < kOneLine * part.size; ++next)
        cells = Between(*next, top.from, top.to).chunks;
      return cells.size() > 1 && std::ranges::none_of(cells, &TextChunk::isProse) &&
             std::ranges::count_if(cells, isInLine) == 1 && AreAligned(std::ranges::find_if(cells, isInLine)->box, box);
    };
    const auto line = lines_.begin() + number;
    return isRow(std::reverse_iterator(line), lines_.rend()) || isRow(line + 1, lines_.end());
  }

  /// Whether the text between the rules stands in columns. Below rules that were drawn cell by cell, one that was not
  /// may be that of the page's foot. The text above it stands in their columns if it belongs to the table.
  bool HasRows(const std::vector<const TableRule*>& above, const TableRule& top, const TableRule& bottom) const {
    const std::vector<double> joints = CommonJoints({&top, &bottom});
    if (!joints.empty()) return HasCells(top, bottom, joints);
    const std::vector<double> columns = bottom.joints.empty() ? CommonJoints(above) : std::vector<double>();
    if (!columns.empty() && !HasCells(top, bottom, columns)) return false;
    int divided = 0;
    std::vector<double> alone;  // where lines without a gap begin
    double secondColumn = std::numeric_limits<double>::max();
    double title = 0;  // the size of the largest line that stands alone
    double smallest = 1e9;
    for (auto line = FirstBelow(lines_, top.position); line != lines_.end() && line->baseline > bottom.position;
         ++line) {
      ChunkLine part = Between(*line, top.from, top.to);
      part.SetByChunks();
      if (part.chunks.size() == 1 && !part.chunks.front().IsNumber()) title = std::max(title, part.size);
      if (!part.chunks.empty()) smallest = std::min(smallest, part.size);
      const bool isRow = part.chunks.size() > 1 && AreInColumns(part.chunks[0], part.chunks[1], top, bottom);
      // Words as of a typewriter are cells only if they stand beside other text.
      const bool isCode =
          !isRow && std::ranges::all_of(part.chunks, &TextChunk::isFixed) && !IsCellAlone(line - lines_.begin(), top);
      double sentence = 0;  // the width of text that goes on without a gap between columns
      for (size_t i = 0; i < part.chunks.size(); ++i) {
        const TextChunk& chunk = part.chunks[i];
        if (chunk.isProse && (isCode || !chunk.isFixed)) return false;
        const bool isInColumn = isRow && i == 1;
        const bool goesOn =
            i > 0 && !isInColumn && !chunk.isParted && HasJustifiedBlank(part.chunks[i - 1], chunk, line->size);
        sentence = chunk.Width() + (goesOn ? sentence : 0);
        if (sentence > kSentence * top.Length() && !isInColumn) return false;
      }
      if (part.chunks.size() > 1) ++divided;
      if (part.chunks.size() == 1) alone.push_back(part.chunks[0].box.left);
      if (isRow) secondColumn = std::min<double>(secondColumn, part.chunks[1].box.left);
    }
    // The title of a page or of a part of it stands in no row.
    if (title >= kTitle * smallest || divided == 0) return false;
    // A name may stand beside the middle of many lines.
    const auto isInFirst = [&](double left) { return left < secondColumn - 1; };
    return kLinesOfRowHead * divided >= std::ssize(alone) || std::ranges::none_of(alone, isInFirst);
  }

  /// Whether the text between the rules keeps to the columns, and fills more than one of them. Frames around other text
  /// have joints, too: lines that begin further in may stand behind one by chance.
  bool HasCells(const TableRule& top, const TableRule& bottom, const std::vector<double>& edges) const {
    constexpr int kSpanning = 2;  // headings for each row
    std::vector<bool> hasText(edges.size() + 1);
    double crossing = 0;
    double inside = 0;
    int rows = 0;
    int across = 0;
    for (auto line = FirstBelow(lines_, top.position); line != lines_.end() && line->baseline > bottom.position;
         ++line) {
      const std::vector<TextChunk> chunks = Between(*line, top.from, top.to).chunks;
      std::vector<size_t> columns;
      for (const TextChunk& chunk : chunks) {
        if (KeepsToColumn(chunk, edges)) columns.push_back(FirstColumn(chunk, edges));
        (KeepsToColumn(chunk, edges) ? inside : crossing) += chunk.Width();
      }
      for (const size_t column : columns) hasText[column] = true;
      const bool isRow = !columns.empty() && columns.front() != columns.back();
      rows += isRow;
      across += !isRow && columns.size() < chunks.size();
    }
    return std::ranges::count(hasText, true) > 1 && inside > crossing && across <= kSpanning * std::max(1, rows);
  }

  static bool IsDouble(const TableRule& top, const TableRule& bottom) {
    constexpr double kSmallestLine = 5;
    return top.position - bottom.position < kSmallestLine;
  }

  bool IsOneLine(const TableRule& top, const TableRule& bottom) const {
    const auto line = FirstBelow(lines_, top.position);
    if (line == lines_.end() || line->baseline < bottom.position) return false;
    if (top.position - bottom.position < kOneLine * line->size) return true;
    // Cells may have wide margins, but their text stands in the middle, and no heading so close to what is above it.
    constexpr double kOffCentre = 0.5;
    constexpr double kHighest = 4;
    const bool isLast = std::next(line) == lines_.end() || std::next(line)->baseline < bottom.position;
    return isLast && top.position - bottom.position < kHighest * line->size &&
           std::abs(top.position - line->top - (line->bottom - bottom.position)) < kOffCentre * line->size;
  }

  /// Whether boxes stand side by side between the rules, each with lines of its own, such as the title of a form beside
  /// its number. In a table most lines of a column have one beside them in the next column.
  bool AreBoxesBeside(const std::vector<ChunkLine>& lines, const TableRule& top, const TableRule& bottom) const {
    return std::ranges::any_of(rules_.Vertical(), [&](const TableRule& side) {
      if (side.from > bottom.position + kHair || side.to < top.position - kHair) return false;
      const auto isBefore = [&side](const TextChunk& chunk) { return chunk.box.right < side.position; };
      std::ptrdiff_t before = 0;
      std::ptrdiff_t behind = 0;
      std::ptrdiff_t both = 0;
      for (const ChunkLine& line : lines) {
        const bool begins = isBefore(line.chunks.front());
        const bool ends = !isBefore(line.chunks.back());
        before += begins;
        behind += ends;
        both += begins && ends;
      }
      return before > 0 && behind > 0 && 2 * both <= std::min(before, behind);
    });
  }

  /// Whether each rule has a heading alone right above it, and below it a text, perhaps behind its date. Such rules
  /// underline the names of sections, as in a curriculum vitae, and part no rows.
  bool UnderlineHeadings(const std::vector<const TableRule*>& rules) const {
    constexpr size_t kNameAndText = 2;
    return std::ranges::all_of(rules, [&](const TableRule* rule) {
      const auto below = FirstBelow(lines_, rule->position);
      if (below == lines_.end()) return false;
      const ChunkLine row = Between(*below, rule->from, rule->to);
      if (row.chunks.size() > kNameAndText) return false;
      // The first rule may be where these lines begin. Its heading is not among them then.
      if (below == lines_.begin()) return room_.top - rule->position < below->size;
      const ChunkLine heading = Between(*std::prev(below), rule->from, rule->to);
      return heading.chunks.size() == 1 && heading.baseline - rule->position < heading.size &&
             std::ranges::any_of(row.chunks, [&heading](const TextChunk& chunk) {
               return heading.chunks.front().heard.Heads(chunk.heard);
             });
    });
  }

  /// Whether a rule as long as the other one stands right above the line.
  bool HasRuleAbove(const ChunkLine& line, const TableRule& other) const {
    return std::ranges::any_of(rules_.Horizontal(), [&](const TableRule& rule) {
      return rule.position > line.baseline && rule.position < line.baseline + kOneLine * line.size &&
             std::abs(rule.from - other.from) < kSameWidth && std::abs(rule.to - other.to) < kSameWidth;
    });
  }

  /// Makes an area of what stands between the first and the last of the rules.
  void Take(const std::vector<const TableRule*>& rules) {
    if (rules.size() < 2 || UnderlineHeadings(rules)) return;
    const TableRule& top = *rules.front();
    const TableRule& bottom = *rules.back();
    if (!top.isDrawn && !bottom.isDrawn &&
        GoesOnBeside(lines_, {float(top.from), float(bottom.position), float(top.to), float(top.position)}))
      return;
    TableArea area;
    area.isRuled = true;
    std::vector<ChunkLine> parts;
    for (auto line = FirstBelow(lines_, top.position); line != lines_.end() && line->baseline >= bottom.position;
         ++line)
      if (ChunkLine part = Between(*line, top.from, top.to); !part.chunks.empty()) parts.push_back(std::move(part));
    if (AreBoxesBeside(parts, top, bottom)) return;
    area.edges = CommonJoints(rules);
    for (ChunkLine& part : parts) area.AddBelow(Joined(std::move(part), area.edges));
    const auto countRows = [&area] {
      return std::ranges::count_if(area.lines, [](const ChunkLine& line) { return line.chunks.size() > 1; });
    };
    // A table has two rows at least. Between rules that are drawn cell by cell, one is enough if a head stands above
    // it. A text with such a rule above it, too, is no head, but another row like this.
    const auto rowsBetween = countRows();
    if (rowsBetween < (area.edges.empty() || !top.isDrawn ? 2 : 1)) return;
    const double above = AddHead(lines_, rules_, top, &area);
    if (countRows() < 2 || (rowsBetween == 1 && HasRuleAbove(area.lines.front(), top))) return;
    const double below = EndsWithHeading(area, bottom) ? area.lines.back().top
                         : bottom.isDrawn              ? AddLastRow(lines_, rules, &area)
                                                       : AddRowsBelow(lines_, rules, &area);
    std::vector<ChunkLine> rows;
    for (ChunkLine& line : lines_) {
      if (line.baseline >= above || line.baseline <= below) continue;
      if (ChunkLine part = Between(line, top.from, top.to); !part.chunks.empty()) rows.push_back(std::move(part));
      std::erase_if(line.chunks, [&](const TextChunk& c) { return c.box.right >= top.from && c.box.left <= top.to; });
    }
    if (!area.edges.empty()) area.edges = WithWhiteEdges(rows, area.edges);
    area.lines.clear();
    for (ChunkLine& row : rows) area.AddBelow(Joined(std::move(row), area.edges));
    std::erase_if(lines_, [](const ChunkLine& line) { return line.chunks.empty(); });
    areas_.push_back(std::move(area));
  }

  std::vector<ChunkLine>& lines_;
  const TableRules& rules_;
  const LineRoom room_;
  std::vector<TableArea> areas_;
};

}  // namespace

std::vector<TableArea> TakeRuledAreas(std::vector<ChunkLine>* lines, const TableRules& rules, const LineRoom& room) {
  return RuledAreaFinder(lines, rules, room).Find();
}

}  // namespace host
