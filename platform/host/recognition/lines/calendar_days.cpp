/*
 * Merges the number of a day into the line of its month. JoinDays finds the number's line by its
 * pieces, and MonthOf looks for the month only in the lines painted right after and right before
 * it. The month's line survives and the number's line is erased.
 */
#include "platform/host/recognition/lines/calendar_days.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

LayoutLine* MonthOf(const PagePieces& page, const LayoutLine& day, std::vector<LayoutLine>* lines) {
  constexpr double kNextLine = 1.5;  // of the size
  const auto isMonth = [&](const LayoutLine& line) {
    if (line.pieces.empty() || !HasLetter(page.texts[line.pieces.front()].text)) return false;
    const double step = std::abs(day.baseline - line.baseline);
    // With a number of size 30 and a month of size 10, the baselines must be more than 5 and less
    // than 45 apart.
    const auto [smaller, larger] = std::minmax(day.look.size, line.look.size);
    return step > 0.5 * smaller && step < kNextLine * larger && ShareColumn(line.box, day.box);
  };
  const size_t place = &day - lines->data();
  // Before the first line, `place - 1` wraps around to a huge index, which the check of the size
  // rejects.
  for (const size_t near : {place + 1, place - 1})
    if (near < lines->size() && isMonth((*lines)[near])) return &(*lines)[near];
  return nullptr;
}

void JoinDays(const PagePieces& page, const std::vector<std::vector<int>>& days, std::vector<LayoutLine>* lines) {
  for (const std::vector<int>& pieces : days) {
    const auto day = std::ranges::find(*lines, pieces, &LayoutLine::pieces);
    LayoutLine* month = day == lines->end() ? nullptr : MonthOf(page, *day, lines);
    if (!month) continue;
    const bool isFirst = day->baseline > month->baseline;
    month->pieces.insert(isFirst ? month->pieces.begin() : month->pieces.end(), pieces.begin(), pieces.end());
    month->text = isFirst ? day->text + u' ' + month->text : month->text + u' ' + day->text;
    month->baseline = std::max(month->baseline, day->baseline);
    month->box = Union(month->box, day->box);
    month->isPaired = true;
    if (LayoutLine* next = std::max(&*day, month) + 1; next < lines->data() + lines->size()) next->isPaired = true;
    // This comes last, since erasing moves the lines that `month` and `next` point to.
    lines->erase(day);
  }
}

}  // namespace host
