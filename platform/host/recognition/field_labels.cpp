#include "platform/host/recognition/field_labels.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <optional>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// In font sizes.
constexpr double kWidestCheckBox = 2.5;
constexpr double kFarthestBehind = 1.5;
constexpr double kFarthestAbove = 2;

class LabelFinder {
 public:
  explicit LabelFinder(const PageText& page) : page_(page), texts_(page.pieces.texts) {
    for (const FloatRect& field : page.pieces.Fields()) fields_.push_back(AsRead(field));
    for (const LayoutLine& line : page.lines) running_.insert(running_.end(), line.pieces.begin(), line.pieces.end());
  }

  FieldsOfLabels Find() const {
    std::vector<std::pair<FloatRect, int>> fields;
    const std::vector<AnnotationPiece>& annotations = page_.pieces.annotations;
    for (int i = 0; i < static_cast<int>(annotations.size()); ++i)
      if (annotations[i].kind == AnnotationPiece::kField) fields.emplace_back(AsRead(annotations[i].box), i);
    SortByRows(&fields);
    FieldsOfLabels labels;
    for (const auto& [box, index] : fields)
      if (const std::optional<int> label = LabelOf(box, TextsAround(annotations[index].box)))
        labels.emplace(*label, index);
    return labels;
  }

  /// The words of the line up to the last one of the label, as far as no field and no wide gap parts them.
  std::u16string WordsOf(int label, const FloatRect& field) const {
    const std::vector<int>& texts = TextsAround(field);
    auto first = std::ranges::find(texts, label);
    if (first == texts.end() || IsForAnother(label, field)) return {};
    for (std::u16string words = texts_[*first].text;; --first) {
      if (first == texts.begin() || !IsFollowed(first[-1], first[0])) return words;
      const TextPiece& before = texts_[first[-1]];
      if (IsLeader(before.text)) continue;
      const bool isOneWord = !before.hasBlankBehind && !texts_[*first].hasBlankBefore &&
                             Distance(before.box, texts_[*first].box) < before.wordGap * before.size;
      words = before.text + (isOneWord ? u"" : u" ") + words;
    }
  }

 private:
  /// Those of one row from the left.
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

  struct Nearest {
    std::optional<int> text;
    double gap = 0;

    void Offer(int other, double otherGap) {
      if (!text || otherGap <= gap) *this = {other, otherGap};
    }
  };

  /// Mirrored where the page is read from the right.
  FloatRect AsRead(const FloatRect& box) const {
    return page_.isRightToLeft ? FloatRect{-box.right, box.bottom, -box.left, box.top} : box;
  }

  const std::vector<int>& TextsAround(const FloatRect& field) const {
    static const std::vector<int> none;
    for (const FoundTable& table : page_.tables) {
      if (!HoldsCenter(table.box, field)) continue;
      const auto cell =
          std::ranges::find_if(table.cells, [&](const FoundCell& one) { return HoldsCenter(one.box, field); });
      return cell == table.cells.end() ? none : cell->texts;
    }
    return running_;
  }

  std::optional<int> LabelOf(const FloatRect& field, const std::vector<int>& texts) const {
    Nearest before, behind, above;  // places in `texts`
    for (int i = 0; i < static_cast<int>(texts.size()); ++i) {
      const TextPiece& piece = texts_[texts[i]];
      const FloatRect box = AsRead(piece.box);
      const bool isBeside = piece.Middle() > field.bottom && piece.Middle() < field.top;
      if (isBeside && box.left < field.left) before.Offer(i, std::max(0.f, field.left - box.right));
      if (isBeside && field.right - field.left < kWidestCheckBox * piece.size && box.left >= field.left &&
          box.left - field.right < kFarthestBehind * piece.size)
        behind.Offer(i, box.left - field.right);
      if (piece.Middle() > field.bottom && box.right > field.left && box.left < field.right &&
          box.bottom - field.top < kFarthestAbove * piece.size)
        above.Offer(i, std::max(0.f, box.bottom - field.top));
    }
    if (behind.text && (!before.text || behind.gap < before.gap)) return EndOfLabel(texts, *behind.text);
    if (before.text && !(above.text && HasFieldBetween(texts[*before.text], field))) return texts[*before.text];
    return above.text ? std::optional(EndOfLabel(texts, *above.text)) : std::nullopt;
  }

  bool HasFieldBetween(int text, const FloatRect& next) const {
    const double y = texts_[text].Middle();
    const float left = AsRead(texts_[text].box).left;
    return std::ranges::any_of(fields_, [&](const FloatRect& field) {
      return field.bottom < y && field.top > y && field.left > left && field.left < next.left;
    });
  }

  /// The text stands above the field, and another one as close below it: nobody knows which of them is meant.
  bool IsForAnother(int label, const FloatRect& field) const {
    constexpr double kClose = 1.2;  // in font sizes
    const double above = texts_[label].Middle() - field.top;
    return above > 0 && std::ranges::any_of(texts_, [&](const TextPiece& piece) {
             const double below = field.bottom - piece.Middle();
             return below > 0 && below < std::max(above, kClose * piece.size) && piece.box.right > field.left &&
                    piece.box.left < field.right;
           });
  }

  /// The second text goes on in the line of the first one.
  bool IsFollowed(int text, int next) const {
    constexpr double kWidestGap = 3;  // in font sizes
    const TextPiece& piece = texts_[text];
    return std::abs(texts_[next].baseline - piece.baseline) < piece.size / 2 &&
           Distance(piece.box, texts_[next].box) < kWidestGap * piece.size &&
           !HasFieldBetween(text, AsRead(texts_[next].box));
  }

  /// The last of the words that follow each other closely in a line.
  int EndOfLabel(const std::vector<int>& texts, size_t at) const {
    for (; at + 1 < texts.size(); ++at) {
      const TextPiece& piece = texts_[texts[at]];
      const TextPiece& next = texts_[texts[at + 1]];
      if (std::abs(next.baseline - piece.baseline) > piece.size / 2 || Distance(piece.box, next.box) > piece.size)
        break;
    }
    return texts[at];
  }

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  std::vector<FloatRect> fields_;
  /// The texts outside tables and figures, as they are read.
  std::vector<int> running_;
};

}  // namespace

FieldsOfLabels FindFieldLabels(const PageText& page) {
  constexpr size_t kMost = 2000;  // more are no form that somebody fills in
  const size_t fields = page.pieces.Fields().size();
  return fields == 0 || fields > kMost ? FieldsOfLabels() : LabelFinder(page).Find();
}

std::map<const QPD_Dictionary*, std::u16string> WordsOfFieldLabels(const PageText& page) {
  const LabelFinder finder(page);
  std::map<const QPD_Dictionary*, std::u16string> found;
  for (const auto& [label, index] : FindFieldLabels(page)) {
    const AnnotationPiece& field = page.pieces.annotations[index];
    std::u16string words = finder.WordsOf(label, field.box);
    while (!words.empty() && (words.back() == u':' || words.back() == u' ' || IsLeader(words.substr(words.size() - 1))))
      words.pop_back();
    if (HasLetterOrDigit(words)) found.emplace(field.dictionary, std::move(words));
  }
  return found;
}

}  // namespace host
