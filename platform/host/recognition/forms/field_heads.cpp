#include "platform/host/recognition/forms/field_heads.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// How far the edges of a column of fields may be apart.
constexpr float kOneEdge = 3;

}  // namespace

std::u16string JoinNames(const std::u16string& row, const std::u16string& column) {
  return row.empty() || column.empty() ? row + column : row + u", " + column;
}

/// Returns the texts of the line that stands right above the field.
FieldHeads::Texts FieldHeads::TextsOver(const FloatRect& field) const {
  // The first row of a questionnaire may be high. In font sizes.
  const double farthest = form_.IsChoice(field) ? std::numeric_limits<double>::max() : 2;
  Texts over;
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const double distance = texts_[i].baseline - field.top;
    if (form_.IsRead(i) && AreStacked(form_.BoxOf(i), field) && distance > -texts_[i].size / 2 &&
        distance < farthest * texts_[i].size)
      over.push_back(i);
  }
  const auto lowest = std::ranges::min_element(over, {}, [&](int text) { return texts_[text].baseline; });
  if (lowest != over.end())
    std::erase_if(
        over, [&, line = texts_[*lowest]](int text) { return texts_[text].baseline > line.baseline + line.size / 2; });
  return over;
}

/// Returns the next field above this one in its column; null for the uppermost.
const FloatRect* FieldHeads::FieldOver(const FloatRect& field) const {
  const auto next = std::ranges::find_if(form_.Fields(), [&](const FloatRect& other) {
    return (std::abs(other.left - field.left) < kOneEdge || std::abs(other.right - field.right) < kOneEdge) &&
           other.top > field.top && other.bottom - field.top < 2 * (field.top - field.bottom);
  });
  return next == form_.Fields().end() ? nullptr : &*next;
}

FieldHeads::Texts FieldHeads::OverField(const Texts& line, const FloatRect& box) const {
  float left = std::numeric_limits<float>::lowest();
  float right = std::numeric_limits<float>::max();
  for (const FloatRect& other : form_.Fields()) {
    if (!AreBeside(other, box)) continue;
    if (other.left > box.left) right = std::min(right, other.left);
    if (other.left < box.left) left = box.left - static_cast<float>(texts_[line.front()].size);
  }
  const auto beginsAtField = [&](int text) {
    return std::ranges::any_of(form_.Fields(), [&](const FloatRect& other) {
      return AreBeside(other, box) && std::abs(other.left - form_.BoxOf(text).left) < kOneEdge;
    });
  };
  Texts over;
  for (auto first = line.begin(), next = first; first != line.end(); first = next) {
    // The words of one label stay together, though it reaches over the next field.
    do ++next;
    while (next != line.end() && form_.AreInOneLine(next[-1], next[0], LabelLines::kWidestBlank) &&
           !beginsAtField(*next));
    const float start = form_.BoxOf(*first).left;
    if (start >= left && start < right - 1) over.insert(over.end(), first, next);
  }
  return over;
}

std::u16string FieldHeads::HeadOf(const FloatRect& box, const Texts& row) const {
  const FloatRect* field = &box;
  Texts head = TextsOver(box);
  while (head.empty() && (field = FieldOver(*field))) head = TextsOver(*field);
  constexpr double kClearlyLarger = 1.2;
  if (head.empty() || (!row.empty() && texts_[head.front()].size > kClearlyLarger * texts_[row.front()].size))
    return {};
  const auto areOne = [&](int one, int next) { return form_.AreInOneLine(one, next, LabelLines::kWidestBlank); };
  for (int i = head.front(); i > 0 && areOne(i - 1, i); --i) head.insert(head.begin(), i - 1);
  for (int i = head.back() + 1; i < std::ssize(texts_) && areOne(i - 1, i); ++i) head.push_back(i);
  const FloatRect all = lines_.BoxAround(head);
  const auto size = static_cast<float>(texts_[head.front()].size);
  const bool isOverRow = !row.empty() && all.left < lines_.BoxAround(row).left + size / 2;
  const bool isCentered = !isOverRow && std::abs(all.left + all.right - box.left - box.right) < 2 * size;
  // A text that begins over the words of the row heads another column.
  const bool endsThere =
      std::abs(all.right - box.right) < size && !row.empty() && all.left > lines_.BoxAround(row).right;
  if (all.left < box.left - size && !isCentered && !endsThere) return {};
  // A text in front of a field is the label of that field, and one right behind a field is its unit.
  const auto labels = [&](const FloatRect& other) {
    const float gap = other.left - all.right;
    const float gapBehind = all.left - other.right;
    return form_.IsBeside(other, head.back()) && ((gap > -size && gap < LabelLines::kWidestGap * size) ||
                                                  (gapBehind > -size && gapBehind < LabelLines::kColumnGap * size));
  };
  if (std::ranges::any_of(form_.Fields(), labels)) return {};
  return form_.ReachesOverRow(all, box) ? std::u16string() : lines_.WordsOf(lines_.WithLinesOfHead(head));
}

}  // namespace host
