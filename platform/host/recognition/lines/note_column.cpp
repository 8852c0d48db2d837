#include "platform/host/recognition/lines/note_column.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr double kOneLine = 0.3;  // of the size
constexpr double kSmaller = 0.95;

/// Texts on one baseline without a wide gap.
struct Run {
  std::vector<int> texts;
  FloatRect box;
  double baseline = 0;
  double size = 0;
  bool hasWord = false;
  bool isFixed = false;
  /// Whether it has a word in letters that are not equally wide.
  bool hasProse = false;
  bool startsFixed = false;
};

class NoteFinder {
 public:
  NoteFinder(const PagePieces& page, const std::vector<int>& texts) : runs_(RunsOf(page, texts)) { FindColumn(); }

  /// Returns the texts of the notes, in no order.
  std::vector<int> Find() const {
    constexpr size_t kMost = 3000;  // pages with more are no text to read
    std::vector<int> notes;
    if (!HasArea(column_) || runs_.size() > kMost) return notes;
    for (const bool isLeft : {true, false}) {
      std::vector<const Run*> beside;
      for (const Run& run : runs_)
        if (run.baseline < column_.top && (isLeft ? run.box.right < column_.left : run.box.left > column_.right))
          beside.push_back(&run);
      if (!AreNotes(beside)) continue;
      for (const Run* run : beside) notes.insert(notes.end(), run->texts.begin(), run->texts.end());
    }
    return notes;
  }

 private:
  /// Returns the runs of the texts, from the top of the page.
  static std::vector<Run> RunsOf(const PagePieces& page, std::vector<int> texts) {
    constexpr double kWidestBlank = 0.8;  // of the size
    const auto textOf = [&page](int text) -> const TextPiece& { return page.texts[text]; };
    std::ranges::sort(texts, std::greater(), [&](int text) { return textOf(text).baseline; });
    std::vector<Run> runs;
    for (auto row = texts.begin(), end = row; row != texts.end(); row = end) {
      const TextPiece& first = textOf(*row);
      while (end != texts.end() && first.baseline - textOf(*end).baseline < kOneLine * first.size) ++end;
      std::sort(row, end, [&](int a, int b) { return textOf(a).box.left < textOf(b).box.left; });
      for (auto text = row; text != end; ++text) {
        const TextPiece& piece = textOf(*text);
        if (text == row || piece.box.left - runs.back().box.right > kWidestBlank * piece.size)
          runs.push_back({.texts = {},
                          .box = piece.box,
                          .baseline = piece.baseline,
                          .size = piece.size,
                          .startsFixed = piece.isFixed});
        Run& run = runs.back();
        run.texts.push_back(*text);
        run.box = Union(run.box, piece.box);
        run.size = std::max(run.size, piece.size);
        const bool isWord = std::ranges::count_if(piece.text, IsLetter) > 2;
        run.hasWord |= isWord;
        run.isFixed |= piece.isFixed;
        run.hasProse |= isWord && !piece.isFixed;
      }
    }
    return runs;
  }

  /// Finds the column of the text. Most of its lines begin in one place, but for indents.
  void FindColumn() {
    constexpr double kNarrowest = 15;  // of the size
    constexpr double kIndent = 3;
    constexpr size_t kFewest = 4;
    std::vector<const Run*> lines;
    std::map<long, size_t> starts;
    for (const Run& run : runs_) {
      if (run.box.right - run.box.left < kNarrowest * run.size) continue;
      lines.push_back(&run);
      ++starts[std::lround(run.box.left)];
    }
    const auto most = std::ranges::max_element(starts, {}, [](const auto& start) { return start.second; });
    if (lines.size() < kFewest) return;
    std::erase_if(lines, [&](const Run* line) {
      return std::abs(line->box.left - static_cast<double>(most->first)) > kIndent * line->size;
    });
    for (const Run* line : lines) column_ = Union(column_, line->box);
    const auto usual = lines.begin() + lines.size() / 2;
    std::ranges::nth_element(lines, usual, {}, &Run::size);
    size_ = (*usual)->size;
    // Numbers of sections stand a little way in front of the text, and belong to its column.
    const float left = column_.left;
    for (const Run& run : runs_)
      if (!run.hasWord && run.box.right < left && left - run.box.right < kIndent * size_)
        column_.left = std::min(column_.left, run.box.left);
  }

  /// Whether the runs are several notes with white between them, in smaller letters than the text. Nearly all begin on
  /// a line of it.
  bool AreNotes(const std::vector<const Run*>& runs) const {
    constexpr double kNextLine = 2;  // of the size
    constexpr size_t kNearlyAll = 4;
    const bool areWhole = std::ranges::none_of(runs_, [this](const Run& run) { return IsGluedToName(run); });
    FloatRect box;
    size_t notes = 0;
    size_t apart = 0;
    const Run* last = nullptr;
    for (const Run* run : runs) {
      const bool goesOn = last && last->baseline - run->baseline < kNextLine * run->size;
      // Commands stand beside program text, too.
      if (run->size > kSmaller * size_ || !run->hasWord ||
          (run->isFixed && (!areWhole || (!goesOn && !IsPaintedBehindText(*run)))))
        return false;
      notes += !goesOn;
      apart += !goesOn && !StandsByText(*run);
      box = Union(box, run->box);
      last = run;
    }
    return notes > 1 && kNearlyAll * apart < notes && 2 * (box.right - box.left) < column_.right - column_.left &&
           2 * runs.size() < runs_.size();
  }

  /// Whether the line begins with the name of a command in the margin. Such names may stand as close to the text as its
  /// words.
  bool IsGluedToName(const Run& line) const {
    return line.startsFixed && line.hasProse && line.box.left < column_.left - size_ && line.box.right > column_.left;
  }

  /// Whether the note was painted behind the line that it stands beside, as notes within a paragraph are.
  bool IsPaintedBehindText(const Run& note) const {
    return std::ranges::any_of(runs_, [&](const Run& run) {
      return AreStacked(run.box, column_) && std::abs(run.baseline - note.baseline) < kOneLine * size_ &&
             run.hasProse && std::ranges::max(run.texts) < std::ranges::min(note.texts);
    });
  }

  /// Whether the note stands beside a line of the text. Below all long ones, and beside a short one in small letters,
  /// it is in a row with that, as at the foot of web pages.
  bool StandsByText(const Run& note) const {
    return std::ranges::any_of(runs_, [&](const Run& run) {
      return AreStacked(run.box, column_) && std::abs(run.baseline - note.baseline) < kOneLine * size_ &&
             (note.baseline > column_.bottom || note.size <= kSmaller * run.size);
    });
  }

  const std::vector<Run> runs_;
  /// The place that most of the text covers, and the size of its letters.
  FloatRect column_;
  double size_ = 0;
};

}  // namespace

std::vector<int> TakeNotes(const PagePieces& page, std::vector<int>* texts) {
  std::vector<int> notes = NoteFinder(page, *texts).Find();
  std::ranges::sort(notes);
  std::erase_if(*texts, [&notes](int text) { return std::ranges::binary_search(notes, text); });
  return notes;
}

}  // namespace host
