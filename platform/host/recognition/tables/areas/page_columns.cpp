#include "platform/host/recognition/tables/areas/page_columns.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/host/recognition/tables/areas/prose.h"

namespace host {

namespace {

/// How exactly the lines of a column begin, and justified ones end, in points.
constexpr double kFlushLines = 1.5;
/// The least number of full lines that make a column.
constexpr size_t kFewestLines = 4;

/// Whether the chunk goes on from the line above, with more words than a cell of a table without rules has.
bool IsRunningText(const TextChunk& chunk) {
  constexpr int kFewestLetters = 24;
  return chunk.startsSmall && !chunk.isFixed && chunk.letters >= kFewestLetters;
}

struct Column {
  double left;
  double right;
};

bool AreAsWide(const Column& a, const Column& b) {
  constexpr double kAsWide = 0.15;  // of the width
  const double width = b.right - b.left;
  return std::abs(a.right - a.left - width) < kAsWide * width;
}

/// Returns the places where many of the chunks begin, and how far most of these reach, from left to right.
template <typename Test>
std::vector<Column> FlushColumns(const std::vector<ChunkLine>& lines, const Test& counts) {
  std::multimap<double, double> ends;  // by where the chunks begin
  for (const ChunkLine& line : lines)
    for (const TextChunk& chunk : line.chunks)
      if (counts(chunk)) ends.emplace(chunk.box.left, chunk.box.right);
  std::vector<Column> columns;
  for (auto line = ends.begin(); line != ends.end();) {
    const double left = line->first;
    std::vector<double> rights;
    for (; line != ends.end() && line->first < left + kFlushLines; ++line) rights.push_back(line->second);
    if (rights.size() < kFewestLines) continue;
    std::ranges::sort(rights);
    // The end is one that two thirds of the lines keep to, for some run across the page.
    columns.push_back({left, rights[rights.size() * 2 / 3]});
  }
  return columns;
}

/// Whether the lines of the two columns mostly have baselines of their own. Those of a table have common ones.
bool HaveOwnLines(const std::vector<ChunkLine>& lines, const Column& running, const Column& other) {
  constexpr double kOneBaseline = 0.3;
  int own = 0;
  int common = 0;
  for (const ChunkLine& line : lines) {
    const auto firstIn = [&line](const Column& column) {
      return std::ranges::find_if(line.chunks, [&](const TextChunk& chunk) {
        return chunk.box.left > column.left - kFlushLines && chunk.box.right < column.right + kFlushLines;
      });
    };
    const auto chunk = firstIn(other);
    if (chunk == line.chunks.end()) continue;
    const auto beside = firstIn(running);
    ++(beside != line.chunks.end() && std::abs(chunk->baseline - beside->baseline) < kOneBaseline ? common : own);
  }
  return own > common;
}

/// Returns the columns of running text, and columns as wide beside them. Those may hold formulas, lists and headings.
std::vector<Column> ColumnsOf(const std::vector<ChunkLine>& lines) {
  const std::vector<Column> running = FlushColumns(lines, IsRunningText);
  std::vector<Column> columns = running;
  for (Column other : FlushColumns(lines, [](const TextChunk& chunk) { return !chunk.isFixed; }))
    for (const Column& column : running) {
      if (other.left < column.right && other.right > column.left) continue;
      for (const ChunkLine& line : lines)
        for (const TextChunk& chunk : line.chunks)
          if (chunk.box.left > other.left - kFlushLines && AreAsWide({other.left, chunk.box.right}, column))
            other.right = std::max<double>(other.right, chunk.box.right);
      if (AreAsWide(other, column) && HaveOwnLines(lines, column, other)) columns.push_back(other);
    }
  std::ranges::sort(columns, {}, &Column::left);
  return columns;
}

}  // namespace

PageColumns::PageColumns(const std::vector<ChunkLine>& lines) : lines_(lines) {
  const std::vector<Column> columns = ColumnsOf(lines);
  for (const Column& next : columns) {
    const double width = next.right - next.left;
    const auto before = std::ranges::find_if(columns, [&](const Column& column) {
      return column.right < next.left && next.left - column.right < width / 3 && AreAsWide(column, next);
    });
    if (before != columns.end() && (gutters_.empty() || gutters_.back().right < before->right))
      gutters_.push_back({before->right, next.left, width});
  }
}

bool PageColumns::AreMixedIn(const TableArea& area) const {
  return std::ranges::any_of(gutters_, [&](const Gutter& gutter) {
    return area.box.left < gutter.left && area.box.right > gutter.right && HasColumnsBeside(gutter, area.box);
  });
}

/// Whether there is text in columns at the height of the box: running text fills a column, or most lines end where the
/// left column does.
bool PageColumns::HasColumnsBeside(const Gutter& gutter, const FloatRect& box) const {
  constexpr double kFull = 0.8;  // of the width
  int lines = 0;
  int running = 0;
  int flush = 0;
  int crossing = 0;
  for (auto line = FirstBelow(lines_, box.top); line != lines_.end() && line->baseline > box.bottom; ++line, ++lines)
    for (const TextChunk& chunk : line->chunks) {
      const bool crosses = chunk.box.left < gutter.left && chunk.box.right > gutter.right;
      crossing += crosses;
      running += !crosses && IsRunningText(chunk) && chunk.Width() > kFull * gutter.width;
      flush += std::abs(chunk.box.right - gutter.left) < kFlushLines;
    }
  return running > crossing || (crossing == 0 && 2 * flush > lines);
}

std::vector<std::vector<ChunkLine>> PageColumns::Divide(const FloatRect& box, const TableRules& rules) const {
  std::vector<double> edges;
  for (const Gutter& gutter : gutters_) edges.push_back(gutter.right - kFlushLines);
  std::vector<std::vector<ChunkLine>> columns(edges.size() + 1);
  for (auto line = FirstBelow(lines_, box.top); line != lines_.end() && line->baseline > box.bottom; ++line)
    for (size_t column = 0; column < columns.size(); ++column) {
      ChunkLine part = *line;
      std::erase_if(part.chunks, [&](const TextChunk& chunk) { return FirstColumn(chunk, edges) != column; });
      if (!part.chunks.empty()) columns[column].push_back(std::move(part));
    }
  for (std::vector<ChunkLine>& column : columns) MarkProse(rules, &column);
  return columns;
}

}  // namespace host
