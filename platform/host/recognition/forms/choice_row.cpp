/*
 * Decides on which side of a check box its answer stands. The constructor sorts the words and
 * fields of the line from left to right, then widens the range from first_ to last_ outwards from
 * the given box while neighbours go on with the same question. The verdict weighs the words just
 * outside this range first, then the gaps within it, and last what follows.
 */
#include "platform/host/recognition/forms/choice_row.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

ChoiceRow::ChoiceRow(const FormLayout& form, const FloatRect& box, const std::vector<int>& texts) : form_(form) {
  for (const int text : texts)
    if (form_.IsBeside(box, text)) parts_.push_back({form_.BoxOf(text), text});
  const auto isOwn = [&](const FloatRect& field) { return FormLayout::AreSame(field, box); };
  for (const FloatRect& field : form_.Fields())
    if (AreBeside(field, box) && !isOwn(field)) parts_.push_back({field, std::nullopt});
  // The box goes in once, even if the form lists it too, since first_ and last_ start from its
  // index.
  parts_.push_back({box, std::nullopt});
  std::ranges::sort(parts_, {}, [](const Part& part) { return part.box.left; });
  first_ = last_ =
      std::ranges::find_if(parts_, [&](const Part& part) { return !part.text && isOwn(part.box); }) - parts_.begin();
  // Words are stepped over but never become an end, so both ends are boxes. In "Sex [ ] M [ ] F",
  // starting from the second box, first_ stops at the first box and "Sex" stays outside.
  for (size_t i = first_; i-- > 0 && GoesOn(i, i + 1);)
    if (!parts_[i].text) first_ = i;
  for (size_t i = last_; ++i < parts_.size() && GoesOn(i, i - 1);)
    if (!parts_[i].text) last_ = i;
}

bool ChoiceRow::GoesOn(size_t part, size_t neighbour) const {
  const auto& [box, text] = parts_[part];
  const FloatRect& other = parts_[neighbour].box;
  // Two boxes without a word between belong to the words on either side.
  const bool isPart = text || (form_.IsChoice(box) && parts_[neighbour].text);
  // The wall test takes the left box first, so the order depends on the side.
  return isPart && !(part < neighbour ? form_.HasWallBetween(box, other) : form_.HasWallBetween(other, box));
}

// Skips words until one asks; reaching a field or the end of the line first means no.
bool ChoiceRow::LeadsOn(size_t part) const {
  while (part < parts_.size() && parts_[part].text && !Asks(part)) ++part;
  return part < parts_.size() && parts_[part].text;
}

double ChoiceRow::GapsBetween() const {
  constexpr double kClearly = 0.25;  // in font sizes
  double surplus = 0;
  double size = 0;
  for (size_t i = first_ + 1; i < last_; ++i) {
    if (!parts_[i].text) continue;
    // A box ending at 20, a word from 25 to 45 and a box at 60 add 15 - 5 = 10. A positive sum
    // means that words keep to the box before them.
    if (!parts_[i - 1].text) surplus -= parts_[i].box.left - parts_[i - 1].box.right;
    if (!parts_[i + 1].text) {
      surplus += parts_[i + 1].box.left - parts_[i].box.right;
      size += form_.Texts()[*parts_[i].text].size;
    }
  }
  return std::abs(surplus) > kClearly * size ? surplus : 0;
}

bool ChoiceRow::HasAnswersBehind() const {
  // How far an answer may be away, in font sizes.
  constexpr double kFarthestBefore = 1.5;
  constexpr double kFarthestBehind = 4;
  const auto areNear = [&](size_t left, double farthest) {
    // One of the two parts must be a word, whose size is the measure; callers check this first.
    const int text = *parts_[parts_[left].text ? left : left + 1].text;
    return parts_[left + 1].box.left - parts_[left].box.right < farthest * form_.Texts()[text].size;
  };
  const bool hasWordsBefore = first_ > 0 && parts_[first_ - 1].text && GoesOn(first_ - 1, first_);
  const bool hasWordsBehind = last_ + 1 < parts_.size() && parts_[last_ + 1].text && GoesOn(last_ + 1, last_);
  const bool isNearBehind = hasWordsBehind && areNear(last_, kFarthestBehind);
  if (!hasWordsBefore || (isNearBehind && (!areNear(first_ - 1, kFarthestBefore) || Asks(first_ - 1)))) return true;
  // Where several answers are parted by wider gaps, these tell it. The last answer may stand in the next line.
  if (const double between = GapsBetween(); between != 0 || !isNearBehind) return between > 0;
  // With a single box the nearer words win, and a tie goes to those before.
  if (first_ == last_)
    return parts_[last_ + 1].box.left - parts_[last_].box.right <
           parts_[first_].box.left - parts_[first_ - 1].box.right;
  // Words behind the last box that lead to another question are not its answer, so the answers
  // stand before.
  return !LeadsOn(last_ + 1);
}

}  // namespace host
