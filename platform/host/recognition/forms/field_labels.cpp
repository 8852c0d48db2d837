#include "platform/host/recognition/forms/field_labels.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <limits>
#include <optional>
#include <set>
#include <utility>

#include "platform/host/annotations/form_field.h"
#include "platform/host/base/boxes.h"
#include "platform/host/recognition/forms/form_layout.h"
#include "platform/host/recognition/forms/label_columns.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// How far a label may stand from its field, in font sizes.
constexpr double kFarthestBehind = 1.5;
/// How far a label may stand behind its field if nothing is closer in front.
constexpr double kFarthestBehindAlone = 4;
constexpr double kFarthestAbove = 2;
/// A label that is further away in front of its field gives way to one right above it.
constexpr double kFarthestBefore = 3;

class LabelFinder {
 public:
  explicit LabelFinder(const PageText& page) : page_(page), texts_(page.pieces.texts), form_(page), columns_(form_) {
    for (const FloatRect& field : form_.Fields())
      if (const std::optional<int> text = form_.TextBefore(field); text && !form_.IsBesideRow(*text, field))
        inFront_.insert(*text);
    for (int text = 0; text < std::ssize(texts_); ++text)
      isOnField_.push_back(std::ranges::any_of(
          form_.Fields(), [&](const FloatRect& field) { return HoldsCenter(field, form_.BoxOf(text)); }));
  }

  FieldsOfLabels Find() const {
    std::vector<std::pair<FloatRect, int>> fields;
    const std::vector<AnnotationPiece>& annotations = page_.pieces.annotations;
    for (int i = 0; i < static_cast<int>(annotations.size()); ++i)
      if (annotations[i].kind == AnnotationPiece::kField && !IsEmpty(annotations[i].box))
        fields.emplace_back(form_.AsRead(annotations[i].box), i);
    SortByRows(&fields);
    const std::vector<int> all = form_.TextsIn(page_.pieces.visible);
    FieldsOfLabels labels;
    for (const auto& [box, index] : fields) {
      const bool isInTable = form_.TableAround(annotations[index].box);
      const std::vector<int>& texts = isInTable ? form_.TextsAround(annotations[index].box) : all;
      std::optional<FieldPlace> place =
          isInTable && SayOnlyMore(box, texts) ? BeforeLabelBehind(box, all) : PlaceOf(box, texts);
      if (!place) place = BehindSigns(box);
      if (!place || IsButtonBelow(place->text, box, annotations[index])) continue;
      const int text = place->text;
      if (place->isBehind && form_.IsBeside(box, text)) place->text = LastOfLabel(text, box);
      labels.emplace(*place, LabelledField{index, text});
    }
    return labels;
  }

 private:
  /// Whether the field is a button, and the text above it labels another one. A button says by itself what it does.
  bool IsButtonBelow(int text, const FloatRect& box, const AnnotationPiece& field) const {
    return HasFieldBehind(text) && !form_.IsBeside(box, text) &&
           QPD_FormField(field.dictionary).Type() == kFieldPushButton;
  }

  /// Returns the place behind the line or box that is printed for the field.
  std::optional<FieldPlace> BehindSigns(const FloatRect& field) const {
    for (int text = static_cast<int>(std::ssize(texts_)) - 1; text >= 0; --text)
      if (HoldsCenter(field, form_.BoxOf(text)) && !HasLetterOrDigit(texts_[text].text)) return FieldPlace{text, true};
    return std::nullopt;
  }

  /// Sorts the fields row by row from above, and those of one row from the left.
  static void SortByRows(std::vector<std::pair<FloatRect, int>>* fields) {
    const auto middle = [](const auto& field) { return (field.first.bottom + field.first.top) / 2; };
    std::ranges::stable_sort(*fields, std::greater(), middle);
    for (auto row = fields->begin(); row != fields->end();) {
      const float bottom = row->first.bottom;
      const auto end = std::find_if(row, fields->end(), [&](const auto& field) { return middle(field) < bottom; });
      const auto next = std::max(end, std::next(row));
      std::stable_sort(row, next, [](const auto& a, const auto& b) { return a.first.left < b.first.left; });
      row = next;
    }
  }

  /// Whether the texts of its cell name no field that is written in: a unit stands behind it, a remark in brackets
  /// below.
  bool SayOnlyMore(const FloatRect& field, const std::vector<int>& texts) const {
    return std::ranges::all_of(texts, [&](int text) {
      const bool isUnit = form_.BoxOf(text).left > (field.left + field.right) / 2 && form_.IsBeside(field, text);
      const bool isBelow = texts_[text].Middle() < field.bottom && texts_[texts.front()].text.starts_with(u'(');
      return !form_.IsChoice(field) && (isUnit || isBelow);
    });
  }

  struct Nearest {
    std::optional<int> text;
    double gap = 0;

    void Offer(int other, double otherGap) {
      if (!text || otherGap <= gap) *this = {other, otherGap};
    }
  };

  /// Returns the text right behind a check box, as a place in `texts`.
  Nearest FindBehind(const FloatRect& field, const std::vector<int>& texts, double farthest) const {
    // Further away, only a square is a check box for sure.
    constexpr float kSquare = 1.5;
    if (field.right - field.left > kSquare * (field.top - field.bottom)) farthest = kFarthestBehind;
    Nearest behind;
    if (!form_.IsChoice(field)) return behind;
    for (int i = 0; i < std::ssize(texts); ++i) {
      const TextPiece& piece = texts_[texts[i]];
      const float gap = form_.BoxOf(texts[i]).left - field.right;
      if (form_.IsBeside(field, texts[i]) && IsCheckBox(field, piece.size) && gap >= field.left - field.right &&
          gap < farthest * piece.size)
        behind.Offer(i, gap);
    }
    return behind;
  }

  bool EndsRightBefore(const FloatRect& field, int text) const {
    const float gap = field.left - form_.BoxOf(text).right;
    return form_.IsBeside(field, text) && gap > field.left - field.right && gap < kFarthestBehind * texts_[text].size;
  }
  /// Whether a field stands behind the text on its line, with nothing between them.
  bool HasFieldBehind(int text) const { return inFront_.contains(text); }
  bool HasTextBefore(const FloatRect& field, const std::vector<int>& texts) const {
    return std::ranges::any_of(texts, [&](int text) { return EndsRightBefore(field, text); });
  }

  /// Whether the words right before the field can be an answer. A question is none.
  bool HasAnswerBefore(const FloatRect& field, const std::vector<int>& texts) const {
    return std::ranges::any_of(texts, [&](int text) {
      const char16_t end = texts_[text].text.back();
      return EndsRightBefore(field, text) && end != u'?' && end != u':';
    });
  }

  /// Whether the label of the check box stands behind it. In a row of check boxes, all labels stand on the same side.
  /// The last one may have its label in the next line.
  bool HasLabelBehind(const FloatRect& box, double gapBefore, double gapBehind, const std::vector<int>& texts) const {
    FloatRect first = box;
    FloatRect last = box;
    for (const FloatRect& other : form_.Fields()) {
      const bool isInRow =
          other.right - other.left < 2 * (box.right - box.left) && other.bottom < box.top && other.top > box.bottom;
      if (isInRow && other.left < first.left) first = other;
      if (isInRow && other.left > last.left) last = other;
    }
    if (first.left == last.left) return gapBehind < gapBefore;
    if (const Nearest next = FindBehind(last, texts, kFarthestBehind);
        next.text && HasFieldBehind(texts[*next.text]) && HasAnswerBefore(first, texts))
      return false;
    return FindBehind(last, texts, kFarthestBehindAlone).text ||
           (FindBehind(first, texts, kFarthestBehind).text && !HasTextBefore(first, texts));
  }

  /// What stands around a field: places in the texts that can label it.
  struct Around {
    Nearest before;
    Nearest above;
    /// The last text that is printed on the field, as the words of a button are.
    std::optional<int> own;
  };

  Around FindAround(const FloatRect& field, const std::vector<int>& texts) const {
    Around around;
    bool isInRow = false;
    for (int i = 0; i < std::ssize(texts); ++i) {
      const TextPiece& piece = texts_[texts[i]];
      const FloatRect box = form_.BoxOf(texts[i]);
      const bool isOwn = HoldsCenter(field, box);
      if (isOwn) around.own = i;
      if (isOnField_[texts[i]] && !isOwn) continue;
      if (form_.IsBeside(field, texts[i]) && box.left < field.left) {
        if (form_.IsBesideRow(texts[i], field))
          isInRow = true;
        else
          around.before.Offer(i, std::max(0.f, field.left - box.right));
      }
      // Dots of the line above lead to the field there. Dots beside the field are what people write on.
      const bool isLabel = piece.Middle() < field.top || HasLetterOrDigit(piece.text);
      if (isLabel && piece.Middle() > field.bottom && AreStacked(box, field) &&
          box.bottom - field.top < kFarthestAbove * piece.size && !form_.HasRuleBetween(box, field) &&
          !lines_.IsRemark(texts[i]))
        around.above.Offer(i, std::max(0.f, box.bottom - field.top));
    }
    // What stands below a table has no label there, unless rules hold the two together.
    if (const std::optional<int> above = around.above.text;
        above && !isInRow && form_.IsInTable(texts[*above]) && !form_.TableAround(form_.AsRead(field)))
      around.above.text.reset();
    // A sentence that begins with a field goes on with nothing above.
    if (const std::optional<int> above = around.above.text; above && lines_.BeginsSentence(field)) {
      const LabelLines::Texts line = lines_.Whole(texts[*above]);
      const bool isLabel = form_.BoxOf(line.back()).right < field.right && !BeginsSmall(texts_[line.front()].text);
      if (EndsStatement(texts_[line.back()].text.back()) && !isLabel) around.above.text.reset();
    }
    return around;
  }

  std::optional<FieldPlace> PlaceOf(const FloatRect& field, const std::vector<int>& texts) const {
    const auto [before, above, own] = FindAround(field, texts);
    if (own && !before.text) return FieldPlace{EndOfPrint(texts, *own), true};
    const Nearest behind = FindBehind(field, texts, kFarthestBehindAlone);
    if (!before.text && !behind.text)
      if (const std::optional<int> last = lines_.EndOfLineBefore(field)) return FieldPlace{*last, true};
    if (!behind.text && (!before.text || form_.HasFieldBetween(texts[*before.text], field)))
      if (const std::optional<int> below = columns_.LabelBelow(field)) return FieldPlace{*below, true};
    if (behind.text && (!before.text || HasLabelBehind(field, before.gap, behind.gap, texts)))
      return FieldPlace{texts[*behind.text], false};
    if (before.text && !(above.text && IsHeaded(field, texts, before, *above.text)))
      return FieldPlace{texts[*before.text], true};
    return above.text ? std::optional(FieldPlace{EndOfLabel(field, texts, *above.text), true}) : std::nullopt;
  }

  /// Returns the last of the words that go on with those on a field, which may lie over a part of a sentence.
  int EndOfPrint(const std::vector<int>& texts, size_t last) const {
    while (last + 1 < texts.size() && !isOnField_[texts[last + 1]] &&
           form_.AreInOneLine(texts[last], texts[last + 1], LabelLines::kColumnGap))
      ++last;
    return texts[last];
  }

  /// Whether the field has its label above it, though there is a text in front: that belongs to another field, or is
  /// far away.
  bool IsHeaded(const FloatRect& field, const std::vector<int>& texts, const Nearest& before, int above) const {
    if (form_.IsInGrid(field) || HasFieldBehind(texts[above]) || columns_.LabelBelow(field)) return false;
    const int text = texts[*before.text];
    const bool isFar =
        before.gap > kFarthestBefore * texts_[text].size || IsEntryNumber(texts_[text].text) || IsUnit(text, field);
    return form_.HasFieldBetween(text, field) || (isFar && BeginsBelowText(field, texts));
  }

  /// Returns the place of a check box in front of the label behind it. What was taken for a table may part the two.
  std::optional<FieldPlace> BeforeLabelBehind(const FloatRect& field, const std::vector<int>& all) const {
    if (!FindBehind(field, all, kFarthestBehindAlone).text) return std::nullopt;
    const std::optional<FieldPlace> place = PlaceOf(field, all);
    return place && !place->isBehind ? place : std::nullopt;
  }

  /// Whether the text is closer to the field that it stands behind than to this one.
  bool IsUnit(int text, const FloatRect& field) const {
    const LabelLines::Texts words = lines_.Whole(text, LabelLines::kColumnGap);
    if (KeepsSentenceOpen(texts_[words.front()].text.front())) return false;
    const FloatRect box = lines_.BoxAround(words);
    const auto farther = static_cast<float>(texts_[text].size / 4);
    return std::ranges::any_of(form_.Fields(), [&](const FloatRect& other) {
      const float gap = box.left - other.right;
      return form_.IsBeside(other, text) && !form_.IsChoice(other) && gap > other.left - other.right &&
             gap < field.left - box.right - farther;
    });
  }

  /// Whether a text above the field begins where the field does.
  bool BeginsBelowText(const FloatRect& field, const std::vector<int>& texts) const {
    constexpr double kFlush = 0.4;  // of the size
    constexpr double kApart = 1.5;
    for (int i = 0; i < std::ssize(texts); ++i) {
      const TextPiece& piece = texts_[texts[i]];
      const FloatRect box = form_.BoxOf(texts[i]);
      if (piece.Middle() > field.top && box.bottom - field.top < kFarthestAbove * piece.size &&
          std::abs(box.left - field.left) < kFlush * piece.size &&
          (i == 0 || !form_.AreInOneLine(texts[i - 1], texts[i], kApart)))
        return true;
    }
    return false;
  }

  /// Returns the last text of a label in front of the field, so that all its lines are read first.
  int LastOfLabel(int text, const FloatRect& field) const {
    const int last = lines_.InFront(text, field).back();
    return texts_[last].baseline < texts_[text].baseline - texts_[text].size / 2 ? last : text;
  }

  /// Returns the last of the words that follow each other closely in the line above the field. If the field had no room
  /// behind that line, the whole line is its label, even with wider gaps in it. If these words have a field of their
  /// own, a label at the end of the line is meant, whose field had no room there.
  int EndOfLabel(const FloatRect& field, const std::vector<int>& texts, size_t at) const {
    const auto endOf = [&](double widestGap) {
      size_t last = at;
      while (last + 1 < texts.size() && form_.AreInOneLine(texts[last], texts[last + 1], widestGap)) ++last;
      return texts[last];
    };
    const int last = endOf(LabelLines::kWidestGap);
    float end = field.right;
    for (const int text : texts) end = std::max(end, form_.BoxOf(text).right);
    for (const FloatRect& other : form_.Fields()) end = std::max(end, other.right);
    const bool hadRoom = form_.BoxOf(last).right + field.right - field.left < end;
    const int label = hadRoom ? endOf(LabelLines::kColumnGap) : last;
    const int endOfLine = endOf(std::numeric_limits<double>::max());
    return HasFieldBehind(label) && !HasFieldBehind(endOfLine) ? endOfLine : label;
  }

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  const FormLayout form_;
  const LabelLines lines_{form_};
  const LabelColumns columns_;
  /// The texts with a field behind them on their line.
  std::set<int> inFront_;
  std::vector<bool> isOnField_;
};

}  // namespace

bool IsFilledIn(const PageText& page) {
  constexpr size_t kMostFields = 2000;
  const size_t fields = page.pieces.Fields().size();
  return fields > 0 && fields <= kMostFields;
}

FieldsOfLabels FindFieldLabels(const PageText& page) {
  return IsFilledIn(page) ? LabelFinder(page).Find() : FieldsOfLabels();
}

}  // namespace host
