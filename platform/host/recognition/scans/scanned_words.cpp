#include "platform/host/recognition/scans/scanned_words.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <unordered_set>
#include <utility>

#include "platform/host/recognition/scans/scanned_sizes.h"
#include "platform/host/recognition/scans/weighted_median.h"

namespace host {

namespace {

double SlantOf(const std::vector<ScannedRow>& rows) {
  Weighted slopes;
  for (const ScannedRow& row : rows) {
    const ScannedWord& first = *row.front();
    const ScannedWord& last = *row.back();
    const double across = last.x - first.x;
    if (across > 0) slopes.emplace_back(std::atan((last.y - first.y) / across), across * across);
    if (row.size() == 1 && first.slope != 0) slopes.emplace_back(first.slope, first.length * first.length);
  }
  return Median(std::move(slopes));
}

double BaselineOf(const ScannedRow& words) {
  Weighted baselines;
  for (const ScannedWord* word : words) baselines.emplace_back(word->y, word->length);
  return Median(std::move(baselines));
}

void Level(const std::vector<ScannedRow>& rows) {
  for (const ScannedRow& row : rows) {
    const double baseline = BaselineOf(row);
    for (ScannedWord* word : row) word->y = baseline;
  }
}

double UsualLengthOf(const ScannedRow& words) {
  double length = 0;
  for (const ScannedWord* word : words) length += word->usualLength;
  return length;
}

/// Returns how far the words of both may stand above and below each other in one row.
double OneRow(const ScannedRow& row, const ScannedRow& part) {
  // How far apart the baselines of two parts of a row may be, in font sizes.
  constexpr double kOneRow = 0.2;
  // Short parts may be further apart: some boxes reach down to the rule below their word, and no line around them
  // tells.
  constexpr double kOneShortRow = 0.4;
  constexpr double kShort = 6;
  constexpr double kNoSize = 2;  // what is shorter, such as a bullet, tells none
  const auto [shorter, longer] = std::minmax({UsualLengthOf(row), UsualLengthOf(part)});
  const auto [smaller, larger] = std::minmax({row.front()->size, part.front()->size});
  return (longer < kShort ? kOneShortRow : kOneRow) * (shorter < kNoSize ? larger : smaller);
}

/// An edge of some neighbouring words, and how far it lies from where most such edges near it do.
struct WordEdge {
  double place;
  double size;
  double away = 0;
  int alike = 0;
};

/// Finds the places that many edges have but for a hair, and notes how far each edge lies from its place.
void FindPlaces(std::vector<WordEdge>* edges) {
  // How far apart two neighbouring edges of one place may be, and how far the first and the last one, in font sizes.
  constexpr double kNextEdge = 0.1;
  constexpr double kOnePlace = 0.3;
  std::vector<WordEdge*> sorted;
  for (WordEdge& edge : *edges) sorted.push_back(&edge);
  std::ranges::stable_sort(sorted, {}, &WordEdge::place);
  for (auto first = sorted.begin(), end = first; first != sorted.end(); first = end) {
    do ++end;
    while (end != sorted.end() && (*end)->place - (*(end - 1))->place < kNextEdge * (*first)->size &&
           (*end)->place - (*first)->place < kOnePlace * (*first)->size);
    const double place = first[(end - first) / 2]->place;
    for (auto edge = first; edge != end; ++edge) {
      (*edge)->away = place - (*edge)->place;
      (*edge)->alike = static_cast<int>(end - first);
    }
  }
}

}  // namespace

ScannedWords::ScannedWords(std::vector<ScannedWord> words, const FloatPoint& center) : words_(std::move(words)) {
  std::ranges::sort(words_, {}, [](const ScannedWord& word) { return std::pair(word.x, word.y); });
  coversBlank_ = CoversBlank();
  for (ScannedWord& word : words_) word.extent = coversBlank_ ? word.lengthWithBlank : word.length;
  MeasureSizes(Lines());
  Straighten(center);
  const std::vector<ScannedRow> rows = Rows();
  Level(rows);
  const std::vector<ScannedRow> parts = Parts(rows);
  MeasureSizes(parts);
  ChooseSizes(&words_);
  SizeShortParts(parts);
  SizeLinesOfText(parts);
  Align(parts);
  Widen(rows);
}

/// Whether the writer has stretched each word together with its blank. Most stretch the word alone. With the blank, the
/// letters are narrower than the ink.
bool ScannedWords::CoversBlank() {
  constexpr double kTouch = 0.2;  // of the blank
  int apart = 0;
  int touching = 0;
  for (const ScannedRow& line : Lines())
    for (size_t i = 1; i < line.size(); ++i) {
      const ScannedWord& word = *line[i - 1];
      const double blank = word.lengthWithBlank - word.length;
      const double gap = line[i]->x - word.x - word.lengthWithBlank;
      if (blank > 0 && gap > -blank && gap < 2 * blank) ++(gap > kTouch * blank ? apart : touching);
    }
  return apart > touching;
}

/// Whether the writer has placed each word on the lower edge of its ink. Words with a "g" stand lower than their
/// neighbours then.
bool ScannedWords::StandOnInk() {
  const std::vector<ScannedRow> lines = Lines();
  const auto eachPair = [&lines](const auto& visit) {
    for (const ScannedRow& line : lines)
      for (size_t i = 1; i < line.size(); ++i) visit(*line[i - 1], *line[i], line[i]->x - line[i - 1]->x);
  };
  Weighted slopes;
  eachPair([&](const ScannedWord& word, const ScannedWord& next, double across) {
    if (word.depth == next.depth && across > 0) slopes.emplace_back((next.y - word.y) / across, across);
  });
  const double slope = Median(std::move(slopes));
  Weighted steps;
  eachPair([&](const ScannedWord& word, const ScannedWord& next, double across) {
    const double size = std::max(word.size, next.size);
    // Between words that are further apart, a slant makes more difference than the ink.
    if (word.depth != next.depth && across - word.length < size)
      steps.emplace_back((word.y + slope * across - next.y) / size / (next.depth - word.depth), 1);
  });
  return Median(std::move(steps)) > 0.5;
}

/// Returns lines of neighbouring words, as far as they go on to the right on a page that may lie aslant. The order of
/// the words in the page tells less, for tagging puts them into that of reading.
std::vector<ScannedRow> ScannedWords::Lines() {
  // How far up or down the next word of a line may stand, and how far to the right, in the usual font size.
  constexpr double kOneLine = 0.3;
  constexpr double kFarthest = 20;  // further away, the next line may be as near
  constexpr double kSteepest = 0.03;
  constexpr int kMostNear = 8;
  Weighted sizes;
  for (const ScannedWord& word : words_) sizes.emplace_back(word.text->fontSize, word.usualLength);
  const double size = Median(std::move(sizes));
  const auto bandOf = [size](const ScannedWord& word) { return std::floor(word.y / size); };
  std::map<double, ScannedRow> bands;
  for (ScannedWord& word : words_) bands[bandOf(word)].push_back(&word);
  const auto nextTo = [&](const ScannedWord& word) {
    constexpr double kAway = 8;  // how much more a step up or down counts than one to the side
    ScannedWord* next = nullptr;
    double nearest = 0;
    for (const double band : {-1, 0, 1}) {
      const auto row = bands.find(bandOf(word) + band);
      if (row == bands.end()) continue;
      auto other = std::ranges::upper_bound(row->second, word.x + word.length / 2, {}, &ScannedWord::x);
      for (int i = 0; i < kMostNear && other != row->second.end(); ++i, ++other) {
        const double across = (*other)->x - word.x;
        const double step = std::abs((*other)->y - word.y);
        if (across - word.length > kFarthest * size) break;
        if (step > kOneLine * size + kSteepest * across || (next && across + kAway * step >= nearest)) continue;
        next = *other;
        nearest = across + kAway * step;
      }
    }
    return next;
  };
  std::vector<ScannedRow> lines;
  std::unordered_set<const ScannedWord*> taken;
  for (ScannedWord& first : words_) {
    if (taken.contains(&first)) continue;
    lines.emplace_back();
    for (ScannedWord* word = &first; word && taken.insert(word).second; word = nextTo(*word))
      lines.back().push_back(word);
  }
  return lines;
}

std::vector<ScannedRow> ScannedWords::Rows() {
  // The words of a line stand in one row, however its letters reach above and below it.
  std::vector<std::pair<double, ScannedRow>> parts;
  for (ScannedRow& part : Parts(Lines())) {
    const double baseline = BaselineOf(part);
    parts.emplace_back(baseline, std::move(part));
  }
  std::ranges::stable_sort(parts, std::greater(), [](const auto& part) { return part.first; });
  std::vector<ScannedRow> rows;
  double top = 0;
  for (const auto& [baseline, part] : parts) {
    if (rows.empty() || top - baseline > OneRow(rows.back(), part)) {
      rows.emplace_back();
      top = baseline;
    }
    rows.back().insert(rows.back().end(), part.begin(), part.end());
  }
  for (ScannedRow& row : rows) std::ranges::stable_sort(row, {}, &ScannedWord::x);
  return rows;
}

/// Cuts the rows at wide gaps: beside a heading there may be small print.
std::vector<ScannedRow> ScannedWords::Parts(const std::vector<ScannedRow>& rows) const {
  std::vector<ScannedRow> parts;
  for (const ScannedRow& row : rows)
    for (ScannedWord* word : row) {
      const ScannedWord* last = word == row.front() ? nullptr : parts.back().back();
      if (!last || word->x - last->x - last->extent > last->size) parts.emplace_back();
      parts.back().push_back(word);
    }
  return parts;
}

void ScannedWords::Straighten(const FloatPoint& center) {
  const bool standOnInk = StandOnInk();
  if (standOnInk)
    for (ScannedWord& word : words_) word.y += word.depth * word.size;
  // The words of a line stand together, but only those of a whole row are far enough apart for a small angle.
  const double slant = SlantOf(Lines());
  if (standOnInk && slant < 0)  // then the end of a word is its lowest place
    for (ScannedWord& word : words_) word.y -= std::tan(slant) * word.length;
  Turn(slant, center);
  Turn(SlantOf(Rows()), center);
}

void ScannedWords::Turn(double slant, const FloatPoint& center) {
  slant_ += slant;
  const double cosine = std::cos(slant);
  const double sine = std::sin(slant);
  for (ScannedWord& word : words_) {
    const double x = word.x - center.x;
    const double y = word.y - center.y;
    word.x = center.x + cosine * x + sine * y;
    word.y = center.y + cosine * y - sine * x;
    if (word.slope != 0) word.slope -= slant;
  }
}

/// Moves lines that begin or end in nearly one place to that place. The ink of an "A" begins elsewhere than that of a
/// "B", so they were placed a little apart.
void ScannedWords::Align(const std::vector<ScannedRow>& parts) const {
  std::vector<WordEdge> starts;
  std::vector<WordEdge> ends;
  for (const ScannedRow& part : parts) {
    starts.push_back({part.front()->x, part.front()->size});
    ends.push_back({part.back()->x + part.back()->extent, part.back()->size});
  }
  FindPlaces(&starts);
  FindPlaces(&ends);
  for (size_t i = 0; i < parts.size(); ++i) {
    const double away = starts[i].alike >= ends[i].alike ? starts[i].away : ends[i].away;
    for (ScannedWord* word : parts[i]) word->x += away;
  }
}

/// Stretches each word over the white around its letters, which its ink leaves out. Without that, blanks look as wide
/// as the gaps between columns. Some boxes also cut the last letters off.
void ScannedWords::Widen(const std::vector<ScannedRow>& rows) const {
  // How wide a blank is, and how much white a word gets at most, in font sizes.
  constexpr double kBlank = 0.28;
  constexpr double kWidest = 0.2;
  const auto gapBehind = [](const ScannedRow& row, size_t i) { return row[i + 1]->x - row[i]->x - row[i]->extent; };
  Weighted blanks;
  for (const ScannedRow& row : rows)
    for (size_t i = 0; i + 1 < row.size(); ++i)
      if (const double gap = gapBehind(row, i) / row[i]->size; gap > 0 && gap < 1) blanks.emplace_back(gap, 1);
  const double white = std::clamp(Median(std::move(blanks)) - kBlank, 0.0, kWidest);
  for (const ScannedRow& row : rows)
    for (size_t i = 0; i < row.size(); ++i) {
      ScannedWord& word = *row[i];
      const double length = word.extent;
      const double room = i + 1 < row.size() ? gapBehind(row, i) - kBlank * word.size : 0;
      const double cutOff = std::min(word.usualLength * word.size - length, room);
      if (length > 0) word.stretch = 1 + std::max(white * word.size, cutOff) / length;
    }
}

}  // namespace host
