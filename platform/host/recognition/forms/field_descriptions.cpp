#include "platform/host/recognition/forms/field_descriptions.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <limits>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/forms/field_labels.h"
#include "platform/host/recognition/forms/form_layout.h"
#include "platform/host/recognition/forms/label_columns.h"
#include "platform/host/recognition/forms/label_lines.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/recognition/lines/line_order.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Texts = LabelLines::Texts;

std::u16string Joined(const std::u16string& row, const std::u16string& column) {
  return row.empty() || column.empty() ? row + column : row + u", " + column;
}

class Describer {
 public:
  Describer(const PageText& page, const FieldsOfLabels& labels)
      : page_(page), texts_(page.pieces.texts), form_(page), lines_(form_), columns_(form_), labels_(labels) {}

  /// Describes a field whose label has that place on the page.
  std::u16string DescribeByPlace(const FloatRect& label, const FloatRect& field) const {
    const std::u16string words = WordsOf(form_.TextsIn(page_.pieces.turn.Box(label)));
    return IsEntryNumber(words) ? Joined(words, HeadOf(form_.AsRead(field), {})) : words;
  }

  /// Describes a field that has a label.
  std::u16string Describe(const FieldPlace& place, const FloatRect& field) const {
    const FloatRect box = form_.AsRead(field);
    if (!place.isBehind) return WordsOf(lines_.WithLinesBelow(lines_.From(place.text), box));
    // A field may fill its whole box, with the label in the corner.
    if (HoldsCenter(box, form_.BoxOf(place.text))) return WordsOf(form_.TextsIn(field));
    if (form_.IsBeside(box, place.text) && form_.BoxOf(place.text).left < box.left) {
      const Texts label = lines_.InFront(place.text, box);
      return IsInRow(place.text, box) ? Joined(WordsOf(label), HeadOf(box, label)) : WordsOf(label);
    }
    if (texts_[place.text].Middle() < box.bottom) return WordsOf(OverField(lines_.Whole(place.text), box));
    const Texts line = lines_.UpTo(place.text);
    if (lines_.EndOfLineBefore(box) == place.text) return WordsOf(line);
    const Texts label = OverField(line, box);
    if (label.empty() || IsForAnother(label, box)) return {};
    if (label.size() < line.size())
      if (std::u16string head = HeadOf(box, label); !head.empty()) return head;
    if (const int* first = FirstInRow(box, form_.TextsWith(place.text))) {
      const Texts row = lines_.From(*first);
      const bool isNumbered = IsEntryNumber(WordsOf(row)) && !form_.IsInGrid(box);
      if (const std::u16string head = HeadOf(box, row); !head.empty() && !isNumbered) return Joined(WordsOf(row), head);
    }
    return WordsOf(lines_.WithLinesAbove(label, box));
  }

  /// Describes a field that nothing else describes, by what stands in front of it, whatever parts them, or over its
  /// column.
  std::u16string DescribeByLine(const FloatRect& field) const {
    const FloatRect box = form_.AsRead(field);
    // What was taken for a table may part a field from the words in its corner.
    const Texts print = form_.TextsIn(field);
    if (!print.empty() && form_.BoxOf(print.front()).left < (box.left + box.right) / 2 && HasWords(print))
      return WordsOf(print);
    const std::optional<int> text = form_.TextBefore(box);
    if (!text || form_.IsBesideRow(*text, box)) return form_.IsInGrid(box) ? HeadOf(box, {}) : std::u16string();
    const std::u16string words = WordsOf(lines_.InFront(*text, box));
    return HasLetter(words) ? words : std::u16string();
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

  /// Describes a field that has a cell for itself and its unit.
  std::u16string DescribeByCells(const FloatRect& field) const {
    const FoundTable* table = form_.TableAround(field);
    const FoundCell* cell = table ? FormLayout::CellAround(*table, field) : nullptr;
    const auto isUnit = [&, end = form_.AsRead(field).right](int text) {
      return (form_.BoxOf(text).left + form_.BoxOf(text).right) / 2 > end;
    };
    if (!cell || !std::ranges::all_of(cell->texts, isUnit)) return {};
    const Cells row = FilledInRow(*table, *cell);
    const Cells inFront(row.begin(), std::ranges::find(row, cell));
    const FoundCell* head = TextOver(*table, *cell, inFront, false);
    const Texts name = NameIn(inFront, head != nullptr);
    const std::u16string words = WordsOf(AsRead(name));
    constexpr size_t kLabelAndField = 2;
    const size_t filled = row.size() - IsEntryNumber(WordsOf(row.front()->texts));
    if (filled <= kLabelAndField && !words.empty() && !IsEntryNumber(words)) return words;
    if (!words.empty() && AreAllNamed(row)) {
      const FoundCell* title = TextOver(*table, *cell, inFront, true);
      return title && title->columnSpan == table->columns ? Joined(words, WordsOf(AsRead(title->texts))) : words;
    }
    if (!head) head = TextOver(*table, *cell, inFront, true);
    if (head) return Joined(words, WordsOf(AsRead(head->texts)));
    return name.empty() ? words : Joined(words, HeadOf(form_.AsRead(field), name));
  }

 private:
  using Cells = std::vector<const FoundCell*>;

  Texts AsRead(const Texts& texts) const { return page_.isRightToLeft ? OrderFromRight(page_.pieces, texts) : texts; }

  bool HoldsField(const FoundCell& cell) const {
    return std::ranges::any_of(form_.Fields(),
                               [&](const FloatRect& field) { return HoldsCenter(form_.AsRead(cell.box), field); });
  }

  /// Returns this cell and those in its row that hold a text or a field, as they are read.
  Cells FilledInRow(const FoundTable& table, const FoundCell& cell) const {
    Cells row;
    for (const FoundCell& other : table.cells)
      if (other.row <= cell.row && cell.row < other.row + other.rowSpan &&
          (&other == &cell || !other.texts.empty() || HoldsField(other)))
        row.push_back(&other);
    std::ranges::sort(row, {}, [&](const FoundCell* one) { return form_.AsRead(one->box).left; });
    return row;
  }

  /// Whether each field of the row has a cell with its name in front, so that none needs the head of a column.
  bool AreAllNamed(const Cells& row) const {
    const auto isName = [&](const FoundCell* cell) { return !HoldsField(*cell) && HasWords(cell->texts); };
    for (auto cell = row.begin(); cell != row.end(); ++cell)
      if (HoldsField(**cell) && (cell == row.begin() || !isName(cell[-1]))) return false;
    return true;
  }

  /// Whether the next cell is a field without a text.
  bool StandsBeforeField(const FoundTable& table, const FoundCell& cell) const {
    return std::ranges::any_of(table.cells, [&](const FoundCell& next) {
      return next.row == cell.row && next.column == cell.column + cell.columnSpan && next.texts.empty() &&
             HoldsField(next);
    });
  }

  /// Returns the nearest text above the cell that names no other field. `isTitle` asks for a title, which reaches over
  /// words of the row, too; other texts don't.
  const FoundCell* TextOver(const FoundTable& table, const FoundCell& cell, const Cells& inFront, bool isTitle) const {
    const FoundCell* nearest = nullptr;
    for (const FoundCell& other : table.cells) {
      const auto isOver = [&](const FoundCell& one) {
        return other.column <= one.column && one.column < other.column + other.columnSpan;
      };
      const auto isOverWords = [&](const FoundCell* one) { return !one->texts.empty() && isOver(*one); };
      if (other.row < cell.row && !other.texts.empty() && isOver(cell) && !HoldsField(other) &&
          !StandsBeforeField(table, other) && std::ranges::any_of(inFront, isOverWords) == isTitle)
        nearest = &other;
    }
    return nearest;
  }

  /// Whether the texts are more than numbers and letters that count, such as "8a", "b)" or "IV".
  bool HasWords(const Texts& texts) const {
    const std::u16string words = WordsOf(texts);
    return std::ranges::count_if(words, IsLetter) > 1 && !IsEntryNumber(words) && !RomanNumber(words);
  }

  /// Returns the texts that name a field behind these cells: the first words of the row where heads tell its fields
  /// apart, or else those behind the field before. Dates and the like stay with the words that follow them.
  Texts NameIn(const Cells& cells, bool hasHead) const {
    Texts name;
    Texts next;
    for (const FoundCell* cell : cells) {
      // Behind its name, a field stands alone or with its unit.
      if (cell->texts.empty() || (!next.empty() && HoldsField(*cell))) {
        next.clear();
        continue;
      }
      if (IsEntryNumber(WordsOf(next)) && HasWords(cell->texts)) next.clear();
      if (!HasWords(next)) std::ranges::copy(cell->texts, std::back_inserter(next));
      if (name.empty() || HasWords(next)) name = next;
      if (hasHead && HasWords(name)) break;
    }
    return name;
  }

  /// Whether the next field only gives more room to this one. It stands right behind it or below it, without a text
  /// between the two, and neither is a check box.
  bool GoesOn(const FloatRect& field, const FloatRect& next) const {
    constexpr float kSquare = 1.5;
    const float height = next.top - next.bottom;
    const auto isWide = [&](const FloatRect& box) { return box.right - box.left > kSquare * (box.top - box.bottom); };
    const bool isBehind = std::abs(next.bottom - field.bottom) < kOneEdge && next.left > field.left &&
                          next.left - field.right < height / 2;
    const bool isBelow =
        std::abs(next.right - field.right) < kOneEdge && next.top < field.top && field.bottom - next.top < height / 2;
    if (!isWide(field) || !isWide(next) || !(isBehind || isBelow)) return false;
    const FloatRect between = isBehind ? FloatRect{field.right, next.bottom, next.left, next.top}
                                       : FloatRect{next.left, next.top, next.right, field.bottom};
    return std::ranges::none_of(texts_,
                                [&](const TextPiece& text) { return HoldsCenter(between, form_.AsRead(text.box)); });
  }

  /// Whether other fields follow the text, too, before the next text of the line.
  bool IsInRow(int text, const FloatRect& box) const {
    const auto isInRow = [&](const FloatRect& field) {
      return form_.IsBeside(field, text) && field.left > form_.BoxOf(text).left && field.left != box.left &&
             !lines_.HasTextBetween(field, box);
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

  /// Returns the texts of the line that stands right above the field.
  Texts TextsOver(const FloatRect& field) const {
    // The first row of a questionnaire may be high. In font sizes.
    const double farthest = form_.IsChoice(field) ? std::numeric_limits<double>::max() : 2;
    Texts over;
    for (int i = 0; i < std::ssize(texts_); ++i) {
      const double distance = texts_[i].baseline - field.top;
      if (texts_[i].IsRunning() && AreStacked(form_.BoxOf(i), field) && distance > -texts_[i].size / 2 &&
          distance < farthest * texts_[i].size)
        over.push_back(i);
    }
    const auto lowest = std::ranges::min_element(over, {}, [&](int text) { return texts_[text].baseline; });
    if (lowest != over.end())
      std::erase_if(over, [&, line = texts_[*lowest]](int text) {
        return texts_[text].baseline > line.baseline + line.size / 2;
      });
    return over;
  }

  /// Returns the next field above this one in its column; null for the uppermost.
  const FloatRect* FieldOver(const FloatRect& field) const {
    const auto next = std::ranges::find_if(form_.Fields(), [&](const FloatRect& other) {
      return (std::abs(other.left - field.left) < kOneEdge || std::abs(other.right - field.right) < kOneEdge) &&
             other.top > field.top && other.bottom - field.top < 2 * (field.top - field.bottom);
    });
    return next == form_.Fields().end() ? nullptr : &*next;
  }

  /// Returns the words of a line that stand over this field, if other fields stand beside it.
  Texts OverField(const Texts& line, const FloatRect& box) const {
    float left = std::numeric_limits<float>::lowest();
    float right = std::numeric_limits<float>::max();
    for (const FloatRect& other : form_.Fields()) {
      if (other.bottom >= box.top || other.top <= box.bottom) continue;
      if (other.left > box.left) right = std::min(right, other.left);
      if (other.left < box.left) left = box.left - static_cast<float>(texts_[line.front()].size) / 2;
    }
    const auto beginsAtField = [&](int text) {
      return std::ranges::any_of(form_.Fields(), [&](const FloatRect& other) {
        return other.bottom < box.top && other.top > box.bottom &&
               std::abs(other.left - form_.BoxOf(text).left) < kOneEdge;
      });
    };
    Texts over;
    for (auto first = line.begin(), next = first; first != line.end(); first = next) {
      // The words of one label stay together, though it reaches over the next field.
      do ++next;
      while (next != line.end() && form_.AreInOneLine(next[-1], next[0], kWidestSpace) && !beginsAtField(*next));
      const float start = form_.BoxOf(*first).left;
      if (start >= left && start < right - 1) over.insert(over.end(), first, next);
    }
    return over;
  }

  /// Returns the text over the column of fields, unless it reaches over other columns or is larger than the text of the
  /// row.
  std::u16string HeadOf(const FloatRect& box, const Texts& row) const {
    const FloatRect* field = &box;
    Texts head = TextsOver(box);
    while (head.empty() && (field = FieldOver(*field))) head = TextsOver(*field);
    constexpr double kClearlyLarger = 1.2;
    if (head.empty() || (!row.empty() && texts_[head.front()].size > kClearlyLarger * texts_[row.front()].size))
      return {};
    const auto areOne = [&](int one, int next) { return form_.AreInOneLine(one, next, kWidestSpace); };
    for (int i = head.front(); i > 0 && areOne(i - 1, i); --i) head.insert(head.begin(), i - 1);
    for (int i = head.back() + 1; i < std::ssize(texts_) && areOne(i - 1, i); ++i) head.push_back(i);
    const FloatRect all = lines_.BoxAround(head);
    const auto size = static_cast<float>(texts_[head.front()].size);
    const bool isOverRow = !row.empty() && all.left < lines_.BoxAround(row).left + size / 2;
    const bool isCentered = !isOverRow && std::abs(all.left + all.right - box.left - box.right) < 2 * size;
    // A text that begins over the words of the row heads another column.
    const bool endsThere =
        std::abs(all.right - box.right) < size && !row.empty() && all.left > lines_.BoxAround(row).right;
    if (all.left < box.left - size && !isCentered && !endsThere) return {};
    // A text in front of a field is the label of that field, and one right behind a field is its unit.
    const auto labels = [&](const FloatRect& other) {
      const float gap = other.left - all.right;
      const float gapBehind = all.left - other.right;
      return form_.IsBeside(other, head.back()) && ((gap > -size && gap < LabelLines::kWidestGap * size) ||
                                                    (gapBehind > -size && gapBehind < LabelLines::kColumnGap * size));
    };
    if (std::ranges::any_of(form_.Fields(), labels)) return {};
    const auto reachesOver = [&](const FloatRect& other) {
      return other.bottom < box.top && other.top > box.bottom && other.left != box.left &&
             all.left < (other.left + other.right) / 2 && all.right > (other.left + other.right) / 2;
    };
    return std::ranges::any_of(form_.Fields(), reachesOver) ? std::u16string() : WordsOf(lines_.WithLinesOfHead(head));
  }

  /// Whether the label above the field may belong to another one. It may if it is that of a check box, or if another
  /// text is as close below the field: nobody knows then which of them is meant.
  bool IsForAnother(const Texts& label, const FloatRect& field) const {
    constexpr double kNear = 1.2;  // in font sizes
    if (std::ranges::any_of(label, [&](int text) { return labels_.contains({text, false}); })) return true;
    const double above = texts_[label.back()].Middle() - field.top;
    for (int i = 0; i < std::ssize(texts_); ++i) {
      const double below = field.bottom - texts_[i].Middle();
      // A text in brackets below a field only says more of it.
      if (texts_[i].IsRunning() && HasLetter(texts_[i].text) && below > 0 &&
          below < std::max(above, kNear * texts_[i].size) && AreStacked(form_.BoxOf(i), field) &&
          !form_.HasRuleBetween(field, form_.BoxOf(i)) && (!lines_.IsRemark(i) || lines_.IsRemark(label.front())))
        return !columns_.HasLabelAbove(field);
    }
    return false;
  }

  /// Returns what the texts say, without the comma after the field before, and without the colon or the dots at the
  /// end.
  std::u16string WordsOf(const Texts& texts) const {
    std::u16string words;
    const TextPiece* before = nullptr;
    for (const int text : texts) {
      const TextPiece& piece = texts_[text];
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
    return HasLetterOrDigit(words) ? words : std::u16string();
  }

  static constexpr float kOneEdge = 3;
  /// The widest space between words, in font sizes: narrow columns stand further apart.
  static constexpr double kWidestSpace = 0.5;

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  const FormLayout form_;
  const LabelLines lines_;
  const LabelColumns columns_;
  const FieldsOfLabels& labels_;
};

}  // namespace

std::map<const QPD_Dictionary*, std::u16string> DescribeFields(const PageText& page, const LabelOfField& findLabel) {
  if (!IsFilledIn(page)) return {};
  const FieldsOfLabels labels = FindFieldLabels(page);
  const Describer describer(page, labels);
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
    add(annotation, describer.Describe({field.text, place.isBehind}, annotation.box));
  }
  for (const AnnotationPiece& annotation : annotations) {
    if (annotation.kind != AnnotationPiece::kField || found.contains(annotation.dictionary)) continue;
    std::u16string words = describer.DescribeByCells(annotation.box);
    add(annotation, words.empty() ? describer.DescribeByLine(annotation.box) : std::move(words));
  }
  std::vector<const AnnotationPiece*> wordless;
  for (const AnnotationPiece& annotation : annotations)
    if (annotation.kind == AnnotationPiece::kField && !found.contains(annotation.dictionary))
      wordless.push_back(&annotation);
  std::ranges::stable_sort(wordless, std::greater(), [](const AnnotationPiece* field) { return field->box.top; });
  for (const AnnotationPiece* field : wordless)
    if (const AnnotationPiece* before = describer.FieldBefore(*field))
      if (const auto words = found.find(before->dictionary); words != found.end()) add(*field, words->second);
  return found;
}

}  // namespace host
