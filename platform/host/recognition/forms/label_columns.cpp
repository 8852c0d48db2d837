#include "platform/host/recognition/forms/label_columns.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

LabelColumns::LabelColumns(const FormLayout& form) : form_(form), lines_(form) {
  std::map<double, size_t> sizes;
  for (int i = 0; i < std::ssize(form_.Texts()); ++i)
    if (form_.IsRead(i)) sizes[form_.Texts()[i].size] += form_.Texts()[i].text.size();
  if (!sizes.empty())
    usualSize_ = std::ranges::max_element(sizes, {}, [](const auto& one) { return one.second; })->first;
  // A field that has its label beside it, as check boxes have, doesn't tell where the others have theirs.
  for (const FloatRect& field : form_.Fields()) {
    if (form_.TextBefore(field)) continue;
    for (const bool isAbove : {false, true}) {
      const std::optional<int> text = TextNear(field, isAbove);
      if (text && !IsCheckBox(field, form_.Texts()[*text].size) && (isAbove || IsLabel(*text, field, false)))
        (isAbove ? above_ : below_).insert(LookOf(*text));
    }
  }
}

std::optional<int> LabelColumns::TextNear(const FloatRect& field, bool isAbove) const {
  const double kFarthest = isAbove ? 2 : 2.5;  // in font sizes; labels below are small
  const double edge = isAbove ? field.top : field.bottom;
  std::optional<int> nearest;
  double least = 0;
  for (int i = 0; i < std::ssize(form_.Texts()); ++i) {
    const TextPiece& piece = form_.Texts()[i];
    const FloatRect text = form_.BoxOf(i);
    const double distance = (piece.Middle() - edge) * (isAbove ? 1 : -1);
    if (!AreStacked(text, field) || distance < 0 || distance > kFarthest * piece.size || !form_.IsRead(i) ||
        !HasLetterOrDigit(piece.text) ||
        (isAbove ? form_.HasRuleBetween(text, field) : form_.HasRuleBetween(field, text)))
      continue;
    const double closer = nearest ? least - distance : piece.size;
    if (closer < -piece.size / 2 || (closer < piece.size / 2 && text.right < form_.BoxOf(*nearest).right)) continue;
    nearest = i;
    least = distance;
  }
  return nearest;
}

bool LabelColumns::HasLabelAbove(const FloatRect& field) const {
  const std::optional<int> above = TextNear(field, true);
  const std::optional<int> below = TextNear(field, false);
  return (EndsInLabel(field, true) && !EndsInLabel(field, false)) ||
         (above && below && SurplusBelow(*below, *above) < 0);
}

std::optional<int> LabelColumns::LabelBelow(const FloatRect& field) const {
  constexpr double kFarthest = 1.5;  // in font sizes
  const std::optional<int> below = TextNear(field, false);
  if (!below || lines_.HasWordsBehind(field)) return std::nullopt;
  const TextPiece& piece = form_.Texts()[*below];
  const double distance = field.bottom - piece.Middle();
  const std::optional<int> above = TextNear(field, true);
  // A remark in brackets is no label where one stands right above.
  const auto isRightAbove = [&](const TextPiece& text) { return text.Middle() - field.top < text.size; };
  if (above && lines_.IsRemark(*below) && !lines_.IsRemark(*above) && isRightAbove(form_.Texts()[*above]))
    return std::nullopt;
  // With nothing above, one such text may be the heading of what follows.
  const int fewest = above ? 1 : 2;
  if (IsLabel(*below, field, false) && SurplusBelow(*below, above.value_or(*below)) >= fewest) return below;
  if (distance > kFarthest * piece.size || (above && distance > form_.Texts()[*above].Middle() - field.top))
    return std::nullopt;
  return EndsInLabel(field, false) && !EndsInLabel(field, true) ? below : std::nullopt;
}

/// Returns the next field of the column, which stands right behind this text of it with no rule between. Returns null
/// when there is none.
const FloatRect* LabelColumns::FieldBehind(int text, bool isAbove) const {
  const FloatRect box = lines_.BoxAround(lines_.Whole(text, LabelLines::kColumnGap));
  const auto size = static_cast<float>(form_.Texts()[text].size);
  const auto next = std::ranges::find_if(form_.Fields(), [&](const FloatRect& other) {
    const float gap = isAbove ? other.bottom - box.top : box.bottom - other.top;
    return gap > -size / 2 && gap < size && AreStacked(other, box) && !IsCheckBox(other, size) &&
           !(isAbove ? form_.HasRuleBetween(other, box) : form_.HasRuleBetween(box, other));
  });
  return next == form_.Fields().end() ? nullptr : &*next;
}

LabelColumns::End LabelColumns::EndOf(const FloatRect& field, bool isAbove) const {
  constexpr int kMostInColumn = 50;
  End end = {field, TextNear(field, isAbove)};
  for (int i = 0; i < kMostInColumn && end.text; ++i) {
    const FloatRect* next = FieldBehind(*end.text, isAbove);
    if (!next) break;
    end = {*next, TextNear(*next, isAbove)};
  }
  return end;
}

/// Whether the outermost text of the column on that side is a label.
bool LabelColumns::EndsInLabel(const FloatRect& field, bool isAbove) const {
  const End end = EndOf(field, isAbove);
  return end.text && IsLabel(*end.text, end.field, isAbove);
}

/// Returns how many more fields have a text like the one below this field than one like that above it. If as many have
/// both, the smaller texts below are remarks, and the answer is less than 0.
int LabelColumns::SurplusBelow(int below, int above) const {
  const int surplus = static_cast<int>(below_.count(LookOf(below))) - static_cast<int>(above_.count(LookOf(above)));
  return surplus == 0 && LookOf(above) > LookOf(below) ? -1 : surplus;
}

/// Whether the text is the label of a field on its own line. Such a label stands in front of the field, or right behind
/// a check box.
bool LabelColumns::IsBesideOwnField(int text) const {
  constexpr double kFarthestBehind = 1.5;  // in font sizes
  const double size = form_.Texts()[text].size;
  const FloatRect box = lines_.BoxAround(lines_.Whole(text, LabelLines::kColumnGap));
  return std::ranges::any_of(form_.Fields(), [&](const FloatRect& field) {
    const bool isChoice = IsCheckBox(field, size) && box.left - field.right < kFarthestBehind * size;
    return form_.IsBeside(field, text) && (field.left > box.left || isChoice) && !form_.HasTextBetween(box, field);
  });
}

/// Returns where a label of the field has to end: it may be longer than the field, but not reach the next one.
float LabelColumns::EndOfRoom(const FloatRect& field) const {
  float end = 2 * field.right - field.left;
  for (const FloatRect& other : form_.Fields())
    if (AreBeside(other, field) && other.left > field.right) end = std::min(end, other.left);
  return end;
}

/// Whether the text can be the label of the field. Unlike running text, a label is a line by itself and hardly
/// wider than its field.
bool LabelColumns::IsLabel(int text, const FloatRect& field, bool isAbove) const {
  constexpr double kLineSpacing = 1.5;  // in font sizes
  // What is clearly larger below a field is the heading of what follows, unless one signs there.
  constexpr double kLarger = 1.2;
  const TextPiece& piece = form_.Texts()[text];
  if (!isAbove && piece.size > kLarger * usualSize_ && !form_.LiesOnLine(field)) return false;
  const auto size = static_cast<float>(piece.size);
  const LabelLines::Texts line = lines_.Whole(text, LabelLines::kColumnGap);
  const FloatRect box = lines_.BoxAround(line);
  if (box.left < field.left - size || box.right > EndOfRoom(field) + size || IsBesideOwnField(text)) return false;
  for (int i = 0; i < std::ssize(form_.Texts()); ++i) {
    const double distance = (form_.Texts()[i].baseline - piece.baseline) * (isAbove ? 1 : -1);
    if (form_.IsRead(i) && form_.Texts()[i].size == piece.size && distance > piece.size / 2 &&
        distance < kLineSpacing * piece.size && AreStacked(form_.BoxOf(i), box) && !IsBesideOwnField(i))
      return false;
  }
  return true;
}

}  // namespace host
