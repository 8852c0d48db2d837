#include "platform/host/recognition/forms/label_lines.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <optional>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/text_page/letters.h"

namespace host {

bool IsEntryNumber(std::u16string_view text) {
  constexpr size_t kLongest = 3;
  return !text.empty() && text.size() <= kLongest && IsDigit(text.front());
}

bool LabelLines::IsRightBehind(const FloatRect& field, int text) const {
  const float gap = form_.BoxOf(text).left - field.right;
  return form_.IsBeside(field, text) && std::abs(gap) < texts_[text].size;
}

bool LabelLines::HasWordsBehind(const FloatRect& field) const {
  if (form_.IsChoice(field)) return false;
  for (int i = 0; i < std::ssize(texts_); ++i)
    if (texts_[i].IsRunning() && HasLetter(texts_[i].text) && IsRightBehind(field, i)) return true;
  return false;
}

bool LabelLines::BeginsSentence(const FloatRect& field) const {
  for (int i = 0; i < std::ssize(texts_); ++i)
    if (texts_[i].IsRunning() && host::BeginsSmall(texts_[i].text) && IsRightBehind(field, i)) return true;
  return false;
}

bool LabelLines::IsInSentence(const Texts& line) const {
  const FloatRect first = form_.BoxOf(line.front());
  const double widestBlank = texts_[line.front()].size * 0.6;
  return std::ranges::any_of(form_.Fields(), [&](const FloatRect& field) {
    return std::abs(first.left - field.right) < widestBlank && form_.IsBeside(field, line.front()) &&
           !form_.IsChoice(field);
  });
}

std::optional<int> LabelLines::EndOfLineBefore(const FloatRect& field) const {
  const auto standsBefore = [&](const FloatRect& other) { return other.left < field.left && AreBeside(other, field); };
  if (form_.TextBefore(field) || std::ranges::any_of(form_.Fields(), standsBefore)) return std::nullopt;
  std::optional<int> last;
  float end = 0;
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const TextPiece& piece = texts_[i];
    end = std::max(end, form_.BoxOf(i).right);
    const double distance = piece.Middle() - (field.bottom + field.top) / 2;
    if (!piece.IsRunning() || !HasLetterOrDigit(piece.text) || form_.IsBeside(field, i) || distance < 0 ||
        distance > kFarthestLine * piece.size)
      continue;
    const double height = last ? piece.baseline - texts_[*last].baseline : 0;
    const bool isBehind = last && form_.BoxOf(i).left > form_.BoxOf(*last).left;
    if (!last || (std::abs(height) < piece.size / 2 ? isBehind : height < 0)) last = i;
  }
  if (!last || EndsStatement(texts_[*last].text.back()) || form_.BoxOf(*last).right + field.right - field.left < end)
    return std::nullopt;
  const Texts line = UpTo(*last);
  const bool isInSentence = IsInSentence(line);
  const bool isLast = std::ranges::none_of(form_.Fields(), [&](const FloatRect& other) {
    return form_.IsBeside(other, *last) && other.left > form_.BoxOf(line.front()).left;
  });
  const bool goesOn = isInSentence || (HasWordsBehind(field) && !form_.TextBefore(BoxAround(line), true));
  return isLast && goesOn ? last : std::nullopt;
}

LabelLines::Texts LabelLines::PartOfLine(int text, bool isLast, double widestGap) const {
  const Texts& texts = form_.TextsWith(text);
  auto first = std::ranges::find(texts, text);
  if (first == texts.end()) return {text};
  auto last = first;
  const bool isNumber = !HasLetter(texts_[text].text) || IsEntryNumber(texts_[text].text);
  // The unit of the field before is no part of the next label, nor is the answer behind a check box, unless the number
  // of the line follows.
  const auto belongsToFieldBefore = [&](int one, int next) {
    return !form_.AreInOneLine(one, next, kColumnGap) &&
           std::ranges::any_of(form_.Fields(), [&](const FloatRect& field) {
             return IsRightBehind(field, one) && !(isNumber && form_.IsChoice(field));
           });
  };
  const auto areOne = [&](int one, int next) {
    return !belongsToFieldBefore(one, next) && form_.AreInOneLine(one, next, widestGap) &&
           !form_.HasFieldBetween(one, form_.BoxOf(next)) &&
           (isNumber || !IsLeader(texts_[one].text) || !IsLeader(texts_[next].text));
  };
  if (isLast)
    while (first != texts.begin() && areOne(first[-1], first[0])) --first;
  else
    while (last + 1 != texts.end() && areOne(last[0], last[1])) ++last;
  return {first, last + 1};
}

LabelLines::Texts LabelLines::Whole(int text, double widestGap) const {
  Texts line = PartOfLine(text, true, widestGap);
  line.pop_back();
  std::ranges::copy(PartOfLine(text, false, widestGap), std::back_inserter(line));
  return line;
}

FloatRect LabelLines::BoxAround(const Texts& texts) const {
  FloatRect box;
  for (const int text : texts) box = Union(box, form_.BoxOf(text));
  return box;
}

LabelLines::Texts LabelLines::WithoutNumberBehind(Texts label) const {
  const std::u16string& number = texts_[label.back()].text;
  if (!IsEntryNumber(number)) return label;
  if (label.size() == 1) {
    const std::optional<int> before = form_.TextBefore(form_.BoxOf(label.back()), true);
    Texts words = before ? UpTo(*before) : Texts();
    return std::ranges::any_of(words, [&](int text) { return HasLetter(texts_[text].text); }) ? words : label;
  }
  const std::u16string begin = texts_[label[0]].text + texts_[label[1]].text;
  if (begin.starts_with(number) || IsLeader(texts_[label[label.size() - 2]].text)) label.pop_back();
  return label;
}

/// Returns the nearest line below the label or above it. Returns nothing when there is none, or when a rule parts them.
LabelLines::Texts LabelLines::NextLine(const Texts& label, bool isAbove, double spacing, double widestGap) const {
  const FloatRect box = BoxAround(label);
  const TextPiece& piece = texts_[label.front()];
  std::optional<int> nearest;
  double least = spacing * piece.size;
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const double distance = (texts_[i].baseline - piece.baseline) * (isAbove ? 1 : -1);
    if (distance < piece.size / 2 || distance >= least || !texts_[i].IsRunning() || texts_[i].size != piece.size ||
        !HasLetter(texts_[i].text) || !AreStacked(form_.BoxOf(i), box))
      continue;
    nearest = i;
    least = distance;
  }
  if (!nearest) return {};
  const Texts line = Whole(*nearest, widestGap);
  const FloatRect other = BoxAround(line);
  return form_.HasRuleBetween(isAbove ? other : box, isAbove ? box : other) ? Texts() : line;
}

/// Whether the line has a field right in front of it, or else right behind it. Fields in the row of the described one
/// don't count.
bool LabelLines::HasField(const Texts& line, bool isBehind, const FloatRect& described) const {
  const FloatRect box = BoxAround(line);
  const float middle = (described.bottom + described.top) / 2;
  const auto farthest = static_cast<float>(kFarthestInFront * texts_[line.front()].size);
  return std::ranges::any_of(form_.Fields(), [&](const FloatRect& field) {
    return form_.IsBeside(field, line.front()) && (field.left > box.left) == isBehind &&
           (isBehind || box.left - field.right < farthest) && (middle < field.bottom || middle > field.top) &&
           !HasTextBetween(box, field) && !form_.IsBesideRow(line.back(), field);
  });
}

bool LabelLines::HasTextBetween(const FloatRect& a, const FloatRect& b) const {
  const float left = std::min(a.right, b.right);
  const float right = std::max(a.left, b.left);
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const FloatRect box = form_.BoxOf(i);
    if (form_.IsBeside(a, i) && box.left > left - 1 && box.right < right + 1) return true;
  }
  return false;
}

/// Whether the sentence of the upper line goes on in the lower one. In front of the field it had room only up to there.
bool LabelLines::GoesOn(const Texts& upper, const Texts& lower, const FloatRect& field) const {
  constexpr double kDeepestIndent = 0.7;  // of the size
  const TextPiece& last = texts_[upper.back()];
  if (last.text.empty() || EndsStatement(last.text.back())) return false;
  // Behind the number of an item the text is indented.
  const auto isWord = [&](int text) {
    return HasLetterOrDigit(texts_[text].text) && LabelOf(texts_[text].text).kind == LineLabel::kNone;
  };
  const auto first = std::ranges::find_if(upper, isWord);
  const FloatRect next = form_.BoxOf(lower.front());
  const float ends = form_.BoxOf(upper.back()).right;
  const bool endsAlike = std::abs(form_.BoxOf(lower.back()).right - ends) < last.size / 4;
  if (!endsAlike &&
      next.left > form_.BoxOf(first == upper.end() ? upper.front() : *first).left + kDeepestIndent * last.size)
    return false;
  if (BeginsSmall(lower) && last.baseline - texts_[lower.front()].baseline < kClose * last.size) return true;
  float end = field.left;
  if (std::max(ends, form_.BoxOf(lower.back()).right) > field.left + last.size) {
    end = 0;
    for (const int text : form_.TextsWith(upper.back())) end = std::max(end, form_.BoxOf(text).right);
  }
  return ends + (next.right - next.left) + last.size > end;
}

/// Whether the line begins with a small letter. It may stand behind a bracket, for a remark goes on with the sentence,
/// too.
bool LabelLines::BeginsSmall(const Texts& line) const {
  const std::u16string_view text = texts_[line.front()].text;
  const bool isRemark = text.starts_with(u'(') && LabelOf(text).kind == LineLabel::kNone;
  return host::BeginsSmall(text.substr(isRemark ? 1 : 0));
}

LabelLines::Texts LabelLines::Below(Texts label, const FloatRect& field, double spacing) const {
  for (Texts line = label;;) {
    Texts next = NextLine(line, false, spacing);
    if (next.empty() || HasField(next, false, field) || HasField(next, true, field) || !GoesOn(line, next, field))
      return label;
    std::ranges::copy(next, std::back_inserter(label));
    line = std::move(next);
  }
}

LabelLines::Texts LabelLines::Above(Texts label, const FloatRect& field, double spacing) const {
  for (Texts line = label;;) {
    Texts above = NextLine(line, true, spacing);
    if (above.empty() || HasField(above, true, field) || !GoesOn(above, line, field)) return label;
    // It may end the label of the field before.
    const Texts before = NextLine(above, true, kClose);
    if (!before.empty() && HasField(before, true, field) && GoesOn(before, above, field)) return label;
    const bool isFirst = HasField(above, false, field);
    if (isFirst && !BeginsSmall(line)) return label;
    label.insert(label.begin(), above.begin(), above.end());
    if (isFirst) return label;
    line = std::move(above);
  }
}

LabelLines::Texts LabelLines::InFront(int text, const FloatRect& field) const {
  const Texts line = WithoutNumberBehind(UpTo(text));
  if (IsInSentence(line)) return line;
  // The lines of a paragraph that ends in the field reach over it.
  const bool endsInField = BeginsSmall(line) && BoxAround(NextLine(line, true, kSpacing)).right > field.left;
  Texts label = Above(line, field, endsInField ? kSpacing : kClose);
  // The lines below go on with the words behind the field.
  if (HasWordsBehind(field)) return label;
  const Texts rest = Below(line, field, kClose);
  // A sentence goes on behind the field, where the lines of a label would end in front of it.
  if (BoxAround(rest).right > std::max(field.left, BoxAround(line).right) + texts_[text].size) return label;
  label.insert(label.end(), rest.begin() + std::ssize(line), rest.end());
  return label;
}

LabelLines::Texts LabelLines::WithLinesOfHead(Texts head) const {
  for (Texts line = head;;) {
    Texts above = NextLine(line, true, kClose, kColumnGap);
    if (above.empty()) return head;
    const FloatRect box = BoxAround(line);
    const FloatRect other = BoxAround(above);
    const double size = texts_[line.front()].size;
    const bool isFlush = std::abs(other.left - box.left) < size / 2;
    const bool isCentered = std::abs(other.left + other.right - box.left - box.right) < 2 * size;
    if (!isFlush && !isCentered) return head;
    head.insert(head.begin(), above.begin(), above.end());
    line = std::move(above);
  }
}

}  // namespace host
