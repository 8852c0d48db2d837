#include "platform/host/recognition/forms/field_descriptions.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/forms/cell_names.h"
#include "platform/host/recognition/forms/field_heads.h"
#include "platform/host/recognition/forms/field_labels.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Texts = LabelLines::Texts;

class Describer {
 public:
  Describer(const PageText& page, const FormLayout& form, const FieldsOfLabels& labels)
      : page_(page),
        texts_(page.pieces.texts),
        form_(form),
        lines_(form),
        columns_(form),
        heads_(form),
        labels_(labels) {}

  /// Describes a field whose label has that place on the page.
  std::u16string DescribeByPlace(const FloatRect& label, const FloatRect& field) const {
    const std::u16string words = lines_.WordsOf(form_.TextsIn(page_.pieces.turn.Box(label)));
    return IsEntryNumber(words) ? JoinNames(words, heads_.HeadOf(form_.AsRead(field), {})) : words;
  }

  /// Describes a field that has a label.
  std::u16string Describe(const FieldPlace& place, const FloatRect& field) const {
    const FloatRect box = form_.AsRead(field);
    if (!place.isBehind) {
      const Texts answer = lines_.From(place.text);
      const std::u16string words = lines_.WordsOf(lines_.WithLinesBelow(answer, box));
      return AreShared(answer) ? JoinNames(words, heads_.HeadOf(box, answer)) : words;
    }
    // A field may fill its whole box, with the label in the corner.
    if (HoldsCenter(box, form_.BoxOf(place.text))) return lines_.WordsOf(form_.TextsIn(field));
    if (form_.IsBeside(box, place.text) && form_.BoxOf(place.text).left < box.left) {
      const Texts label = lines_.InFront(place.text, box);
      const std::u16string words = lines_.WordsOf(label);
      const bool needsHead = IsInRow(place.text, box) || AreShared(label) || IsEntryNumber(words);
      return needsHead ? JoinNames(words, heads_.HeadOf(box, label)) : words;
    }
    if (texts_[place.text].Middle() < box.bottom)
      return lines_.WordsOf(heads_.OverField(lines_.Whole(place.text), box));
    const Texts line = lines_.UpTo(place.text);
    if (lines_.EndOfLineBefore(box) == place.text) return lines_.WordsOf(line);
    const Texts label = heads_.OverField(line, box);
    if (label.empty() || IsForAnother(label, box)) return {};
    if (label.size() < line.size())
      if (std::u16string head = heads_.HeadOf(box, label); !head.empty()) return head;
    if (const int* first = FirstInRow(box, form_.TextsWith(place.text));
        first && !form_.HasWallBetween(form_.BoxOf(*first), box)) {
      const Texts row = lines_.From(*first);
      const bool isNumbered = IsEntryNumber(lines_.WordsOf(row));
      if (const std::u16string head = heads_.HeadOf(box, row); !head.empty() && !isNumbered)
        return JoinNames(lines_.WordsOf(row), head);
    }
    return lines_.WordsOf(lines_.WithLinesAbove(label, box));
  }

  /// Describes a field that nothing else describes, by what stands in front of it, whatever parts them.
  std::u16string DescribeByLine(const FloatRect& field) const {
    const FloatRect box = form_.AsRead(field);
    // Over two lines, or with a remark below the field, the label stands a little higher or lower.
    constexpr float kHigher = 3;
    const std::optional<int> text = form_.TextBefore({box.left, box.bottom - kHigher, box.right, box.top + kHigher});
    if (!text) return {};
    const std::u16string words = lines_.WordsOf(lines_.WithLinesBelow(lines_.InFront(*text, box), box));
    return HasLetter(words) ? words : std::u16string();
  }

  /// Describes a field with nothing in front: in a grid by the head of its column, elsewhere by the words behind it.
  std::u16string DescribeFirst(const FloatRect& field) const {
    const FloatRect box = form_.AsRead(field);
    if (form_.IsInGrid(box)) return heads_.HeadOf(box, {});
    if (!lines_.HasMoreThanUnitBehind(box)) return {};
    const Texts words = lines_.WordsBehind(box);
    return Asks(texts_[words.back()].text) ? std::u16string() : lines_.WordsOf(words);
  }

  /// Returns the field to which this one only gives more room, right behind it or below it, as for a long address.
  /// Returns null when there is none.
  const AnnotationPiece* FieldBefore(const AnnotationPiece& field) const {
    const std::vector<AnnotationPiece>& all = page_.pieces.annotations;
    const auto goesOn = [&, box = form_.AsRead(field.box)](const AnnotationPiece& other) {
      return other.kind == AnnotationPiece::kField && GoesOn(form_.AsRead(other.box), box);
    };
    const auto before = std::ranges::find_if(all, goesOn);
    return before == all.end() ? nullptr : &*before;
  }

 private:
  /// Whether the next field only gives more room to this one. It stands right behind it or below it, without a text
  /// between the two, and is no check box.
  bool GoesOn(const FloatRect& field, const FloatRect& next) const {
    if (const FloatRect* part = form_.PartBefore(next)) return FormLayout::AreSame(*part, field);
    if (form_.IsChoice(field)) return false;
    const float height = next.top - next.bottom;
    const bool isBehind = std::abs(next.bottom - field.bottom) < height / 4 && next.left > field.left &&
                          next.left - field.right < height / 2;
    const bool isBelow = next.top < field.top && field.bottom - next.top < height && AreStacked(next, field) &&
                         (next.left < field.left - height || std::abs(next.right - field.right) < height);
    if (!isBehind && !isBelow) return false;
    const FloatRect between = isBehind ? FloatRect{field.right, next.bottom, next.left, next.top}
                                       : FloatRect{next.left, next.top, next.right, field.bottom};
    return std::ranges::none_of(texts_, [&](const TextPiece& text) {
      return HasLetterOrDigit(text.text) && HoldsCenter(between, form_.AsRead(text.box));
    });
  }

  /// Whether several check boxes have no other words beside them than these. Only the heads of the columns tell such
  /// boxes apart.
  bool AreShared(const Texts& answer) const {
    const FloatRect words = lines_.BoxAround(answer);
    const auto hasNoOther = [&](const FloatRect& box) {
      if (!form_.IsBeside(box, answer.front()) || form_.HasTextBetween(words, box)) return false;
      if (box.left > words.right) return lines_.WordsBehind(box).empty();
      const std::optional<int> before = form_.TextBefore(box);
      return box.right < words.left && (!before || form_.HasWallBetween(form_.BoxOf(*before), box));
    };
    return std::ranges::count_if(form_.Choices(), hasNoOther) > 1;
  }

  /// Whether other fields follow the text, too, before the next text of the line.
  bool IsInRow(int text, const FloatRect& box) const {
    const auto isInRow = [&](const FloatRect& field) {
      return form_.IsBeside(field, text) && field.left > form_.BoxOf(text).left && field.left != box.left &&
             !form_.HasTextBetween(field, box);
    };
    return std::ranges::any_of(form_.Fields(), isInRow);
  }
  /// Returns the text in front of a row of fields to which this one belongs; null when there is none.
  const int* FirstInRow(const FloatRect& box, const Texts& texts) const {
    const auto isFirst = [&](int text) {
      return form_.IsBeside(box, text) && form_.BoxOf(text).left < box.left && IsInRow(text, box) &&
             !form_.IsBesideRow(text, box);
    };
    const auto first = std::ranges::find_if(texts, isFirst);
    return first == texts.end() ? nullptr : &*first;
  }

  /// Whether the label above the field may belong to another one. It may if it is that of a check box, or if another
  /// text is as close below the field: nobody knows then which of them is meant.
  bool IsForAnother(const Texts& label, const FloatRect& field) const {
    constexpr double kNear = 1.2;  // in font sizes
    if (std::ranges::any_of(label, [&](int text) { return labels_.contains({text, false}); })) return true;
    if (Asks(texts_[label.back()].text)) return false;
    const double above = texts_[label.back()].Middle() - field.top;
    for (int i = 0; i < std::ssize(texts_); ++i) {
      const double below = field.bottom - texts_[i].Middle();
      // A text in brackets below a field only says more of it.
      if (form_.IsRead(i) && HasLetter(texts_[i].text) && below > 0 &&
          below < std::max(above, kNear * texts_[i].size) && AreStacked(form_.BoxOf(i), field) &&
          !form_.HasRuleBetween(field, form_.BoxOf(i)) && !lines_.IsRemark(i))
        return !columns_.HasLabelAbove(field);
    }
    return false;
  }

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  const FormLayout& form_;
  const LabelLines lines_;
  const LabelColumns columns_;
  const FieldHeads heads_;
  const FieldsOfLabels& labels_;
};

}  // namespace

std::map<const QPD_Dictionary*, std::u16string> DescribeFields(const PageText& page, const LabelOfField& findLabel) {
  if (!IsFilledIn(page)) return {};
  // Words that only stand as in a table name the fields beside them, whatever their columns are.
  const FormLayout form(page, 0);
  const FieldsOfLabels labels = FindFieldLabels(page, form);
  const Describer describer(page, form, labels);
  const CellNames cells(page, form);
  std::map<const QPD_Dictionary*, std::u16string> found;
  const auto add = [&](const AnnotationPiece& field, std::u16string words) {
    if (!words.empty()) found.emplace(field.dictionary, std::move(words));
  };
  const std::vector<AnnotationPiece>& annotations = page.pieces.annotations;
  for (const AnnotationPiece& annotation : annotations)
    if (const FloatRect label = findLabel(*annotation.dictionary); !IsEmpty(label))
      add(annotation, describer.DescribeByPlace(label, annotation.box));
  for (const auto& [place, field] : labels) {
    const AnnotationPiece& annotation = annotations[field.annotation];
    add(annotation, describer.Describe(field.label, annotation.box));
  }
  for (const AnnotationPiece& annotation : annotations) {
    if (annotation.kind != AnnotationPiece::kField || found.contains(annotation.dictionary)) continue;
    std::u16string words = cells.NameOf(annotation.box);
    add(annotation, words.empty() ? describer.DescribeByLine(annotation.box) : std::move(words));
  }
  for (const AnnotationPiece& annotation : annotations) {
    if (annotation.kind != AnnotationPiece::kField) continue;
    const AnnotationPiece* first = &annotation;
    for (size_t left = annotations.size(); first && left > 0 && !found.contains(first->dictionary); --left)
      first = describer.FieldBefore(*first);
    const auto words = first ? found.find(first->dictionary) : found.end();
    add(annotation, words != found.end() ? words->second : describer.DescribeFirst(annotation.box));
  }
  return found;
}

}  // namespace host
