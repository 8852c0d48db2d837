#include "platform/host/recognition/words/woven_columns.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <limits>
#include <numeric>
#include <ranges>
#include <string>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/scans/text_rows.h"
#include "platform/host/recognition/words/joined_words.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// A run of words in one row without a wide gap, from left to right.
struct WordRun {
  std::vector<int> texts;
  /// The words with blanks between them.
  std::u16string text;
  FloatRect box;
  double baseline = 0;
  double size = 0;
  /// The runs right above and below, if each touches the column of no other run there; otherwise -1.
  int above = -1;
  int below = -1;
  /// The run before this one in its row, or -1.
  int left = -1;
};

/// Runs below each other, each linked with the next one.
struct RunColumn {
  std::vector<int> runs;
  FloatRect box;
  size_t words = 0;
  /// The first and the last of the texts in the order of painting.
  int first = std::numeric_limits<int>::max();
  int last = -1;

  /// Whether the column is running text. Lists, numbers and names have fewer words in a line and are read along their
  /// rows.
  bool IsProse() const {
    constexpr size_t kFewestWords = 2;  // in a line
    return runs.size() > 1 && words >= kFewestWords * runs.size();
  }
  bool IsBeside(const RunColumn& other) const {
    return std::min(box.top, other.box.top) > std::max(box.bottom, other.box.bottom) &&
           (box.right < other.box.left || box.left > other.box.right);
  }
};

std::vector<WordRun> RunsOf(const std::vector<TextPiece>& texts, bool isScanned) {
  const std::vector<std::vector<int>> rows = TextRows(texts, isScanned);
  std::vector<WordRun> runs;
  for (const std::vector<int>& row : std::views::reverse(rows)) {
    for (const int text : row) {
      const TextPiece& piece = texts[text];
      const bool isFirst = text == row.front();
      if (isFirst || piece.box.left - runs.back().box.right > std::max(piece.size, runs.back().size)) {
        runs.emplace_back();
        runs.back().baseline = piece.baseline;
        runs.back().left = isFirst ? -1 : static_cast<int>(runs.size()) - 2;
      }
      WordRun& run = runs.back();
      if (!run.texts.empty() && !IsOneWord(texts[run.texts.back()], piece)) run.text += u' ';
      run.text += piece.text;
      run.texts.push_back(text);
      run.box = Union(run.box, piece.box);
      run.size = std::max(run.size, piece.size);
    }
  }
  return runs;
}

/// Links each run with the one right below it where neither has another neighbour on that side.
void Link(std::vector<WordRun>* runs, bool isScanned) {
  constexpr double kFarthest = 2.2;  // of the size
  const int count = static_cast<int>(runs->size());
  std::vector<int> above(count);
  for (int i = 0; i < count; ++i) {
    WordRun& run = (*runs)[i];
    int met = 0;
    double row = 0;
    for (int j = i + 1; j < count; ++j) {
      const WordRun& next = (*runs)[j];
      if (run.baseline - next.baseline >
          kFarthest * (isScanned ? std::max(run.size, next.size) : std::min(run.size, next.size)))
        break;
      if (next.baseline == run.baseline || next.box.left > run.box.right || next.box.right < run.box.left) continue;
      if (met > 0 && next.baseline != row) break;
      row = next.baseline;
      run.below = j;
      ++met;
      ++above[j];
    }
    if (met > 1) run.below = -1;
  }
  for (int i = 0; i < count; ++i) {
    WordRun& run = (*runs)[i];
    if (run.below >= 0 && above[run.below] > 1) run.below = -1;
    if (run.below >= 0) (*runs)[run.below].above = i;
  }
}

std::vector<RunColumn> ColumnsOf(const std::vector<WordRun>& runs) {
  std::vector<RunColumn> columns;
  for (int first = 0; first < std::ssize(runs); ++first) {
    if (runs[first].above >= 0) continue;
    RunColumn& column = columns.emplace_back();
    for (int run = first; run >= 0; run = runs[run].below) {
      column.runs.push_back(run);
      column.box = Union(column.box, runs[run].box);
      column.words += runs[run].texts.size();
      column.first = std::min(column.first, std::ranges::min(runs[run].texts));
      column.last = std::max(column.last, std::ranges::max(runs[run].texts));
    }
  }
  return columns;
}

/// The sort key of a text: the text that it is read with, its place in the column of that text, and how far it stands
/// behind that place.
using Place = std::array<int, 3>;

/// Puts all that was painted in the column behind the text `place`, with raised signs at the end of a line.
void Gather(const RunColumn& column, int place, const std::vector<TextPiece>& texts, std::vector<Place>* places) {
  for (int i = column.first; i <= column.last; ++i)
    if (Gap(column.box, texts[i].box) < texts[i].size / 2) (*places)[i] = {place, i, 0};
}

void GatherProse(const std::vector<RunColumn>& columns, const std::vector<WordRun>& runs, std::vector<Place>* places) {
  for (const RunColumn& column : columns) {
    const auto isBeside = [&column](const RunColumn& other) { return other.IsProse() && other.IsBeside(column); };
    if (!column.IsProse() || std::ranges::none_of(columns, isBeside)) continue;
    int next = 0;
    for (const int run : column.runs)
      for (const int text : runs[run].texts) (*places)[text] = {column.first, next++, 0};
  }
}

/// Returns where the code of a place stands: -1 in "49074 Linden", 1 in "Elmsford EF1 3LP", 0 if there is none. The
/// number of a house is too short for a code.
int SideOfCode(const std::u16string& text) {
  constexpr int kFewestDigits = 4;
  constexpr int kFewestBesideLetters = 2;
  constexpr int kFewestLetters = 3;
  constexpr size_t kLongest = 40;
  const auto first = std::ranges::find_if(text, IsDigit);
  if (first == text.end()) return 0;
  const auto last = std::find_if(text.rbegin(), text.rend(), IsDigit).base();
  const auto begin = std::find(std::make_reverse_iterator(first), text.rend(), u' ').base();
  const auto end = std::find(last, text.end(), u' ');
  const auto isInCode = [](char16_t unit) { return IsCapital(unit) || IsDigit(unit) || unit == u' ' || unit == u'-'; };
  const auto isInName = [&](char16_t unit) { return isInCode(unit) || IsLetter(unit) || unit == u',' || unit == u'.'; };
  const bool isCode =
      std::all_of(begin, end, isInCode) && std::count(begin, end, u' ') < 2 &&
      std::count_if(begin, end, IsDigit) >= (std::any_of(begin, end, IsLetter) ? kFewestBesideLetters : kFewestDigits);
  const auto letters = std::count_if(text.begin(), begin, IsLetter) + std::count_if(end, text.end(), IsLetter);
  const bool isPlace =
      isCode && letters >= kFewestLetters && text.size() <= kLongest && std::ranges::all_of(text, isInName);
  return isPlace ? (end == text.end()) - (begin == text.begin()) : 0;
}

/// Whether nothing but names on the left was painted between the lines of the column.
bool HasNames(const RunColumn& column, const std::vector<WordRun>& runs) {
  bool hasNames = false;
  for (const WordRun& run : runs) {
    const int first = run.texts.front();
    if (first < column.first || first > column.last || Gap(column.box, run.box) <= 0) continue;
    if (run.box.right > column.box.left || std::ranges::any_of(run.text, IsDigit)) return false;
    hasNames = true;
  }
  return hasNames;
}

/// Whether the column is an address: a street with the number of a house stands right above a place with its code. One
/// that was painted in one go behind its name is a value in a list of facts.
bool IsAddress(const RunColumn& column, const std::vector<WordRun>& runs) {
  constexpr size_t kMostLines = 8;
  const auto isAbovePlace = [&runs](int street, int place) {
    const std::u16string& text = runs[street].text;
    const int side = SideOfCode(runs[place].text);
    return side != 0 && side != SideOfCode(text) && HasLetter(text) && std::ranges::any_of(text, IsDigit);
  };
  const auto street = std::ranges::adjacent_find(column.runs, isAbovePlace);
  return column.runs.size() <= kMostLines && street != column.runs.end() &&
         (runs[*street].texts.back() + 1 != runs[street[1]].texts.front() || !HasNames(column, runs));
}

/// Gathers addresses. The columns beside one are read down, too, as at the foot of a letter, unless they are names and
/// their values. Then some columns have no numbers or no words, and those on the left are heard before the address.
void GatherAddresses(const std::vector<RunColumn>& columns, const std::vector<WordRun>& runs,
                     std::vector<TextPiece>* texts, std::vector<Place>* places) {
  const auto has = [&runs](const RunColumn& column, bool (*is)(char16_t)) {
    return std::ranges::any_of(column.runs, [&](int run) { return std::ranges::any_of(runs[run].text, is); });
  };
  const auto gather = [&](const RunColumn& column, int place) {
    Gather(column, place, *texts, places);
    for (const int run : column.runs)
      for (const int text : runs[run].texts) (*texts)[text].isInColumn = true;
  };
  for (const RunColumn& address : columns) {
    if (!IsAddress(address, runs)) continue;
    const auto isFact = [&](const RunColumn& other) {
      return other.IsBeside(address) && !(has(other, IsDigit) && has(other, IsLetter));
    };
    const bool hasFacts = std::ranges::any_of(columns, isFact);
    int place = address.first;
    for (const RunColumn& other : columns) {
      if (!other.IsBeside(address)) continue;
      if (!hasFacts) gather(other, other.first);
      const bool isLeft = other.box.right < address.box.left && other.first < address.last;
      if (hasFacts && isLeft && has(other, IsDigit) && !IsAddress(other, runs)) place = std::max(place, other.last);
    }
    gather(address, place);
  }
}

/// Tells by the texts above and below a run whether it is in one column with the run on its left.
class TextAround {
 public:
  TextAround(const std::vector<RunColumn>& columns, const std::vector<WordRun>& runs)
      : runs_(runs), isProse_(runs.size()) {
    for (const RunColumn& column : columns)
      for (const int run : column.runs) isProse_[run] = column.IsProse();
  }

  bool IsProse(int run) const { return isProse_[run]; }
  /// Whether the nearest text above the run, or else below it, stands outside the column of the run on its left.
  bool PartsFromLeft(int run) const {
    const int above = Nearest(run, -1);
    const int nearest = above >= 0 ? above : Nearest(run, 1);
    return nearest >= 0 && !AreStacked(runs_[nearest].box, runs_[runs_[run].left].box);
  }

 private:
  /// Returns the nearest run in that direction that says something about the column; -1 for none.
  int Nearest(int run, int step) const {
    const FloatRect& box = runs_[run].box;
    const FloatRect& left = runs_[runs_[run].left].box;
    for (int i = run + step; i >= 0 && i < std::ssize(runs_); i += step)
      if (AreStacked(runs_[i].box, box) && (isProse_[i] || AreStacked(runs_[i].box, left))) return i;
    return -1;
  }

  const std::vector<WordRun>& runs_;
  std::vector<bool> isProse_;
};

/// Puts numbers, names and words that stand alone behind the run on their left.
void GatherRows(const std::vector<RunColumn>& columns, const std::vector<WordRun>& runs, std::vector<Place>* places) {
  constexpr size_t kMostWords = 4;
  const TextAround around(columns, runs);
  for (int i = 0; i < std::ssize(runs); ++i) {
    const WordRun& run = runs[i];
    if (run.left < 0 || run.texts.size() > kMostWords || around.IsProse(i) || around.PartsFromLeft(i)) continue;
    Place place = (*places)[runs[run.left].texts.back()];
    for (const int text : run.texts) {
      ++place.back();
      (*places)[text] = place;
    }
  }
}

void Sort(const std::vector<Place>& places, PagePieces* page) {
  std::vector<int> order(places.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&places](int text) { return places[text]; });
  page->Arrange(order);
}

}  // namespace

void GatherWovenColumns(PagePieces* page) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  const auto isFromRight = [](const TextPiece& piece) { return IsRightToLeft(piece.text); };
  if (std::ranges::any_of(page->texts, isFromRight)) return;
  for (const bool isScanned : {true, false}) {
    std::vector<WordRun> runs = RunsOf(page->texts, isScanned);
    if (runs.empty() || runs.size() > kMost) continue;
    Link(&runs, isScanned);
    const std::vector<RunColumn> columns = ColumnsOf(runs);
    std::vector<Place> places;
    for (int i = 0; i < std::ssize(page->texts); ++i) places.push_back({i, 0, 0});
    if (isScanned) {
      GatherProse(columns, runs, &places);
      GatherRows(columns, runs, &places);
    } else {
      GatherAddresses(columns, runs, &page->texts, &places);
    }
    Sort(places, page);
  }
}

}  // namespace host
