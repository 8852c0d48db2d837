/*
 * Judges single text blocks by their words and by their place on the page, and so supplies the
 * signs by which `HeadingStyles` accepts or rejects headings. The checks keep no state between
 * calls; `HeadingStyles` uses them while it counts pages, and some again when it ranks a block.
 * Checks of wording need only the text, while checks of place compare a block with the lines or
 * blocks around it. Baselines grow upwards, so the higher of two lines has the greater one. One
 * measure of white serves two ends: headings stand nearer to what follows, buttons nearer to what
 * precedes.
 */
#include "platform/host/recognition/text/heading_signs.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <span>
#include <string_view>

#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/tables/chunks/amounts.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

// Ratios from about 0.91 to 1.1 count as even spacing: `StandsApart` asks for more than 1.1,
// `FindButtons` for less than 1 / 1.1.
constexpr double kClearly = 1.1;

/// Returns how many times as far the text above the block is as the text below; nothing when one of them is missing.
std::optional<double> WhiteAbove(const TextBlock& block, const std::vector<TextBlock>& blocks) {
  constexpr size_t kMost = 1000;  // pages with more are no text to read
  constexpr double kFar = std::numeric_limits<double>::max();
  const LayoutLine& first = block.FirstLine();
  const LayoutLine& last = block.LastLine();
  // Each call goes through all blocks and is made for block after block, so the work grows with
  // the square of their number.
  if (blocks.size() > kMost) return std::nullopt;
  double above = kFar;
  double below = kFar;
  for (const TextBlock& other : blocks) {
    const LayoutLine& upper = other.LastLine();
    const LayoutLine& lower = other.FirstLine();
    // The nearest stacked line on each side counts, from baseline to baseline: 24 above and 20
    // below give 1.2. A side that stays at `kFar` has no neighbour, and then there is no ratio.
    if (AreStacked(upper, first)) above = std::min(above, upper.baseline - first.baseline);
    if (AreStacked(last, lower)) below = std::min(below, last.baseline - lower.baseline);
  }
  if (above == kFar || below == kFar) return std::nullopt;
  return above / below;
}

/// Whether the line is short and stands over the middle of a long one. The lines around a title are centred, too, but
/// none of them is long.
bool IsCenteredOver(const LayoutLine& line, const LayoutLine& text) {
  constexpr double kFurtherIn = 3;  // of the size
  // With size 10, a line from 200 to 305 over text from 50 to 450 is 150 and 145 further in: both
  // exceed 30 and differ by less than 10. A line that juts out has a negative inset and fails.
  const double before = line.start - text.start;
  const double behind = text.end - line.end;
  return std::min(before, behind) > kFurtherIn * line.look.size && std::abs(before - behind) < line.look.size &&
         AreStacked(line, text);
}

/// Whether the text is a price, perhaps with what it is for, such as "30 € a month".
bool IsPrice(std::u16string_view text) {
  constexpr std::u16string_view kCurrencies = u"$€£¥";
  constexpr std::u16string_view kDigits = u"0123456789";
  constexpr std::u16string_view kSigns = u"$€£¥0123456789.,\u00A0\u202F ";
  constexpr size_t kLongestUnit = 12;
  // "30 € a month" is split into "30 € " and "a month". If nothing follows the sum, `substr` takes
  // the whole text and the unit is empty.
  const std::u16string_view sum = text.substr(0, text.find_first_not_of(kSigns));
  const std::u16string_view unit = text.substr(sum.size());
  return sum.find_first_of(kCurrencies) != sum.npos && sum.find_first_of(kDigits) != sum.npos &&
         unit.size() <= kLongestUnit && (unit.empty() || unit.front() == u'/' || IsLetter(unit.front()));
}

/// Whether the text is a number with a unit of at most so many letters, or without one.
bool IsMeasure(std::u16string_view text, std::ptrdiff_t longestUnit) {
  // Only one run of letters may follow the digits: "24 %" has a unit of length 0, "1.2 million"
  // one of 7, and "10 km 5 m" fails for its second run.
  const auto unit = std::ranges::find_if(text, IsLetter);
  const auto end = std::find_if_not(unit, text.end(), IsLetter);
  return std::any_of(text.begin(), unit, IsDigit) && end - unit <= longestUnit &&
         std::none_of(end, text.end(), IsLetter);
}

}  // namespace

bool IsLetterAlone(const TextBlock& block) {
  return block.text.size() == 1 && IsLetter(block.text[0]) && !IsFullWidth(block.text[0]);
}

bool HasSmallBeginning(const TextBlock& block) {
  // Without a space, `npos + 1` wraps to 0, and the whole text is judged.
  const size_t number = block.label.IsBareNumber() ? block.text.find(u' ') + 1 : 0;
  return BeginsSmall(std::u16string_view(block.text).substr(number));
}

bool EndsInSumOfMoney(std::u16string_view text) {
  constexpr std::u16string_view kCurrencies = u"$€£¥";
  constexpr std::u16string_view kPoints = u".,";
  constexpr size_t kLongestEnd = 4;  // " EUR"
  const size_t last = text.find_last_of(u"0123456789");
  // The sum must end in a point and two digits. As `last` is at least 3, the indices below it are
  // valid and something stands before the point.
  if (last == text.npos || last < 3 || text.size() - last - 1 > kLongestEnd || !IsDigit(text[last - 1]) ||
      kPoints.find(text[last - 2]) == kPoints.npos)
    return false;
  // In "Total 1,204.50" the sum is "1,204.50" and `point` is 5. The comma at 1 may then part
  // thousands, which is proof enough without a currency; "12.00" needs one.
  const size_t first = text.find_last_not_of(u"0123456789.,", last) + 1;
  const std::u16string sum(text.substr(first, last + 1 - first));
  const size_t point = sum.size() - 3;
  const bool hasThousands = sum.find_first_of(kPoints) < point && PartThousands(sum, point);
  return hasThousands || text.find_first_of(kCurrencies) != text.npos || text.ends_with(u" EUR");
}

bool IsPriceBelowName(const TextBlock& block) {
  constexpr double kNextLine = 2;  // of the size
  const LayoutLine& price = block.FirstLine();
  return IsPrice(block.text) && std::ranges::any_of(block.pageLines, [&price](const LayoutLine& line) {
           // Half a size keeps out the price's own line and others in its row. For a price of size
           // 20, the name must stand more than 10 and less than 40 higher.
           const double distance = line.baseline - price.baseline;
           return distance > price.look.size / 2 && distance < kNextLine * price.look.size && AreStacked(line, price) &&
                  !EndsSentence(line.text.back());
         });
}

bool IsKeyFigure(const TextBlock& block) {
  // Longer units may be months: the dates of events stand side by side, too.
  constexpr std::ptrdiff_t kShortUnit = 2;
  constexpr std::ptrdiff_t kLongestUnit = 9;
  constexpr double kOneLine = 0.1;  // of the size
  const LayoutLine& own = block.FirstLine();
  bool hasOther = false;
  // One short unit in the row vouches for the longer ones: "1.2 million" beside "24 %" is a
  // figure, but "12 March" beside "14 March" is not.
  bool isSure = IsMeasure(block.text, kShortUnit);
  for (const LayoutLine& line : block.pageLines) {
    // The block's own line is told by its address, so another line with the same text still counts
    // as a second figure.
    if (&line == &own || !AreAlike(line.look, own.look)) continue;
    const bool isInRow = std::abs(line.baseline - own.baseline) < kOneLine * own.look.size;
    // Titles are numbered from one to the next below it.
    if (!isInRow && (own.label.IsFollowedBy(line.label) || line.label.IsFollowedBy(own.label))) return false;
    if (!isInRow || !IsMeasure(line.text, kLongestUnit)) continue;
    hasOther = true;
    isSure |= IsMeasure(line.text, kShortUnit);
  }
  return hasOther && isSure && IsMeasure(block.text, kLongestUnit);
}

bool IsEquation(std::u16string_view text) {
  constexpr std::ptrdiff_t kLongestName = 3;  // of a value or a function
  constexpr std::u16string_view kOperators[] = {u" + ", u" − ", u" × ", u" · ", u" * ", u" / ", u" ÷ "};
  const auto isIn = [text](std::u16string_view sign) { return text.find(sign) != text.npos; };
  // The letter must be taken by reference, since its address is its position in the text, from
  // which the rest of the word is measured.
  const auto beginsWord = [text](const char16_t& letter) {
    return std::find_if_not(&letter, text.data() + text.size(), IsLetterOfWord) - &letter > kLongestName;
  };
  // "The case n = 2" fails because "case" has four letters and no operator stands in the text;
  // "speed = way / time" passes by its operator.
  return isIn(u" = ") && (std::ranges::none_of(text, beginsWord) || std::ranges::any_of(kOperators, isIn));
}

bool IsDatedVersion(std::u16string_view text) {
  constexpr size_t kYear = 4;
  const auto areLetters = [](char16_t last, char16_t next) { return IsLetter(last) && IsLetter(next); };
  // Two letters in a row make words: "v1.5" may follow the date, "Release" may not.
  return text.find_first_not_of(u"0123456789") == kYear && text.find_first_of(u"-/") == kYear &&
         std::ranges::adjacent_find(text, areLetters) == text.end();
}

bool CanBeName(const TextBlock& block) {
  // An initial, as in "A. Writer", may have been read as a label, so it is let through. The text
  // must not be empty.
  const bool isInitial = IsCapital(block.text.front()) && block.text.substr(1, 1) == u".";
  return !block.isPageTitle && (block.label.kind == LineLabel::kNone || isInitial) &&
         block.text.find_first_of(u" @") != block.text.npos;
}

bool BeginsAbstract(std::u16string_view text) {
  constexpr std::u16string_view kNames[] = {u"abstract", u"zusammenfassung", u"résumé",    u"resumen",
                                            u"resumo",   u"riassunto",       u"аннотация", u"摘要"};
  const auto small = [](char16_t unit) { return unit >= u'A' && unit <= u'Z' ? unit | 0x20 : unit; };
  constexpr std::u16string_view kSigns = u".:-–—";
  return std::ranges::any_of(kNames, [&](std::u16string_view name) {
    // A sign must follow the word, so "Abstract art" doesn't match. The size is compared first,
    // which keeps the index within the text.
    return std::ranges::equal(text.substr(0, name.size()), name, {}, small) &&
           (text.size() == name.size() || kSigns.find(text[name.size()]) != kSigns.npos);
  });
}

bool BelongsToObject(std::u16string_view text) { return NamesObject(text) && !NamesBox(text); }

bool HasTextAbove(const LayoutLine& line, std::span<const LayoutLine> lines, const TextLook& body) {
  const auto isText = [&](const LayoutLine& other) {
    return AreAlike(other.look, body) && other.baseline > line.baseline && other.start < line.end &&
           line.start < other.end;
  };
  // A single line in the look of the text proves nothing. Two successive ones must share their
  // left edge, and the sentence must run on from one to the other.
  for (size_t i = 1; i < lines.size(); ++i)
    if (isText(lines[i - 1]) && isText(lines[i]) && std::abs(lines[i].start - lines[i - 1].start) < 1 &&
        IsMidSentence(lines[i - 1], lines[i]))
      return true;
  return false;
}

std::optional<bool> StandsApart(const TextBlock& block, const std::vector<TextBlock>& blocks) {
  // The index comes from the address, so `block` must be an element of `blocks` and not a copy.
  const size_t next = &block - blocks.data() + 1;
  if (block.look.isBold && next < blocks.size() && blocks[next].lines.size() > 1 &&
      IsCenteredOver(block.FirstLine(), blocks[next].FirstLine()))
    return true;
  const std::optional<double> white = WhiteAbove(block, blocks);
  return white ? std::optional(*white > kClearly) : std::nullopt;
}

std::set<std::u16string> FindButtons(const std::vector<TextBlock>& blocks, const std::vector<bool>& isAboveObject) {
  constexpr size_t kFewest = 3;
  // The keys are views into the texts of `blocks`; the result holds copies and may outlive them.
  std::map<std::u16string_view, std::vector<size_t>> places;
  for (size_t i = 0; i < blocks.size(); ++i) places[blocks[i].text].push_back(i);
  std::set<std::u16string> buttons;
  for (const auto& [text, all] : places) {
    if (all.size() < kFewest) continue;
    size_t ends = 0;
    size_t others = 0;
    for (const size_t place : all) {
      // Where a table or a figure follows, the next text doesn't tell how much white is below.
      const std::optional<double> white = isAboveObject[place] ? std::nullopt : WhiteAbove(blocks[place], blocks);
      // A place without a ratio, such as the last on a page, counts neither for nor against. With
      // 20 above and 24 below, 0.83 * 1.1 is less than 1, so the text ends something.
      if (white) ++(*white * kClearly < 1 ? ends : others);
    }
    // Three clear endings are needed, and a single place with other spacing rules the text out, as
    // it may be a repeated heading.
    if (ends >= kFewest && others == 0) buttons.emplace(text);
  }
  return buttons;
}

const TextBlock* TextBelowBoth(size_t place, const std::vector<TextBlock>& blocks) {
  const auto areBeside = [&](size_t left, size_t right) {
    const LayoutLine& end = blocks[left].LastLine();
    const LayoutLine& begin = blocks[right].FirstLine();
    return end.end <= begin.start && std::abs(end.baseline - begin.baseline) < 0.5 * end.look.size;
  };
  // Only a block with nothing directly before it in the row is taken. The first test also ensures
  // that `place + 2` is no more than the number of blocks, as `subspan` requires.
  if (place + 1 >= blocks.size() || !areBeside(place, place + 1) || (place > 0 && areBeside(place - 1, place)))
    return nullptr;
  const LayoutLine& line = blocks[place].LastLine();
  const LayoutLine& beside = blocks[place + 1].FirstLine();
  for (const TextBlock& below : std::span(blocks).subspan(place + 2)) {
    const LayoutLine& first = below.FirstLine();
    // The first later block below decides: if it is a single line, or isn't below the neighbour
    // too, no further one is tried.
    if (AreStacked(line, first)) return below.lines.size() > 1 && AreStacked(beside, first) ? &below : nullptr;
  }
  return nullptr;
}

}  // namespace host
