#include "platform/host/recognition/text/line_gaps.h"

#include "platform/host/recognition/text/line_breaking.h"
#include "platform/host/recognition/text/text_measures.h"
#include "platform/host/text_page/letters.h"

namespace host {

double LineGaps::DistanceOf(int index) const {
  if (index < 1 || index >= std::ssize(lines_)) return 0;
  const LayoutLine& last = lines_[index - 1];
  const LayoutLine& next = lines_[index];
  return AreStacked(last, next) && AreAlike(last.look, next.look) ? last.baseline - next.baseline : 0;
}

// Documents have texts of several line spacings: what counts are the lines just above and below.
bool LineGaps::IsApart(int index) const {
  constexpr double kWider = 1.2;
  // Signs of another typeface make a line higher. In a list of terms each line has some.
  const auto isMixed = [this](int line) { return lines_[line].look.face == 0; };
  if (isMixed(index - 1) != isMixed(index) && MayRunOn(index) &&
      HeardTextOf(lines_[index - 1]).GoesOnBelow(HeardTextOf(lines_[index])))
    return false;
  const double distance = lines_[index - 1].baseline - lines_[index].baseline - RoomOfRaised(index);
  for (const int other : {index - 1, index + 1})
    if (const double near = DistanceOf(other); near > 0.9 * lines_[index].look.size && distance > kWider * near)
      return true;
  return distance > kWider * measures_.Leading(lines_[index].look.size) &&
         !breaking_.IsLineSpacing(distance, lines_[index].look.size);
}

// How much room raised signs may have taken above a line in which a sentence goes on: many programs move the line
// down by that.
double LineGaps::RoomOfRaised(int index) const {
  const LayoutLine& next = lines_[index];
  return next.raised > 0 && MayRunOn(index) ? next.raised : 0;
}

bool LineGaps::MayRunOn(int index) const {
  const LayoutLine& last = lines_[index - 1];
  const char16_t end = last.text.empty() ? 0 : last.text.back();
  return (IsLetter(end) || end == u',' || end == u'-' || end == u'\u2010') &&
         breaking_.IsFull(lines_, index - 1, lines_[index]);
}

}  // namespace host
