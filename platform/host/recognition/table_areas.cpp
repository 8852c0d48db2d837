#include "platform/host/recognition/table_areas.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

struct Span {
  double from;
  double to;
};

constexpr double kFar = 1e9;

/// The white of a line: between its chunks, and on both sides.
std::vector<Span> White(const ChunkLine& line) {
  std::vector<Span> white = {{-kFar, line.chunks.front().box.left}};
  for (size_t i = 1; i < line.chunks.size(); ++i)
    white.push_back({line.chunks[i - 1].box.right, line.chunks[i].box.left});
  white.push_back({line.chunks.back().box.right, kFar});
  return white;
}

std::vector<Span> Common(const std::vector<Span>& a, const std::vector<Span>& b, double narrowest) {
  std::vector<Span> common;
  for (size_t i = 0, j = 0; i < a.size() && j < b.size();) {
    const Span span = {std::max(a[i].from, b[j].from), std::min(a[i].to, b[j].to)};
    if (span.to - span.from > narrowest) common.push_back(span);
    a[i].to < b[j].to ? ++i : ++j;
  }
  return common;
}

/// Successive lines whose white leaves at least one upright strip free between their text.
class Run {
 public:
  Run(size_t first, const ChunkLine& line) : first_(first), last_(first), rows_(1), white_(White(line)), line_(line) {}

  /// False when the line cannot belong to the same columns.
  bool Add(size_t number, const ChunkLine& line) {
    const std::vector<Span> white = Common(white_, White(line), 0.35 * line.size);
    if (white.size() < 3) return false;  // the two sides are always white
    white_ = white;
    last_ = number;
    ++rows_;
    line_ = line;
    return true;
  }
  /// For a line with one chunk: does it stand in one column?
  bool IsInColumn(const ChunkLine& line) const {
    return Common(white_, White(line), 0.35 * line.size).size() >= white_.size();
  }

  size_t First() const { return first_; }
  size_t Last() const { return last_; }
  int Rows() const { return rows_; }
  const ChunkLine& LastLine() const { return line_; }

 private:
  size_t first_;
  size_t last_;
  int rows_;
  std::vector<Span> white_;
  ChunkLine line_;
};

class AreaFinder {
 public:
  AreaFinder(std::vector<ChunkLine> lines, const TableRules& rules) : lines_(std::move(lines)), rules_(rules) {}

  std::vector<TableArea> Find() {
    FindBetweenRules();
    FindRuns();
    return std::move(areas_);
  }

 private:
  /// Rules of one width with rows between them, from the first to the last.
  void FindBetweenRules() {
    const std::vector<TableRule>& all = rules_.Horizontal();
    // The widest first: short rules stand under the headings of a table.
    std::vector<size_t> order(all.size());
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin(), order.end(), [&all](size_t a, size_t b) { return all[a].Length() > all[b].Length(); });
    // Where filled boxes end is no rule: the grounds of program text are of one width too. Those of cells show joints.
    std::vector<bool> isUsed(all.size());
    for (size_t i = 0; i < all.size(); ++i) isUsed[i] = !all[i].isDrawn && all[i].joints.empty();
    for (size_t widest : order) {
      if (isUsed[widest]) continue;
      std::vector<const TableRule*> chain;
      const TableRule* tried = nullptr;  // below a heading in the table that nothing stands beside
      for (size_t i = all.size(); i-- > 0;) {
        constexpr double kSameWidth = 4;
        const TableRule& rule = all[i];
        if (isUsed[i] || std::abs(rule.from - all[widest].from) > kSameWidth ||
            std::abs(rule.to - all[widest].to) > kSameWidth)
          continue;
        isUsed[i] = true;
        if (!chain.empty() && IsDouble(*chain.back(), rule)) {
          if (!tried) chain.push_back(&rule);
          continue;
        }
        if (!chain.empty() && HasRows(tried ? *tried : *chain.back(), rule)) {
          if (tried) chain.push_back(tried);
          tried = nullptr;
        } else if (!tried && IsInTable(chain) && IsOneLine(*chain.back(), rule)) {
          tried = &rule;
          continue;
        } else {
          Take(chain);
          chain.clear();
          if (tried) chain.push_back(tried);
          if (tried && !HasRows(*tried, rule)) chain.clear();
          tried = nullptr;
        }
        chain.push_back(&rule);
      }
      Take(chain);
    }
  }

  /// Is there a row between the rules already, or is the only one ruled cell by cell?
  static bool IsInTable(const std::vector<const TableRule*>& chain) {
    return chain.size() > 1 || (chain.size() == 1 && !chain.front()->joints.empty());
  }

  /// Places where the pieces of two rules or more meet.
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

  std::vector<ChunkLine>::const_iterator FirstBelow(double y) const {
    return std::partition_point(lines_.begin(), lines_.end(), [y](const ChunkLine& line) { return line.baseline > y; });
  }

  /// Does the text between the rules stand in columns?
  bool HasRows(const TableRule& top, const TableRule& bottom) const {
    const std::vector<double> joints = CommonJoints({&top, &bottom});
    if (!joints.empty()) return HasCells(top, bottom, joints);
    int divided = 0;
    int others = 0;
    for (auto line = FirstBelow(top.position); line != lines_.end() && line->baseline > bottom.position; ++line) {
      const ChunkLine part = Between(*line, top.from, top.to);
      double sentence = 0;  // as wide as text goes on without a gap that parts columns
      for (size_t i = 0; i < part.chunks.size(); ++i) {
        const TextChunk& chunk = part.chunks[i];
        if (chunk.isProse) return false;
        const bool goesOn =
            i > 0 && !chunk.isParted && chunk.box.left - part.chunks[i - 1].box.right < 1.1 * line->size;
        sentence = chunk.Width() + (goesOn ? sentence : 0);
        if (sentence > 0.8 * top.Length()) return false;
      }
      if (part.chunks.size() > 1) ++divided;
      if (part.chunks.size() == 1) ++others;
    }
    return divided > 0 && 3 * divided >= others;  // the head of a row may stand in several lines
  }

  /// Does the text between the rules keep to the columns, and is there more than one with text?
  bool HasCells(const TableRule& top, const TableRule& bottom, const std::vector<double>& edges) const {
    std::vector<bool> hasText(edges.size() + 1);
    int crossing = 0;
    int inside = 0;
    for (auto line = FirstBelow(top.position); line != lines_.end() && line->baseline > bottom.position; ++line)
      for (const TextChunk& chunk : Between(*line, top.from, top.to).chunks) {
        constexpr double kSlack = 1;
        const size_t first = PlaceOf(chunk.box.left + kSlack, edges);
        const bool isInside = first == PlaceOf(chunk.box.right - kSlack, edges);
        if (isInside) hasText[first] = true;
        ++(isInside ? inside : crossing);
      }
    return std::count(hasText.begin(), hasText.end(), true) > 1 && inside > crossing;
  }

  static size_t PlaceOf(double x, const std::vector<double>& edges) {
    return std::upper_bound(edges.begin(), edges.end(), x) - edges.begin();
  }

  static bool IsDouble(const TableRule& top, const TableRule& bottom) {
    constexpr double kSmallestLine = 5;
    return top.position - bottom.position < kSmallestLine;
  }

  bool IsOneLine(const TableRule& top, const TableRule& bottom) const {
    const auto line = FirstBelow(top.position);
    return line != lines_.end() && line->baseline > bottom.position &&
           top.position - bottom.position < 2.2 * line->size;
  }

  /// The chunks of the line between two places.
  static ChunkLine Between(const ChunkLine& line, double left, double right) {
    ChunkLine part = line;
    std::erase_if(part.chunks, [&](const TextChunk& c) { return c.box.right < left || c.box.left > right; });
    return part;
  }

  /// Puts together what stands between the same edges: justified text has gaps as wide as those between columns.
  static ChunkLine Joined(ChunkLine line, const std::vector<double>& edges) {
    if (edges.empty()) return line;
    std::vector<TextChunk> chunks;
    for (TextChunk& chunk : line.chunks) {
      constexpr float kSlack = 1;
      if (chunks.empty() ||
          PlaceOf(chunk.box.right - kSlack, edges) != PlaceOf(chunks.back().box.left + kSlack, edges)) {
        chunks.push_back(std::move(chunk));
        continue;
      }
      TextChunk& last = chunks.back();
      last.box = Union(last.box, chunk.box);
      last.texts.insert(last.texts.end(), chunk.texts.begin(), chunk.texts.end());
      last.letters += chunk.letters;
      last.digits += chunk.digits;
    }
    line.chunks = std::move(chunks);
    return line;
  }

  /// Makes an area of what stands between the first and the last of the rules.
  void Take(const std::vector<const TableRule*>& rules) {
    if (rules.size() < 2) return;
    const TableRule& top = *rules.front();
    const TableRule& bottom = *rules.back();
    TableArea area;
    area.isRuled = true;
    area.edges = CommonJoints(rules);
    int divided = 0;
    for (ChunkLine& line : lines_) {
      if (line.baseline > top.position || line.baseline < bottom.position) continue;
      ChunkLine part = Joined(Between(line, top.from, top.to), area.edges);
      if (part.chunks.empty()) continue;
      divided += part.chunks.size() > 1;
      for (const TextChunk& chunk : part.chunks) area.box = Union(area.box, chunk.box);
      area.lines.push_back(std::move(part));
    }
    if (divided < 2) return;
    const double above = AddHead(top, &area);
    const double below = bottom.isDrawn ? bottom.position : AddRowsBelow(bottom, &area);
    for (ChunkLine& line : lines_)
      if (line.baseline < above && line.baseline > below)
        std::erase_if(line.chunks, [&](const TextChunk& c) { return c.box.right >= top.from && c.box.left <= top.to; });
    std::erase_if(lines_, [](const ChunkLine& line) { return line.chunks.empty(); });
    areas_.push_back(std::move(area));
  }

  /// The head may stand above the first rule across the whole table. Answers where the table begins.
  double AddHead(const TableRule& top, TableArea* area) const {
    double begin = top.position;
    std::vector<ChunkLine> head = HeadOverCells(top, area->edges);
    for (ChunkLine& line : head) {
      begin = line.top;
      for (const TextChunk& chunk : line.chunks) area->box = Union(area->box, chunk.box);
      area->lines.insert(area->lines.begin(), std::move(line));
    }
    for (auto line = FirstBelow(begin); line != lines_.begin();) {
      --line;
      ChunkLine part = Joined(Between(*line, top.from, top.to), area->edges);
      const ChunkLine& next = area->lines.front();
      if (part.chunks.empty()) continue;
      const auto isProse = [](const TextChunk& chunk) { return chunk.isProse; };
      if (line->baseline - next.baseline > 3 * next.size ||
          std::any_of(part.chunks.begin(), part.chunks.end(), isProse))
        break;
      const size_t count = part.chunks.size();
      const bool isHead = count > 2 ? count + 1 >= next.chunks.size()
                                    : count > 1 && count == next.chunks.size() &&
                                          (AreAligned(part, next) || (IsBold(part) && !IsBold(next)));
      const bool isEven = isHead && Common(White(part), White(next), 0.35 * next.size).size() >= next.chunks.size();
      if (!isEven && !IsOverRule(part, next)) break;
      begin = line->top;
      for (const TextChunk& chunk : part.chunks) area->box = Union(area->box, chunk.box);
      area->lines.insert(area->lines.begin(), std::move(part));
    }
    return begin;
  }

  /// The lines above the rule that head the columns between the edges, from below; none when they leave some columns
  /// without head.
  std::vector<ChunkLine> HeadOverCells(const TableRule& top, const std::vector<double>& edges) const {
    if (edges.empty()) return {};
    constexpr double kSlack = 1;
    std::vector<ChunkLine> head;
    std::vector<bool> isHeaded(edges.size() + 1);
    for (auto line = FirstBelow(top.position); line != lines_.begin();) {
      ChunkLine part = Joined(Between(*--line, top.from, top.to), edges);
      if (part.chunks.empty()) continue;
      const double distance = part.baseline - (head.empty() ? top.position : head.back().baseline);
      const bool isAlone = part.chunks.size() == 1;
      if (distance > (isAlone ? 1.35 : 2.5) * part.size) break;
      const auto first = [&](const TextChunk& chunk) { return PlaceOf(chunk.box.left + kSlack, edges); };
      const auto last = [&](const TextChunk& chunk) { return PlaceOf(chunk.box.right - kSlack, edges); };
      const bool isInside = std::all_of(part.chunks.begin(), part.chunks.end(),
                                        [&](const TextChunk& chunk) { return first(chunk) == last(chunk); });
      // Another line over several columns is the title, or text.
      const bool isFull = AreHeaded(isHeaded);
      if (!isInside && (head.empty() || ((isAlone || isFull) && !IsOverRule(part, head.back())))) break;
      if (isFull && isInside && distance > 1.35 * part.size) break;
      if (std::any_of(part.chunks.begin(), part.chunks.end(), [](const TextChunk& chunk) { return chunk.isProse; }))
        break;
      for (const TextChunk& chunk : part.chunks)
        std::fill(isHeaded.begin() + first(chunk), isHeaded.begin() + last(chunk) + 1, true);
      head.push_back(std::move(part));
    }
    if (!AreHeaded(isHeaded)) head.clear();
    return head;
  }

  /// The row heads often have no heading.
  static bool AreHeaded(const std::vector<bool>& columns) {
    return std::count(columns.begin(), columns.end(), false) <= (columns.size() > 2 ? 1 : 0);
  }

  /// Where every other row is shaded, the last ones may stand below the last ground. Answers where the table ends.
  double AddRowsBelow(const TableRule& bottom, TableArea* area) const {
    double end = bottom.position;
    if (area->edges.empty()) return end;
    double pitch = 0;
    for (size_t i = 1; i < area->lines.size(); ++i)
      pitch = std::max(pitch, area->lines[i - 1].baseline - area->lines[i].baseline);
    double last = area->lines.back().baseline;
    std::vector<ChunkLine> rows;  // a row of one cell counts when others follow
    for (auto line = FirstBelow(bottom.position); line != lines_.end(); ++line) {
      ChunkLine part = Joined(Between(*line, bottom.from, bottom.to), area->edges);
      if (part.chunks.empty()) continue;
      if (last - part.baseline > 1.2 * pitch || !KeepsToColumns(part, area->edges)) break;
      last = part.baseline;
      rows.push_back(std::move(part));
      if (rows.back().chunks.size() < 2) continue;
      end = rows.back().bottom;
      for (ChunkLine& row : rows) {
        for (const TextChunk& chunk : row.chunks) area->box = Union(area->box, chunk.box);
        area->lines.push_back(std::move(row));
      }
      rows.clear();
    }
    return end;
  }

  static bool KeepsToColumns(const ChunkLine& line, const std::vector<double>& edges) {
    constexpr double kSlack = 1;
    return line.chunks.size() == 1 || std::all_of(line.chunks.begin(), line.chunks.end(), [&](const TextChunk& chunk) {
             return !chunk.isProse &&
                    PlaceOf(chunk.box.left + kSlack, edges) == PlaceOf(chunk.box.right - kSlack, edges);
           });
  }

  static bool AreAligned(const ChunkLine& a, const ChunkLine& b) {
    constexpr float kHair = 1.5;
    return std::equal(
        a.chunks.begin(), a.chunks.end(), b.chunks.begin(), b.chunks.end(),
        [](const TextChunk& one, const TextChunk& other) { return std::abs(one.box.left - other.box.left) < kHair; });
  }

  static bool IsBold(const ChunkLine& line) {
    return std::all_of(line.chunks.begin(), line.chunks.end(), [](const TextChunk& chunk) { return chunk.isBold; });
  }

  /// A heading with a rule below it that ends where its columns do.
  bool IsOverRule(const ChunkLine& heading, const ChunkLine& next) const {
    const FloatRect& box = heading.chunks.front().box;
    return std::any_of(rules_.Horizontal().begin(), rules_.Horizontal().end(), [&](const TableRule& rule) {
      return rule.position < heading.baseline && rule.position > next.baseline && rule.from < box.left - next.size &&
             rule.to > box.right + next.size && rule.from > next.chunks.front().box.right;
    });
  }

  bool HasRuleBetween(double top, double bottom, const FloatRect& box) const {
    const std::vector<TableRule>& all = rules_.Horizontal();
    auto rule =
        std::lower_bound(all.begin(), all.end(), bottom, [](const auto& r, double y) { return r.position < y; });
    for (; rule != all.end() && rule->position < top; ++rule) {
      const double common = std::min<double>(rule->to, box.right) - std::max<double>(rule->from, box.left);
      if (rule->isDrawn && common > 0.8 * (box.right - box.left)) return true;
    }
    return false;
  }

  /// Long cells look like running text, but they begin where the others of their column do.
  std::vector<ChunkLine> WithLongCells(const std::vector<ChunkLine>& lines) const {
    std::vector<double> edges;
    for (const ChunkLine& line : lines)
      for (const TextChunk& chunk : line.chunks) edges.push_back(chunk.box.left);
    std::sort(edges.begin(), edges.end());
    const auto isCell = [&edges](const TextChunk& chunk) {
      constexpr float kHair = 0.5;
      const auto edge = std::lower_bound(edges.begin(), edges.end(), chunk.box.left - kHair);
      return edge != edges.end() && *edge < chunk.box.left + kHair;
    };
    std::vector<ChunkLine> whole;
    for (const ChunkLine& line : all_) {
      if (line.baseline > lines.front().baseline || line.baseline < lines.back().baseline) continue;
      ChunkLine part = line;
      std::erase_if(part.chunks, [&](const TextChunk& chunk) { return chunk.isProse && !isCell(chunk); });
      if (!part.chunks.empty()) whole.push_back(std::move(part));
    }
    return whole;
  }

  void FindRuns() {
    all_ = lines_;
    for (ChunkLine& line : lines_) std::erase_if(line.chunks, [](const TextChunk& chunk) { return chunk.isProse; });
    std::erase_if(lines_, [](const ChunkLine& line) { return line.chunks.empty(); });
    for (size_t i = 0; i < lines_.size(); ++i) {
      if (lines_[i].chunks.size() < 2 || IsStretched(lines_[i])) continue;
      const Run run = Follow(i);
      FloatRect box;
      for (size_t j = run.First(); j <= run.Last(); ++j)
        for (const TextChunk& chunk : lines_[j].chunks) box = Union(box, chunk.box);
      if (run.Rows() < 2) continue;
      const size_t below = BelowTitle(run.First(), run.Last(), box);
      const size_t first = below > run.First() ? below : HeadOf(below, box);
      TableArea area;
      const size_t last = EndOfLastRow(run);
      area.lines = WithLongCells({lines_.begin() + first, lines_.begin() + last + 1});
      for (const ChunkLine& line : area.lines)
        for (const TextChunk& chunk : line.chunks) area.box = Union(area.box, chunk.box);
      areas_.push_back(std::move(area));
      i = last;
    }
  }

  /// The last row may have a cell with more lines than the others. They go on where the ones above had no more room.
  size_t EndOfLastRow(const Run& run) const {
    size_t last = run.Last();
    while (last + 1 < lines_.size() && lines_[last + 1].chunks.size() == 1 && GoesOnInCell(run.First(), last + 1))
      ++last;
    return last;
  }

  bool GoesOnInCell(size_t first, size_t number) const {
    const ChunkLine& line = lines_[number];
    const TextChunk& chunk = line.chunks.front();
    double width = 0;  // of the column
    const TextChunk* above = nullptr;
    for (size_t i = first; i < number; ++i)
      for (const TextChunk& other : lines_[i].chunks) {
        constexpr float kHair = 1;
        if (std::abs(other.box.left - chunk.box.left) > kHair) continue;
        width = std::max(width, other.Width());
        const bool isNext = lines_[i].baseline - line.baseline < 1.3 * line.size;
        if (isNext && std::abs(lines_[i].size - line.size) < 0.05 * line.size) above = &other;
      }
    return above && above->isBold == chunk.isBold && !chunk.startsWithCapital && chunk.Width() < 1.05 * width &&
           above->Width() + 0.2 * line.size + chunk.firstWord > 0.97 * width;
  }

  /// A justified line with few words: all its gaps are as wide, which those between columns never are.
  static bool IsStretched(const ChunkLine& line) {
    constexpr size_t kFewest = 4;
    if (line.chunks.size() < kFewest) return false;
    const auto gap = [&line](size_t i) { return line.chunks[i].box.left - line.chunks[i - 1].box.right; };
    int letters = line.chunks[0].letters - line.chunks[0].digits;
    for (size_t i = 1; i < line.chunks.size(); ++i) {
      if (std::abs(gap(i) - gap(1)) > 0.1 * line.size) return false;
      letters += line.chunks[i].letters - line.chunks[i].digits;
    }
    return letters > 0;
  }

  Run Follow(size_t first) const {
    Run run(first, lines_[first]);
    int strange = 0;
    double pitch = 0;
    constexpr size_t kLongestCell = 30;  // lines that have text in one column only
    for (size_t i = first + 1; i < lines_.size() && strange < 2 && i - run.Last() < kLongestCell; ++i) {
      const ChunkLine& line = lines_[i];
      const double distance = lines_[i - 1].baseline - line.baseline;
      if (distance > std::max(2.6 * line.size, 1.7 * pitch)) break;
      if (line.chunks.size() > 1 && run.Add(i, line)) {
        strange = 0;
        pitch = std::max(pitch, distance);
      } else if (line.chunks.size() > 1 || !run.IsInColumn(line)) {
        ++strange;
      }
    }
    return run;
  }

  /// A title may begin where the first columns do. It has less parts than the head below the rule.
  size_t BelowTitle(size_t first, size_t last, const FloatRect& box) const {
    for (size_t i = first; i < last && i < first + 2; ++i)
      if (HasRuleBetween(lines_[i].bottom + 1, lines_[i + 1].top - 2, box))
        return 2 * lines_[i].chunks.size() < lines_[i + 1].chunks.size() ? i + 1 : first;
    return first;
  }

  /// What stands between the first rule of a table and its first row belongs to it.
  size_t HeadOf(size_t first, const FloatRect& box) const {
    constexpr size_t kMostLines = 8;
    size_t head = first;
    for (size_t i = first; i > 0 && first - i < kMostLines; --i) {
      if (lines_[i - 1].baseline - lines_[i].baseline > 3 * lines_[i].size) break;
      if (HasRuleBetween(lines_[i - 1].bottom + 1, lines_[i].top - 2, box)) {
        head = i;
        if (lines_[i - 1].chunks.size() < 2) break;  // the title
      }
    }
    return head;
  }

  std::vector<ChunkLine> lines_;
  std::vector<ChunkLine> all_;  // with running text
  const TableRules& rules_;
  std::vector<TableArea> areas_;
};

}  // namespace

std::vector<TableArea> FindTableAreas(const std::vector<ChunkLine>& lines, const TableRules& rules) {
  return AreaFinder(lines, rules).Find();
}

}  // namespace host
