/*
 * Decides which text blocks are headings, and at what level, from counts taken over the whole
 * document. Add tallies for each look how its blocks are used, and appends what it meets to one
 * running sequence of headings, notes and text. Finish reads that sequence, then ranks the looks
 * that qualify; LevelOf relies on the ranks and so has to come after it. SetBody belongs before
 * the first Add, because sizes are compared with the body while counting.
 */
#include "platform/host/recognition/heading_styles.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>

#include "platform/host/recognition/line_breaking.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Than running text. What is larger, but less so, is a heading only where it stands like one.
constexpr double kClearlyLarger = 1.1;

// 0 stands for no usable number. A plain number counts like a section number of depth 1.
int DepthOf(const LineLabel& label) {
  if (label.kind == LineLabel::kSection) return label.depth;
  return label.kind == LineLabel::kNumber && label.depth == 1 ? 1 : 0;
}

/// From baseline to baseline; 0 for blocks that don't stand below each other.
double WhiteBetween(const TextBlock& upper, const TextBlock& lower, const std::vector<LayoutLine>& lines) {
  // Both blocks need at least one line, since back() and front() of an empty list are undefined.
  const LayoutLine& last = lines[upper.lines.back()];
  const LayoutLine& first = lines[lower.lines.front()];
  return AreStacked(last, first) ? last.baseline - first.baseline : 0;
}

}  // namespace

// Maps sort keys upwards, so what ranks higher must compare smaller: the size is negated, and the
// flags for title and bold are inverted. Sizes of 12 and 11.8 points both give -24 and share a
// look.
HeadingStyles::Key HeadingStyles::KeyOf(const TextBlock& block) {
  const TextLook& look = block.look;
  return {static_cast<int>(std::lround(-2 * look.size)), !block.isPageTitle, !look.isBold, look.isItalic, look.color};
}

// Only a page title may end in one of these marks; a question mark or a colon rules out nothing.
bool HeadingStyles::CanBeHeading(const TextBlock& block) const {
  constexpr size_t kMostLines = 5;
  constexpr size_t kMostLetters = 200;
  constexpr std::u16string_view kEnds = u".;,。；，،";
  if (block.isCode || block.lines.size() > kMostLines || block.text.size() > kMostLetters) return false;
  if (block.label.kind == LineLabel::kBullet || block.label.kind == LineLabel::kDash) return false;
  return HasLetter(block.text) && (block.isPageTitle || kEnds.find(block.text.back()) == kEnds.npos);
}

// Beside a regular body of 10 points, this takes about 10.9 points, or 8 in bold. Where the body
// is bold itself, weight tells nothing.
bool HeadingStyles::StandsOut(double size, bool isBold) const {
  return size >= kLarger * body_.size || (isBold && !body_.isBold && size >= 0.8 * body_.size);
}

void HeadingStyles::Add(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines,
                        const std::vector<bool>& isAboveObject) {
  for (size_t i = 0; i < blocks.size(); ++i) {
    const TextBlock& block = blocks[i];
    See(block);
    // The object counts as text below the block, so a heading with only a table under it still
    // heads something.
    if (isAboveObject[i]) seen_.push_back({Seen::kText, {}});
    Use& use = uses_[KeyOf(block)];
    if (!CanBeHeading(block)) {
      ++use.others;
      continue;
    }
    ++use.headings;
    if (i > 0 && i + 1 < blocks.size()) {
      const double above = WhiteBetween(blocks[i - 1], block, lines);
      const double below = WhiteBetween(block, blocks[i + 1], lines);
      constexpr double kClearly = 1.1;
      // With 20 points below, 24 above count as apart (24 > 22) and 21 as close. A block without a
      // stacked neighbour on both sides counts as neither.
      if (above > 0 && below > 0) ++(above > kClearly * below ? use.apart : use.close);
    }
    // A number of depth 1 may belong to a list, so it counts only if the block stands out; deeper
    // ones count in any look.
    if (const int depth = DepthOf(block.label); depth > 0 && (depth > 1 || StandsOut(block))) {
      ++use.numbered;
      ++use.depths[depth];
    }
  }
}

void HeadingStyles::See(const TextBlock& block) {
  if (block.text.size() == 1) return;  // the large initial of a text
  constexpr size_t kLongestNote = 60;
  // The order matters: what could be a heading is never text or a note. A note doesn't end the
  // matter after the title, as text does, but both count as something below a heading.
  if (CanBeHeading(block) && StandsOut(block))
    seen_.push_back({Seen::kHeading, KeyOf(block)});
  else if (block.lines.size() > 1 || block.text.size() > kLongestNote ||
           (!block.text.empty() && block.text.back() == u'.'))
    seen_.push_back({Seen::kText, {}});
  else if (HasLetter(block.text))
    seen_.push_back({Seen::kNote, {}});
}

/// Between the title and the first heading stand the author, the date and the like, perhaps on pages of their own.
void HeadingStyles::CountWhatFollowsTitle() {
  std::vector<Key> looks;
  for (const Seen& seen : seen_) {
    if (seen.kind == Seen::kText) break;
    if (seen.kind == Seen::kHeading) looks.push_back(seen.look);
  }
  // With two, the title and the heading of the text, nothing stands between them.
  if (looks.size() < 3) return;
  looks.pop_back();  // it heads the text
  // The least key is the highest look, taken for the title. The other looks get a note for each
  // time they occur, which weighs against them in IsForHeadings.
  const Key title = std::ranges::min(looks);
  for (const Key& look : looks)
    if (look != title) ++uses_[look].notes;
}

/// A heading has something below it. Names and addresses only have each other.
void HeadingStyles::CountWhatHeadsText() {
  using Rank = std::tuple<int, bool, bool, bool>;  // without the colour
  constexpr Rank kAboveAll = {std::numeric_limits<int>::min(), false, false, false};
  constexpr Rank kBelowAll = {std::numeric_limits<int>::max(), false, false, false};
  // The walk goes backwards, so headings at the very end count for nothing. After text any heading
  // counts: for 18 points, 14 points, text, both do. Of two equal headings in a row only the
  // second does.
  Rank highest = kAboveAll;  // of the headings before the next text
  for (const Seen& seen : std::views::reverse(seen_)) {
    if (seen.kind != Seen::kHeading) {
      highest = kBelowAll;
      continue;
    }
    const auto& [size, isInText, isPlain, isItalic, color] = seen.look;
    const Rank rank = {size, isInText, isPlain, isItalic};
    if (rank < highest) ++uses_[seen.look].withText;
    highest = std::min(highest, rank);
  }
  seen_.clear();
}

void HeadingStyles::Finish() {
  // Has to run first, because the next call empties the sequence that both read.
  CountWhatFollowsTitle();
  CountWhatHeadsText();
  int headings = 0;
  int numbered = 0;
  std::map<int, int> depths;
  for (const auto& [key, use] : uses_) {
    const double size = -std::get<0>(key) / 2.0;
    // Whether the document is numbered is judged by clearly larger looks that serve mostly as
    // headings. Of 10 such headings, 6 need a number.
    if (size < kClearlyLarger * body_.size || use.others > use.headings) continue;
    headings += use.headings;
    numbered += use.numbered;
    for (const auto& [depth, count] : use.depths) depths[depth] += count;
  }
  leastDepth_ = depths.empty() ? 0 : depths.begin()->first;
  // One "1." may be anything.
  isNumbered_ = numbered >= 0.6 * headings && (numbered > 1 || leastDepth_ > 1);

  int level = 0;
  firstLevel_ = 0;
  // Keys come highest first, so counting up gives the levels. Looks of page titles skip both tests
  // of size.
  for (const auto& [key, use] : uses_) {
    const auto& [size, isInText, isPlain, isItalic, color] = key;
    if ((isInText && !StandsOut(-size / 2.0, !isPlain)) || !use.IsForHeadings()) continue;
    // A regular look that is barely larger must stand apart more than twice as often as close: 5
    // to 2 passes, 4 to 2 doesn't.
    if (isInText && isPlain && -size / 2.0 < kClearlyLarger * body_.size && use.apart <= 2 * use.close) continue;
    levels_[key] = ++level;
    if (firstLevel_ == 0 && use.depths.contains(leastDepth_)) firstLevel_ = level;
  }
  // No ranked look carries the shortest numbers, so numbered headings go below all ranked ones.
  if (firstLevel_ == 0) firstLevel_ = level + 1;
}

bool HeadingStyles::IsHeading(const TextBlock& block) const {
  if (!CanBeHeading(block)) return false;
  const int depth = DepthOf(block.label);
  // In a numbered document a number of depth 2 or more is enough, whatever the look.
  if (isNumbered_ && depth >= std::max(leastDepth_, 2)) return true;
  const Key key = KeyOf(block);
  if (!levels_.contains(key)) return depth > 1 && StandsOut(block);  // other text may look so too
  if (block.isPageTitle || IsLarge(block.look) || !isNumbered_ || depth > 0) return true;
  // Beside numbered headings there may be others, but bold words in the text are none.
  const Use& use = uses_.at(key);
  return use.apart > 2 * use.close && !BeginsSmall(block.text);
}

int HeadingStyles::LevelOf(const TextBlock& block) const {
  if (!IsHeading(block)) return 0;
  const int depth = DepthOf(block.label);
  // The number outweighs the look: with firstLevel_ 2 and leastDepth_ 1, a depth of 2 gives level
  // 3.
  if (isNumbered_ && depth >= leastDepth_) return firstLevel_ + depth - leastDepth_;
  // A look without a level of its own takes that of the next lower look: 13 points between 14
  // (level 1) and 12 (level 2) gives 2.
  const auto level = levels_.lower_bound(KeyOf(block));
  return level == levels_.end() ? static_cast<int>(levels_.size()) + 1 : level->second;
}

}  // namespace host
