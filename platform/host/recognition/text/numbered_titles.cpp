/*
 * Learns over the pages which ways of setting a numbered line belong to titles, then marks the
 * blocks set that way. The first pass keeps a count for each pair of setting and number style, and
 * notes whether text came between successive numbers; it also collects unnumbered texts that look
 * like titles. Marking derives the same pair again and looks up the verdict, so the look of the
 * body has to be set before both passes, and the pages added in order before the marking.
 * Unnumbered texts are accepted on the strength of numbered titles in the same setting.
 */
#include "platform/host/recognition/text/numbered_titles.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/text/heading_styles.h"
#include "platform/host/recognition/text/numbered_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// Titles in capitals are larger than the first part of the size of running text, all others than the second.
constexpr double kSmallCapitals = 0.75;
constexpr double kNoSmallPrint = 0.9;

bool IsText(const TextBlock& block) {
  constexpr size_t kShortest = 60;
  return !block.IsInFormula() && (block.lines.size() > 1 || block.text.size() > kShortest);
}

/// Whether the block stands above or below the middle of a paragraph.
bool IsCentered(size_t place, const std::vector<TextBlock>& blocks) {
  constexpr double kNarrower = 2;  // of the size, on either side
  constexpr double kOffCentre = 0.5;
  const LayoutLine& title = blocks[place].FirstLine();
  if (blocks[place].IsInFormula() || !HasLetter(blocks[place].text)) return false;
  const double em = title.look.size;
  // The first paragraph in this order that overlaps the title sideways decides. At the top of a
  // page `place - 1` and its like wrap round to huge values, which the check against the size
  // skips.
  for (const size_t near : {place + 1, place - 1, place + 2, place - 2, place + 3, place - 3, place + 4}) {
    if (near >= blocks.size() || blocks[near].lines.size() < 2 || blocks[near].IsInFormula()) continue;
    const LayoutLine& first = blocks[near].FirstLine();
    const LayoutLine& second = blocks[near].Line(1);
    // The wider reach of two lines is taken, so that an indent or a short second line doesn't
    // narrow the paragraph. At size 10, a title from 170 to 232 is centred on a paragraph from 100
    // to 300: 170 is beyond 120, and the sums of the ends, 402 and 400, differ by less than 10.
    const double start = std::min(first.start, second.start);
    const double end = std::max(first.end, second.end);
    if (title.start < end && start < title.end)
      return title.start > start + kNarrower * em &&
             std::abs(title.start + title.end - start - end) < 2 * kOffCentre * em;
  }
  return false;
}

/// Returns the name and number of a clause such as "§ 3 Fees" or "Article 3"; nothing for a block that is no title of a
/// law.
std::optional<NamedNumber> ClauseOf(const TextBlock& block) {
  if (block.label.kind != LineLabel::kNone || block.text.ends_with(u'.')) return std::nullopt;
  const NamedNumber number = NamedNumberOf(block.text);
  const bool isOfLaw = number.name == u"§" || number.name.starts_with(u"Art");
  return isOfLaw && number.value > 0 ? std::optional(number) : std::nullopt;
}

int ValueOf(const TextBlock& block) {
  const std::optional<NamedNumber> clause = ClauseOf(block);
  return clause ? clause->value : block.label.value;
}

}  // namespace

// Reads `isListed` and `isNote`, which must therefore be set on the blocks before they come to
// `Add` or `Mark`.
bool NumberedTitles::HasLookOfText(const TextBlock& block, double smallest) const {
  constexpr size_t kMostLines = 3;
  return block.lines.size() <= kMostLines && !block.isCode && !block.isListed && !block.isNote && !block.look.isBold &&
         block.look.size < HeadingStyles::kLarger * body_.size && block.look.size > smallest * body_.size;
}

std::optional<NumberedTitles::Kind> NumberedTitles::KindOf(size_t place, const std::vector<TextBlock>& blocks) const {
  const TextBlock& block = blocks[place];
  const LineLabel& label = block.label;
  const std::optional<NamedNumber> clause = ClauseOf(block);
  const bool isNumbered = clause || label.kind == LineLabel::kNumber || label.kind == LineLabel::kSection;
  if (!isNumbered || !HasLookOfText(block, kSmallCapitals)) return std::nullopt;
  // A clause is counted by the first letter of its name: in the same setting "Art. 3" and "Article
  // 4" belong to one series, and "§ 4" to another.
  const NumberKind number = clause ? NumberKind{.style = clause->name.front()} : KindOfNumber(block);
  const std::u16string_view title =
      std::u16string_view(block.text).substr(std::min(block.text.find(u' '), block.text.size()));
  if (IsInCapitals(title)) return Kind(Setting::kCapitals, number);
  // The parts of a theorem are in italics, too, but have small letters for numbers.
  const bool canBeItalic = !label.IsBareNumber() && !BeginsSmall(block.text) && (clause || HasLetter(title));
  if (canBeItalic && block.look.isItalic && !body_.isItalic && HasLookOfText(block, kNoSmallPrint))
    return Kind(Setting::kItalics, number);
  if (IsCentered(place, blocks)) return Kind(Setting::kCentered, number);
  return std::nullopt;
}

std::optional<NumberedTitles::Setting> NumberedTitles::SettingOf(size_t place,
                                                                 const std::vector<TextBlock>& blocks) const {
  constexpr double kFarthest = 4;  // of the size
  constexpr size_t kShortest = 5;
  const TextBlock& block = blocks[place];
  if (block.label.kind != LineLabel::kNone || block.text.size() < kShortest || !IsCapital(block.text.front()) ||
      !HasLookOfText(block, kNoSmallPrint) || place + 1 == blocks.size() || !IsText(blocks[place + 1]))
    return std::nullopt;
  const LayoutLine& last = block.LastLine();
  const LayoutLine& next = blocks[place + 1].FirstLine();
  if (!AreStacked(last, next) || last.baseline - next.baseline > kFarthest * last.look.size) return std::nullopt;
  const bool isWord = std::ranges::all_of(block.text, IsLetter);
  // Names of people may look like titles, but stand before the first one.
  const auto isOfName = [](char16_t unit) { return unit == u' ' || IsCapital(unit); };
  // A single word such as "ABSTRACT" passes at once, while "RELATED WORK" has to wait until a
  // numbered candidate has been met. The outcome thus depends on the order in which pages are
  // added.
  if (IsInCapitals(block.text) && std::ranges::all_of(block.text, isOfName) && (isWord || !uses_.empty()))
    return Setting::kCapitals;
  if (isWord && IsCentered(place, blocks)) return Setting::kCentered;
  return std::nullopt;
}

void NumberedTitles::Add(const std::vector<TextBlock>& blocks) {
  for (size_t i = 0; i < blocks.size(); ++i) {
    const TextBlock& block = blocks[i];
    if (const std::optional<Setting> setting = SettingOf(i, blocks)) others_.emplace(block.text, *setting);
    const std::optional<Kind> kind = KindOf(i, blocks);
    if (!kind) {
      // A paragraph parts the numbers of whatever series is under way, so it counts for all known
      // ones. The flag lasts beyond the end of the page.
      if (IsText(block))
        for (auto& [other, use] : uses_) use.hasText = true;
      continue;
    }
    Use& use = uses_[*kind];
    const int value = ValueOf(block);
    // II, III and IV with paragraphs between them give 2 for `apart`; three items in a row give 2
    // for `close`. A number that doesn't follow, such as a new 1, adds to neither but becomes the
    // one to count from.
    if (use.value > 0 && value == use.value + 1) ++(use.hasText ? use.apart : use.close);
    use.value = value;
    use.hasText = false;
  }
}

bool NumberedTitles::IsForTitles(const Kind& kind) const {
  constexpr int kMostly = 3;
  const auto use = uses_.find(kind);
  // With one close pair, four pairs apart are needed: 3 > 3 fails and 4 > 3 holds. A number met
  // just once has 0 for both and makes no title.
  return use != uses_.end() && use->second.apart > kMostly * use->second.close;
}

bool NumberedTitles::AreTitles(Setting setting) const {
  return std::ranges::any_of(uses_,
                             [&](const auto& use) { return use.first.first == setting && IsForTitles(use.first); });
}

void NumberedTitles::Mark(std::vector<TextBlock>* blocks) const {
  for (size_t i = 0; i < blocks->size(); ++i) {
    TextBlock& block = (*blocks)[i];
    const std::optional<Kind> kind = KindOf(i, *blocks);
    // The lookup goes by the text alone, so a title noted on one page is found again on another,
    // even with no paragraph below it. It matters just for blocks without a numbered kind.
    const auto other = others_.find(block.text);
    block.isNumberedTitle = kind ? IsForTitles(*kind) : other != others_.end() && AreTitles(other->second);
  }
}

}  // namespace host
