/*
 * Learns from the blocks of pages which kinds of numbers head stretches of text, then marks the
 * blocks that carry them. Add must see the pages first: it counts in uses_ how often a number is
 * followed by the next one, with text between them or without. Mark only reads these counts.
 * Titles without a number are kept by their text in others_, and count only once a numbered kind
 * in capitals has proved itself.
 */
#include "platform/host/recognition/numbered_titles.h"

#include <algorithm>
#include <string_view>

#include "platform/host/recognition/heading_styles.h"
#include "platform/host/recognition/line_breaking.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// Of the size of running text.
constexpr double kSmallCapitals = 0.75;
constexpr double kNoSmallPrint = 0.9;

bool IsText(const TextBlock& block) {
  constexpr size_t kShortest = 60;
  return !block.isInFormula && (block.lines.size() > 1 || block.text.size() > kShortest);
}

}  // namespace

bool NumberedTitles::HasLookOfText(const TextBlock& block, double smallest) const {
  constexpr size_t kMostLines = 3;
  return block.lines.size() <= kMostLines && !block.isCode && !block.isListed && !block.isNote && !block.look.isBold &&
         block.look.size < HeadingStyles::kLarger * body_.size && block.look.size > smallest * body_.size;
}

std::optional<NumberedTitles::Kind> NumberedTitles::KindOf(const TextBlock& block) const {
  const LineLabel& label = block.label;
  if ((label.kind != LineLabel::kNumber && label.kind != LineLabel::kSection) || !HasLookOfText(block, kSmallCapitals))
    return std::nullopt;
  // Without a space, find gives npos, on which substr would throw; the min makes that an empty
  // title. "II. RELATED WORK" gives " RELATED WORK".
  const std::u16string_view title =
      std::u16string_view(block.text).substr(std::min(block.text.find(u' '), block.text.size()));
  if (IsInCapitals(title)) return Kind(Letters::kCapitals, KindOfNumber(block));
  // The parts of a theorem are in italics, too, but go by small letters.
  const bool canBeItalic = !label.IsBareNumber() && !BeginsSmall(block.text) && HasLetter(title);
  if (canBeItalic && block.look.isItalic && !body_.isItalic && HasLookOfText(block, kNoSmallPrint))
    return Kind(Letters::kItalics, KindOfNumber(block));
  return std::nullopt;
}

/// Names of people may look like titles, but stand before the first one.
bool NumberedTitles::HeadsText(size_t place, const std::vector<TextBlock>& blocks,
                               const std::vector<LayoutLine>& lines) const {
  constexpr double kFarthest = 4;  // of the size
  const TextBlock& block = blocks[place];
  const auto isOfName = [](char16_t unit) { return unit == u' ' || IsCapital(unit); };
  // Until a numbered kind has been seen, a text with a space is refused: "ABSTRACT" passes, two
  // words do not. The last test keeps blocks[place + 1] in range.
  if (block.label.kind != LineLabel::kNone || !HasLookOfText(block, kNoSmallPrint) || !IsInCapitals(block.text) ||
      !std::ranges::all_of(block.text, isOfName) || (uses_.empty() && block.text.find(u' ') != block.text.npos) ||
      place + 1 == blocks.size())
    return false;
  const LayoutLine& last = lines[block.lines.back()];
  const LayoutLine& next = lines[blocks[place + 1].lines.front()];
  return AreStacked(last, next) && last.baseline - next.baseline < kFarthest * last.look.size &&
         IsText(blocks[place + 1]);
}

void NumberedTitles::Add(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines) {
  for (size_t i = 0; i < blocks.size(); ++i) {
    const TextBlock& block = blocks[i];
    if (HeadsText(i, blocks, lines)) others_.insert(block.text);
    const std::optional<Kind> kind = KindOf(block);
    if (!kind) {
      // Text stands between the titles of every kind, so it is noted for all kinds seen so far.
      if (IsText(block))
        for (auto& [other, use] : uses_) use.hasText = true;
      continue;
    }
    Use& use = uses_[*kind];
    // "1", text, "2" adds one to apart; "1", "2" with no text between adds one to close. A first
    // number, a repeat or a gap adds to neither, but counting goes on from it.
    if (use.value > 0 && block.label.value == use.value + 1) ++(use.hasText ? use.apart : use.close);
    use.value = block.label.value;
    use.hasText = false;
  }
}

bool NumberedTitles::IsForTitles(const Kind& kind) const {
  constexpr int kMostly = 3;
  const auto use = uses_.find(kind);
  // One pair with text between is enough if none is close (1 > 0); beside one close pair it takes
  // four. A kind with a single title fails, as 0 > 0 is false.
  return use != uses_.end() && use->second.apart > kMostly * use->second.close;
}

void NumberedTitles::Mark(std::vector<TextBlock>* blocks) const {
  const bool areInCapitals = std::ranges::any_of(
      uses_, [this](const auto& use) { return use.first.first == Letters::kCapitals && IsForTitles(use.first); });
  for (TextBlock& block : *blocks) {
    const std::optional<Kind> kind = KindOf(block);
    // Only the words are compared, so a text once collected is marked wherever it stands without a
    // number.
    block.isNumberedTitle = kind ? IsForTitles(*kind) : areInCapitals && others_.contains(block.text);
  }
}

}  // namespace host
