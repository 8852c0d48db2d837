/*
 * Builds a geometric picture of a form page from its texts, fields, rules and tables, and answers
 * which of them stand beside, over or between one another. The constructor gathers everything
 * once, and the const queries then read the lists it leaves. Text, field and rule boxes are kept
 * in reading direction, mirrored on a right-to-left page, so that a smaller left edge means read
 * earlier; table and cell boxes stay in page coordinates. Texts are named by their index in the
 * page's list, which is not thinned, so an index stays good after its text has been dropped from
 * the running text or a cell.
 */
#include "platform/host/recognition/forms/form_layout.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <utility>

#include "platform/host/annotations/form_field.h"
#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// How far the box or the line that is drawn for a field may stand from it.
constexpr float kFrame = 5;
/// A letter that people type for a check box.
constexpr std::u16string_view kTypedBox = u"o";

/// Whether the rule stands between the two, all along what they share.
bool Parts(const FloatRect& rule, const FloatRect& upper, const FloatRect& lower) {
  // The rule may fall short of the shared width by less than this at either end. With an upper box
  // from 100 to 200 and a lower one from 150 to 300, it must begin before 152 and end after 198.
  // Its height is compared with the middles of the boxes, so a rule that cuts slightly into one of
  // them still counts.
  constexpr float kInset = 2;
  return rule.left < std::max(upper.left, lower.left) + kInset &&
         rule.right > std::min(upper.right, lower.right) - kInset && rule.top < (upper.bottom + upper.top) / 2 &&
         rule.top > (lower.bottom + lower.top) / 2;
}

}  // namespace

// The order of the steps matters: IsChoice asks written_, ReadRules compares with fields_,
// FindGrounds thins running_ and tables_ after both are filled, and FindParts needs boxes_ and
// written_.
FormLayout::FormLayout(const PageText& page, int mostDoubt)
    : page_(page), texts_(page.pieces.texts), isInTable_(texts_.size()) {
  for (const TextPiece& text : texts_) boxes_.push_back(AsRead(text.box));
  for (const FloatRect& field : page.pieces.Fields()) fields_.push_back(AsRead(field));
  for (const AnnotationPiece& annotation : page.pieces.annotations)
    if (annotation.kind == AnnotationPiece::kField && QPD_FormField(annotation.dictionary).Type() >= kFieldText)
      written_.push_back(AsRead(annotation.box));
  std::ranges::copy_if(fields_, std::back_inserter(choices_),
                       [this](const FloatRect& field) { return IsChoice(field); });
  ReadRules();
  for (const LayoutLine& line : page.lines) running_.insert(running_.end(), line.pieces.begin(), line.pieces.end());
  for (const FoundTable& table : page.tables) {
    if (table.doubt <= mostDoubt) {
      table.MarkTexts(&isInTable_);
      tables_.push_back(table);
      continue;
    }
    // A table with more doubt than allowed is dissolved: its texts join the running text, so that
    // they can still be labels. They are appended after the lines, so running_ need not be in
    // ascending order.
    for (const FoundCell& cell : table.cells) running_.insert(running_.end(), cell.texts.begin(), cell.texts.end());
  }
  FindGrounds();
  FindParts();
}

/// Drops what is printed for a pen, such as a line of dots or an empty box, where a field lies on it: it says nothing.
void FormLayout::FindGrounds() {
  // The test is made on single UTF-16 units, and a unit for which IsPrivate holds is a sign
  // whatever else it is.
  const auto isSign = [](char16_t unit) { return IsPrivate(unit) || !HasLetterOrDigit({&unit, 1}); };
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const auto liesOn = [&](const FloatRect& field) { return HoldsCenter(field, BoxOf(i)); };
    const bool isPrinted = std::ranges::all_of(texts_[i].text, isSign) || texts_[i].text == kTypedBox;
    // One entry is added per text, dropped or not, so that isGround_ can be indexed like texts_.
    isGround_.push_back(isPrinted && std::ranges::any_of(fields_, liesOn));
  }
  const auto isGround = [&](int text) { return isGround_[text]; };
  std::erase_if(running_, isGround);
  for (FoundTable& table : tables_)
    for (FoundCell& cell : table.cells) std::erase_if(cell.texts, isGround);
}

void FormLayout::ReadRules() {
  constexpr float kLongestDash = 5;
  // A copy, because it is reordered and cut below, while LiesOnLine still needs the rules of the
  // page as they were.
  std::vector<Rule> rules = page_.pieces.rules;
  const auto upright = std::ranges::partition(rules, &Rule::isHorizontal);
  for (const Rule& rule : upright) walls_.push_back(AsRead(rule.Box()));
  rules.erase(upright.begin(), upright.end());
  // Rounding puts pieces of one line that differ by a fraction in height, such as 99.9 and 100.2,
  // side by side in the order of their starts. Merging looks only at the last rule, so it depends
  // on this order.
  std::ranges::sort(rules, {}, [](const Rule& rule) { return std::pair(std::round(rule.position), rule.from); });
  for (const Rule& rule : rules) {
    const auto height = static_cast<float>(rule.position);
    const FloatRect line = AsRead({static_cast<float>(rule.from), height, static_cast<float>(rule.to), height});
    // Short dashes may be some way apart, longer lines must practically touch. Dashes from 0 to 3
    // and from 6 to 9 become one rule from 0 to 9, since 6 is less than 3 + 5. Both ends are
    // tested because on a mirrored page the pieces arrive from right to left.
    const float gap = line.right - line.left < kLongestDash ? kLongestDash : kHair;
    const bool goesOn = !rules_.empty() && std::abs(rules_.back().top - line.top) < kHair &&
                        line.left < rules_.back().right + gap && line.right > rules_.back().left - gap;
    if (goesOn)
      rules_.back() = {std::min(rules_.back().left, line.left), height, std::max(rules_.back().right, line.right),
                       height};
    else
      rules_.push_back(line);
  }
  // Drops uprights that belong to a field, as its sides or as dividers inside it, lest they pass
  // for walls between a label and its field. For a field from 100 to 120 in height, a wall from 97
  // to 123 goes, but one from 90 to 123 stays, as it reaches further than the frame.
  std::erase_if(walls_, [this](const FloatRect& wall) {
    return std::ranges::any_of(fields_, [&](const FloatRect& field) {
      return wall.left > field.left - kFrame && wall.left < field.right + kFrame &&
             wall.bottom > field.bottom - kFrame && wall.top < field.top + kFrame;
    });
  });
  // A rule goes only if both its ends lie near those of one field. A line that runs on under
  // several fields stays and can still part rows.
  std::erase_if(rules_, [this](const FloatRect& rule) {
    return std::ranges::any_of(fields_, [&](const FloatRect& field) {
      return std::abs(rule.left - field.left) < kFrame && std::abs(rule.right - field.right) < kFrame &&
             rule.top > field.bottom - kFrame && rule.top < field.top + kFrame;
    });
  });
}

// Mirroring turns a box from 100 to 150 into one from -150 to -100, so left and right keep their
// order. Applying it twice gives the page box back, so a box must pass through here exactly once
// before it is compared with the stored ones.
FloatRect FormLayout::AsRead(const FloatRect& box) const {
  return page_.isRightToLeft ? FloatRect{-box.right, box.bottom, -box.left, box.top} : box;
}

const FoundTable* FormLayout::TableAround(const FloatRect& field) const {
  const auto table = std::ranges::find_if(tables_, [&](const auto& one) { return HoldsCenter(one.box, field); });
  return table == tables_.end() ? nullptr : &*table;
}

const FoundCell* FormLayout::CellAround(const FoundTable& table, const FloatRect& field) {
  const auto cell = std::ranges::find_if(table.cells, [&](const auto& one) { return HoldsCenter(one.box, field); });
  return cell == table.cells.end() ? nullptr : &*cell;
}

// Takes a box in page coordinates, as the tables have them. A field inside a table but in none of
// its cells gets an empty list rather than the running text, so that it finds no label outside the
// table. The list is static because a reference to it is returned.
const std::vector<int>& FormLayout::TextsAround(const FloatRect& field) const {
  static const std::vector<int> none;
  const FoundTable* table = TableAround(field);
  if (!table) return running_;
  const FoundCell* cell = CellAround(*table, field);
  return cell ? cell->texts : none;
}

// The binary search relies on the texts of a cell being in ascending order, which erasing the
// grounds preserves.
const std::vector<int>& FormLayout::TextsWith(int text) const {
  for (const FoundTable& table : tables_)
    for (const FoundCell& cell : table.cells)
      if (std::ranges::binary_search(cell.texts, text)) return cell.texts;
  return running_;
}

// Takes a box in page coordinates and compares it with the unmirrored text boxes. The result has
// the running text first and then the cells table by table, so it is not sorted by index.
std::vector<int> FormLayout::TextsIn(const FloatRect& box) const {
  std::vector<int> texts = running_;
  for (const FoundTable& table : tables_)
    for (const FoundCell& cell : table.cells) texts.insert(texts.end(), cell.texts.begin(), cell.texts.end());
  std::erase_if(texts, [&](int text) { return !HoldsCenter(box, texts_[text].box); });
  return texts;
}

// Recognizes raised marks such as "1)" or "(12)", which TextBefore would otherwise take for the
// label. After a word of size 10 with its baseline at 200, a mark of size 6 at 204 counts: 6 is
// below 8.5, and 204 lies between 200 and 210.
bool FormLayout::IsNoteMark(int text) const {
  constexpr std::u16string_view kSigns = u"0123456789()*";
  constexpr size_t kLongest = 4;
  constexpr double kSmaller = 0.85;
  const TextPiece& mark = texts_[text];
  if (mark.text.size() < 2 || mark.text.size() > kLongest || !mark.text.ends_with(u')') ||
      mark.text.find_first_not_of(kSigns) != mark.text.npos)
    return false;
  return std::ranges::any_of(texts_, [&](const TextPiece& word) {
    return HasLetter(word.text) && mark.size < kSmaller * word.size && mark.baseline > word.baseline &&
           mark.baseline < word.baseline + word.size && AsRead(word.box).left < AsRead(mark.box).left;
  });
}

// Decided by place: a field is a choice if its center lies in no written field. The box must be as
// read, and written_ must be filled before the first call.
bool FormLayout::IsChoice(const FloatRect& field) const {
  return std::ranges::none_of(written_, [&](const FloatRect& one) { return HoldsCenter(one, field); });
}

bool FormLayout::IsBeside(const FloatRect& field, int text) const {
  // A check box may stand at the middle of two lines.
  constexpr double kHalfLine = 0.65;
  // The larger of two limits holds, so a small box beside large text is not missed. A box 10 high
  // beside text of size 12 may be off by less than 7.8, not just 5.
  const double distance = std::abs(texts_[text].Middle() - (field.bottom + field.top) / 2);
  return distance < std::max<double>((field.top - field.bottom) / 2, kHalfLine * texts_[text].size);
}

std::optional<int> FormLayout::TextBefore(const FloatRect& box) const {
  constexpr float kTouch = 3;
  const auto areBeside = [&](const FloatRect& field) {
    const float middle = (field.bottom + field.top) / 2;
    return middle > box.bottom && middle < box.top;
  };
  // Finds where the search to the left must stop. For a box that begins at 200, a field from 190
  // to 199 touches it and is passed over as part of the same row of boxes, while one from 50 to
  // 100 sets the end to 100, so a text that starts at 80 belongs to that field and is not taken.
  float left = box.left;
  float end = std::numeric_limits<float>::lowest();
  for (const FloatRect& field : fields_) {
    if (!areBeside(field) || field.left >= left) continue;
    if (field.right < left - kTouch)
      end = std::max(end, field.right);
    else
      left = field.left;
  }
  std::optional<int> nearest;
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const FloatRect text = BoxOf(i);
    if (text.right < box.left + kTouch && text.left > end && IsBeside(box, i) && IsRead(i) &&
        HasLetterOrDigit(texts_[i].text) && !IsNoteMark(i) && (!nearest || text.right > BoxOf(*nearest).right))
      nearest = i;
  }
  return nearest;
}

// The two boxes may come in either order, but the height is judged by the first alone. Texts of
// signs count as well.
bool FormLayout::HasTextBetween(const FloatRect& a, const FloatRect& b) const {
  const float left = std::min(a.right, b.right);
  const float right = std::max(a.left, b.left);
  for (int i = 0; i < std::ssize(texts_); ++i) {
    const FloatRect box = BoxOf(i);
    if (box.left > left - 1 && box.right < right + 1 && IsBeside(a, i)) return true;
  }
  return false;
}

bool FormLayout::HasFieldBetween(int text, const FloatRect& next) const {
  const float left = BoxOf(text).left;
  return std::ranges::any_of(fields_, [&](const FloatRect& field) {
    return field.left > left && (field.left + field.right) / 2 < next.left && IsBeside(field, text);
  });
}

// Links a written field to the one in front when only signs stand between them, as the dots in a
// date. At least one sign is needed, and a single letter or digit breaks the link. A field 10 high
// that begins at 100 accepts a neighbor that ends between 80 and 100.
void FormLayout::FindParts() {
  const auto isPartBefore = [this](const FloatRect& other, const FloatRect& field) {
    const float farthest = 2 * (field.top - field.bottom);
    if (!AreBeside(other, field) || other.right > field.left || other.right < field.left - farthest) return false;
    bool hasSign = false;
    for (int i = 0; i < std::ssize(texts_); ++i) {
      const FloatRect text = BoxOf(i);
      if (!IsBeside(field, i) || text.left >= field.left || text.right <= other.right) continue;
      if (HasLetterOrDigit(texts_[i].text)) return false;
      hasSign = true;
    }
    return hasSign;
  };
  for (const FloatRect& field : written_) {
    const auto before =
        std::ranges::find_if(written_, [&](const FloatRect& other) { return isPartBefore(other, field); });
    if (before != written_.end()) parts_.emplace_back(field, *before);
  }
}

const FloatRect* FormLayout::PartBefore(const FloatRect& field) const {
  const auto part = std::ranges::find_if(parts_, [&](const auto& one) { return AreSame(one.first, field); });
  return part == parts_.end() ? nullptr : &part->second;
}

bool FormLayout::IsInGrid(const FloatRect& field) const {
  return std::ranges::any_of(fields_, [&](const FloatRect& other) {
    // Negative when the two overlap in height, which also rules out the field itself. For fields
    // from 100 to 110 and from 130 to 140 it is 20, just within twice the height, and the band
    // searched for text runs from 110 to 130. Check boxes may be any distance apart.
    const float gap = std::max(other.bottom - field.top, field.bottom - other.top);
    if (std::abs(other.left - field.left) > kHair || std::abs(other.right - field.right) > kHair || gap < -kHair ||
        (gap > 2 * (field.top - field.bottom) && !IsChoice(field)))
      return false;
    const FloatRect between = {field.left, std::min(field.top, other.top), field.right,
                               std::max(field.bottom, other.bottom)};
    return std::ranges::none_of(texts_,
                                [&](const TextPiece& piece) { return HoldsCenter(between, AsRead(piece.box)); });
  });
}

// Looks for rules close above and below the field that begin only after the text. Such lines
// divide the rows of fields but not the text, which then stands beside several rows and is no
// label of this one alone.
bool FormLayout::IsBesideRow(int text, const FloatRect& field) const {
  const float end = BoxOf(text).right;
  const float height = 2 * (field.top - field.bottom);
  bool isAbove = false;
  bool isBelow = false;
  for (const FloatRect& rule : rules_) {
    if (rule.left < end || rule.left > field.left + 2 || rule.right < (field.left + field.right) / 2) continue;
    const float distance = rule.top - (field.bottom + field.top) / 2;
    isAbove |= distance > 0 && distance < height;
    isBelow |= distance < 0 && distance > -height;
  }
  return isAbove && isBelow;
}

bool FormLayout::HasRuleBetween(const FloatRect& upper, const FloatRect& lower) const {
  // A long field may be a little shorter than the line it lies on.
  const auto isOwnLine = [&](const FloatRect& rule) {
    // The differences at both ends are added: a field 200 wide allows less than 20 in all. This
    // catches lines too long or too short for ReadRules to have dropped them.
    return std::abs(rule.top - upper.bottom) < kFrame &&
           std::abs(rule.left - upper.left) + std::abs(rule.right - upper.right) < (upper.right - upper.left) / 10;
  };
  return std::ranges::any_of(rules_,
                             [&](const FloatRect& rule) { return Parts(rule, upper, lower) && !isOwnLine(rule); });
}

bool FormLayout::LiesOnLine(const FloatRect& field) const {
  const auto hasLineAt = [&](float height) {
    // Reads the rules of the page, since ReadRules has removed from rules_ the very lines that fit
    // a field. A line at the top as well makes it a box, not a line to write on.
    return std::ranges::any_of(page_.pieces.rules, [&](const Rule& rule) {
      const FloatRect line = AsRead(rule.Box());
      return rule.isHorizontal && std::abs(line.top - height) < kFrame && std::abs(line.left - field.left) < kFrame &&
             std::abs(line.right - field.right) < kFrame;
    });
  };
  return hasLineAt(field.bottom) && !hasLineAt(field.top);
}

bool FormLayout::StandsOnBox(const FloatRect& text, const FloatRect& field) const {
  const auto isOther = [&](const FloatRect& rule) {
    // A rule near the top of the field is the edge of its own box and does not part it from the
    // text above.
    return Parts(rule, text, field) && std::abs(rule.top - field.top) > kFrame;
  };
  return std::ranges::none_of(rules_, isOther);
}

bool FormLayout::ReachesOverRow(const FloatRect& words, const FloatRect& field) const {
  return std::ranges::any_of(fields_, [&](const FloatRect& other) {
    // Words from 100 to 300 reach over a field from 220 to 260, as its middle, 240, lies under
    // them. Comparing the left edges leaves out the field itself.
    const float middle = (other.left + other.right) / 2;
    return AreBeside(other, field) && other.left != field.left && words.left < middle && words.right > middle;
  });
}

bool FormLayout::HasWallBetween(const FloatRect& left, const FloatRect& right) const {
  // Only the middle height of the left box counts, so a wall need not be as tall as either box.
  const float middle = (left.bottom + left.top) / 2;
  return std::ranges::any_of(walls_, [&](const FloatRect& wall) {
    return wall.left > left.right - kHair && wall.left < right.left + kHair && wall.bottom < middle &&
           wall.top > middle;
  });
}

bool FormLayout::AreInOneLine(int text, int next, double widestGap) const {
  // The larger size sets both limits, so the order of the texts does not change them. For sizes 10
  // and 12 the baselines must be less than 6 apart.
  const double size = std::max(texts_[text].size, texts_[next].size);
  return std::abs(texts_[next].baseline - texts_[text].baseline) < size / 2 &&
         Distance(texts_[text].box, texts_[next].box) < widestGap * size;
}

}  // namespace host
