#include "platform/host/recognition/tables/spreadsheets/printed_grid.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/spreadsheets/spreadsheet_tables.h"

namespace host {

namespace {

constexpr double kNearlyAll = 0.8;

/// Whether nearly all rules run from one side of the net to the other.
bool IsPlainGrid(const RuleNet& net) {
  const auto countWhole = [](const std::vector<TableRule>& rules, double length) {
    return std::ranges::count_if(
        rules, [length](const TableRule& rule) { return rule.isDrawn && rule.Length() > kNearlyAll * length; });
  };
  return countWhole(net.horizontal, net.box.right - net.box.left) +
             countWhole(net.vertical, net.box.top - net.box.bottom) >
         kNearlyAll * (net.horizontal.size() + net.vertical.size());
}

/// Takes out the lines that stand outside of the grid, unless they are rows right above it. Returns false when there
/// are more of them than running titles.
bool KeepInside(const FloatRect& grid, std::vector<ChunkLine>* lines) {
  constexpr double kNextRow = 2;  // of the size
  constexpr int kMostOutside = 2;
  double top = grid.top;
  for (auto line = lines->rbegin(); line != lines->rend(); ++line)
    if (line->baseline > top && line->baseline < top + kNextRow * line->size) top = line->baseline;
  int outside = 0;
  std::erase_if(*lines, [&](const ChunkLine& line) {
    const bool isOutside = line.baseline < grid.bottom || line.baseline > top;
    outside += isOutside && line.chunks.size() > 1;
    return isOutside;
  });
  return outside <= kMostOutside;
}

/// Whether the rule below the line is shorter than the net, so that its row reaches further down beside it. The line
/// heads several columns of a ruled table then.
bool HeadsColumns(const std::vector<RuleNet>& nets, const ChunkLine& line) {
  return std::ranges::any_of(nets, [&line](const RuleNet& net) {
    const auto above = std::ranges::partition_point(
        net.horizontal, [&line](const TableRule& rule) { return rule.position < line.baseline; });
    return above != net.horizontal.begin() && above != net.horizontal.end() &&
           std::prev(above)->Length() < kNearlyAll * (net.box.right - net.box.left);
  });
}

/// Returns the edges between the columns that hold text.
std::vector<double> EdgesOf(const std::vector<RuleNet>& nets, const std::vector<ChunkLine>& lines) {
  std::vector<double> edges;
  for (const RuleNet& net : nets)
    for (const TableRule& rule : net.vertical) edges.push_back(rule.position);
  std::ranges::sort(edges);
  std::vector<double> used;
  for (size_t i = 1; i < edges.size(); ++i) {
    const auto isInside = [&](const TextChunk& chunk) {
      return chunk.box.left > edges[i - 1] && chunk.box.right < edges[i];
    };
    if (std::ranges::any_of(lines, [&](const ChunkLine& line) { return std::ranges::any_of(line.chunks, isInside); }))
      used.push_back(edges[i - 1]);
  }
  if (!used.empty()) used.erase(used.begin());
  return used;
}

}  // namespace

std::vector<TableArea> FindTablesInPrintedGrid(const PagePieces& page, const TableRules& rules,
                                               const std::vector<int>& texts) {
  const std::vector<RuleNet> nets = rules.Nets();
  if (nets.empty() || !std::ranges::all_of(nets, IsPlainGrid)) return {};
  FloatRect grid;
  for (const RuleNet& net : nets) grid = Union(grid, net.box);
  const ChunkReader reader(page, rules);
  std::vector<ChunkLine> lines = reader.PartedLines(texts);
  if (!KeepInside(grid, &lines)) return {};
  for (ChunkLine& line : lines) reader.ReadWords(&line);
  std::vector<TableArea> areas = FindSpreadsheetTables(page, rules, lines, EdgesOf(nets, lines));
  std::erase_if(lines, [&areas](const ChunkLine& line) {
    return std::ranges::any_of(areas, [&line](const TableArea& area) {
      return line.baseline < area.box.top && line.baseline > area.box.bottom;
    });
  });
  // The lines that are left must be titles and notes.
  const auto isRow = [&nets](const ChunkLine& line) {
    return line.chunks.size() > 1 || line.chunks.front().IsNumber() || HeadsColumns(nets, line);
  };
  const auto isInside = [&grid](const ChunkLine& line) { return line.baseline < grid.top; };
  const bool areTables = std::ranges::none_of(lines, isInside) && areas.size() == nets.size();
  if (std::ranges::any_of(lines, isRow) || areTables) return {};
  return areas;
}

}  // namespace host
