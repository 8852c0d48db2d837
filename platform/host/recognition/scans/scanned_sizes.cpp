#include "platform/host/recognition/scans/scanned_sizes.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/recognition/scans/weighted_median.h"

namespace host {

namespace {

/// Makes one size of sizes that differ little, first of those that most letters have. No way to find the sizes is
/// exact. Returns how long the words are that have the most frequent size.
double UniteSizes(std::vector<ScannedWord>* words) {
  constexpr double kSame = 1.1;
  double longest = 0;
  ScannedRow sorted;
  for (ScannedWord& word : *words) sorted.push_back(&word);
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

double EndOf(const ScannedRow& part) { return part.back()->x + part.back()->extent; }

/// Returns the next part below or, when `step` is -1, above that stands in the same column. Returns null when it is
/// further away than the next line of a text.
const ScannedRow* NextInColumn(const std::vector<ScannedRow>& parts, size_t place, int step) {
  constexpr int kMostBeside = 20;
  constexpr double kNextLine = 1.8;  // of the size
  const ScannedRow& part = parts[place];
  for (int i = 1; i <= kMostBeside; ++i) {
    const size_t other = place + i * step;
    if (other >= parts.size()) return nullptr;
    const ScannedWord& next = *parts[other].front();
    const double distance = std::abs(next.y - part.front()->y);
    if (distance > kNextLine * part.front()->size) return nullptr;
    if (distance > 0 && next.x < EndOf(part) && part.front()->x < EndOf(parts[other])) return &parts[other];
  }
  return nullptr;
}

}  // namespace

void MeasureSizes(const std::vector<ScannedRow>& rows) {
  constexpr double kLargest = 2.5;  // ink may be no higher than an "a"
  for (const ScannedRow& row : rows) {
    double length = 0;
    double usual = 0;
    for (const ScannedWord* word : row) {
      length += word->extent;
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

/// Good programs write down the right sizes, others the height of a row. Most letters of a page are of one size, so the
/// way that finds more of them in one size is right.
void ChooseSizes(std::vector<ScannedWord>* words) {
  const double agreeing = UniteSizes(words);
  std::vector<double> measured;
  for (ScannedWord& word : *words) measured.push_back(std::exchange(word.size, word.text->fontSize));
  if (UniteSizes(words) >= agreeing) return;
  for (size_t i = 0; i < words->size(); ++i) (*words)[i].size = measured[i];
}

void SizeShortParts(const std::vector<ScannedRow>& parts) {
  constexpr double kShort = 2;
  const auto isShort = [](const ScannedRow& part) {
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
        i, i - 1, [](const ScannedRow& part) { return part.back(); }, &before);
  for (size_t i = parts.size(); i-- > 0;)
    find(
        i, i + 1, [](const ScannedRow& part) { return part.front(); }, &behind);
  for (size_t i = 0; i < parts.size(); ++i) {
    if (!isShort(parts[i])) continue;
    const double x = parts[i].front()->x;
    const bool isBehindNearer = behind[i] && (!before[i] || behind[i]->x - x < x - before[i]->x);
    if (const ScannedWord* nearest = isBehindNearer ? behind[i] : before[i])
      for (ScannedWord* word : parts[i]) word->size = nearest->size;
  }
}

void SizeLinesOfText(const std::vector<ScannedRow>& parts) {
  constexpr double kMostOff = 1.3;
  constexpr double kOneSpacing = 0.15;  // of the size
  constexpr double kFull = 0.7;         // of the lines above and below
  std::vector<double> sizes;
  for (size_t i = 0; i < parts.size(); ++i) {
    const ScannedWord& word = *parts[i].front();
    sizes.push_back(word.size);
    const ScannedRow* above = NextInColumn(parts, i, -1);
    const ScannedRow* below = NextInColumn(parts, i, 1);
    if (!above || !below || above->front()->size != below->front()->size) continue;
    const double size = above->front()->size;
    const auto length = [](const ScannedRow& part) { return EndOf(part) - part.front()->x; };
    const double spacing = (above->front()->y - word.y) - (word.y - below->front()->y);
    if (std::max(size / word.size, word.size / size) < kMostOff && std::abs(spacing) < kOneSpacing * size &&
        std::abs(below->front()->x - word.x) < size &&
        length(parts[i]) > kFull * std::max(length(*above), length(*below)))
      sizes.back() = size;
  }
  for (size_t i = 0; i < parts.size(); ++i)
    for (ScannedWord* word : parts[i]) word->size = sizes[i];
}

}  // namespace host
