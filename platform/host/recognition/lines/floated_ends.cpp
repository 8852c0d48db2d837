#include "platform/host/recognition/lines/floated_ends.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

namespace {

constexpr double kOneEdge = 1;  // in points

/// Whether both lines are such ends: flush on the right, with room for other lines between them. The lines of a column
/// leave none.
bool AreEndsInColumn(const LayoutLine& upper, const LayoutLine& lower) {
  constexpr double kNearest = 1.8;  // of the size
  constexpr size_t kShortest = 4;   // shorter ones are marks, or count the lines of a poem
  return std::min(upper.text.size(), lower.text.size()) >= kShortest && std::abs(upper.end - lower.end) < kOneEdge &&
         AreAlike(upper.look, lower.look) && upper.baseline - lower.baseline > kNearest * upper.look.size;
}

/// Returns the index of the line that `end` ends, which stands on its left. Returns the count of the lines when that
/// was painted before, or goes on below.
size_t LineBefore(const std::vector<LayoutLine>& lines, size_t end) {
  constexpr double kOneLine = 0.3;  // of the size
  size_t nearest = lines.size();
  for (size_t i = 0; i < lines.size(); ++i)
    if (std::abs(lines[i].baseline - lines[end].baseline) < kOneLine * lines[end].look.size &&
        lines[i].end < lines[end].start && (nearest == lines.size() || lines[i].end > lines[nearest].end))
      nearest = i;
  const size_t next = nearest + 1;
  const bool goesOn = next < lines.size() && lines[next].look.isBold == lines[nearest].look.isBold &&
                      IsMidSentence(lines[nearest], lines[next]);
  return nearest < end || goesOn ? lines.size() : nearest;
}

/// Whether the lines are a part of a column, and end flush by chance. Then the line before or behind them begins as
/// they do.
bool StandInColumn(const std::vector<LayoutLine>& lines, size_t first, size_t end) {
  const auto beginsThere = [&](size_t i) {
    return i < lines.size() && std::abs(lines[i].start - lines[first].start) < kOneEdge;
  };
  return beginsThere(end) || (first > 0 && beginsThere(first - 1));
}

}  // namespace

void PutFloatedEnds(std::vector<LayoutLine>* all) {
  constexpr size_t kFewest = 2;
  std::vector<LayoutLine>& lines = *all;
  for (size_t first = 0, end; first < lines.size(); first = end) {
    for (end = first + 1; end < lines.size() && AreEndsInColumn(lines[end - 1], lines[end]);) ++end;
    if (end - first < kFewest || StandInColumn(lines, first, end)) continue;
    std::vector<size_t> places;
    for (size_t i = first; i < end && (places.empty() || places.back() < lines.size()); ++i)
      places.push_back(LineBefore(lines, i));
    if (places.front() < end || places.back() == lines.size() || !std::ranges::is_sorted(places)) continue;
    for (size_t i = end; i-- > first;) {
      // The ends below this one have left their places already.
      const size_t place = places[i - first] - (end - 1 - i);
      std::rotate(lines.begin() + i, lines.begin() + i + 1, lines.begin() + place + 1);
    }
    end = first;
  }
}

}  // namespace host
