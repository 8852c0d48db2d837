#include "platform/host/recognition/tables/areas/unruled_areas.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/areas/aligned_lines.h"
#include "platform/host/recognition/tables/areas/last_row.h"
#include "platform/host/recognition/tables/areas/prose.h"
#include "platform/host/recognition/tables/chunks/formulas.h"
#include "platform/host/recognition/tables/rows/head_groups.h"

namespace host {

namespace {

// These are the widest distances of lines, in font sizes.
constexpr double kNextLine = 1.3;
constexpr double kNextRow = 2.6;
constexpr double kNextAlignedRow = 5;
constexpr double kFarthestHead = 3;
/// The least length of a rule, as a part of the width of the table.
constexpr double kRuleLength = 0.8;
/// The widest distance of the next row, compared to that of the rows so far.
constexpr double kWidestPitch = 1.7;

bool IsBold(const ChunkLine& line) { return std::ranges::all_of(line.chunks, &TextChunk::IsAllBold); }

/// Whether most texts of one line begin, end or have their middle where some of the other line do. Such rows may stand
/// far apart.
bool AreRowsAligned(const ChunkLine& a, const ChunkLine& b) {
  // Lines of text may begin and end alike by chance. Numbers below each other or below their heads don't.
  const bool isAboveNumber = a.chunks.back().IsNumber() || (IsBold(a) && !IsBold(b));
  const int fewest = isAboveNumber && b.chunks.back().IsNumber() ? 2 : 3;
  const auto isAligned = [&b](const TextChunk& chunk) {
    const bool isText = chunk.letters + chunk.digits > 0 && !chunk.wording.endsInLeader;  // and no bullet
    return isText &&
           std::ranges::any_of(b.chunks, [&chunk](const TextChunk& other) { return AreAligned(chunk.box, other.box); });
  };
  const auto aligned = std::ranges::count_if(a.chunks, isAligned);
  return aligned >= fewest && aligned >= std::min(std::ssize(a.chunks), std::ssize(b.chunks));
}

class UnruledAreaFinder {
 public:
  UnruledAreaFinder(std::vector<ChunkLine> lines, const TableRules& rules) : all_(std::move(lines)), rules_(rules) {
    DropFormulas(&all_);
    std::erase_if(all_, &ChunkLine::isForm);
    lines_ = all_;
    for (ChunkLine& line : lines_) std::erase_if(line.chunks, [](const TextChunk& chunk) { return chunk.isProse; });
    std::erase_if(lines_, [](const ChunkLine& line) { return line.chunks.empty(); });
  }

  std::vector<TableArea> Find() const {
    std::vector<TableArea> areas;
    size_t begin = 0;  // the first line of the last area, and the one behind it
    size_t end = 0;
    for (size_t i = 0; i < lines_.size(); ++i) {
      constexpr size_t kFewestWords = 4;
      if (lines_[i].chunks.size() < 2 || lines_[i].IsHead()) continue;
      // The heads of narrow columns have even gaps too, but stand where the next row does, or the one behind it: a
      // month may begin on its last day of the week.
      const auto isAlignedWith = [&](size_t row) {
        return row < lines_.size() && AreRowsAligned(lines_[i], lines_[row]);
      };
      const bool isAligned = isAlignedWith(i + 1) || isAlignedWith(i + 2);
      const size_t head = KnownHeadOf(i);
      const bool isHeaded = head < i;
      if (!isHeaded && ((!isAligned && IsStretched(lines_[i], kFewestWords)) || GoesOnInText(lines_, i))) continue;
      const AlignedLines run = Follow(i);
      if (!isHeaded && (run.Rows() < 2 || IsAboveHead(i, run))) continue;
      FloatRect box;
      for (size_t k = run.First(); k <= run.Last(); ++k) box = Union(box, BoxOf(lines_[k]));
      const size_t below = BelowTitle(run.First(), run.Last(), box);
      size_t first = isHeaded ? head : below > run.First() ? below : HeadOf(below, box);
      if (first > 0 && run.IsInColumn(lines_[first - 1]) && IsInMiddleRow(first - 1, box)) --first;
      i = EndOfLastRow(lines_, run.First(), run.Last());
      // Headings over several columns may leave too little white for rows with empty cells.
      const bool isNextRow = end > 0 && first <= end && IsNextRow(end);
      if (isNextRow) areas.pop_back();
      begin = first = isNextRow ? begin : std::max(first, end);
      end = i + 1;
      TableArea& area = areas.emplace_back();
      for (ChunkLine& line : WithLongCells({lines_.begin() + first, lines_.begin() + i + 1}))
        area.AddBelow(std::move(line));
    }
    return areas;
  }

 private:
  bool HasRuleBelow(size_t line, const FloatRect& box) const { return RuleBelow(line, box) != nullptr; }
  /// Returns the rule along most of the box between the line and the next one; null without one.
  const TableRule* RuleBelow(size_t line, const FloatRect& box) const {
    const double top = lines_[line].bottom + 1;
    const double bottom = lines_[line + 1].top - 2;
    const std::vector<TableRule>& all = rules_.Horizontal();
    auto rule =
        std::lower_bound(all.begin(), all.end(), bottom, [](const auto& r, double y) { return r.position < y; });
    for (; rule != all.end() && rule->position < top; ++rule) {
      const double common = std::min<double>(rule->to, box.right) - std::max<double>(rule->from, box.left);
      if (rule->isDrawn && common > kRuleLength * (box.right - box.left)) return &*rule;
    }
    return nullptr;
  }

  /// Whether the line is a head that is underlined cell by cell. Such heads need not stand as the cells below them do.
  /// A running title is underlined in one go.
  bool IsUnderlinedHead(size_t line) const {
    constexpr size_t kFewest = 3;
    const TableRule* rule = RuleBelow(line, BoxOf(lines_[line]));
    return lines_[line].chunks.size() >= kFewest && rule && !rule->joints.empty();
  }

  /// Whether the line stands half a line above the next one. If so, the cells are in the middle of their row, which
  /// begins here.
  bool IsInMiddleRow(size_t line, const FloatRect& box) const {
    constexpr double kHalfLine = 0.8;
    const FloatRect own = BoxOf(lines_[line]);
    const double size = lines_[line + 1].size;
    return lines_[line].size <= size && lines_[line].baseline - lines_[line + 1].baseline < kHalfLine * size &&
           own.left > box.left && own.right < box.right + size;
  }
  /// Adds the long cells to the lines. They look like running text, but begin where the others of their column do.
  std::vector<ChunkLine> WithLongCells(const std::vector<ChunkLine>& lines) const {
    std::vector<double> edges;
    for (const ChunkLine& line : lines)
      for (const TextChunk& chunk : line.chunks) edges.push_back(chunk.box.left);
    std::sort(edges.begin(), edges.end());
    const auto isCell = [&edges](const TextChunk& chunk) {
      constexpr float kOneEdge = 0.5;
      const auto edge = std::lower_bound(edges.begin(), edges.end(), chunk.box.left - kOneEdge);
      return edge != edges.end() && *edge < chunk.box.left + kOneEdge;
    };
    // The lines may be out of order: an exponent that is left alone of a formula may stand higher than the line before
    // it.
    const auto [lowest, highest] = std::ranges::minmax_element(lines, {}, &ChunkLine::baseline);
    std::vector<ChunkLine> whole;
    for (const ChunkLine& line : all_) {
      if (line.baseline > highest->baseline || line.baseline < lowest->baseline) continue;
      ChunkLine part = line;
      part.chunks.clear();
      // Justified words go on in the cell of those before them.
      for (const TextChunk& chunk : line.chunks)
        if (!chunk.isProse || isCell(chunk) ||
            (!part.chunks.empty() && HasJustifiedBlank(part.chunks.back(), chunk, line.size)))
          part.chunks.push_back(chunk);
      if (!part.chunks.empty()) whole.push_back(std::move(part));
    }
    AddRestOfLastRow(all_, &whole);
    return whole;
  }

  /// Whether the line is the next row of the table above it, when long cells count, too. These look like running text.
  bool IsNextRow(size_t line) const {
    const auto next = std::ranges::find(all_, lines_[line].baseline, &ChunkLine::baseline);
    return next != all_.begin() && (next - 1)->baseline - next->baseline < kNextRow * next->size &&
           AreRowsAligned(*(next - 1), *next);
  }

  /// Whether the line is a label and its text above the head of a table. It is no row, though white may lie between the
  /// two texts: the next two lines stand in columns, and the text begins in none of these. Right above numbers it is
  /// the head itself.
  bool IsAboveHead(size_t number, const AlignedLines& run) const {
    const std::vector<TextChunk>& chunks = lines_[number].chunks;
    const size_t head = number + 1;
    if (chunks.size() != 2 || run.Last() < head || head + 1 == lines_.size()) return false;
    const std::vector<TextChunk>& below = lines_[head].chunks;
    if (below.size() == 2 && below.back().IsNumber() && below.back().box.right > chunks.back().box.left) return false;
    return AreRowsAligned(lines_[head], lines_[head + 1]) &&
           std::ranges::none_of(lines_[head].chunks,
                                [&](const TextChunk& chunk) { return AreAligned(chunk.box, chunks.back().box); });
  }

  /// Returns the widest white above the line. Long cells may look like running text, but they fill the white between
  /// the rows.
  double WhiteAbove(size_t number, const AlignedLines& run) const {
    double above = lines_[number - 1].baseline;
    double widest = 0;
    for (auto line = FirstBelow(all_, above); line != all_.end() && line->baseline > lines_[number].baseline; ++line) {
      if (line->baseline == above || !run.GoesOnBesideNames(*line)) continue;
      widest = std::max(widest, above - line->baseline);
      above = line->baseline;
    }
    return std::max(widest, above - lines_[number].baseline);
  }

  /// Returns the line with the first words of the other cells in its row. Cells in the middle of a high row begin in
  /// other lines.
  ChunkLine RowAround(size_t number) const {
    const auto goesOn = [this](size_t i) {
      return i + 1 < lines_.size() && lines_[i].baseline - lines_[i + 1].baseline < kNextLine * lines_[i].size;
    };
    size_t first = number;
    while (first > 0 && goesOn(first - 1)) --first;
    ChunkLine row = lines_[number];
    for (size_t i = first; i == first || goesOn(i - 1); ++i)
      for (const TextChunk& chunk : lines_[i].chunks)
        if (std::ranges::none_of(row.chunks, [&](const auto& other) { return AreStacked(other.box, chunk.box); }))
          row.chunks.push_back(chunk);
    std::ranges::sort(row.chunks, {}, [](const TextChunk& chunk) { return chunk.box.left; });
    return row;
  }

  AlignedLines Follow(size_t first) const {
    AlignedLines run(first, lines_[first]);
    int strange = 0;
    double pitch = 0;
    constexpr size_t kLongestCell = 30;  // lines that have text in one column only
    for (size_t i = first + 1; i < lines_.size() && strange < 2 && i - run.Last() < kLongestCell; ++i) {
      const ChunkLine& line = lines_[i];
      const double distance = WhiteAbove(i, run);
      // The name of some rows may stand between them.
      const ChunkLine& row = line.chunks.size() == 1 && i + 1 < lines_.size() ? lines_[i + 1] : line;
      const bool mayBeFar = AreRowsAligned(lines_[run.Last()], row) ||
                            AreRowsAligned(RowAround(run.Last()), RowAround(i)) || IsUnderlinedHead(run.Last());
      const double nextRow = (mayBeFar ? kNextAlignedRow : kNextRow) * line.size;
      if (distance > std::max(nextRow, kWidestPitch * pitch) || run.IsCrossedBy(line)) break;
      if (line.chunks.size() > 1 && run.Add(i, line)) {
        strange = 0;
        pitch = std::max(pitch, distance);
      } else if (line.chunks.size() > 1 || !run.IsInColumn(line)) {
        ++strange;
      }
    }
    return run;
  }

  /// Returns the first line below the title, which may begin where the first columns do. A title has fewer parts than
  /// the head below the rule.
  size_t BelowTitle(size_t first, size_t last, const FloatRect& box) const {
    for (size_t i = first; i < last && i < first + 2; ++i)
      if (HasRuleBelow(i, box)) {
        // Both lines count, for the rest of a wrapped heading stands alone, too.
        const size_t parts = std::max(lines_[first].chunks.size(), lines_[i].chunks.size());
        return 2 * parts < lines_[i + 1].chunks.size() ? i + 1 : first;
      }
    return first;
  }

  /// Returns the first line of the head that is known to stand above the row, or the row itself without one. The name
  /// of the first rows may stand between them.
  size_t KnownHeadOf(size_t row) const {
    const size_t end = row > 0 && !lines_[row - 1].IsHead() && lines_[row - 1].chunks.size() == 1 ? row - 1 : row;
    size_t first = end;
    while (first > 0 && lines_[first - 1].IsHead()) --first;
    return first < end ? first : row;
  }

  /// Returns the first line of the head. All between the first rule of a table and its first row belongs to it, and so
  /// does a line that names groups of headings.
  size_t HeadOf(size_t first, const FloatRect& box) const {
    constexpr size_t kMostLines = 8;
    size_t head = first;
    for (size_t i = first; i > 0 && first - i < kMostLines; --i) {
      const ChunkLine& above = lines_[i - 1];
      const bool isText = above.chunks.size() == 1 && above.chunks.front().box.right > box.right + above.size;
      if (above.baseline - lines_[i].baseline > kFarthestHead * lines_[i].size || isText) break;
      const bool isNextLine = above.baseline - lines_[i].baseline <= kNextLine * lines_[i].size;
      // A line that stands over the first heading alone is a title.
      const bool isBehindFirst = above.chunks.front().box.left > lines_[i].chunks.front().box.right;
      if (HeadsGroups(lines_, i - 1) || (isNextLine && isBehindFirst && above.chunks.size() < lines_[i].chunks.size() &&
                                         BeginsHeadings(above, lines_[i]))) {
        head = i - 1;
      } else if (HasRuleBelow(i - 1, box)) {
        head = i;
        if (lines_[i - 1].chunks.size() < 2) break;  // it is the title
      }
    }
    return head;
  }

  std::vector<ChunkLine> all_;
  /// The lines without running text.
  std::vector<ChunkLine> lines_;
  const TableRules& rules_;
};

}  // namespace

std::vector<TableArea> FindUnruledAreas(const std::vector<ChunkLine>& lines, const TableRules& rules) {
  return UnruledAreaFinder(lines, rules).Find();
}

}  // namespace host
