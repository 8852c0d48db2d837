#include "platform/host/recognition/figures/captioned_drawings.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/drawn_bullets.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

namespace {

class DrawingFinder {
 public:
  DrawingFinder(const PagePieces& page, const std::vector<FloatRect>& tables, bool isRightToLeft)
      : page_(page),
        tables_(tables),
        isRightToLeft_(isRightToLeft),
        words_(JoinWords(page.texts, kBlank, kOneRow)),
        isText_(words_.size()) {
    for (size_t i = 0; i < words_.size(); ++i) isText_[i] = IsSentence(words_[i]) || NamesObject(words_[i].text);
  }

  std::vector<Chart> Find() {
    std::vector<Chart> drawings;
    if (std::ranges::none_of(words_, IsCaptionOfPicture)) return drawings;
    FindShortLines();
    FindItems();
    for (const JoinedWords& words : words_) {
      if (!IsCaptionOfPicture(words)) continue;
      const FloatRect box = DrawingIn(FreeAbove(words), words);
      const auto isInside = [&](const TextPiece& text) { return HoldsCenter(box, text.box); };
      const auto first = std::ranges::find_if(page_.texts, isInside);
      const auto isDrawn = [&](const Drawing& drawing) { return HoldsCenter(box, drawing.box); };
      // Bars may have no labels, so a caption above filled boxes alone is enough.
      if (first == page_.texts.end() && (IsEmpty(box) || std::ranges::any_of(page_.drawings, isDrawn))) continue;
      const TextPiece* before = first == page_.texts.end() ? words.first : &*first;
      drawings.push_back({box, static_cast<int>(before - page_.texts.data())});
    }
    return drawings;
  }

 private:
  // Both are parts of the letter size. Justified lines have wide blanks.
  static constexpr double kBlank = 1.1;
  static constexpr double kOneRow = 0.5;
  static constexpr float kOverhang = 3;

  static bool IsCaptionOfPicture(const JoinedWords& words) {
    return words.first->turn == 0 && NamesPicture(words.text) && IsCaption(words.text);
  }

  /// Marks short lines as text when they begin flush with a sentence and in its size: headings, the last lines of
  /// paragraphs, items and commands.
  void FindShortLines() {
    constexpr float kFlush = 1;
    constexpr double kSmaller = 0.95;
    constexpr double kFarthest = 10;  // of the size
    std::vector<const JoinedWords*> sentences;
    for (size_t i = 0; i < words_.size(); ++i)
      if (isText_[i]) sentences.push_back(&words_[i]);
    const auto isOfText = [&](const JoinedWords& words) {
      return std::ranges::any_of(sentences, [&](const JoinedWords* sentence) {
        const double size = sentence->first->size;
        return std::abs(words.box.left - sentence->box.left) < kFlush && words.first->size > kSmaller * size &&
               (words.first->isFixed || words.text.ends_with(u'.') || Gap(words.box, sentence->box) < kFarthest * size);
      });
    };
    for (size_t i = 0; i < words_.size(); ++i) isText_[i] = isText_[i] || isOfText(words_[i]);
  }

  /// Finds list items. Each has another one of its list above or below it, with at most other items between. All
  /// drawings but their bullets are kept in `drawings_`.
  void FindItems() {
    constexpr float kFlush = 1;
    constexpr double kFarthest = 4;  // of the size: an item may take several lines
    struct Item {
      /// The item's box from the baseline upwards, with a bullet that is drawn.
      FloatRect box;
      LineLabel label;
      double size;
    };
    const DrawnBullets bullets(page_, isRightToLeft_);
    std::vector<Item> items;
    for (const JoinedWords& words : words_) {
      const auto& [first, box, text] = words;
      Item item = {box, LabelOf(std::u16string_view(text).substr(0, text.find(u' '))), first->size};
      if (const FloatRect* dot = bullets.Before(isRightToLeft_ ? -box.right : box.left, first->baseline, first->size)) {
        item.label = {LineLabel::kBullet};
        item.box = Union(box, *dot);
      }
      item.box.bottom = static_cast<float>(first->baseline);
      if (item.label.kind == LineLabel::kBullet || item.label.IsNumbering()) items.push_back(item);
    }
    std::ranges::stable_sort(items, std::greater(), [](const Item& item) { return item.box.bottom; });
    const auto isNext = [&](const Item& upper, const Item& lower) {
      const bool isFlush =
          std::abs(isRightToLeft_ ? upper.box.right - lower.box.right : upper.box.left - lower.box.left) < kFlush;
      return isFlush && upper.box.bottom > lower.box.bottom &&
             (upper.label.kind == LineLabel::kBullet ? lower.label == upper.label
                                                     : upper.label.IsFollowedBy(lower.label));
    };
    for (size_t i = 0; i < items.size(); ++i) {
      for (size_t next = i + 1; next < items.size(); ++next) {
        if (items[next - 1].box.bottom - items[next].box.bottom > kFarthest * items[i].size) break;
        if (!isNext(items[i], items[next])) continue;
        items_.insert(items_.end(), {items[i].box, items[next].box});
        break;
      }
    }
    for (const Drawing& drawing : page_.drawings)
      if (std::ranges::none_of(items_, [&](const FloatRect& item) { return HoldsCenter(item, drawing.box); }))
        drawings_.push_back(drawing.box);
  }

  /// Returns the room for a drawing above the caption: as wide as the column, and up to the text, field or table above.
  FloatRect FreeAbove(const JoinedWords& caption) const {
    FloatRect column = caption.box;
    const JoinedWords* nearest = nullptr;
    const auto distanceOf = [&](const JoinedWords& words) { return Distance(words.box, caption.box); };
    for (size_t i = 0; i < words_.size(); ++i)
      if (&words_[i] != &caption && IsSentence(words_[i]) && AreStacked(words_[i].box, caption.box) &&
          (!nearest || distanceOf(words_[i]) < distanceOf(*nearest)))
        nearest = &words_[i];
    if (!nearest) column = page_.visible;
    // A drawing as wide as the page may stand above two columns, which then count as one.
    for (const JoinedWords& words : words_)
      if (nearest && IsSentence(words) && AreStacked(words.box, caption.box) &&
          std::abs(words.first->baseline - nearest->first->baseline) < words.first->size)
        column = Union(column, words.box);
    // The name of a journal or a chapter may stand right above a picture at the top of the page.
    constexpr float kHead = 0.09F;  // of the page
    const float head = kHead * (page_.visible.top - page_.visible.bottom);
    FloatRect free = {column.left, caption.box.top, column.right, page_.visible.top - head};
    const auto endBelow = [&free](const FloatRect& above, float gap) {
      if (above.bottom >= free.bottom && AreStacked(above, free)) free.top = std::min(free.top, above.bottom - gap);
    };
    for (size_t i = 0; i < words_.size(); ++i)
      if (isText_[i]) endBelow(words_[i].box, 0);
    const auto isOnDrawing = [&](const FloatRect& item) {
      return std::ranges::any_of(page_.boxes, [&](const FilledBox& filled) {
        return HoldsCenter(filled.box, item) && Overhang(filled.box, free) <= kOverhang;
      });
    };
    for (const FloatRect& item : items_)
      if (IsAboveDrawings(item, free) && !isOnDrawing(item)) endBelow(item, 0);
    // The gap keeps out the last rule of a table and the border of a field.
    for (const FloatRect& table : tables_)
      if (IsAboveDrawings(table, free)) endBelow(table, 2 * kOverhang);
    for (const FloatRect& field : page_.Fields())
      if (IsAboveDrawings(field, free)) endBelow(field, 2 * kOverhang);
    return free;
  }

  /// Whether nothing is drawn higher up than the table. Labels of a drawing may stand in rows like a table, or be
  /// numbered, but they stand among what is drawn.
  bool IsAboveDrawings(const FloatRect& table, const FloatRect& free) const {
    return std::ranges::none_of(drawings_, [&](const FloatRect& drawing) {
      return HoldsCenter(free, drawing) && drawing.top > table.bottom + kOverhang;
    });
  }

  /// Whether a heading stands between the two photos, or more text than the two lines that say what a photo shows.
  bool ArePartedByText(const FloatRect& photo, const FloatRect& other, const JoinedWords& caption) const {
    constexpr size_t kMostLines = 2;
    constexpr double kHeading = 1.2;  // of the size of the caption
    const FloatRect both = Union(photo, other);
    std::set<long> lines;
    for (const auto& [first, box, text] : words_) {
      if (!HoldsCenter(both, box) || HoldsCenter(photo, box) || HoldsCenter(other, box)) continue;
      if (first->size > kHeading * caption.first->size) return true;
      lines.insert(std::lround(first->baseline));
    }
    return lines.size() > kMostLines;
  }

  /// Returns what is drawn in the free room. If that is photos alone, those that text parts from the nearest one are
  /// left out.
  std::vector<FloatRect> DrawingsIn(const FloatRect& free, const JoinedWords& caption, bool* arePhotos) const {
    std::vector<FloatRect> boxes;
    *arePhotos = true;
    for (const Drawing& drawing : page_.drawings) {
      if (Overhang(drawing.box, free) > kOverhang) continue;
      boxes.push_back(drawing.box);
      *arePhotos = *arePhotos && drawing.isImage;
    }
    if (!*arePhotos) return boxes;
    std::ranges::stable_sort(boxes, {}, [&](const FloatRect& photo) { return Distance(photo, caption.box); });
    FloatRect near;
    std::erase_if(boxes, [&](const FloatRect& photo) {
      const bool isFar = !IsEmpty(near) && ArePartedByText(near, photo, caption);
      if (!isFar) near = Union(near, photo);
      return isFar;
    });
    return boxes;
  }

  /// Returns the box around the drawing and its labels, or an empty one where there is no drawing.
  FloatRect DrawingIn(const FloatRect& free, const JoinedWords& caption) const {
    bool arePhotos;
    const std::vector<FloatRect> drawings = DrawingsIn(free, caption, &arePhotos);
    if (drawings.empty()) return BarsIn(free);
    FloatRect drawn;
    for (const FloatRect& drawing : drawings) drawn = Union(drawn, drawing);
    FloatRect box = drawn;
    const auto add = [&](const FloatRect& part) {
      if (Overhang(part, free) <= kOverhang) box = Union(box, part);
    };
    for (const FilledBox& filled : page_.boxes) add(filled.box);
    // Rules that lie further off may belong to a formula.
    constexpr float kNear = 12;
    for (const bool isHorizontal : {false, true})
      for (const Rule& rule : page_.rules)
        if (rule.isHorizontal == isHorizontal && (!isHorizontal || Gap(rule.Box(), box) < kNear)) add(rule.Box());
    if (!arePhotos || Overhang(box, drawn) > kOverhang) return WithLabels(free, box);
    // Text beside a single image is no label, unless the image has axes. Neither is text above several images.
    return WithLabels(drawings.size() == 1 ? drawn : FloatRect{free.left, free.bottom, free.right, drawn.top}, box);
  }

  /// Returns the filled boxes as a drawing, with labels, if nothing is written on any of them.
  FloatRect BarsIn(const FloatRect& free) const {
    FloatRect bars;
    for (const FilledBox& filled : page_.boxes) {
      if (Overhang(filled.box, free) > kOverhang) continue;
      const auto isOnIt = [&](const TextPiece& text) { return HoldsCenter(filled.box, text.box); };
      if (std::ranges::any_of(page_.texts, isOnIt)) return {};
      bars = Union(bars, filled.box);
    }
    return IsEmpty(bars) ? bars : WithLabels(free, bars);
  }

  FloatRect WithLabels(const FloatRect& free, FloatRect box) const {
    constexpr double kNear = 1.3;  // of the size
    std::vector<bool> isLabel(words_.size());
    size_t letters = 0;
    size_t fixed = 0;
    for (bool isFound = true; isFound;) {
      isFound = false;
      for (size_t i = 0; i < words_.size(); ++i) {
        const JoinedWords& words = words_[i];
        if (isLabel[i] || isText_[i] || !HoldsCenter(free, words.box) ||
            Gap(box, words.box) > kNear * words.first->size)
          continue;
        isLabel[i] = isFound = true;
        box = Union(box, words.box);
        letters += words.text.size();
        fixed += words.first->isFixed ? words.text.size() : 0;
      }
    }
    return 2 * fixed <= letters ? box : FloatRect();
  }

  const PagePieces& page_;
  const std::vector<FloatRect>& tables_;
  const bool isRightToLeft_;
  const std::vector<JoinedWords> words_;
  /// Marks running text and captions among the words. They are no labels.
  std::vector<bool> isText_;
  /// The boxes of list items with their bullets, from the baseline upwards.
  std::vector<FloatRect> items_;
  /// The boxes of all drawings that are not the bullet of a list item.
  std::vector<FloatRect> drawings_;
};

}  // namespace

bool CanHaveCaptionedDrawings(const PagePieces& page) {
  return !(page.drawings.empty() && page.boxes.empty()) &&
         std::ranges::any_of(page.texts, BeginsName, &TextPiece::text);
}

std::vector<Chart> FindCaptionedDrawings(const PagePieces& page, const std::vector<FloatRect>& tables,
                                         bool isRightToLeft) {
  return DrawingFinder(page, tables, isRightToLeft).Find();
}

}  // namespace host
