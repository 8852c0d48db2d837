#include "platform/host/recognition/tables/areas/side_by_side.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <span>
#include <utility>

#include "platform/host/recognition/tables/chunks/white_strips.h"

namespace host {

namespace {

/// The texts on one side of the edge.
struct Side {
  /// The first and the last text, in the order of painting.
  int first = std::numeric_limits<int>::max();
  int last = -1;
  int lines = 0;
  /// The number of lines with several chunks that were painted wholly behind the one above.
  int rows = 0;
  int lastOfRow = -1;
  /// The number of chunks that say nothing without what stands beside them: numbers and labels.
  int partial = 0;
  /// The number of lines of addresses and the like.
  int ofColumn = 0;
  /// The number of lines that are bold to their end.
  int names = 0;
  bool isScanned = false;

  void Add(const std::vector<const TextChunk*>& chunks) {
    if (chunks.empty()) return;
    int begin = std::numeric_limits<int>::max();
    int end = -1;
    for (const TextChunk* chunk : chunks) {
      const auto [least, most] = std::ranges::minmax(chunk->texts);
      begin = std::min(begin, least);
      end = std::max(end, most);
      partial += chunk->IsNumber() || chunk->endsInColon;
      isScanned |= chunk->isScanned;
    }
    first = std::min(first, begin);
    last = std::max(last, end);
    ++lines;
    ofColumn += chunks.size() == 1 && chunks.front()->isInColumn;
    names += std::ranges::all_of(chunks, &TextChunk::IsAllBold);
    const auto isBullet = [](const TextChunk* chunk) { return chunk->digits == 0 && chunk->letters < 2; };
    if (std::ssize(chunks) - std::ranges::count_if(chunks, isBullet) < 2) return;
    rows += begin > lastOfRow;
    lastOfRow = end;
  }
};

/// Successive lines in which no text crosses the edge.
struct PartedRun {
  size_t begin;
  size_t end;
  Side left;
  Side right;
  /// The number of lines that both sides have at one height.
  int common = 0;
  /// The first text of each chunk, and whether it stands on the left.
  std::vector<std::pair<int, bool>> painted;

  size_t Lines() const { return end - begin; }
  int FewestLines() const { return std::min(left.lines, right.lines); }
  /// Returns how often painting went from one side to the other.
  int CountTurns() const {
    std::vector<std::pair<int, bool>> chunks = painted;
    std::ranges::sort(chunks);
    int turns = 0;
    for (size_t i = 1; i < chunks.size(); ++i) turns += chunks[i].second != chunks[i - 1].second;
    return turns;
  }
  /// Whether the left side has only bold names, and each line on the right stands beside the name that it is about.
  bool HasNames() const { return common == right.lines && left.names == left.lines && right.names == 0; }
};

/// The sign that one side was painted before the other one.
struct OnePaintedFirst {
  static bool GoesOn(const PartedRun& run) {
    return run.left.last < run.right.first || run.right.last < run.left.first;
  }
  /// Whether the sides are two texts. They are when each has lines of its own, or when both or neither have rows: no
  /// program goes down half of a table first, but those that read scans do.
  static bool HasTwoTexts(const PartedRun& run, bool isWholeArea) {
    if (!isWholeArea || run.FewestLines() < 2 || run.HasNames()) return false;
    if (2 * run.left.ofColumn > run.left.lines || 2 * run.right.ofColumn > run.right.lines) return true;
    const bool haveRows = !run.left.isScanned && std::min(run.left.rows, run.right.rows) > 1;
    return 2 * run.common <= run.FewestLines() || haveRows ||
           (std::max(run.left.rows, run.right.rows) < 2 && 2 * run.left.partial <= run.left.lines &&
            2 * run.right.partial <= run.right.lines);
  }
};

/// The sign that the sides have no common line. This tells enough when there are many lines, unless the sides were
/// painted by turns, as where the names of rows stand a little higher than the rest.
struct InOwnLines {
  static bool GoesOn(const PartedRun& run) { return run.common == 0; }
  static bool HasTwoTexts(const PartedRun& run, bool isWholeArea) {
    constexpr int kFewestLines = 5;
    return isWholeArea && run.FewestLines() >= kFewestLines && run.CountTurns() < run.FewestLines();
  }
};

/// The sign that both sides have the same heads, that of the names included, because a long list was set in two parts.
/// Or only their last heads are the same, such as those of what somebody gets and what is taken off it, and each side
/// ends by itself.
struct HeadedAlike {
  static bool GoesOn(const PartedRun& /*run*/) { return true; }
  static bool HasTwoTexts(const PartedRun& run, bool /*isWholeArea*/) { return run.FewestLines() > 2; }

  static bool IsAt(double edge, const TableArea& area) {
    constexpr ptrdiff_t kFewestColumns = 2;
    const std::vector<TextChunk>& heads = area.lines.front().chunks;
    const auto next = FirstBehind(edge, heads);
    if (std::min(next - heads.begin(), heads.end() - next) < kFewestColumns || !AreSame(*(next - 1), heads.back()))
      return false;
    const auto isFirst = [&heads](const TextChunk& head) { return AreSame(head, heads.front()); };
    const bool areAlike = std::equal(heads.begin(), next, next, heads.end(), AreSame);
    const bool hasNames = heads.front().box.left < area.box.left + area.lines.front().size;
    if (areAlike && hasNames && std::ranges::count_if(heads, isFirst) == 2) return true;
    if (LacksHeadOfNames(edge, area, {heads.begin(), next}, {next, heads.end()})) return true;
    return EndByThemselves(edge, area) || (areAlike && HaveNamesBeside(edge, area, *next));
  }

 private:
  static std::vector<TextChunk>::const_iterator FirstBehind(double edge, const std::vector<TextChunk>& chunks) {
    return std::ranges::partition_point(chunks, [edge](const TextChunk& chunk) { return chunk.box.right < edge; });
  }

  /// Whether one side has all heads of the other one but that of the names, which a scan may lack.
  static bool LacksHeadOfNames(double edge, const TableArea& area, std::span<const TextChunk> left,
                               std::span<const TextChunk> right) {
    const bool isLeft = left.size() < right.size();
    const std::span<const TextChunk> fewer = isLeft ? left : right;
    if (!std::ranges::equal((isLeft ? right : left).subspan(1), fewer, AreSame)) return false;
    return std::all_of(area.lines.begin() + 1, area.lines.end(), [&](const ChunkLine& line) {
      const auto first = isLeft ? line.chunks.begin() : FirstBehind(edge, line.chunks);
      return first == line.chunks.end() || (!first->IsNumber() && first->box.right < fewer.front().box.left);
    });
  }

  /// Whether the rows on both sides begin with names that have no head.
  static bool HaveNamesBeside(double edge, const TableArea& area, const TextChunk& head) {
    return std::all_of(area.lines.begin() + 1, area.lines.end(), [&](const ChunkLine& line) {
      const auto next = FirstBehind(edge, line.chunks);
      return !line.chunks.front().IsNumber() && (line.chunks.end() - next < 2 || next->box.right < head.box.left);
    });
  }

  /// Whether each side has rows without a gap, all of which begin with words. One side must end earlier than the other,
  /// or both with the same word.
  static bool EndByThemselves(double edge, const TableArea& area) {
    bool goesOnLeft = true;
    bool goesOnRight = true;
    bool isSameWord = false;
    for (auto line = area.lines.begin() + 1; line != area.lines.end(); ++line) {
      const auto next = FirstBehind(edge, line->chunks);
      const bool hasLeft = next != line->chunks.begin();
      const bool hasRight = next != line->chunks.end();
      if ((hasLeft && !goesOnLeft) || (hasRight && !goesOnRight)) return false;
      if ((hasLeft && line->chunks.front().IsNumber()) || (hasRight && next->IsNumber())) return false;
      goesOnLeft = hasLeft;
      goesOnRight = hasRight;
      isSameWord = hasLeft && hasRight && AreSame(line->chunks.front(), *next);
    }
    return goesOnLeft != goesOnRight || isSameWord;
  }
};

/// Whether an address stands in front of names with their values, however they were painted. The heads of columns are
/// no such names: they stand above the first number.
bool HasAddressBesideFacts(double edge, const TableArea& area) {
  constexpr int kFewestFacts = 2;
  constexpr int kFewestNumbered = 2;  // the house and the place
  int facts = 0;
  int numbered = 0;
  bool hasName = false;
  for (const ChunkLine& line : area.lines) {
    const auto right = std::ranges::find_if(line.chunks, [edge](const TextChunk& c) { return c.box.left > edge; });
    if (right - line.chunks.begin() > 1 || line.chunks.end() - right > 2) return false;
    if (right != line.chunks.begin()) {
      const TextChunk& text = line.chunks.front();
      if (text.letters < 2 || (!hasName && text.digits > 0)) return false;
      hasName = true;
      numbered += text.digits > 0;
    }
    if (line.chunks.end() - right < 2) continue;
    if (right->digits > 0 || line.chunks.back().digits == 0) return false;
    ++facts;
  }
  return facts >= kFewestFacts && numbered >= kFewestNumbered;
}

/// Returns the lines in four parts: those above `begin`, what stands left and right of the edge in those up to `end`,
/// and the rest.
std::vector<std::vector<ChunkLine>> PartAt(double edge, const std::vector<ChunkLine>& lines, size_t begin, size_t end) {
  std::vector<std::vector<ChunkLine>> parts = {
      {lines.begin(), lines.begin() + begin}, {}, {}, {lines.begin() + end, lines.end()}};
  for (size_t i = begin; i < end; ++i)
    for (const bool isLeft : {true, false}) {
      ChunkLine part = lines[i];
      std::erase_if(part.chunks, [&](const TextChunk& chunk) { return (chunk.box.left < edge) != isLeft; });
      if (!part.chunks.empty()) parts[isLeft ? 1 : 2].push_back(std::move(part));
    }
  return parts;
}

template <typename Sign>
class RunFinder {
 public:
  RunFinder(const std::vector<ChunkLine>& lines, const FloatRect& box, double edge)
      : lines_(lines), box_(box), edge_(edge) {}

  /// Returns the longest run that holds two texts; nothing without one.
  std::optional<PartedRun> Find() const {
    std::optional<PartedRun> longest;
    const size_t first = FirstBelow(lines_, box_.top) - lines_.begin();
    for (size_t begin = first; begin < lines_.size() && lines_[begin].baseline > box_.bottom;) {
      PartedRun run = {begin, begin, {}, {}, 0, {}};
      while (run.end < lines_.size() && Add(lines_[run.end], &run)) ++run.end;
      const bool isToBottom = run.end == lines_.size() || lines_[run.end].baseline < box_.bottom;
      if ((!longest || run.Lines() > longest->Lines()) && Sign::HasTwoTexts(run, begin == first && isToBottom))
        longest = run;
      begin = std::max(run.end, begin + 1);
    }
    return longest;
  }

  std::vector<std::vector<ChunkLine>> Part(const PartedRun& run) const {
    return PartAt(edge_, lines_, run.begin, run.end);
  }

 private:
  /// Adds the line to the run. Returns false when it doesn't belong there.
  bool Add(const ChunkLine& line, PartedRun* run) const {
    constexpr double kOneHeight = 0.3;
    std::vector<const TextChunk*> left;
    std::vector<const TextChunk*> right;
    for (const TextChunk& chunk : line.chunks) {
      if (chunk.box.left < edge_ && chunk.box.right > edge_) return false;
      (chunk.box.left < edge_ ? left : right).push_back(&chunk);
    }
    // Texts that stand beside the area belong to neither of its sides.
    const auto isOutside = [this](const TextChunk* chunk) {
      return chunk->box.right < box_.left || chunk->box.left > box_.right;
    };
    for (std::vector<const TextChunk*>* side : {&left, &right})
      if (std::ranges::all_of(*side, isOutside)) side->clear();
    PartedRun longer = *run;
    longer.left.Add(left);
    longer.right.Add(right);
    for (const TextChunk* chunk : left) longer.painted.emplace_back(std::ranges::min(chunk->texts), true);
    for (const TextChunk* chunk : right) longer.painted.emplace_back(std::ranges::min(chunk->texts), false);
    longer.common +=
        !left.empty() && !right.empty() && std::abs(left.back()->baseline - right.front()->baseline) < kOneHeight;
    if (!Sign::GoesOn(longer)) return false;
    // Sides with lines of their own end at the first common line below the area, where something else begins.
    if (line.baseline < box_.bottom && longer.common > run->common && 2 * run->common < run->FewestLines())
      return false;
    *run = std::move(longer);
    return true;
  }

  const std::vector<ChunkLine>& lines_;
  const FloatRect& box_;
  const double edge_;
};

/// Returns the strips that all lines with several texts leave free. A single text may stand in one of the columns, or
/// across them all, and takes no strip away.
WhiteStrips FreeStrips(const TableArea& area) {
  const auto isDivided = [](const ChunkLine& line) { return line.chunks.size() > 1; };
  const auto first = std::ranges::find_if(area.lines, isDivided);
  if (first == area.lines.end()) return WhiteStrips(area.lines.front());
  WhiteStrips white(*first);
  for (const ChunkLine& line : area.lines)
    if (isDivided(line)) white = white.With(line);
  for (const ChunkLine& line : area.lines)
    if (const WhiteStrips more = white.With(line); more.Count() >= white.Count()) white = more;
  return white;
}

}  // namespace

std::vector<std::vector<ChunkLine>> PartSideBySide(const std::vector<ChunkLine>& lines, const TableArea& area) {
  std::vector<std::vector<ChunkLine>> parts;
  size_t most = 0;
  const auto tryWith = [&](const auto& finder) {
    const std::optional<PartedRun> run = finder.Find();
    if (!run || run->Lines() <= most) return;
    most = run->Lines();
    parts = finder.Part(*run);
  };
  for (const double edge : FreeStrips(area).Middles()) {
    if (HasAddressBesideFacts(edge, area))
      return PartAt(edge, lines, FirstBelow(lines, area.box.top) - lines.begin(),
                    FirstBelow(lines, area.box.bottom) - lines.begin());
    tryWith(RunFinder<OnePaintedFirst>(lines, area.box, edge));
    tryWith(RunFinder<InOwnLines>(lines, area.box, edge));
    if (HeadedAlike::IsAt(edge, area)) tryWith(RunFinder<HeadedAlike>(lines, area.box, edge));
  }
  return parts;
}

}  // namespace host
