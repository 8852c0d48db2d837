/*
 * Gathers what the search for the order of a page needs. The constructor turns boxes around for
 * right-to-left text and fills boxes_ and texts_ line by line before it judges frames and fields,
 * which are compared with these boxes. boxes_, texts_, fields_ and inFormRow_ share the index of
 * the line, so each must get one entry per line.
 */
#include "platform/host/recognition/order/order_page.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/text_page/letters.h"

namespace host {

OrderPage::OrderPage(const std::vector<LayoutLine>& lines, std::vector<OrderObject> objects,
                     std::vector<FloatRect> frames, std::vector<FloatRect> fields, bool isRightToLeft)
    : lines_(lines), objects_(std::move(objects)), frames_(std::move(frames)) {
  const auto turn = [isRightToLeft](FloatRect* box) {
    // Left and right change places as well as signs, so that left stays the smaller: 10 to 30
    // becomes -30 to -10.
    if (isRightToLeft) *box = {-box->right, box->bottom, -box->left, box->top};
    return *box;
  };
  for (FloatRect& frame : frames_) turn(&frame);
  for (FloatRect& field : fields) turn(&field);
  for (OrderObject& object : objects_) all_ = Union(all_, turn(&object.box));
  std::map<long, size_t> letters;
  for (const LayoutLine& line : lines) {
    FloatRect box = line.box;
    all_ = Union(all_, boxes_.emplace_back(turn(&box)));
    // Numbers have no sentences, so they are heard without a text.
    texts_.push_back(HasLetter(line.text) ? HeardTextOf(line)
                                          : HeardText({}, line.box, line.look.size, line.look.isBold));
    // Sizes are counted in quarters, so 9.9 and 10.1 both go to 40 and come back as 10. A line
    // weighs as much as its text is long.
    letters[std::lround(4 * line.look.size)] += line.text.size();
  }
  for (const FloatRect& frame : frames_) areInFlow_.push_back(StandsInFlow(frame));
  // Among equals the smallest size wins, as the map is sorted and max_element returns the first.
  const auto most = std::ranges::max_element(letters, {}, [](const auto& size) { return size.second; });
  if (most != letters.end()) bodySize_ = most->first / 4.0;
  GiveFieldsToLabels(fields);
}

bool OrderPage::StandsInFlow(const FloatRect& frame) const {
  std::vector<FloatRect> all = boxes_;
  for (const OrderObject& object : objects_) all.push_back(object.box);
  // What the frame holds must go, or it would count as standing beside the frame.
  std::erase_if(all, [&frame](const FloatRect& box) { return HoldsCenter(frame, box); });
  const auto middleOf = [](const FloatRect& box) { return (box.bottom + box.top) / 2; };
  const auto isBeside = [&](const FloatRect& box) { return middleOf(box) > frame.bottom && middleOf(box) < frame.top; };
  // The nearest boxes right above the frame and right below it.
  const FloatRect* above = nullptr;
  const FloatRect* below = nullptr;
  for (const FloatRect& box : all) {
    if (isBeside(box) || !AreStacked(box, frame)) continue;
    if (middleOf(box) > frame.top && (!above || box.bottom < above->bottom)) above = &box;
    if (middleOf(box) < frame.bottom && (!below || box.top > below->top)) below = &box;
  }
  // Looks for a box at the height of the given one that is also stacked with the frame, but not
  // with that one. Then the frame spans several columns and is in no flow.
  const auto areColumns = [&](const FloatRect* one) {
    return one && std::ranges::any_of(all, [&](const FloatRect& other) {
             return AreStacked(other, frame) && !AreStacked(other, *one) && middleOf(other) > one->bottom &&
                    middleOf(other) < one->top;
           });
  };
  if (above && below && (areColumns(above) || areColumns(below))) return false;
  // A box beside the frame speaks against flow if it is stacked with the neighbour above or below,
  // so shares its column. With no such neighbours, anything beside the frame does.
  return std::ranges::none_of(all, [&](const FloatRect& box) {
    return isBeside(box) &&
           ((!above && !below) || (above && AreStacked(box, *above)) || (below && AreStacked(box, *below)));
  });
}

int OrderPage::FrameOf(const FloatRect& box) const {
  int found = -1;
  for (size_t i = 0; i < frames_.size(); ++i)
    if (HoldsCenter(frames_[i], box) && (found < 0 || Area(frames_[i]) < Area(frames_[found])))
      found = static_cast<int>(i);
  return found;
}

void OrderPage::GiveFieldsToLabels(const std::vector<FloatRect>& fields) {
  constexpr double kFarthest = 2;  // in font sizes
  fields_.resize(lines_.size());
  for (const FloatRect& field : fields) {
    // Fields in tables and pictures belong to these.
    const auto holds = [&field](const OrderObject& object) { return HoldsCenter(object.box, field); };
    if (std::ranges::any_of(objects_, holds)) continue;
    // A hidden field may lie over all text of a slide, and labels none of it.
    const auto isUnder = [&field](const FloatRect& line) { return HoldsCenter(field, line); };
    if (std::ranges::count_if(boxes_, isUnder) > 1) continue;
    size_t nearest = lines_.size();
    double least = kFarthest;
    for (size_t i = 0; i < lines_.size(); ++i) {
      // At least 1, as the distance is divided by it. Each line measures in its own size: at 10 a
      // field must be nearer than 20, at 20 nearer than 40.
      const auto size = static_cast<float>(std::max(1.0, lines_[i].look.size));
      const FloatRect& line = boxes_[i];
      const float middle = (line.bottom + line.top) / 2;
      const bool isBeside = middle > field.bottom && middle < field.top;
      const bool isWider = line.left < field.left - size || line.right > field.right + size;
      if (!isBeside && !lines_[i].IsRow() && isWider) continue;
      const double distance = Distance(line, field) / size;
      if (distance >= least) continue;
      nearest = i;
      least = distance;
    }
    if (nearest < lines_.size()) fields_[nearest] = Union(fields_[nearest], field);
  }
  // Waits until all fields are given away, since IsNamed looks at the fields of other lines.
  for (size_t i = 0; i < lines_.size(); ++i) inFormRow_.push_back(!IsEmpty(fields_[i]) || IsNamed(i));
}

bool OrderPage::IsNamed(size_t line) const {
  // Cells of one row need not share a baseline.
  const auto isInRow = [&](const FloatRect& other) {
    // Each sum is twice the middle, so the middles may differ by less than 1.2 sizes: 12 at size
    // 10.
    return std::abs(other.bottom + other.top - boxes_[line].bottom - boxes_[line].top) < 2.4 * lines_[line].look.size;
  };
  // A note in the margin runs on beside the rows, and is no question.
  for (size_t i = 0; i < lines_.size(); ++i)
    if (texts_[line].GoesOnBelow(texts_[i]) || texts_[i].GoesOnBelow(texts_[line])) return false;
  for (size_t i = 0; i < lines_.size(); ++i)
    if (!IsEmpty(fields_[i]) && boxes_[i].left > boxes_[line].right && fields_[i].left > boxes_[line].right &&
        isInRow(boxes_[i]))
      return true;
  return false;
}

}  // namespace host
