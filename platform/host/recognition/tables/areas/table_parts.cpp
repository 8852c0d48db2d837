#include "platform/host/recognition/tables/areas/table_parts.h"

#include <algorithm>
#include <optional>

#include "platform/host/recognition/tables/rows/head_lines.h"

namespace host {

namespace {

/// How much better the columns of two tables must be filled than those of one. It is counted in places without text.
constexpr int kOneMore = 4;

/// Makes an area of the lines, without what stands alone above the first row.
TableArea AreaOf(std::vector<ChunkLine>::const_iterator begin, std::vector<ChunkLine>::const_iterator end) {
  TableArea area;
  for (auto line = std::find_if(begin, end, [](const ChunkLine& row) { return row.chunks.size() > 1; }); line != end;
       ++line)
    area.AddBelow(*line);
  return area;
}

/// Returns the least distance of two lines with a blank one between them. Returns nothing when there is no such
/// distance, or when rows are as far apart, too.
std::optional<double> BlankIn(const std::vector<ChunkLine>& lines) {
  constexpr double kBlank = 1.4;
  constexpr int kMostBlanks = 3;
  std::vector<double> distances;
  for (size_t i = 1; i < lines.size(); ++i) distances.push_back(lines[i - 1].baseline - lines[i].baseline);
  std::ranges::sort(distances);
  const double blank = kBlank * distances[distances.size() / 2];
  const auto blanks = distances.end() - std::ranges::lower_bound(distances, blank);
  return blanks > 0 && blanks <= kMostBlanks ? std::optional(blank) : std::nullopt;
}

}  // namespace

std::vector<std::vector<ChunkLine>> PartAtBlankLine(const std::vector<ChunkLine>& lines, const TableArea& area,
                                                    const TableRules& rules) {
  constexpr size_t kFewestAbove = 2;
  constexpr size_t kFewestBelow = 3;
  const std::vector<ChunkLine>& own = area.lines;
  if (own.size() < kFewestAbove + kFewestBelow || !area.edges.empty()) return {};
  const std::optional<double> blank = BlankIn(own);
  if (!blank) return {};
  // Whether a rule between the lines leaves out the names of the rows, as one below the heading of a group does. The
  // white around it begins no table.
  const auto hasGroupRule = [&](size_t line) {
    return std::ranges::any_of(rules.Horizontal(), [&](const TableRule& rule) {
      return rule.position < own[line - 1].baseline && rule.position > own[line].baseline &&
             rule.from > area.box.left + own[line].size && rule.from < area.box.right;
    });
  };
  int least = PlacedLines(area, rules).Disorder() - kOneMore;
  size_t best = 0;
  for (size_t i = kFewestAbove; i + kFewestBelow <= own.size(); ++i) {
    if (own[i - 1].baseline - own[i].baseline < *blank || hasGroupRule(i)) continue;
    const TableArea above = AreaOf(own.begin(), own.begin() + i);
    const TableArea below = AreaOf(own.begin() + i, own.end());
    if (above.lines.size() < kFewestAbove || below.lines.size() < kFewestBelow) continue;
    const PlacedLines first(above, rules);
    const PlacedLines second(below, rules);
    if (first.Chunks().empty() || second.Chunks().empty() || HeadLines(second) == 0) continue;
    const int disorder = first.Disorder() + second.Disorder();
    if (disorder >= least) continue;
    least = disorder;
    best = i;
  }
  if (best == 0) return {};
  const auto place = FirstBelow(lines, own[best].baseline);
  return {{lines.begin(), place}, {place, lines.end()}};
}

}  // namespace host
