#include "platform/host/recognition/scanned_words.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <string_view>
#include <unordered_set>
#include <utility>

#include "platform/host/content/shown_text.h"
#include "platform/host/fonts/font.h"
#include "platform/host/fonts/standard_font.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

/// Of the size: how far the words of a row may stand above and below each other.
constexpr double kOneRow = 0.2;

using Weighted = std::vector<std::pair<double, double>>;

double Median(Weighted weighted) {
  std::ranges::sort(weighted);
  double whole = 0;
  for (const auto& [value, weight] : weighted) whole += weight;
  double sum = 0;
  for (const auto& [value, weight] : weighted)
    if ((sum += weight) >= whole / 2) return value;
  return 0;
}

/// How far the ink of a letter reaches below the line, in the size 1.
double DepthOf(char16_t letter) {
  constexpr std::u16string_view kDeep = u"gjpqyç,;()[]{}|/_";
  constexpr std::u16string_view kHigh = u"-\u2013\u2014=~\u2022";
  if (kDeep.find(letter) != kDeep.npos) return 0.21;
  return kHigh.find(letter) != kHigh.npos ? -0.25 : 0;
}

double SlantOf(const std::vector<std::vector<ScannedWord*>>& rows) {
  Weighted slopes;
  for (const std::vector<ScannedWord*>& row : rows) {
    const ScannedWord& first = *row.front();
    const ScannedWord& last = *row.back();
    const double across = last.x - first.x;
    if (across > 0) slopes.emplace_back(std::atan((last.y - first.y) / across), across * across);
    if (row.size() == 1 && first.slope != 0) slopes.emplace_back(first.slope, first.length * first.length);
  }
  return Median(std::move(slopes));
}

void Level(const std::vector<std::vector<ScannedWord*>>& rows) {
  for (const std::vector<ScannedWord*>& row : rows) {
    Weighted baselines;
    for (const ScannedWord* word : row) baselines.emplace_back(word->y, word->length);
    const double baseline = Median(std::move(baselines));
    for (ScannedWord* word : row) word->y = baseline;
  }
}

/// An edge of some neighbouring words, and how far it lies from where most such edges near it do.
struct Edge {
  double place;
  double size;
  double away = 0;
  int alike = 0;
};

/// Finds the places that many edges have but for a hair.
void FindPlaces(std::vector<Edge>* edges) {
  // In font sizes.
  constexpr double kHair = 0.1;
  constexpr double kOnePlace = 0.3;
  std::vector<Edge*> sorted;
  for (Edge& edge : *edges) sorted.push_back(&edge);
  std::ranges::stable_sort(sorted, {}, &Edge::place);
  for (auto first = sorted.begin(), end = first; first != sorted.end(); first = end) {
    do ++end;
    while (end != sorted.end() && (*end)->place - (*(end - 1))->place < kHair * (*first)->size &&
           (*end)->place - (*first)->place < kOnePlace * (*first)->size);
    const double place = first[(end - first) / 2]->place;
    for (auto edge = first; edge != end; ++edge) {
      (*edge)->away = place - (*edge)->place;
      (*edge)->alike = static_cast<int>(end - first);
    }
  }
}

}  // namespace

ScannedWord::ScannedWord(const PlacedText& placed, const Matrix& back) : text(&placed) {
  const TextObject& object = *placed.object;
  const Matrix matrix = object.PreciseMatrix() * placed.placement * back;
  x = matrix.e;
  y = matrix.f;
  slope = std::atan2(matrix.b, matrix.a);
  static const StandardFont& usual = StandardFont::Find("Helvetica", 0);
  const std::vector<TextEntry>& entries = object.Entries();
  double blanks = 0;
  const auto isTakenBack = [&](size_t i) {
    return i + 1 < entries.size() && entries[i + 1].IsKerning() &&
           KerningShift(object.State(), entries[i + 1].position) < -placed.AdvanceOf(static_cast<int>(i)) / 2;
  };
  for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
    if (entries[i].IsKerning()) continue;
    const std::u16string letters = object.State().font->Unicode(entries[i].code);
    const bool isBlank = IsBlank(letters);
    // Tagging puts blanks between words that take no room.
    if (isBlank && isTakenBack(i)) continue;
    lengthWithBlank = placed.EndOf(i) - placed.StartOf(0);
    if (isBlank) {
      blanks += usual.Width(u' ');
      continue;
    }
    length = lengthWithBlank;
    usualLength += std::exchange(blanks, 0);
    for (const char16_t letter : letters) {
      usualLength += usual.Width(letter);
      depth = std::max(depth, DepthOf(letter));
    }
  }
  usualLength /= 1000;
}

ScannedWords::ScannedWords(std::vector<ScannedWord> words, const FloatPoint& center) : words_(std::move(words)) {
  std::ranges::sort(words_, {}, [](const ScannedWord& word) { return std::pair(word.x, word.y); });
  coversBlank_ = CoversBlank();
  MeasureSizes(Lines());
  Straighten(center);
  const std::vector<Row> rows = Rows();
  Level(rows);
  const std::vector<Row> parts = Parts(rows);
  MeasureSizes(parts);
  ChooseSizes();
  SizeShortParts(parts);
  Align(parts);
  Widen(rows);
}

/// Most writers stretch a word alone, some together with its blank, and then the letters are narrower than the ink.
bool ScannedWords::CoversBlank() {
  constexpr double kTouch = 0.2;  // of the blank
  int apart = 0;
  int touching = 0;
  for (const Row& line : Lines())
    for (size_t i = 1; i < line.size(); ++i) {
      const ScannedWord& word = *line[i - 1];
      const double blank = word.lengthWithBlank - word.length;
      const double gap = line[i]->x - word.x - word.lengthWithBlank;
      if (blank > 0 && gap > -blank && gap < 2 * blank) ++(gap > kTouch * blank ? apart : touching);
    }
  return apart > touching;
}

/// Some writers place each word on the lower edge of its ink: those with a "g" stand lower than their neighbours.
bool ScannedWords::StandOnInk() {
  const std::vector<Row> lines = Lines();
  const auto eachPair = [&lines](const auto& visit) {
    for (const Row& line : lines)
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
    // Further away, a slant tells more than the ink.
    if (word.depth != next.depth && across - word.length < size)
      steps.emplace_back((word.y + slope * across - next.y) / size / (next.depth - word.depth), 1);
  });
  return Median(std::move(steps)) > 0.5;
}

/// Neighbouring words, as far as they go on to the right on a page that may lie aslant. Their order in the page tells
/// less: tagging puts them into that of reading.
std::vector<ScannedWords::Row> ScannedWords::Lines() {
  // Of the usual size.
  constexpr double kOneLine = 0.3;
  constexpr double kFarthest = 20;  // then the next line may be as near
  constexpr double kSteepest = 0.03;
  constexpr int kMostNear = 8;
  Weighted sizes;
  for (const ScannedWord& word : words_) sizes.emplace_back(word.text->fontSize, word.usualLength);
  const double size = Median(std::move(sizes));
  const auto bandOf = [size](const ScannedWord& word) { return std::floor(word.y / size); };
  std::map<double, Row> bands;
  for (ScannedWord& word : words_) bands[bandOf(word)].push_back(&word);
  const auto nextTo = [&](const ScannedWord& word) {
    constexpr double kAway = 8;  // as far away as a step up or down counts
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
  std::vector<Row> lines;
  std::unordered_set<const ScannedWord*> taken;
  for (ScannedWord& first : words_) {
    if (taken.contains(&first)) continue;
    lines.emplace_back();
    for (ScannedWord* word = &first; word && taken.insert(word).second; word = nextTo(*word))
      lines.back().push_back(word);
  }
  return lines;
}

/// What stands side by side, from left to right.
std::vector<ScannedWords::Row> ScannedWords::Rows() {
  Row sorted;
  for (ScannedWord& word : words_) sorted.push_back(&word);
  std::ranges::stable_sort(sorted, std::greater(), &ScannedWord::y);
  std::vector<Row> rows;
  for (ScannedWord* word : sorted) {
    if (rows.empty() || rows.back().front()->y - word->y > kOneRow * std::min(rows.back().front()->size, word->size))
      rows.emplace_back();
    rows.back().push_back(word);
  }
  for (Row& row : rows) std::ranges::stable_sort(row, {}, &ScannedWord::x);
  return rows;
}

/// Cut at wide gaps: beside a heading there may be small print.
std::vector<ScannedWords::Row> ScannedWords::Parts(const std::vector<Row>& rows) const {
  std::vector<Row> parts;
  for (const Row& row : rows)
    for (ScannedWord* word : row) {
      const ScannedWord* last = word == row.front() ? nullptr : parts.back().back();
      if (!last || word->x - last->x - LengthOf(*last) > last->size) parts.emplace_back();
      parts.back().push_back(word);
    }
  return parts;
}

void ScannedWords::MeasureSizes(const std::vector<Row>& rows) const {
  constexpr double kLargest = 2.5;  // ink may be no higher than an "a"
  for (const Row& row : rows) {
    double length = 0;
    double usual = 0;
    for (const ScannedWord* word : row) {
      length += LengthOf(*word);
      usual += word->usualLength;
    }
    for (ScannedWord* word : row) {
      const double written = word->text->fontSize;
      // Spacing may take a text back behind its start, and a stain be read as a few letters.
      const bool isSensible = usual > 0 && length > 0 && length / usual < kLargest * written;
      word->size = isSensible ? length / usual : written;
    }
  }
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

/// Good writers know the sizes, others take the height of a row for it. Most letters of a page are of one size, and who
/// finds that is right.
void ScannedWords::ChooseSizes() {
  const double agreeing = UniteSizes();
  std::vector<double> measured;
  for (ScannedWord& word : words_) measured.push_back(std::exchange(word.size, word.text->fontSize));
  if (UniteSizes() >= agreeing) return;
  for (size_t i = 0; i < words_.size(); ++i) words_[i].size = measured[i];
}

/// Both ways tell the sizes but roughly. What differs little is one size, that of most letters first. Answers how long
/// these are.
double ScannedWords::UniteSizes() {
  constexpr double kSame = 1.1;
  double longest = 0;
  Row sorted;
  for (ScannedWord& word : words_) sorted.push_back(&word);
  std::ranges::stable_sort(sorted, {}, &ScannedWord::size);
  while (!sorted.empty()) {
    size_t first = 0;
    size_t end = 0;
    double most = -1;
    double length = 0;
    for (size_t from = 0, to = 0; from < sorted.size(); length -= sorted[from++]->usualLength) {
      for (; to < sorted.size() && sorted[to]->size <= kSame * sorted[from]->size; ++to)
        length += sorted[to]->usualLength;
      if (length <= most) continue;
      most = length;
      first = from;
      end = to;
    }
    longest = std::max(longest, most);
    Weighted sizes;
    for (size_t i = first; i < end; ++i) sizes.emplace_back(sorted[i]->size, sorted[i]->usualLength);
    const double size = Median(std::move(sizes));
    for (size_t i = first; i < end; ++i) sorted[i]->size = size;
    sorted.erase(sorted.begin() + first, sorted.begin() + end);
  }
  return longest;
}

/// A few letters, or a bullet, tell no size: they have that of what is next to them.
void ScannedWords::SizeShortParts(const std::vector<Row>& parts) const {
  constexpr double kShort = 2;
  const auto isShort = [](const Row& part) {
    double length = 0;
    for (const ScannedWord* word : part) length += word->usualLength;
    return length < kShort;
  };
  // For each part, the nearest words of its row that are long enough.
  std::vector<const ScannedWord*> before(parts.size());
  std::vector<const ScannedWord*> behind(parts.size());
  const auto find = [&](size_t i, size_t neighbour, auto end, std::vector<const ScannedWord*>* words) {
    if (neighbour >= parts.size() || parts[neighbour].front()->y != parts[i].front()->y) return;
    (*words)[i] = isShort(parts[neighbour]) ? (*words)[neighbour] : end(parts[neighbour]);
  };
  for (size_t i = 0; i < parts.size(); ++i)
    find(
        i, i - 1, [](const Row& part) { return part.back(); }, &before);
  for (size_t i = parts.size(); i-- > 0;)
    find(
        i, i + 1, [](const Row& part) { return part.front(); }, &behind);
  for (size_t i = 0; i < parts.size(); ++i) {
    if (!isShort(parts[i])) continue;
    const double x = parts[i].front()->x;
    const bool isBehindNearer = behind[i] && (!before[i] || behind[i]->x - x < x - before[i]->x);
    if (const ScannedWord* nearest = isBehindNearer ? behind[i] : before[i])
      for (ScannedWord* word : parts[i]) word->size = nearest->size;
  }
}

/// The ink of an "A" begins elsewhere than that of a "B", but their lines begin or end in one place.
void ScannedWords::Align(const std::vector<Row>& parts) const {
  std::vector<Edge> starts;
  std::vector<Edge> ends;
  for (const Row& part : parts) {
    starts.push_back({part.front()->x, part.front()->size});
    ends.push_back({part.back()->x + LengthOf(*part.back()), part.back()->size});
  }
  FindPlaces(&starts);
  FindPlaces(&ends);
  for (size_t i = 0; i < parts.size(); ++i) {
    const double away = starts[i].alike >= ends[i].alike ? starts[i].away : ends[i].away;
    for (ScannedWord* word : parts[i]) word->x += away;
  }
}

/// Ink ends before its letters do: without the white around them, blanks look as wide as the gaps between columns. Some
/// boxes cut the last letters off.
void ScannedWords::Widen(const std::vector<Row>& rows) const {
  // In font sizes.
  constexpr double kBlank = 0.28;
  constexpr double kWidest = 0.2;
  const auto gapBehind = [this](const Row& row, size_t i) { return row[i + 1]->x - row[i]->x - LengthOf(*row[i]); };
  Weighted blanks;
  for (const Row& row : rows)
    for (size_t i = 0; i + 1 < row.size(); ++i)
      if (const double gap = gapBehind(row, i) / row[i]->size; gap > 0 && gap < 1) blanks.emplace_back(gap, 1);
  const double white = std::clamp(Median(std::move(blanks)) - kBlank, 0.0, kWidest);
  for (const Row& row : rows)
    for (size_t i = 0; i < row.size(); ++i) {
      ScannedWord& word = *row[i];
      const double length = LengthOf(word);
      const double room = i + 1 < row.size() ? gapBehind(row, i) - kBlank * word.size : 0;
      const double cutOff = std::min(word.usualLength * word.size - length, room);
      if (length > 0) word.stretch = 1 + std::max(white * word.size, cutOff) / length;
    }
}

}  // namespace host
