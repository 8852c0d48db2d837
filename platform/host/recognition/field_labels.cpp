/*
 * Pairs the form fields of a page with the texts that label them, and collects the words of those
 * labels. Fields are taken row by row, and for each one the candidates are the texts of its table
 * cell or, outside tables, the running text. The nearest text behind a check box, in front of the
 * field or above it becomes the anchor of the label. The words are then gathered from that anchor
 * along its line. Comparisons of left and right mostly run on mirrored boxes when the page is read
 * from the right, so one set of rules serves both directions.
 */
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
constexpr double kFarthestBehind = 1.5;
constexpr double kFarthestAbove = 2;

// Keeps references into the page, which has to outlive the finder. `fields_` is mirrored already,
// while boxes taken from the page must pass through `AsRead` before they are compared with it.
class LabelFinder {
 public:
  explicit LabelFinder(const PageText& page) : page_(page), texts_(page.pieces.texts) {
    for (const FloatRect& field : page.pieces.Fields()) fields_.push_back(AsRead(field));
    // The order matters: neighbours in this list are later tested as neighbouring words of a line.
    for (const LayoutLine& line : page.lines) running_.insert(running_.end(), line.pieces.begin(), line.pieces.end());
  }

  FieldsOfLabels Find() const {
    std::vector<std::pair<FloatRect, int>> fields;
    const std::vector<AnnotationPiece>& annotations = page_.pieces.annotations;
    // The index counts all annotations, not just the fields, so callers can look it up in
    // `annotations` directly.
    for (int i = 0; i < static_cast<int>(annotations.size()); ++i)
      if (annotations[i].kind == AnnotationPiece::kField) fields.emplace_back(AsRead(annotations[i].box), i);
    SortByRows(&fields);
    FieldsOfLabels labels;
    // `PlaceOf` works on the mirrored box, but `TextsAround` needs the one from the page, because
    // the boxes of tables and cells are not mirrored.
    for (const auto& [box, index] : fields)
      if (const std::optional<FieldPlace> place = PlaceOf(box, TextsAround(annotations[index].box)))
        labels.emplace(*place, index);
    return labels;
  }

  /// The words that stand in a line with the text, as far as no field and no wide gap parts them.
  std::u16string WordsOf(const FieldPlace& place, const FloatRect& field) const {
    // The same list as in `Find`, since `place.text` is looked up in it. If it is not there, the
    // label has no words.
    const std::vector<int>& texts = TextsAround(field);
    auto first = std::ranges::find(texts, place.text);
    if (first == texts.end() || IsForAnother(place.text, field)) return {};
    auto last = first;
    // When the field is behind the text, the anchor is the end of the label and the words before
    // it are added. Otherwise the anchor is the first word and the label goes on after it.
    if (place.isBehind)
      while (first != texts.begin() && IsFollowed(first[-1], first[0])) --first;
    else
      while (last + 1 != texts.end() && IsFollowed(last[0], last[1])) ++last;
    std::u16string words;
    const TextPiece* before = nullptr;
    for (; first <= last; ++first) {
      const TextPiece& piece = texts_[*first];
      if (IsLeader(piece.text)) continue;
      // Pieces may be parts of one word. With a `wordGap` of 0.25 and a size of 12, pieces less
      // than 3 apart are joined without a space, unless either has a blank on the side where they
      // meet.
      const bool isOneWord = before && !before->hasBlankBehind && !piece.hasBlankBefore &&
                             Distance(before->box, piece.box) < before->wordGap * before->size;
      if (before && !isOneWord) words += u' ';
      words += piece.text;
      before = &piece;
    }
    return words;
  }

 private:
  /// Those of one row from the left.
  static void SortByRows(std::vector<std::pair<FloatRect, int>>* fields) {
    // Rows are cut by the bottom of their first field. Fields at 700–720, 695–715 and 660–680 have
    // their middles at 710, 705 and 670: the first two share a row, as 705 is not below 700, and
    // the third starts a new one.
    const auto middle = [](const auto& field) { return (field.first.bottom + field.first.top) / 2; };
    std::ranges::stable_sort(*fields, std::greater(), middle);
    for (auto row = fields->begin(); row != fields->end();) {
      const float bottom = row->first.bottom;
      const auto end = std::find_if(row, fields->end(), [&](const auto& field) { return middle(field) < bottom; });
      // Takes at least one field per row, so that the loop moves on even when a box has its middle
      // below its own bottom.
      const auto next = std::max(end, std::next(row));
      std::stable_sort(row, next, [](const auto& a, const auto& b) { return a.first.left < b.first.left; });
      row = next;
    }
  }

  struct Nearest {
    std::optional<int> text;
    double gap = 0;

    // On equal gaps the later offer wins, so the order of the texts decides between ties.
    void Offer(int other, double otherGap) {
      if (!text || otherGap <= gap) *this = {other, otherGap};
    }
  };

  /// Mirrored where the page is read from the right.
  FloatRect AsRead(const FloatRect& box) const {
    return page_.isRightToLeft ? FloatRect{-box.right, box.bottom, -box.left, box.top} : box;
  }

  // The first table around the centre of the field decides. A field in that table but in none of
  // its cells gets no texts, rather than those of the page. `none` is static because a reference
  // to it is returned.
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

  static bool IsBeside(const FloatRect& field, const TextPiece& piece) {
    return piece.Middle() > field.bottom && piece.Middle() < field.top;
  }

  /// The text right behind a check box, as a place in `texts`.
  Nearest FindBehind(const FloatRect& field, const std::vector<int>& texts) const {
    Nearest behind;
    for (int i = 0; i < std::ssize(texts); ++i) {
      const TextPiece& piece = texts_[texts[i]];
      // A negative gap means that the text starts inside the box, which is allowed as far as the
      // left side of the box. For a box from 10 to 20 and a size of 10, the text may start from 10
      // up to, but not at, 35.
      const float gap = AsRead(piece.box).left - field.right;
      if (IsBeside(field, piece) && IsCheckBox(field, piece.size) && gap >= field.left - field.right &&
          gap < kFarthestBehind * piece.size)
        behind.Offer(i, gap);
    }
    return behind;
  }

  /// In a row of check boxes, all labels stand on the same side.
  bool HasLabelBehind(const FloatRect& box, double gapBefore, double gapBehind, const std::vector<int>& texts) const {
    FloatRect last = box;
    bool isAlone = true;
    for (const FloatRect& other : fields_) {
      // Neighbours overlap the box in height and are less than twice as wide, which leaves out
      // long text fields. The test for a different left side keeps the box from counting itself.
      const bool isInRow = other.right - other.left < 2 * (box.right - box.left) && other.left != box.left &&
                           other.bottom < box.top && other.top > box.bottom;
      isAlone &= !isInRow;
      if (isInRow && other.left > last.left) last = other;
    }
    return isAlone ? gapBehind < gapBefore : FindBehind(last, texts).text.has_value();
  }

  // Tries the text behind a check box first, then the one in front, then the one above. The flag
  // in the result tells whether the field is behind the text.
  std::optional<FieldPlace> PlaceOf(const FloatRect& field, const std::vector<int>& texts) const {
    Nearest before, above;  // places in `texts`
    for (int i = 0; i < std::ssize(texts); ++i) {
      const TextPiece& piece = texts_[texts[i]];
      const FloatRect box = AsRead(piece.box);
      // There is no limit to how far in front a text may stand. Overlaps count as a gap of 0, so
      // among several of them the last one wins.
      if (IsBeside(field, piece) && box.left < field.left) before.Offer(i, std::max(0.f, field.left - box.right));
      if (piece.Middle() > field.bottom && box.right > field.left && box.left < field.right &&
          box.bottom - field.top < kFarthestAbove * piece.size)
        above.Offer(i, std::max(0.f, box.bottom - field.top));
    }
    const Nearest behind = FindBehind(field, texts);
    if (behind.text && (!before.text || HasLabelBehind(field, before.gap, behind.gap, texts)))
      return FieldPlace{texts[*behind.text], false};
    // A text in front is given up only when another field stands between and there is a text above
    // to take instead.
    if (before.text && !(above.text && HasFieldBetween(texts[*before.text], field)))
      return FieldPlace{texts[*before.text], true};
    return above.text ? std::optional(FieldPlace{EndOfLabel(texts, *above.text), true}) : std::nullopt;
  }

  // The left side of `next` is an open limit, so a field does not count as standing in front of
  // itself.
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

// Only labels with a letter or digit get an entry, and a dictionary that comes up again keeps its
// first words.
std::map<const QPD_Dictionary*, std::u16string> WordsOfFieldLabels(const PageText& page) {
  const LabelFinder finder(page);
  std::map<const QPD_Dictionary*, std::u16string> found;
  for (const auto& [place, index] : FindFieldLabels(page)) {
    const AnnotationPiece& field = page.pieces.annotations[index];
    std::u16string words = finder.WordsOf(place, field.box);
    // Cuts the end one character at a time, so a mix such as a colon, a blank and leaders goes
    // completely.
    while (!words.empty() && (words.back() == u':' || words.back() == u' ' || IsLeader(words.substr(words.size() - 1))))
      words.pop_back();
    if (HasLetterOrDigit(words)) found.emplace(field.dictionary, std::move(words));
  }
  return found;
}

}  // namespace host
