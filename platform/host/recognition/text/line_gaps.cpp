#include "platform/host/recognition/text/line_gaps.h"

#include <algorithm>

#include "platform/host/recognition/text/line_breaking.h"
#include "platform/host/recognition/text/text_measures.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr double kWider = 1.2;

}  // namespace

double LineGaps::DistanceOf(int index) const {
  if (index < 1 || index >= std::ssize(lines_)) return 0;
  const LayoutLine& last = lines_[index - 1];
  const LayoutLine& next = lines_[index];
  return AreStacked(last, next) && AreAlike(last.look, next.look) ? last.baseline - next.baseline : 0;
}

// Documents have texts of several line spacings: what counts are the lines just above and below.
bool LineGaps::IsApart(int index) const {
  constexpr double kHigher = 1.5;
  const LayoutLine& last = lines_[index - 1];
  const LayoutLine& next = lines_[index];
  const double given = last.baseline - next.baseline;
  const double widest = WidestInText(index);
  // Signs of another typeface make a line higher. In a list of terms each line has some.
  if ((last.look.face == 0) != (next.look.face == 0) && MayRunOn(index) && given < kHigher * widest &&
      (MayBeMidSentence(last, next) || HeardTextOf(last).GoesOnBelow(HeardTextOf(next))))
    return false;
  const double distance = given - RoomOfRaised(index);
  for (const int other : {index - 1, index + 1})
    if (const double near = DistanceOf(other); near > 0.9 * next.look.size && distance > kWider * near) return true;
  return distance > widest && !breaking_.IsLineSpacing(distance, next.look.size) &&
         !breaking_.IsLineSpacing(given, next.look.size);
}

// Where no sentence runs over several lines, the usual distance may be that of single lines, each a paragraph.
double LineGaps::WidestInText(int index) const {
  constexpr double kWidest = 1.7;  // of the size
  constexpr double kTitle = 1.25;  // times the size of running text
  const double size = lines_[index].look.size;
  const double widest = kWider * measures_.Leading(size);
  const bool isKnown = breaking_.HasSentenceIn(size) || size > kTitle * measures_.Body().size;
  return isKnown || lines_[index - 1].text.ends_with(u',') ? widest : std::min(widest, kWidest * size);
}

// Returns how much room raised signs may have taken above a line in which a sentence goes on: many programs move the
// line down by that.
double LineGaps::RoomOfRaised(int index) const {
  const LayoutLine& next = lines_[index];
  return next.raised > 0 && MayRunOn(index) ? next.raised : 0;
}

bool LineGaps::MayRunOn(int index) const {
  const LayoutLine& last = lines_[index - 1];
  const char16_t end = last.text.empty() ? 0 : last.text.back();
  return (IsLetter(end) || KeepsSentenceOpen(end)) && breaking_.IsFull(lines_, index - 1, lines_[index]);
}

}  // namespace host
