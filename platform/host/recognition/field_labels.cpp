#include "platform/host/recognition/field_labels.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <optional>
#include <utility>

#include "platform/host/base/boxes.h"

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

}  // namespace host
