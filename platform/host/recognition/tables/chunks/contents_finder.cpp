#include "platform/host/recognition/tables/chunks/contents_finder.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>

#include "platform/host/base/boxes.h"
#include "platform/host/pdf/object.h"
#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/lines/page_number.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Fewer lines that end in the number of a page, or in a link, may be there by chance.
constexpr size_t kFewestRows = 3;

/// A line that ends in the number of a page.
struct ContentsRow {
  const LayoutLine* line;
  std::vector<int> page;
  /// Whether dots or a link lead to the page.
  bool isLed;
  /// Whether the number of the page stands further in, too, and nothing is linked.
  bool isRepeated;
  /// Whether the title is a link, or the page behind a numbered title is one. The page may then stand right behind the
  /// title.
  bool isLinked;
};

/// Rows whose pages stand below each other.
struct ContentsRun {
  std::vector<ContentsRow> rows;

  const LayoutLine& Last() const { return *rows.back().line; }

  bool GoesOn(const ContentsRow& row) const {
    // All of these are in font sizes.
    constexpr double kOneColumn = 1;
    constexpr double kFarthest = 8;
    // The farthest row where the page numbers begin anew: other contents may follow there, below a title of their own.
    constexpr double kOverTitle = 2.5;
    constexpr double kDeepestPart = 8;
    const double size = std::max(Last().look.size, row.line->look.size);
    const bool isInColumn = std::abs(Last().end - row.line->end) < kOneColumn * size;
    const bool isBelow = std::abs(Last().start - row.line->start) < kDeepestPart * size;
    return (isInColumn || (rows.back().isLinked && row.isLinked && isBelow)) &&
           Last().baseline - row.line->baseline < (rows.back().page <= row.page ? kFarthest : kOverTitle) * size;
  }

  /// Whether the first row is the running title and its page: no link leads on from there, but from all other rows.
  bool HasTitle() const {
    return rows.size() > kFewestRows && !rows.front().isLed &&
           std::all_of(rows.begin() + 1, rows.end(), std::mem_fn(&ContentsRow::isLinked));
  }

  /// Whether this is the next column of the same contents, where short lines may leave no room for dots.
  bool GoesOnBeside(const ContentsRun& other) const {
    const LayoutLine& first = *rows.front().line;
    const auto isFalling = [](const ContentsRow& row, const ContentsRow& next) { return next.page < row.page; };
    return rows.size() >= kFewestRows && first.start > other.Last().end &&
           std::abs(first.baseline - other.rows.front().line->baseline) < first.look.size &&
           !isFalling(other.rows.back(), rows.front()) && std::ranges::adjacent_find(rows, isFalling) == rows.end();
  }

  /// Whether the rows are contents. An index has its pages in no order, and the boxes of a form have the numbers of its
  /// lines and dots that lead to them.
  bool IsContents() const {
    constexpr int kRowsForAFall = 10;
    int falls = 0;
    for (size_t i = 1; i < rows.size(); ++i) falls += rows[i].page < rows[i - 1].page;
    const auto isLed = std::ranges::count_if(rows, &ContentsRow::isLed);
    const auto repeated = std::ranges::count_if(rows, &ContentsRow::isRepeated);
    return rows.size() >= kFewestRows && isLed > 1 && 2 * repeated < std::ssize(rows) &&
           kRowsForAFall * falls <= std::ssize(rows);
  }
};

class ContentsFinder {
 public:
  ContentsFinder(const PagePieces& page, bool isRightToLeft) : page_(page), isRightToLeft_(isRightToLeft) {
    for (const AnnotationPiece& annotation : page.annotations)
      if (annotation.kind == AnnotationPiece::kLink && LeadsToPage(*annotation.dictionary))
        links_.push_back(annotation.box);
  }

  std::vector<FoundContents> Find() {
    if (!HasSigns()) return {};
    std::vector<int> texts;
    for (size_t i = 0; i < page_.texts.size(); ++i)
      if (page_.texts[i].IsRunning()) texts.push_back(static_cast<int>(i));
    lines_ = MakeLines(page_, texts, isRightToLeft_);
    std::ranges::stable_sort(lines_, std::greater(), &LayoutLine::baseline);
    JoinNumbers();
    std::vector<FoundContents> found;
    const std::vector<ContentsRun> runs = Runs();
    const auto isContents = [&](const ContentsRun& run) {
      return run.IsContents() || std::ranges::any_of(runs, [&](const ContentsRun& other) {
               return other.IsContents() && run.GoesOnBeside(other);
             });
    };
    for (const ContentsRun& run : runs)
      if (isContents(run))
        if (FoundContents contents = Read(run); !contents.entries.empty()) found.push_back(std::move(contents));
    if (!found.empty()) {
      const std::vector<RuleNet> nets = TableRules(page_).Nets();
      std::erase_if(found, [&nets](const FoundContents& contents) {
        return std::ranges::any_of(nets, [&](const RuleNet& net) { return ArePartedInCells(contents.box, net); });
      });
    }
    return found;
  }

 private:
  static bool LeadsToPage(const QPD_Dictionary& link) {
    const QPD_Dictionary* action = link.GetDictionary("A");
    return link.Has("Dest") || (action && action->GetBytes("S") == "GoTo");
  }

  /// Whether a rule that others cross runs between two of the rows. They are then rows of a table, or one of its
  /// columns, such as names of parts with links.
  static bool ArePartedInCells(const FloatRect& rows, const RuleNet& net) {
    constexpr double kInside = 3;
    const auto isCrossed = [&](const TableRule& floor) {
      return std::ranges::any_of(net.vertical, [&floor](const TableRule& side) {
        return side.position > floor.from + kInside && side.position < floor.to - kInside &&
               side.from < floor.position - kInside && side.to > floor.position + kInside;
      });
    };
    return std::ranges::any_of(net.horizontal, [&](const TableRule& floor) {
      return floor.position > rows.bottom && floor.position < rows.top && floor.from < rows.right &&
             floor.to > rows.left && isCrossed(floor);
    });
  }

  /// Whether the page has enough dots or links for contents. Most pages have not, and need no second look.
  bool HasSigns() const {
    size_t dots = 0;
    for (const TextPiece& piece : page_.texts)
      if (IsLeader(piece.text)) dots += piece.text.size();
    return dots >= kFewestRows * kFewestLeaders || links_.size() >= kFewestRows;
  }

  /// Joins each number of a page to its title: it may stand far from it, or be painted before it with the dots between
  /// them.
  void JoinNumbers() {
    for (size_t i = 0; i < lines_.size(); ++i) {
      LayoutLine& number = lines_[i];
      const size_t page = number.text.find_first_not_of(std::u16string(kLeaders) + u' ');
      if (number.pieces.empty() || page == number.text.npos ||
          PageNumberOf(std::u16string_view(number.text).substr(page)).empty())
        continue;
      LayoutLine* title = nullptr;
      const auto look = [&](size_t other) {
        LayoutLine& line = lines_[other];
        if (std::abs(line.baseline - number.baseline) > kOneBaseline * number.look.size) return false;
        if (!line.pieces.empty() && line.end < number.start && (!title || line.end > title->end)) title = &line;
        return true;
      };
      for (size_t other = i; other-- > 0 && look(other);) continue;
      for (size_t other = i + 1; other < lines_.size() && look(other);) ++other;
      if (!title) continue;
      title->pieces.insert(title->pieces.end(), number.pieces.begin(), number.pieces.end());
      title->text += u' ' + number.text;
      title->end = number.end;
      title->box = Union(title->box, number.box);
      number.pieces.clear();
    }
    std::erase_if(lines_, [](const LayoutLine& line) { return line.pieces.empty(); });
  }

  bool IsLinked(int text) const {
    return std::ranges::any_of(links_, [&](const FloatRect& link) { return HoldsCenter(link, page_.texts[text].box); });
  }

  std::optional<ContentsRow> RowOf(const LayoutLine& line) const {
    std::u16string_view text = line.text;
    const size_t end = text.find_last_of(std::u16string(kLeaders) + u' ');
    if (end == text.npos) return {};
    const std::u16string_view word = text.substr(end + 1);
    std::vector<int> number = PageNumberOf(word);
    text = text.substr(0, end + 1);
    const bool isLinked = IsLinked(line.pieces.back()) || IsLinked(line.pieces[line.labelPieces]);
    // The title needs a letter. With a link a number is enough, for a chapter may be called "2003".
    if (number.empty() || !(isLinked ? HasLetterOrDigit(text) : HasLetter(text)) || EndsInLinkedName(line)) return {};
    const bool isLed = LeadersBehind(text) >= kFewestLeaders || isLinked;
    if (!isLed && !StandsApart(line)) return {};
    const bool isRepeated = !isLinked && (u' ' + line.text).find(u' ' + std::u16string(word) + u' ') != line.text.npos;
    const bool isWhole = IsLinked(line.pieces.front()) || (isLinked && line.labelPieces > 0);
    return ContentsRow{&line, std::move(number), isLed, isRepeated, isWhole};
  }

  /// Returns the gap before a piece of the line, in font sizes.
  double GapBefore(const LayoutLine& line, size_t i) const {
    return Distance(page_.texts[line.pieces[i]].box, page_.texts[line.pieces[i - 1]].box) / line.look.size;
  }

  /// Whether the gap before the last word is wider than a blank.
  bool StandsApart(const LayoutLine& line) const {
    for (size_t i = line.pieces.size() - 1; i > 0; --i)
      if (const double gap = GapBefore(line, i); gap > kWordGap) return gap > kWide;
    return false;
  }

  /// Whether the line ends in a linked name, such as "Chapter 2", and in no page. The link covers several words in a
  /// column of their own then, and no dots lead there.
  bool EndsInLinkedName(const LayoutLine& line) const {
    size_t first = line.pieces.size();
    while (first > 0 && IsLinked(line.pieces[first - 1])) --first;
    return first > static_cast<size_t>(line.labelPieces) && first + 1 < line.pieces.size() &&
           GapBefore(line, first) > kWide && !IsLeader(page_.texts[line.pieces[first - 1]].text);
  }

  std::vector<ContentsRun> Runs() const {
    std::vector<ContentsRun> runs;
    for (const LayoutLine& line : lines_) {
      std::optional<ContentsRow> row = RowOf(line);
      if (!row) continue;
      const auto run = std::ranges::find_if(runs, [&](const ContentsRun& open) { return open.GoesOn(*row); });
      (run == runs.end() ? runs.emplace_back() : *run).rows.push_back(std::move(*row));
    }
    for (ContentsRun& run : runs)
      if (run.HasTitle()) run.rows.erase(run.rows.begin());
    return runs;
  }

  /// Makes contents of the rows and the lines between them, which are the beginnings of long titles, and titles without
  /// a page. Returns nothing when there are so many such lines that this is text with numbers at its edge.
  FoundContents Read(const ContentsRun& run) const {
    double start = run.Last().start;
    double end = run.Last().end;
    for (const ContentsRow& row : run.rows) {
      start = std::min(start, row.line->start);
      end = std::max(end, row.line->end);
    }
    std::vector<const LayoutLine*> lines;
    const LayoutLine* const first = run.rows.front().line;
    std::vector<const LayoutLine*> above;
    for (const LayoutLine& line : lines_) {
      if (line.end < start || line.start > end || &line > &run.Last()) continue;
      (&line < first ? above : lines).push_back(&line);
    }
    for (; !above.empty() && GoesOn(*above.back(), *lines.front(), end); above.pop_back())
      lines.insert(lines.begin(), above.back());
    if (lines.size() > 2 * run.rows.size()) return {};

    FoundContents contents;
    auto row = run.rows.begin();
    const LayoutLine* open = nullptr;  // the beginning of a title that goes on
    for (const LayoutLine* line : lines) {
      if (!open || !GoesOn(*open, *line, end)) contents.entries.emplace_back();
      Add(*line, &contents);
      const bool isRow = row != run.rows.end() && row->line == line;
      row += isRow;
      open = isRow ? nullptr : line;
    }
    for (FoundContents::Entry& entry : contents.entries)
      if (entry.texts.empty()) std::swap(entry.texts, entry.label);
    std::erase_if(contents.entries, [](const FoundContents::Entry& entry) { return entry.texts.empty(); });
    return contents;
  }

  /// Whether the line is the next one of a title that has no page yet.
  bool GoesOn(const LayoutLine& above, const LayoutLine& line, double end) const {
    // Both are in font sizes.
    constexpr double kNextLine = 1.6;
    constexpr double kFlush = 0.5;
    const double size = line.look.size;
    if (above.baseline - line.baseline > kNextLine * size || !AreAlike(above.look, line.look) ||
        above.look.isBold != line.look.isBold || line.label.kind != LineLabel::kNone)
      return false;
    const bool hangs = above.label.kind != LineLabel::kNone && std::abs(line.start - above.bodyStart) < kFlush * size;
    return BeginsSmall(line.text) || hangs || above.end + line.firstWord + size > end;
  }

  void Add(const LayoutLine& line, FoundContents* contents) const {
    contents->box = Union(contents->box, line.box);
    FoundContents::Entry& entry = contents->entries.back();
    const int label = entry.texts.empty() ? line.labelPieces : 0;
    for (int i = 0; i < std::ssize(line.pieces); ++i) {
      const int text = line.pieces[i];
      const bool isLeader = i >= label && IsLeader(page_.texts[text].text);
      (i < label ? entry.label : isLeader ? contents->leaders : entry.texts).push_back(text);
    }
  }

  // Both are in font sizes.
  static constexpr double kOneBaseline = 0.3;
  static constexpr double kWide = 1;

  const PagePieces& page_;
  const bool isRightToLeft_;
  std::vector<FloatRect> links_;
  /// The lines of the page from top to bottom.
  std::vector<LayoutLine> lines_;
};

}  // namespace

void FoundContents::MarkTexts(std::vector<bool>* marks) const {
  for (const int text : leaders) (*marks)[text] = true;
  for (const Entry& entry : entries)
    for (const std::vector<int>& texts : {entry.label, entry.texts})
      for (const int text : texts) (*marks)[text] = true;
}

std::vector<FoundContents> FindContents(const PagePieces& page, bool isRightToLeft) {
  return ContentsFinder(page, isRightToLeft).Find();
}

}  // namespace host
