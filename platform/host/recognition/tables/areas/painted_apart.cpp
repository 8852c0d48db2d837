#include "platform/host/recognition/tables/areas/painted_apart.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace host {

namespace {

/// Returns the text of the chunk that was painted first.
int FirstOf(const TextChunk& chunk) { return std::ranges::min(chunk.texts); }

/// A place where painting went back to a line above. Something may begin there that stands beside what was painted
/// before.
struct Start {
  size_t line;
  int text;
};

std::vector<Start> StartsIn(const std::vector<ChunkLine>& lines) {
  std::vector<Start> painted;
  for (size_t line = 0; line < lines.size(); ++line)
    for (const TextChunk& chunk : lines[line].chunks) painted.push_back({line, FirstOf(chunk)});
  std::ranges::sort(painted, {}, &Start::text);
  std::vector<Start> starts;
  for (size_t i = 1; i < painted.size(); ++i)
    if (painted[i].line < painted[i - 1].line) starts.push_back(painted[i]);
  return starts;
}

/// The left and right end of the texts on one side: those that were painted before the start, or those from it on.
struct Breadth {
  double left = std::numeric_limits<double>::max();
  double right = std::numeric_limits<double>::lowest();

  Breadth With(const ChunkLine& part) const {
    if (part.chunks.empty()) return *this;
    return {std::min<double>(left, part.chunks.front().box.left),
            std::max<double>(right, part.chunks.back().box.right)};
  }
};

/// Counts the lines that begin with two chunks which were painted behind those above. Formulas and texts in columns
/// have no such lines. A third chunk may be that of another table.
int CountRows(const std::vector<ChunkLine>& lines) {
  int rows = 0;
  int last = -1;
  for (const ChunkLine& line : lines) {
    if (line.chunks.size() < 2) continue;
    const auto [first, end] = std::minmax({FirstOf(line.chunks[0]), FirstOf(line.chunks[1])});
    rows += first > last;
    last = end;
  }
  return rows;
}

/// Whether one side of a scan only has the numbers for the names on the other one. Programs that read scans paint such
/// columns one by one.
bool IsRestOfRows(const std::vector<ChunkLine>& side, const std::vector<ChunkLine>& other) {
  int beside = 0;
  int numbers = 0;
  for (const ChunkLine& line : side) {
    if (!line.chunks.front().isScanned) return false;
    if (std::ranges::find(other, line.baseline, &ChunkLine::baseline) == other.end()) continue;
    ++beside;
    numbers += std::ranges::all_of(line.chunks, &TextChunk::IsNumber);
  }
  return 2 * numbers > beside;
}

/// The lines around the start where one side stands beside the other.
class PaintedApart {
 public:
  PaintedApart(const std::vector<ChunkLine>& lines, const Start& start)
      : lines_(lines), text_(start.text), begin_(start.line), end_(start.line) {
    while (end_ < lines.size() && Add(lines[end_])) ++end_;
    while (begin_ > 0 && Add(lines[begin_ - 1])) --begin_;
  }

  size_t Lines() const { return end_ - begin_; }

  std::vector<std::vector<ChunkLine>> Parts() const {
    std::vector<std::vector<ChunkLine>> parts = {
        {lines_.begin(), lines_.begin() + begin_}, {}, {}, {lines_.begin() + end_, lines_.end()}};
    for (size_t i = begin_; i < end_; ++i)
      for (const bool isBehind : {false, true})
        if (ChunkLine part = PartOf(lines_[i], isBehind); !part.chunks.empty())
          parts[isBehind ? 2 : 1].push_back(std::move(part));
    return parts;
  }

 private:
  ChunkLine PartOf(const ChunkLine& line, bool isBehind) const {
    ChunkLine part = line;
    std::erase_if(part.chunks, [&](const TextChunk& chunk) { return (FirstOf(chunk) >= text_) != isBehind; });
    return part;
  }

  /// Adds the line. Returns false when the two sides would overlap.
  bool Add(const ChunkLine& line) {
    const Breadth before = before_.With(PartOf(line, false));
    const Breadth behind = behind_.With(PartOf(line, true));
    if (before.right > behind.left && behind.right > before.left) return false;
    before_ = before;
    behind_ = behind;
    return true;
  }

  const std::vector<ChunkLine>& lines_;
  const int text_;
  size_t begin_;
  size_t end_;
  Breadth before_;
  Breadth behind_;
};

}  // namespace

std::vector<std::vector<ChunkLine>> PartPaintedApart(const std::vector<ChunkLine>& lines) {
  constexpr int kFewestRows = 3;
  size_t most = kFewestRows - 1;
  std::vector<std::vector<ChunkLine>> apart;
  for (const Start& start : StartsIn(lines)) {
    const PaintedApart candidate(lines, start);
    if (candidate.Lines() <= most) continue;
    std::vector<std::vector<ChunkLine>> parts = candidate.Parts();
    if (std::min(CountRows(parts[1]), CountRows(parts[2])) < kFewestRows) continue;
    if (IsRestOfRows(parts[1], parts[2]) || IsRestOfRows(parts[2], parts[1])) continue;
    most = candidate.Lines();
    apart = std::move(parts);
  }
  return apart;
}

}  // namespace host
