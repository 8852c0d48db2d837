/*
 * Gathers the texts that make up the label of a form field, judging by where texts and fields
 * stand on the page. `PartOfLine` grows a run to both sides of one text, and `NextLine` finds the
 * line that follows such a run upwards or downwards. `Above` and `Below` repeat that step, and
 * each time `HasField` and `GoesOn` decide whether the label takes the new line. `InFront` joins
 * their results. Labels are passed as lists of indexes into the page's texts, and an empty list
 * means that nothing was found.
 */
#include "platform/host/recognition/forms/label_lines.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <optional>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/recognition/tables/chunks/amounts.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// The widest blank in a line that is stretched to fill its column, in font sizes.
constexpr double kStretched = 4;

}  // namespace

bool IsEntryNumber(std::u16string_view text) {
  // Only the first character must be a digit: "8a" and "12." pass, "a8" and "1998" don't.
  constexpr size_t kLongest = 3;
  return !text.empty() && text.size() <= kLongest && IsDigit(text.front());
}

bool Asks(std::u16string_view text) { return text.ends_with(u'?') || text.ends_with(u':'); }

bool LabelLines::IsRightBehind(const FloatRect& field, int text) const {
  // The distance counts in both directions, so a text that begins slightly inside the field still
  // stands behind it.
  return std::abs(form_.BoxOf(text).left - field.right) < texts_[text].size && form_.IsBeside(field, text);
}

const FloatRect* LabelLines::FieldBefore(int text) const {
  const std::vector<FloatRect>& fields = form_.Fields();
  const auto field = std::ranges::find_if(fields, [&](const FloatRect& one) { return IsRightBehind(one, text); });
  return field == fields.end() ? nullptr : &*field;
}

LabelLines::Texts LabelLines::WordsBehind(const FloatRect& field) const {
  // A leader is passed over, so words can be found only if they themselves begin within one font
  // size of the field.
  for (int i = 0; i < std::ssize(texts_); ++i)
    if (form_.BoxOf(i).right > field.right && IsRightBehind(field, i) && form_.IsRead(i) && !IsLeader(texts_[i].text))
      return From(i);
  return {};
}

bool LabelLines::HasWordsBehind(const FloatRect& field) const {
  return !form_.IsChoice(field) &&
         std::ranges::any_of(WordsBehind(field), [&](int text) { return HasLetter(texts_[text].text); });
}

bool LabelLines::HasMoreThanUnitBehind(const FloatRect& field) const {
  constexpr double kWidestUnit = 3;  // in font sizes
  // With text of size 10, the words must be wider than 30 to count as more than a unit. The test
  // for emptiness must come first, for `front` needs a text.
  const Texts words = WordsBehind(field);
  const FloatRect box = BoxAround(words);
  return !words.empty() && box.right - box.left > kWidestUnit * texts_[words.front()].size;
}

std::optional<int> LabelLines::EndOfLineBefore(const FloatRect& field) const {
  const auto standsBefore = [&](const FloatRect& other) { return other.left < field.left && AreBeside(other, field); };
  // The field must begin its own line. With a text or another field before it, the line above
  // isn't what leads to it.
  if (form_.TextBefore(field) || std::ranges::any_of(form_.Fields(), standsBefore)) return std::nullopt;
  std::optional<int> last;
  float end = 0;
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const TextPiece& piece = texts_[i];
    // This comes before the texts are sorted out, so that leaders and texts far away count for how
    // far the lines reach, too.
    end = std::max(end, form_.BoxOf(i).right);
    const double distance = piece.Middle() - (field.bottom + field.top) / 2;
    if (!form_.IsRead(i) || IsLeader(piece.text) || form_.IsBeside(field, i) || distance < 0 ||
        distance > kSpacing * piece.size)
      continue;
    // A positive height means that the piece stands above the best one so far. The lowest line
    // above the field wins, and on that line the text farthest to the right.
    const double height = last ? piece.baseline - texts_[*last].baseline : 0;
    const bool isBehind = last && form_.BoxOf(i).left > form_.BoxOf(*last).left;
    if (!last || (std::abs(height) < piece.size / 2 ? isBehind : height < 0)) last = i;
  }
  if (!last) return std::nullopt;
  // The line of dots or the like was a little longer than the field that lies on it.
  const double room = end - form_.BoxOf(*last).right - texts_[*last].size;
  // A field that had room behind the line above wasn't pushed down from it. If the line ends at
  // 300, the texts reach to 500 and the size is 10, the room is 190, and a field of 150 doesn't go
  // on with that line.
  if ((EndsSentence(texts_[*last].text.back()) && !Asks(texts_[*last].text)) || field.right - field.left < room)
    return std::nullopt;
  const Texts line = UpTo(*last);
  // Behind a check box, "yes, namely" goes on, and "yes" doesn't.
  const FloatRect* before = FieldBefore(line.front());
  const bool isInSentence = before && (!form_.IsChoice(*before) || HasBlank(line));
  const bool isApart = HasGap(*last) || form_.HasWallBetween(field, form_.BoxOf(*last));
  // One sign of a running sentence is enough, a field in front of the line above or words behind
  // this field, but a gap or a wall overrules both.
  return (isInSentence || HasWordsBehind(field)) && !isApart ? last : std::nullopt;
}

bool LabelLines::HasGap(int text) const {
  std::vector<FloatRect> line = {form_.BoxOf(text)};
  for (int i = 0; i < std::ssize(texts_); ++i)
    if (form_.IsRead(i) && AreBeside(form_.BoxOf(i), form_.BoxOf(text))) line.push_back(form_.BoxOf(i));
  std::ranges::copy_if(form_.Fields(), std::back_inserter(line),
                       [&](const FloatRect& field) { return form_.IsBeside(field, text); });
  std::ranges::sort(line, {}, &FloatRect::left);
  const auto widest = static_cast<float>(kStretched * texts_[text].size);
  float end = line.front().right;
  // The test carries `end` from part to part and so relies on the order from left to right.
  // Keeping the farthest end stops a short box inside a long one from opening a false gap. At size
  // 10, a gap must exceed 40.
  return std::ranges::any_of(line, [&](const FloatRect& part) {
    const bool isApart = part.left - end > widest;
    end = std::max(end, part.right);
    return isApart;
  });
}

bool LabelLines::HasBlank(const Texts& line) const {
  // The blank behind the last text lies outside the line and doesn't count. The line must have at
  // least one text.
  return std::any_of(line.begin(), line.end() - 1, [&](int text) { return texts_[text].hasBlankBehind; });
}

LabelLines::Texts LabelLines::PartOfLine(int text, bool isLast, double widestGap) const {
  const Texts& texts = form_.TextsWith(text);
  const auto own = std::ranges::find(texts, text);
  if (own == texts.end()) return {text};
  const auto areOne = [&](int one, int next) {
    return form_.AreInOneLine(one, next, widestGap) && !form_.HasFieldBetween(one, form_.BoxOf(next));
  };
  // The run grows to both sides even though one half is returned, because its first text tells
  // whether a field stands before it.
  auto first = own;
  while (first != texts.begin() && areOne(first[-1], first[0])) --first;
  auto end = own + 1;
  while (end != texts.end() && areOne(end[-1], end[0])) ++end;
  // The run is cut between the unit of the field before and the next label, and the part with
  // `text` is kept. For "kg", "Height" behind a field, with the cut after "kg", asking for
  // "Height" moves the start, and asking for "kg" moves the end. Either way `text` stays in the
  // result, which callers rely on.
  if (const FloatRect* field = end - first > 1 ? FieldBefore(*first) : nullptr) {
    const auto next = first + CountOfFieldBefore({first, end}, *field);
    (next <= own ? first : end) = next;
  }
  return isLast ? Texts(first, own + 1) : Texts(own, end);
}

/// Returns how many of these texts, the first of which stands right behind the field, are its unit or its answer. The
/// next label stands behind the widest gap. Where none is clearly the widest, as in a sentence, all texts are one.
ptrdiff_t LabelLines::CountOfFieldBefore(const Texts& texts, const FloatRect& field) const {
  // There must be two texts or more, which the caller checks, for otherwise there is no widest gap
  // to exchange.
  std::vector<float> gaps;
  for (size_t i = 1; i < texts.size(); ++i)
    gaps.push_back(form_.BoxOf(texts[i]).left - form_.BoxOf(texts[i - 1]).right);
  constexpr float kAlike = 1.2F;  // as those between the words of a stretched line
  const auto widest = std::ranges::max_element(gaps);
  const float before = form_.IsChoice(field) ? 0 : form_.BoxOf(texts.front()).left - field.right;
  // The gap behind the field takes the place of the widest one, so the maximum below is that of
  // all others. With gaps of 3, 20 and 4, a gap of 2 behind the field and size 10, 20 exceeds both
  // 5 and 4.8, and the first two texts belong to the field. With 18 instead of 4 it would have to
  // exceed 21.6, and all texts stay together.
  const float gap = std::exchange(*widest, before);
  const bool isClear = gap > kWidestBlank * texts_[texts.front()].size && gap > kAlike * std::ranges::max(gaps);
  return isClear ? widest - gaps.begin() + 1 : std::ssize(texts);
}

LabelLines::Texts LabelLines::Whole(int text, double widestGap) const {
  Texts line = PartOfLine(text, true, widestGap);
  // Both halves contain `text`, so one copy must go.
  line.pop_back();
  std::ranges::copy(PartOfLine(text, false, widestGap), std::back_inserter(line));
  return line;
}

FloatRect LabelLines::BoxAround(const Texts& texts) const {
  FloatRect box;
  for (const int text : texts) box = Union(box, form_.BoxOf(text));
  return box;
}

std::u16string LabelLines::WordsOf(const Texts& texts) const {
  std::u16string words;
  const TextPiece* before = nullptr;
  for (const int text : texts) {
    const TextPiece& piece = texts_[text];
    // A skipped piece doesn't become `before`, so the distance to the next word is measured across
    // the dots or the mark.
    if (IsLeader(piece.text) || IsOrnament(piece.text) || form_.IsNoteMark(text)) continue;
    const bool isOneWord = before && !before->hasBlankBehind && !piece.hasBlankBefore &&
                           Distance(before->box, piece.box) < before->wordGap * before->size;
    if (before && !isOneWord) words += u' ';
    words += piece.text;
    before = &piece;
  }
  while (words.starts_with(u',') || words.starts_with(u' ')) words.erase(0, 1);
  while (!words.empty() && (words.back() == u':' || words.back() == u' ' || IsLeader(words.substr(words.size() - 1))))
    words.pop_back();
  // What is left may be punctuation alone, which counts as no words.
  return HasLetterOrDigit(words) ? words : std::u16string();
}

bool LabelLines::HaveWords(const Texts& texts) const {
  const std::u16string words = WordsOf(texts);
  // The number test is still needed with two letters: "1st" has two, but is short and begins with
  // a digit.
  return std::ranges::count_if(words, IsLetter) > 1 && !IsEntryNumber(words) && !RomanNumber(words);
}

LabelLines::Texts LabelLines::WithoutNumberBehind(Texts label) const {
  const std::u16string& number = texts_[label.back()].text;
  std::u16string all;
  for (const int text : label) all += texts_[text].text + u' ';
  // The pieces are joined for this test because an amount may be printed in several. If the texts
  // before it hold no letter either, the number stays as the label.
  if ((label.size() == 1 && IsEntryNumber(number)) || IsAmount(all)) {
    const std::optional<int> before = form_.TextBefore(form_.BoxOf(label.front()));
    Texts words = before && !FieldBefore(label.front()) ? UpTo(*before) : Texts();
    return std::ranges::any_of(words, [&](int text) { return HasLetter(texts_[text].text); }) ? words : label;
  }
  if (!IsEntryNumber(number)) return label;
  // Here the label has at least two texts, as a single entry number was dealt with above. Two are
  // joined because the number in front may be split: "8", "a", "Income", "8a" begins with "8a" and
  // loses its last text.
  const std::u16string begin = texts_[label[0]].text + texts_[label[1]].text;
  if (begin.starts_with(number) || IsLeader(texts_[label[label.size() - 2]].text)) label.pop_back();
  return label;
}

/// Returns the nearest line below the label or above it. Returns nothing when there is none, or when a rule parts them.
LabelLines::Texts LabelLines::NextLine(const Texts& label, bool isAbove, double spacing, double widestGap) const {
  const FloatRect box = BoxAround(label);
  const TextPiece& piece = texts_[isAbove ? label.front() : label.back()];
  std::optional<int> nearest;
  double least = spacing * piece.size;
  for (int i = 0; i < std::ssize(texts_); ++i) {
    // Baselines grow upwards, so the factor makes the distance positive in the wanted direction.
    // Anything closer than half a size belongs to the same line.
    const double distance = (texts_[i].baseline - piece.baseline) * (isAbove ? 1 : -1);
    if (distance < piece.size / 2 || distance >= least || !form_.IsRead(i) || texts_[i].size != piece.size ||
        !HasLetter(texts_[i].text) || !AreStacked(form_.BoxOf(i), box))
      continue;
    nearest = i;
    least = distance;
  }
  if (!nearest) return {};
  const Texts line = Whole(*nearest, widestGap);
  // The pieces of a line may differ in height. Whoever goes on from line to line must get further with each.
  if ((texts_[line.front()].baseline - piece.baseline) * (isAbove ? 1 : -1) <= 0) return {};
  const FloatRect other = BoxAround(line);
  return form_.HasRuleBetween(isAbove ? other : box, isAbove ? box : other) ? Texts() : line;
}

/// Whether the line has a field right in front of it, or else right behind it. Fields in the row of the described one
/// don't count.
bool LabelLines::HasField(const Texts& line, bool isBehind, const FloatRect& described) const {
  // Behind the line a field may stand at any distance if no text comes between; in front it must
  // be closer than four sizes, as a check box is.
  const FloatRect box = BoxAround(line);
  const float middle = (described.bottom + described.top) / 2;
  const auto farthest = static_cast<float>(kFarthestInFront * texts_[line.front()].size);
  return std::ranges::any_of(form_.Fields(), [&](const FloatRect& field) {
    return form_.IsBeside(field, line.front()) && (field.left > box.left) == isBehind &&
           (isBehind || box.left - field.right < farthest) && (middle < field.bottom || middle > field.top) &&
           !form_.HasTextBetween(box, field) && !form_.IsBesideRow(line.back(), field);
  });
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
  // Lines that end at the same place may be set flush right, so their left edges say nothing about
  // an indent.
  const bool endsAlike = std::abs(form_.BoxOf(lower.back()).right - ends) < last.size / 4;
  if (!endsAlike &&
      next.left > form_.BoxOf(first == upper.end() ? upper.front() : *first).left + kDeepestIndent * last.size)
    return false;
  if (BeginsSmall(lower) && last.baseline - texts_[lower.front()].baseline < kClose * last.size) return true;
  float end = field.left;
  // When the lines reach past the field, its left edge can't be what broke them, and the end of
  // the upper row takes its place.
  if (std::max(ends, form_.BoxOf(lower.back()).right) > field.left + last.size) {
    end = 0;
    for (const int text : form_.TextsWith(upper.back())) end = std::max(end, form_.BoxOf(text).right);
  }
  // The sentence goes on if the first text below had no room above. With a field at 200, an upper
  // line ending at 150 and size 10, a text of 45 makes 205 and goes on; one of 30 makes 190 and
  // doesn't.
  return ends + (next.right - next.left) + last.size > end;
}

bool LabelLines::BeginsSmall(const Texts& line) const {
  const std::u16string_view text = texts_[line.front()].text;
  const bool isRemark = text.starts_with(u'(') && LabelOf(text).kind == LineLabel::kNone;
  // The qualifier is needed, for the member of the same name hides the free function.
  return host::BeginsSmall(text.substr(isRemark ? 1 : 0));
}

LabelLines::Texts LabelLines::Below(Texts label, const FloatRect& field, double spacing) const {
  // `line` is the line added last, from which the next step is measured. A line with a field of
  // its own on either side ends the label.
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
    label.insert(label.begin(), above.begin(), above.end());
    // A field in front marks the beginning of its text, so this line is still taken, but none
    // above it.
    if (HasField(above, false, field)) return label;
    line = std::move(above);
  }
}

LabelLines::Texts LabelLines::InFront(int text, const FloatRect& field) const {
  const Texts line = WithoutNumberBehind(UpTo(text));
  if (FieldBefore(line.front())) return line;
  // The lines of a paragraph that ends in the field reach over it.
  const bool endsInField = BeginsSmall(line) && BoxAround(NextLine(line, true, kSpacing)).right > field.left;
  Texts label = Above(line, field, endsInField ? kSpacing : kClose);
  // The lines below go on with the words behind the field.
  if (HasMoreThanUnitBehind(field)) return label;
  const Texts rest = Below(line, field, kClose);
  // A sentence goes on behind the field, where the lines of a label would end in front of it.
  if (BoxAround(rest).right > std::max(field.left, BoxAround(line).right) + texts_[text].size) return label;
  // `rest` begins with `line`, which the label already holds, so only what follows is added.
  label.insert(label.end(), rest.begin() + std::ssize(line), rest.end());
  return label;
}

LabelLines::Texts LabelLines::WithLinesOfHead(Texts head) const {
  for (Texts line = head;;) {
    // The narrow gap keeps the heads of neighbouring columns out of the line.
    Texts above = NextLine(line, true, kClose, kColumnGap);
    if (above.empty()) return head;
    const FloatRect box = BoxAround(line);
    const FloatRect other = BoxAround(above);
    const double size = texts_[line.front()].size;
    const bool isFlush = std::abs(other.left - box.left) < size / 2;
    // The sums hold twice the centres, so these may differ by less than one size. At size 10,
    // lines from 100 to 160 and from 110 to 146 aren't flush, but centred.
    const bool isCentered = std::abs(other.left + other.right - box.left - box.right) < 2 * size;
    if (!isFlush && !isCentered) return head;
    head.insert(head.begin(), above.begin(), above.end());
    line = std::move(above);
  }
}

}  // namespace host
