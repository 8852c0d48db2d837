#include "platform/host/recognition/scans/scanned_columns.h"

#include <algorithm>
#include <array>
#include <numeric>
#include <ranges>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/scans/scanned_rows.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// Words of one row without a wide gap, from left to right.
struct WordRun {
  std::vector<int> texts;
  FloatRect box;
  double baseline = 0;
  double size = 0;
  /// The only ones that touch its column right above and below.
  int above = -1;
  int below = -1;
  /// The one before in its row.
  int left = -1;
};

/// Runs below each other that share no line with their neighbours.
struct RunColumn {
  std::vector<int> runs;
  FloatRect box;
  size_t words = 0;

  /// Lists, numbers and names are read along their rows.
  bool IsProse() const {
    constexpr size_t kFewestWords = 2;  // in a line
    return runs.size() > 1 && words >= kFewestWords * runs.size();
  }
  bool IsBeside(const RunColumn& other) const {
    return std::min(box.top, other.box.top) > std::max(box.bottom, other.box.bottom) &&
           (box.right < other.box.left || box.left > other.box.right);
  }
};

std::vector<WordRun> RunsOf(const std::vector<TextPiece>& texts) {
  const std::vector<std::vector<int>> rows = ScannedRows(texts);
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
      run.texts.push_back(text);
      run.box = Union(run.box, piece.box);
      run.size = std::max(run.size, piece.size);
    }
  }
  return runs;
}

/// Links each run with that right below it, as far as they have only each other there.
void Link(std::vector<WordRun>* runs) {
  constexpr double kFarthest = 2.2;  // of the size
  const int count = static_cast<int>(runs->size());
  std::vector<int> above(count);
  for (int i = 0; i < count; ++i) {
    WordRun& run = (*runs)[i];
    int met = 0;
    double row = 0;
    for (int j = i + 1; j < count; ++j) {
      const WordRun& next = (*runs)[j];
      if (run.baseline - next.baseline > kFarthest * std::max(run.size, next.size)) break;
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
    }
  }
  return columns;
}

/// The text that a word is read with, its place in the column of that, and how far it stands behind that place.
using Place = std::array<int, 3>;

void GatherProse(const std::vector<RunColumn>& columns, const std::vector<WordRun>& runs, std::vector<Place>* places) {
  for (const RunColumn& column : columns) {
    const auto isBeside = [&column](const RunColumn& other) { return other.IsProse() && other.IsBeside(column); };
    if (!column.IsProse() || std::ranges::none_of(columns, isBeside)) continue;
    std::vector<int> texts;
    for (const int run : column.runs) texts.insert(texts.end(), runs[run].texts.begin(), runs[run].texts.end());
    const int first = std::ranges::min(texts);
    for (int i = 0; i < std::ssize(texts); ++i) (*places)[texts[i]] = {first, i, 0};
  }
}

/// The texts above and below a run tell whether it is in one column with what stands left of it.
class TextAround {
 public:
  TextAround(const std::vector<RunColumn>& columns, const std::vector<WordRun>& runs)
      : runs_(runs), isProse_(runs.size()) {
    for (const RunColumn& column : columns)
      for (const int run : column.runs) isProse_[run] = column.IsProse();
  }

  bool IsProse(int run) const { return isProse_[run]; }
  /// True when the nearest text above the run, or else below it, does not stand in the column of the one left of it.
  bool PartsFromLeft(int run) const {
    const int above = Nearest(run, -1);
    const int nearest = above >= 0 ? above : Nearest(run, 1);
    return nearest >= 0 && !AreStacked(runs_[nearest].box, runs_[runs_[run].left].box);
  }

 private:
  /// -1 for none.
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

/// Numbers, names and what stands alone go on with their row.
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

void GatherScannedColumns(PagePieces* page) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  std::vector<WordRun> runs = RunsOf(page->texts);
  const auto isFromRight = [](const TextPiece& piece) { return IsRightToLeft(piece.text); };
  if (runs.empty() || runs.size() > kMost || std::ranges::any_of(page->texts, isFromRight)) return;
  Link(&runs);
  const std::vector<RunColumn> columns = ColumnsOf(runs);
  std::vector<Place> places;
  for (int i = 0; i < std::ssize(page->texts); ++i) places.push_back({i, 0, 0});
  GatherProse(columns, runs, &places);
  GatherRows(columns, runs, &places);
  Sort(places, page);
}

}  // namespace host
