#include "platform/host/recognition/forms/label_finder.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>

#include "platform/host/annotations/form_field.h"
#include "platform/host/base/boxes.h"
#include "platform/host/recognition/forms/choice_row.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// How far a label may stand from its field, in font sizes.
constexpr double kFarthestAbove = 2;
constexpr double kFarthestBehind = 4;
/// A label that is further away in front of its field gives way to one right above it.
constexpr double kFarthestBefore = 3;

}  // namespace

LabelFinder::LabelFinder(const PageText& page, const FormLayout& form)
    : texts_(page.pieces.texts), form_(form), lines_(form), columns_(form), all_(form.TextsIn(page.pieces.visible)) {
  for (const FloatRect& field : form_.Fields())
    if (const std::optional<int> text = form_.TextBefore(field)) inFront_.insert(*text);
}

std::optional<FieldPlace> LabelFinder::PlaceOf(const AnnotationPiece& field) const {
  const FloatRect box = form_.AsRead(field.box);
  const bool isInTable = form_.TableAround(field.box);
  const Texts& texts = isInTable ? form_.TextsAround(field.box) : all_;
  std::optional<FieldPlace> place = texts.empty() ? BeforeLabelBehind(box) : PlaceAmong(texts, box);
  if (!place) place = BehindSigns(box);
  return place && IsButtonBelow(place->text, field) ? std::nullopt : place;
}

/// Returns the place of a check box in front of the label behind it. What was taken for a table may part the two.
std::optional<FieldPlace> LabelFinder::BeforeLabelBehind(const FloatRect& field) const {
  if (!FindBehind(field, all_, false).text) return std::nullopt;
  const std::optional<FieldPlace> place = PlaceAmong(all_, field);
  return place && !place->isBehind ? place : std::nullopt;
}

std::optional<FieldPlace> LabelFinder::BehindSigns(const FloatRect& field) const {
  for (int text = static_cast<int>(std::ssize(texts_)) - 1; text >= 0; --text)
    if (form_.IsGround(text) && HoldsCenter(field, form_.BoxOf(text))) return FieldPlace{text, true};
  return std::nullopt;
}

/// Whether the field is a button, and the text above it labels another one. A button says by itself what it does.
bool LabelFinder::IsButtonBelow(int text, const AnnotationPiece& field) const {
  return HasFieldBehind(text) && !form_.IsBeside(form_.AsRead(field.box), text) &&
         QPD_FormField(field.dictionary).Type() == kFieldPushButton;
}

/// Asks in turn for the words on the field, for a sentence that had no room for it in the line above, and for labels
/// below, behind, in front and above.
std::optional<FieldPlace> LabelFinder::PlaceAmong(const Texts& texts, const FloatRect& field) const {
  const auto [before, above, behind, own] = FindAround(field, texts);
  if (own && !before.text) return FieldPlace{EndOfPrint(*own, field), true};
  if (!before.text && !behind.text)
    if (const std::optional<int> last = lines_.EndOfLineBefore(field)) return FieldPlace{*last, true};
  if (!behind.text && !(before.text && IsOwnLabel(*before.text, field)))
    if (const std::optional<int> below = columns_.LabelBelow(field)) return FieldPlace{*below, true};
  if (behind.text && (!before.text || ChoiceRow(form_, field, texts).HasAnswersBehind()))
    return FieldPlace{*behind.text, false};
  if (const std::optional<int> label = LabelBehind(field, texts)) return FieldPlace{*label, false};
  if (before.text && !(above.text && IsHeaded(field, texts, before, *above.text)))
    return FieldPlace{*before.text, true};
  if (above.text) return FieldPlace{EndOfLabel(*above.text), true};
  return std::nullopt;
}

LabelFinder::Around LabelFinder::FindAround(const FloatRect& field, const Texts& texts) const {
  Around around;
  bool isAlone = true;
  for (const int text : texts) {
    const FloatRect& box = form_.BoxOf(text);
    if (HoldsCenter(field, box)) around.own = text;
    if (!form_.IsBeside(field, text) || box.left >= field.left || IsOnOther(text, field)) continue;
    isAlone = false;
    if (!form_.IsBesideRow(text, field)) around.before.Offer(text, std::max(0.f, field.left - box.right));
  }
  // A field that fills its cell has its label in the corner.
  if (around.own && form_.BoxOf(*around.own).bottom > (field.bottom + field.top) / 2) around.before = {};
  around.above = FindAbove(field, texts, isAlone);
  around.behind = FindBehind(field, texts, !around.before.text);
  // Words in another drawn box belong to the fields there.
  if (around.before.text && form_.HasWallBetween(form_.BoxOf(*around.before.text), field) &&
      (around.above.text || form_.HasFieldBetween(*around.before.text, field)))
    around.before = {};
  if (around.before.text && around.behind.text && form_.HasWallBetween(field, form_.BoxOf(*around.behind.text)))
    around.behind = {};
  return around;
}

/// Whether the text is printed on another field, and so belongs to that.
bool LabelFinder::IsOnOther(int text, const FloatRect& field) const {
  const auto liesOn = [&](const FloatRect& box) { return HoldsCenter(box, form_.BoxOf(text)); };
  return !liesOn(field) && std::ranges::any_of(form_.Fields(), liesOn);
}

/// Returns the text right above the field. Above a field that is alone in its row, it may stand right on its box.
LabelFinder::Nearest LabelFinder::FindAbove(const FloatRect& field, const Texts& texts, bool isAlone) const {
  const bool isInTable = form_.TableAround(form_.AsRead(field));
  Nearest above;
  Nearest onBox;
  for (const int text : texts) {
    const TextPiece& piece = texts_[text];
    const FloatRect& box = form_.BoxOf(text);
    // What stands below a table has no label there.
    if (!AreStacked(box, field) || piece.Middle() <= field.bottom ||
        box.bottom - field.top >= kFarthestAbove * piece.size || !HasLetterOrDigit(piece.text) ||
        lines_.IsRemark(text) || (form_.IsInTable(text) && !isInTable) || IsOnOther(text, field))
      continue;
    const double gap = std::max(0.f, box.bottom - field.top);
    if (!form_.HasRuleBetween(box, field))
      above.Offer(text, gap);
    else if (isAlone && form_.StandsOnBox(box, field))
      onBox.Offer(text, gap);
  }
  if (!above.text) return onBox;
  // A sentence that begins with a field goes on with nothing above.
  const Texts rest = lines_.WordsBehind(field);
  if (rest.empty() || !lines_.BeginsSmall(rest)) return above;
  const Texts line = lines_.Whole(*above.text);
  const std::u16string& end = texts_[line.back()].text;
  return !BeginsSmall(texts_[line.front()].text) || end.empty() || !EndsStatement(end.back()) ? above : Nearest();
}

/// Returns the text right behind a check box. Where it is alone in its row, other boxes may stand between the two.
LabelFinder::Nearest LabelFinder::FindBehind(const FloatRect& field, const Texts& texts, bool isAlone) const {
  Nearest behind;
  if (!form_.IsChoice(field)) return behind;
  float end = field.right;
  for (const FloatRect& box : form_.Choices())
    if (isAlone && AreBeside(box, field) && !form_.HasTextBetween(field, box)) end = std::max(end, box.right);
  for (const int text : texts) {
    const double size = texts_[text].size;
    const float left = form_.BoxOf(text).left;
    if (left >= field.left && left - end < kFarthestBehind * size && form_.IsBeside(field, text) &&
        IsCheckBox(field, size))
      behind.Offer(text, left - field.right);
  }
  return behind;
}

/// Returns the last of the words that go on with those on the field, which may lie over a part of a sentence.
int LabelFinder::EndOfPrint(int text, const FloatRect& field) const {
  int last = text;
  for (const int next : lines_.From(text)) {
    if (IsOnOther(next, field) || (next != text && !form_.AreInOneLine(last, next, LabelLines::kColumnGap))) break;
    last = next;
  }
  return last;
}

/// Whether the words in front of the field say something, and belong to no field before.
bool LabelFinder::IsOwnLabel(int text, const FloatRect& field) const {
  const auto saysSomething = [&](int word) { return HasLetterOrDigit(texts_[word].text); };
  return std::ranges::any_of(lines_.UpTo(text), saysSomething) && !form_.HasFieldBetween(text, field);
}

/// Returns the first word of the label behind the field, if all fields of its row have theirs there, as "__ m long __ m
/// wide" and "Rooms: __ Single __ Double" have. These go on in small letters, or the row begins with a field. What
/// stands between two fields is clearly closer to the first one, more than a unit follows the last one, and no labels
/// stand above.
std::optional<int> LabelFinder::LabelBehind(const FloatRect& field, const Texts& texts) const {
  std::vector<FloatRect> row;
  std::ranges::copy_if(form_.Fields(), std::back_inserter(row),
                       [&](const FloatRect& other) { return AreBeside(other, field); });
  std::ranges::sort(row, {}, &FloatRect::left);
  const std::optional<int> begin = form_.TextBefore(row.front());
  const bool beginsWithField = !begin || Asks(texts_[*begin].text);
  const auto hasLabelBehind = [&](const FloatRect& other) {
    const Texts words = lines_.WordsBehind(other);
    return !words.empty() && (beginsWithField || lines_.BeginsSmall(words));
  };
  const auto isBehindLabel = [&](const FloatRect& next) {
    const std::optional<int> text = form_.TextBefore(next);
    return text && next.left - form_.BoxOf(*text).right > texts_[*text].size && IsUnit(*text, next);
  };
  const auto isBelowLabel = [&](const FloatRect& other) { return BeginsBelowText(other, texts); };
  if (row.size() < 2 || !lines_.HasMoreThanUnitBehind(row.back()) || !std::ranges::all_of(row, hasLabelBehind) ||
      !std::all_of(row.begin() + 1, row.end(), isBehindLabel) || std::ranges::all_of(row, isBelowLabel))
    return std::nullopt;
  return lines_.WordsBehind(field).front();
}

/// Whether the text is closer to the field that it stands behind than to this one.
bool LabelFinder::IsUnit(int text, const FloatRect& field) const {
  const Texts words = lines_.Whole(text, LabelLines::kColumnGap);
  const FloatRect* before = lines_.FieldBefore(words.front());
  const std::u16string& begin = texts_[words.front()].text;
  if (!before || (!begin.empty() && KeepsSentenceOpen(begin.front()))) return false;
  const FloatRect box = lines_.BoxAround(words);
  return box.left - before->right < field.left - box.right - texts_[text].size / 4;
}

/// Whether the field has its label above it, though there is a text in front: that belongs to another field, or is far
/// away.
bool LabelFinder::IsHeaded(const FloatRect& field, const Texts& texts, const Nearest& before, int above) const {
  if (form_.IsInGrid(field) || HasFieldBehind(above) || columns_.LabelBelow(field)) return false;
  const int text = *before.text;
  const FloatRect words = lines_.BoxAround(lines_.Whole(above, LabelLines::kColumnGap));
  if (form_.HasFieldBetween(text, field) && !form_.ReachesOverRow(words, field)) return true;
  const bool isFar =
      before.gap > kFarthestBefore * texts_[text].size || IsEntryNumber(texts_[text].text) || IsUnit(text, field);
  return isFar && BeginsBelowText(field, texts);
}

/// Whether a text above the field begins where the field does, and has no field behind it.
bool LabelFinder::BeginsBelowText(const FloatRect& field, const Texts& texts) const {
  constexpr double kFlush = 0.4;  // of the size
  constexpr double kApart = 1.5;
  for (int i = 0; i < std::ssize(texts); ++i) {
    const TextPiece& piece = texts_[texts[i]];
    const FloatRect& box = form_.BoxOf(texts[i]);
    if (piece.Middle() > field.top && box.bottom - field.top < kFarthestAbove * piece.size &&
        std::abs(box.left - field.left) < kFlush * piece.size && !HasFieldBehind(lines_.From(texts[i]).back()) &&
        (i == 0 || !form_.AreInOneLine(texts[i - 1], texts[i], kApart)))
      return true;
  }
  return false;
}

/// Returns the end of the label with this text, which stands above a field. If that label has a field of its own, the
/// one at the end of the line is meant, whose field had no room there.
int LabelFinder::EndOfLabel(int text) const {
  const int label = lines_.Whole(text, LabelLines::kColumnGap).back();
  const Texts& texts = form_.TextsWith(text);
  int last = label;
  for (auto next = std::ranges::find(texts, label);
       next != texts.end() && form_.AreInOneLine(last, *next, std::numeric_limits<double>::max()); ++next)
    last = *next;
  return HasFieldBehind(label) && !HasFieldBehind(last) ? last : label;
}

}  // namespace host
