/*
 * Collects vertical strips of the page that divide the text, and tells whether one lies in a given
 * gap on a given baseline. The constructor does all the work: it cuts the texts into rows from the
 * top down, follows gaps that recur from row to row as open strips, and keeps those with enough
 * rows and text. Headings, tables, pictures, drawn lines and coloured boxes add strips straight to
 * the final list, without that test. Divide only reads the list. Heights grow upwards, so the top
 * of a strip is its larger number.
 */
#include "platform/host/recognition/lines/gutters.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <set>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr double kNarrowest = 0.8;  // of the size
constexpr double kFlush = 1;        // in points
constexpr int kFewestRows = 4;

/// Whether the rule has text on both sides, or on one of them a program that was painted in one go, as no column of a
/// table is. Programs have only their numbers beside their frames.
bool PartsText(const Rule& rule, const PagePieces& page, const std::vector<int>& texts) {
  // Index 0 is the side in front of the rule, 1 the side behind it. Only the right end of a text
  // is compared, so one that crosses the rule counts as behind.
  std::array<bool, 2> hasText = {};
  std::array<bool, 2> isProgram = {true, true};
  std::array<int, 2> runs = {};
  int last = -1;
  for (const int index : texts) {
    const TextPiece& text = page.texts[index];
    if (text.baseline < rule.from || text.baseline > rule.to) continue;
    const int side = text.box.right > rule.position + kFlush;
    hasText[side] |= !text.isFixed && HasLetter(text.text);
    isProgram[side] &= text.isFixed;
    // Counts the stretches of texts on each side in the order of the list: sides 0, 0, 1, 1, 0
    // make two runs for side 0 and one for side 1. As `last` begins at -1, the first text opens a
    // run, too.
    runs[side] += side != last;
    last = side;
  }
  // A side without any text keeps its `isProgram`, so the demand for exactly one run also rules
  // out an empty side.
  const auto isProgramBeside = [&](int side) { return hasText[1 - side] && isProgram[side] && runs[side] == 1; };
  return (hasText[0] && hasText[1]) || isProgramBeside(0) || isProgramBeside(1);
}

/// Whether the texts are the words of one title with the same wide gap between all of them.
bool AreSpacedOut(const PagePieces& page, const int* begin, const int* end) {
  constexpr double kOneGap = 0.1;  // of the size
  const auto gapBehind = [&page](const int* text) {
    return page.texts[text[1]].box.left - page.texts[*text].box.right;
  };
  // Two texts have a single gap, with nothing to compare it to.
  if (end - begin < 3) return false;
  for (const int* text = begin + 1; text + 1 < end; ++text)
    if (std::abs(gapBehind(text) - gapBehind(begin)) > kOneGap * page.texts[*text].size) return false;
  return true;
}

/// Returns where the text in front of the box ends, and where the one behind it begins; the sides of the box where
/// there are no more than labels.
std::pair<float, float> TextBeside(const PagePieces& page, const std::vector<int>& texts, const FloatRect& box) {
  constexpr int kFewestWords = 8;
  std::vector<float> ends;
  std::vector<float> begins;
  for (const int text : texts) {
    const TextPiece& piece = page.texts[text];
    if (piece.baseline < box.bottom || piece.baseline > box.top) continue;
    if (piece.box.right <= box.left) ends.push_back(piece.box.right);
    if (piece.box.left >= box.right) begins.push_back(piece.box.left);
  }
  // With fewer than eight texts the side of the box itself is returned. Callers then see a gap
  // without width and add no strip, and the maximum or minimum is not taken of an empty list.
  return {ends.size() < kFewestWords ? box.left : std::ranges::max(ends),
          begins.size() < kFewestWords ? box.right : std::ranges::min(begins)};
}

/// Whether the field has a label in front of it. In lists, it may stand in front of what it is about, such as a number
/// of articles.
bool HasTextBefore(const PagePieces& page, const std::vector<int>& texts, const FloatRect& field) {
  return std::ranges::any_of(texts, [&](int index) {
    const TextPiece& text = page.texts[index];
    return HasLetter(text.text) && text.box.left < field.left - kFlush && AreBeside(field, text.box);
  });
}

}  // namespace

Gutters::Gutters(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> tables,
                 std::span<const FloatRect> pictures) {
  // Sorts a copy, because PartsText counts its runs in the order in which the texts were given.
  std::vector<int> rows = texts;
  std::sort(rows.begin(), rows.end(), [&](int a, int b) { return page.texts[a].baseline > page.texts[b].baseline; });
  const int* const end = rows.data() + rows.size();
  const double textSize = SizeOfText(page);
  const std::vector<FloatRect> fields = page.Fields();
  for (int *begin = rows.data(), *next; begin != end; begin = next) {
    const TextPiece& first = page.texts[*begin];
    // Each baseline is compared with the first of the row, not with the one before, so small steps
    // cannot add up. At size 10, baselines 700 and 698 share a row, and 696 begins the next.
    for (next = begin + 1; next != end && first.baseline - page.texts[*next].baseline < 0.3 * first.size;) ++next;
    std::sort(begin, next, [&](int a, int b) { return page.texts[a].box.left < page.texts[b].box.left; });
    AddRow(page, begin, next);
    AddBetweenHeadings(page, begin, next, textSize);
    if (!fields.empty()) AddBelowHeadings(page, texts, fields, begin, next);
  }
  // No later row can end these strips, so they are judged here. Without texts none is open, and
  // `rows.back()` is not reached.
  for (const Strip& strip : open_)
    if (IsGutter(strip, page.texts[rows.back()].size)) gutters_.push_back(strip);
  AddAbove(page, texts, tables);
  AddBesidePictures(page, texts, pictures, textSize);
  AddRules(page, texts);
  AddBoxes(page, texts);
}

// Needs the row sorted from left to right. One text that is not bold, large and filled rules out
// the whole row; that none is empty also allows the calls of `front` and `back` below.
void Gutters::AddBetweenHeadings(const PagePieces& page, const int* begin, const int* end, double textSize) {
  constexpr double kLarger = 1.15;
  const auto isHeading = [&](int text) {
    return page.texts[text].isBold && page.texts[text].size > kLarger * textSize && !page.texts[text].text.empty();
  };
  if (!std::all_of(begin, end, isHeading) || AreSpacedOut(page, begin, end)) return;
  const int* first = begin;  // behind the last gap
  for (const int* text = begin; text + 1 < end; ++text) {
    const TextPiece& before = page.texts[text[0]];
    const TextPiece& next = page.texts[text[1]];
    if (next.box.left - before.box.right < next.size) continue;
    // The number of a chapter stands apart from its title, too: "Appendix A   Proofs". In "Team A   Team B" both have
    // one.
    const bool isCounter = !IsLetter(before.text.back()) || before.text.size() == 1 || RomanNumber(before.text) > 0;
    // In "Appendix A   Proofs", "A" is a counter and "Proofs" differs from "Appendix", so there is
    // no strip. In "Team A   Team B" the text behind the gap repeats the first word, so there is
    // one. A counter that is all there is since the last gap, as in "1   Results", is a label in
    // any case.
    const bool isLabel = isCounter && (text == first || next.text != page.texts[*first].text);
    if (!isLabel && IsCapital(next.text.front()))
      gutters_.push_back(
          {before.box.right, next.box.left, next.baseline + next.size, next.baseline, 0, 0, 0, 0, next.box.left});
    first = text + 1;
  }
}

// Takes the left edge of the second heading as a column and looks below it for labels that are
// flush with it and have a field in front, which in turn has text before it. Two such labels prove
// that the fields belong to the first heading.
void Gutters::AddBelowHeadings(const PagePieces& page, const std::vector<int>& texts,
                               const std::vector<FloatRect>& fields, const int* begin, const int* end) {
  constexpr double kWidestBlank = 2;  // of the size
  constexpr int kFewestLabels = 2;
  if (!std::all_of(begin, end, [&](int text) { return page.texts[text].isBold; })) return;
  for (const int* text = begin; text + 1 < end; ++text) {
    const TextPiece& next = page.texts[text[1]];
    const float column = next.box.left;
    if (column - page.texts[*text].box.right < kWidestBlank * next.size) continue;
    float bottom = page.visible.bottom;
    // The strip reaches down to the highest text or field that runs across the edge of the column,
    // or else to the bottom of the visible page.
    const auto endAt = [&](const FloatRect& box) {
      if (box.top < next.baseline && box.left < column - kFlush && box.right > column)
        bottom = std::max(bottom, box.top);
    };
    for (const int other : texts) endAt(page.texts[other].box);
    std::ranges::for_each(fields, endAt);
    const auto beginsBehindQuestion = [&](int other) {
      const TextPiece& label = page.texts[other];
      return label.baseline < next.baseline && label.baseline > bottom && std::abs(label.box.left - column) < kFlush &&
             std::ranges::any_of(fields, [&](const FloatRect& field) {
               return field.right < column && AreBeside(field, label.box) && !IsCheckBox(field, label.size) &&
                      HasTextBefore(page, texts, field);
             });
    };
    if (std::ranges::count_if(texts, beginsBehindQuestion) >= kFewestLabels)
      gutters_.push_back({column - kFlush, column, next.baseline, bottom, 0, 0, 0, 0, column});
  }
}

void Gutters::AddRules(const PagePieces& page, const std::vector<int>& texts) {
  constexpr size_t kMost = 20;  // more are a drawing
  std::vector<Rule> rules;
  std::ranges::copy_if(page.rules, std::back_inserter(rules), [](const Rule& rule) { return !rule.isHorizontal; });
  // Rounding brings pieces of one line together although their positions differ by a fraction:
  // 100.1 and 99.9 both count as 100 and are then sorted by height, as the joining below needs.
  std::ranges::sort(rules, {}, [](const Rule& rule) { return std::pair(std::lround(rule.position), rule.from); });
  // Browsers draw such lines in pieces, one for each row.
  std::vector<Rule> joined;
  for (const Rule& rule : rules) {
    Rule* last = joined.empty() ? nullptr : &joined.back();
    if (last && rule.position - last->position < kFlush && rule.from < last->to + kFlush)
      last->to = std::max(last->to, rule.to);
    else
      joined.push_back(rule);
  }
  // Lengths are tested after the joining, since a piece may be only one row high. At size 10 a
  // line must be at least 40 points long. The test for no texts comes first, as `front` needs one.
  std::erase_if(joined, [&](const Rule& rule) {
    return texts.empty() || rule.to - rule.from < kFewestRows * page.texts[texts.front()].size;
  });
  if (joined.size() > kMost) return;
  for (const Rule& rule : joined)
    if (PartsText(rule, page, texts))
      gutters_.push_back({rule.position, rule.position, rule.to, rule.from, 0, 0, 0, 0, rule.position});
}

// Compares the lines inside a box with those at the same height beside it, each known by its
// rounded baseline. Both sides of the box become strips without width.
void Gutters::AddBoxes(const PagePieces& page, const std::vector<int>& texts) {
  constexpr size_t kMost = 50;  // more are a drawing
  if (page.boxes.size() > kMost) return;
  for (const FilledBox& filled : page.boxes) {
    const FloatRect& box = filled.box;
    std::set<long> inside;
    std::set<long> beside;
    bool isCrossed = false;
    bool hasBoxBeside = false;
    const auto isInNextBox = [&](const TextPiece& text) {
      return std::ranges::any_of(page.boxes, [&](const FilledBox& other) {
        // The gap is negative for boxes that overlap sideways, and so for the box itself, which
        // therefore never counts as its own neighbour.
        const double gap = std::max(other.box.left - box.right, box.left - other.box.right);
        return gap > text.size && HoldsCenter(other.box, text.box);
      });
    };
    for (const int index : texts) {
      const TextPiece& text = page.texts[index];
      if (text.baseline < box.bottom || text.baseline > box.top) continue;
      const bool isInside = HoldsCenter(box, text.box);
      // Text that belongs inside may stick out by a point, while text that belongs outside may not
      // reach in at all. One that does either rules out the box.
      isCrossed |= isInside ? text.box.left < box.left - kFlush || text.box.right > box.right + kFlush
                            : text.box.left < box.right && text.box.right > box.left;
      if (!isInside && isInNextBox(text)) {
        hasBoxBeside = true;
        continue;
      }
      (isInside ? inside : beside).insert(std::lround(text.baseline));
    }
    const auto goOn = std::ranges::count_if(inside, [&](long baseline) { return beside.contains(baseline); });
    // Of four lines inside, two may go on beside the box; with three it adds no strips. A box with
    // text in another one beside it needs only one line of its own.
    if (isCrossed || inside.size() < (hasBoxBeside ? 1 : 2) || 2 * goOn > std::ssize(inside)) continue;
    for (const double side : {box.left, box.right})
      gutters_.push_back({side, side, box.top, box.bottom, 0, 0, 0, 0, side});
  }
}

void Gutters::AddAbove(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> tables) {
  constexpr double kHighest = 30;  // in points, with the white below
  for (const FloatRect& left : tables)
    for (const FloatRect& right : tables)
      if (left.right < right.left && left.top > right.bottom && right.top > left.bottom) {
        // The strip begins at the top of the higher table. Its column is its own left edge, so in
        // Divide each gap that overlaps the strip also passes the test of the column.
        const double top = std::max(left.top, right.top);
        // skip
        gutters_.push_back({left.right, right.left, top + kHighest, top, 0, 0, 0, 0, left.right});
      }
  for (const FloatRect& table : tables) {
    const float begin = TextBeside(page, texts, table).second;
    if (begin - table.right > kNarrowest)
      gutters_.push_back({table.right, begin, table.top + kHighest, table.top, 0, 0, 0, 0, begin});
  }
}

void Gutters::AddBesidePictures(const PagePieces& page, const std::vector<int>& texts,
                                std::span<const FloatRect> pictures, double textSize) {
  constexpr double kAbove = 2;  // of the size, with the white between a name and its picture
  constexpr double kBelow = 4;
  constexpr size_t kMost = 50;  // more are no pictures to name
  if (pictures.size() > kMost) return;
  // At a text size of 10, a picture from 400 to 500 gets a strip from 360 to 520, which takes in
  // lines above and below it.
  const auto add = [&](const FloatRect& picture, double left, double right, double column) {
    gutters_.push_back(
        {left, right, picture.top + kAbove * textSize, picture.bottom - kBelow * textSize, 0, 0, 0, 0, column});
  };
  for (const FloatRect& left : pictures)
    for (const FloatRect& right : pictures)
      if (left.right < right.left && std::abs(left.bottom - right.bottom) < textSize)
        add(left, left.right, right.left, left.right);
  for (const FloatRect& picture : pictures) {
    const auto [end, begin] = TextBeside(page, texts, picture);
    if (end < picture.left) add(picture, end, picture.left, end);
    if (begin > picture.right) add(picture, picture.right, begin, begin);
  }
}

// Sums are compared with the rows, so the average width counts: four rows at size 10 need more
// than 240 points of text on each side.
bool Gutters::IsGutter(const Strip& strip, double size) const {
  constexpr double kNarrowestText = 6;  // of the size: labels and page numbers are no columns
  return strip.rows >= kFewestRows && strip.widthBefore > kNarrowestText * size * strip.rows &&
         strip.widthBehind > kNarrowestText * size * strip.rows;
}

// Expects the rows from the top down, each sorted from left to right. Open strips are matched with
// the gaps of this row and shrink to what both share; the others wait, end as gutters or are
// dropped.
void Gutters::AddRow(const PagePieces& page, const int* begin, const int* end) {
  constexpr double kFarthestRow = 3;  // of the size
  const TextPiece& first = page.texts[*begin];
  const double size = first.size;
  const double baseline = first.baseline;

  // The gaps of the row, with the text between them.
  std::vector<Strip> gaps;
  double from = first.box.left;
  double to = first.box.right;
  for (const int* text = begin + 1; text != end; ++text) {
    const FloatRect& box = page.texts[*text].box;
    if (box.left - to > kNarrowest * size) {
      if (!gaps.empty()) gaps.back().widthBehind = to - from;
      gaps.push_back({to, box.left, baseline + size, baseline, 1, to - from, 0, box.left});
      from = box.left;
    }
    // A text may end before an earlier one that it overlaps, so the furthest end so far counts.
    to = std::max<double>(to, box.right);
  }
  if (!gaps.empty()) gaps.back().widthBehind = to - from;

  std::vector<Strip> open;
  for (Strip& strip : open_) {
    bool goesOn = false;
    if (strip.bottom - baseline < kFarthestRow * size)
      for (Strip& gap : gaps) {
        // A strip from 200 to 230 and a gap from 190 to 225 leave 200 to 225. At size 10 this goes
        // on, as it is not narrower than 8.
        const double left = std::max(strip.left, gap.left);
        const double right = std::min(strip.right, gap.right);
        if (right - left < kNarrowest * size) continue;
        open.push_back({left, right, strip.top, baseline, strip.rows + 1, strip.widthBefore + gap.widthBefore,
                        strip.widthBehind + gap.widthBehind, gap.begin,
                        std::abs(gap.begin - strip.begin) < kFlush ? gap.begin : strip.column});
        // Marks the gap as taken, so that it opens no strip of its own below. Another open strip
        // may still go on through it.
        gap.rows = 0;
        goesOn = true;
        break;
      }
    // A row that ends before the strip leaves it open.
    const bool isFree =
        strip.bottom - baseline < kFarthestRow * size && (to < strip.right || first.box.left > strip.left);
    // The strip is kept unchanged, with its old bottom. Rows without the gap thus use up the three
    // sizes within which it has to appear again.
    if (!goesOn && isFree) open.push_back(strip);
    if (!goesOn && !isFree && IsGutter(strip, size)) gutters_.push_back(strip);
  }
  for (const Strip& gap : gaps)
    if (gap.rows > 0) open.push_back(gap);
  open_ = std::move(open);
}

bool Gutters::Divide(double left, double right, double baseline) const {
  const auto divides = [&](const Strip& strip) {
    // The comparisons are strict between strip and gap, yet a strip without width still divides: a
    // rule at 100 lies in a gap from 90 to 110. With a column at 230, a blank whose text goes on
    // at 210 is not divided. Baselines may lie up to a point below the strip.
    return strip.left < right && strip.right > left && baseline <= strip.top && baseline >= strip.bottom - 1 &&
           right > strip.column - kFlush;
  };
  return std::any_of(gutters_.begin(), gutters_.end(), divides);
}

}  // namespace host
