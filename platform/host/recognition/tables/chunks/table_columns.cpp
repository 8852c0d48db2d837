#include "platform/host/recognition/tables/chunks/table_columns.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace host {

namespace {

/// Counts for each half point across the table how many lines have text there, and how many have none there but text on
/// both sides of it.
class Profile {
 public:
  Profile(double left, double right) : left_(left), covered_(Count(right - left)), divided_(covered_.size()) {}

  int At(double x) const {
    return std::clamp(static_cast<int>(std::floor((x - left_) * kSteps)), 0, static_cast<int>(covered_.size()) - 1);
  }
  double Place(int step) const { return left_ + static_cast<double>(step) / kSteps; }
  int Steps() const { return static_cast<int>(covered_.size()); }

  void Cover(double from, double to, int count) { Add(&covered_, from, to, count); }
  void Divide(double from, double to) { Add(&divided_, from, to, 1); }

  int Covered(int step) const { return covered_[step]; }
  int Divided(int step) const { return divided_[step]; }

 private:
  static constexpr int kSteps = 2;
  static size_t Count(double width) { return static_cast<size_t>(std::clamp(width, 1.0, 5000.0) * kSteps) + 1; }

  void Add(std::vector<int>* counts, double from, double to, int count) {
    for (int step = At(from), end = At(to); step < end; ++step) (*counts)[step] += count;
  }

  double left_;
  std::vector<int> covered_;
  std::vector<int> divided_;
};

/// Tells where white parts the columns: more lines are divided there than have text there.
class Gaps {
 public:
  Gaps(const Profile& profile, int needed) : profile_(profile), isGap_(profile.Steps()) {
    for (int step = 0; step < profile.Steps(); ++step)
      isGap_[step] = profile.Divided(step) >= needed && profile.Divided(step) >= profile.Covered(step);
  }

  /// Whether the chunk reaches over a gap. One that lies within a gap counts as a heading of both sides, unless its
  /// line has text beside the gap: then it is an entry of a column that is mostly empty.
  bool AreSpanned(const ChunkLine& line, size_t number) const {
    const TextChunk& chunk = line.chunks[number];
    const double margin = kMargin * line.size;
    const int from = profile_.At(chunk.box.left + margin);
    const int to = std::max(from + 1, profile_.At(chunk.box.right - margin));
    const auto gaps = std::count(isGap_.begin() + from, isGap_.begin() + to, true);
    if (gaps < to - from) return gaps > 0;
    const int end = Skip(Skip(to, 1, true), 1, false);
    const int begin = Skip(Skip(from - 1, -1, true), -1, false);
    return !(number > 0 && profile_.At(line.chunks[number - 1].box.right) > begin) &&
           !(number + 1 < line.chunks.size() && profile_.At(line.chunks[number + 1].box.left) < end);
  }

 private:
  static constexpr double kMargin = 0.3;  // of the size

  int Skip(int step, int by, bool isGap) const {
    while (step >= 0 && step < profile_.Steps() && isGap_[step] == isGap) step += by;
    return step;
  }

  const Profile& profile_;
  std::vector<bool> isGap_;
};

/// Whether the white before the chunk is no wider than in justified text, and as wide as that before the next or the
/// last chunk.
bool IsJustified(const ChunkLine& line, size_t number) {
  constexpr double kOneWidth = 0.1;  // of the size
  const std::vector<TextChunk>& chunks = line.chunks;
  const auto gap = [&chunks](size_t i) { return chunks[i].box.left - chunks[i - 1].box.right; };
  const auto isAsWide = [&](size_t i) {
    return i > 0 && i < chunks.size() && std::abs(gap(i) - gap(number)) < kOneWidth * line.size;
  };
  return gap(number) > 0 && HasJustifiedBlank(chunks[number - 1], chunks[number], line.size) &&
         (isAsWide(number - 1) || isAsWide(number + 1)) && !chunks[number].IsNumber() &&
         !chunks[number - 1].endsInColon;
}

/// Whether the rule crosses no text.
bool PartsRows(std::span<const ChunkLine> rows, const TableRule& rule) {
  const auto isCut = [&rule](const TextChunk& chunk) {
    return chunk.box.left < rule.position && chunk.box.right > rule.position;
  };
  return std::ranges::none_of(rows, [&](const ChunkLine& row) { return std::ranges::any_of(row.chunks, isCut); });
}

/// Returns the rows above the sums of an invoice, whose upright rules end there. The sums may stand anywhere below the
/// items and take more lines than these. Returns nothing without such rules.
std::vector<ChunkLine> RowsAboveSums(const std::vector<ChunkLine>& lines, const std::vector<TableRule>& vertical) {
  constexpr double kOneEnd = 3;  // in points
  constexpr size_t kFewestRows = 3;
  constexpr int kFewestRules = 2;
  const auto countOf = [](const ChunkLine& line) { return line.chunks.size(); };
  for (const TableRule& rule : vertical) {
    const auto sums = FirstBelow(lines, rule.from);
    const std::span<const ChunkLine> rows(lines.begin(), sums);
    if (sums == lines.end() || rows.size() < kFewestRows || rule.to < rows.front().baseline) continue;
    const size_t fewest = countOf(*std::ranges::min_element(rows, {}, countOf));
    const auto isPart = [&](const TableRule& other) {
      return std::abs(other.from - rule.from) < kOneEnd && std::abs(other.to - rule.to) < kOneEnd &&
             PartsRows(rows, other);
    };
    if (std::ranges::count_if(vertical, isPart) >= kFewestRules &&
        std::all_of(sums, lines.end(), [&](const ChunkLine& line) { return countOf(line) < fewest; }))
      return {rows.begin(), rows.end()};
  }
  return {};
}

/// Whether the line is a sum with its name before it. The name may stand in any column of the rows above.
bool NamesSum(const std::vector<ChunkLine>& lines, size_t line) {
  const std::vector<TextChunk>& chunks = lines[line].chunks;
  return chunks.size() == 2 && !chunks.front().IsNumber() && chunks.back().wording.isAmount &&
         std::any_of(lines.begin(), lines.begin() + line, [&](const ChunkLine& row) {
           return row.chunks.size() > 2 && row.chunks.back().wording.isAmount &&
                  AreAligned(row.chunks.back().box, chunks.back().box);
         });
}

/// Returns the width of all text, from the leftmost to the rightmost.
TableColumn WidthOf(const std::vector<ChunkLine>& lines) {
  const double first = lines.front().chunks.front().box.left;
  TableColumn width = {first, first};
  for (const ChunkLine& line : lines) {
    width.left = std::min<double>(width.left, line.chunks.front().box.left);
    width.right = std::max<double>(width.right, line.chunks.back().box.right);
  }
  return width;
}

/// Tells for each step across the lines whether a column has its text there.
class ColumnFinder {
 public:
  /// The lines must outlive this. There is one at least.
  explicit ColumnFinder(const std::vector<ChunkLine>& lines)
      : lines_(lines), width_(WidthOf(lines)), profile_(width_.left, width_.right), withHeadings_(profile_) {}

  std::vector<TableColumn> Find(const std::vector<TableRule>& vertical) {
    CountChunks();
    SetHeadingsAside();
    FindFullColumns();
    AddSparseColumns();
    JoinJustifiedWords();
    PartAtRules(vertical);
    return Columns();
  }

 private:
  struct Cell {
    size_t line;
    const TextChunk* chunk;
  };

  void CountChunks() {
    for (size_t line = 0; line < lines_.size(); ++line) {
      const std::vector<TextChunk>& chunks = lines_[line].chunks;
      namesSum_.push_back(NamesSum(lines_, line));
      for (size_t i = 0; i < chunks.size(); ++i) {
        profile_.Cover(chunks[i].box.left, chunks[i].box.right, 1);
        // The white before a sum divides no columns. Those of the rows above are empty there, and there may be as many
        // sums as rows.
        if (i > 0 && !namesSum_[line]) profile_.Divide(chunks[i - 1].box.right, chunks[i].box.left);
      }
    }
  }

  /// Sets aside the chunks that stand over several columns, and the names of sums: they tell nothing about the columns.
  void SetHeadingsAside() {
    const Gaps gaps(profile_, lines_.size() > 3 ? 2 : 1);
    for (size_t line = 0; line < lines_.size(); ++line)
      for (size_t i = 0; i < lines_[line].chunks.size(); ++i) {
        const TextChunk& chunk = lines_[line].chunks[i];
        if (i == 0 && namesSum_[line])
          profile_.Cover(chunk.box.left, chunk.box.right, -1);
        else
          (gaps.AreSpanned(lines_[line], i) ? headings_ : entries_).push_back({line, &chunk});
      }
    withHeadings_ = profile_;
    for (const ChunkLine& line : lines_)
      for (const FloatRect& field : line.fields) withHeadings_.Cover(field.left, field.right, 1);
    for (const Cell& heading : headings_) profile_.Cover(heading.chunk->box.left, heading.chunk->box.right, -1);
  }

  void FindFullColumns() {
    constexpr double kStray = 0.12;  // of the lines that are divided there
    isText_.resize(profile_.Steps());
    for (int step = 0; step < profile_.Steps(); ++step)
      isText_[step] = profile_.Covered(step) > 0 && profile_.Covered(step) > kStray * profile_.Divided(step);
  }

  /// Adds the columns that have text in a few lines only.
  void AddSparseColumns() {
    for (const Cell& entry : entries_) {
      if (IsOfHeading(entry)) continue;
      const auto first = isText_.begin() + profile_.At(entry.chunk->box.left);
      const auto end = isText_.begin() + profile_.At(entry.chunk->box.right);
      if (std::find(first, end, true) == end) std::fill(first, end, true);
    }
  }

  /// Whether the entry is a line of a heading. A heading may take two lines, and be wider than the numbers below it.
  bool IsOfHeading(const Cell& entry) const {
    return std::ranges::any_of(headings_, [&](const Cell& heading) {
      const auto shares = [&heading](const TextChunk& chunk) {
        return chunk.box.left < heading.chunk->box.right && chunk.box.right > heading.chunk->box.left;
      };
      return (heading.line + 1 == entry.line || heading.line == entry.line + 1) && shares(*entry.chunk) &&
             std::ranges::count_if(lines_[entry.line].chunks, shares) == 1;
    });
  }

  /// Joins the words of a justified line where hardly another line has text or a field: they are no columns.
  void JoinJustifiedWords() {
    for (const ChunkLine& line : lines_) {
      // A line whose beginning stands beside all others is no justified text: it has the heads of cells that are still
      // to be filled in.
      if (IsAlone(line.chunks.front().box)) continue;
      for (size_t i = 1; i < line.chunks.size(); ++i)
        if (IsJustified(line, i) && IsAlone(line.chunks[i].box))
          std::fill(isText_.begin() + profile_.At(line.chunks[i - 1].box.right),
                    isText_.begin() + profile_.At(line.chunks[i].box.left), true);
    }
  }

  bool IsAlone(const FloatRect& box) const {
    const int few = std::max(1, static_cast<int>(lines_.size()) / 8);
    for (int step = withHeadings_.At(box.left); step < withHeadings_.At(box.right); ++step)
      if (withHeadings_.Covered(step) > few) return false;
    return true;
  }

  void PartAtRules(const std::vector<TableRule>& vertical) {
    constexpr double kMostOfHeight = 0.6;
    const double height = lines_.front().top - lines_.back().bottom;
    for (const TableRule& rule : vertical)
      if (rule.position > width_.left && rule.position < width_.right && rule.Length() > kMostOfHeight * height)
        isText_[profile_.At(rule.position)] = false;
  }

  std::vector<TableColumn> Columns() const {
    std::vector<TableColumn> found;
    for (int step = 0; step < profile_.Steps(); ++step) {
      if (!isText_[step]) continue;
      if (step == 0 || !isText_[step - 1]) found.push_back({profile_.Place(step), 0});
      found.back().right = profile_.Place(step + 1);
    }
    return found;
  }

  const std::vector<ChunkLine>& lines_;
  const TableColumn width_;
  /// For each line, whether it is a sum with its name.
  std::vector<bool> namesSum_;
  /// The chunks that stand over one column, and those over several.
  std::vector<Cell> entries_;
  std::vector<Cell> headings_;
  /// The text of the entries alone, and with the headings and the fields.
  Profile profile_;
  Profile withHeadings_;
  std::vector<bool> isText_;
};

}  // namespace

std::vector<TableColumn> FindColumns(const std::vector<ChunkLine>& lines, const std::vector<TableRule>& vertical) {
  if (lines.empty()) return {};
  if (const std::vector<ChunkLine> rows = RowsAboveSums(lines, vertical); !rows.empty())
    return FindColumns(rows, vertical);
  return ColumnFinder(lines).Find(vertical);
}

std::vector<TableColumn> ColumnsBetween(const std::vector<ChunkLine>& lines, const std::vector<double>& edges) {
  std::vector<TableColumn> columns(edges.size() + 1, {1e9, -1e9});
  for (const ChunkLine& line : lines)
    for (const TextChunk& chunk : line.chunks) {
      if (!KeepsToColumn(chunk, edges)) continue;
      const size_t at = FirstColumn(chunk, edges);
      columns[at].left = std::min<double>(columns[at].left, chunk.box.left);
      columns[at].right = std::max<double>(columns[at].right, chunk.box.right);
    }
  std::erase_if(columns, [](const TableColumn& column) { return column.left > column.right; });
  return columns;
}

std::vector<double> WithWhiteEdges(const std::vector<ChunkLine>& lines, const std::vector<double>& edges) {
  std::vector<double> all = edges;
  for (size_t column = 0; column <= edges.size(); ++column) {
    std::vector<ChunkLine> parts;
    for (const ChunkLine& line : lines) {
      ChunkLine part = line;
      std::erase_if(part.chunks, [&](const TextChunk& chunk) {
        return !KeepsToColumn(chunk, edges) || FirstColumn(chunk, edges) != column;
      });
      if (!part.chunks.empty()) parts.push_back(std::move(part));
    }
    const std::vector<TableColumn> inner = FindColumns(parts, {});
    for (size_t i = 1; i < inner.size(); ++i) {
      const double edge = (inner[i - 1].right + inner[i].left) / 2;
      const size_t divided = std::ranges::count_if(parts, [edge](const ChunkLine& part) {
        return part.chunks.front().box.right < edge && part.chunks.back().box.left > edge;
      });
      if (divided > 1 && 2 * divided > parts.size()) all.push_back(edge);
    }
  }
  std::ranges::sort(all);
  return all;
}

}  // namespace host
