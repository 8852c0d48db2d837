#include "platform/host/recognition/heading_styles.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/letters.h"

namespace host {

namespace {

constexpr double kLarger = 1.1;
constexpr int kDeepest = 6;

int DepthOf(const LineLabel& label) {
  if (label.kind == LineLabel::kSection) return label.depth;
  return label.kind == LineLabel::kNumber && label.depth == 1 ? 1 : 0;
}

}  // namespace

HeadingStyles::Key HeadingStyles::KeyOf(const TextLook& look) {
  return {static_cast<int>(std::lround(-2 * look.size)), !look.isBold, look.isItalic, look.color};
}

bool HeadingStyles::CanBeHeading(const TextBlock& block) const {
  constexpr size_t kMostLines = 5;
  constexpr size_t kMostLetters = 200;
  constexpr std::u16string_view kEnds = u".;,。；，،";
  if (block.isCode || block.lines.size() > kMostLines || block.text.size() > kMostLetters) return false;
  if (block.label.kind == LineLabel::kBullet || block.label.kind == LineLabel::kDash) return false;
  return HasLetter(block.text) && kEnds.find(block.text.back()) == kEnds.npos;
}

bool HeadingStyles::StandsOut(const TextLook& look) const {
  return look.size >= kLarger * body_.size || (look.isBold && !body_.isBold && look.size >= 0.8 * body_.size);
}

void HeadingStyles::Add(const std::vector<TextBlock>& blocks) {
  for (const TextBlock& block : blocks) {
    Use& use = uses_[KeyOf(block.look)];
    if (!CanBeHeading(block)) {
      ++use.others;
      continue;
    }
    ++use.headings;
    if (const int depth = DepthOf(block.label); depth > 0 && (depth > 1 || StandsOut(block.look))) {
      ++use.numbered;
      ++use.depths[depth];
    }
  }
}

void HeadingStyles::Finish() {
  int headings = 0;
  int numbered = 0;
  std::map<int, int> depths;
  for (const auto& [key, use] : uses_) {
    const double size = -std::get<0>(key) / 2.0;
    if (size < kLarger * body_.size || use.others > use.headings) continue;
    headings += use.headings;
    numbered += use.numbered;
    for (const auto& [depth, count] : use.depths) depths[depth] += count;
  }
  leastDepth_ = depths.empty() ? 0 : depths.begin()->first;
  // One "1." may be anything.
  isNumbered_ = numbered >= 0.6 * headings && (numbered > 1 || leastDepth_ > 1);

  int level = 0;
  firstLevel_ = 0;
  for (const auto& [key, use] : uses_) {
    const TextLook look = {-std::get<0>(key) / 2.0, !std::get<1>(key), std::get<2>(key), false, std::get<3>(key)};
    if (!StandsOut(look) || use.headings == 0 || use.others > use.headings) continue;
    levels_[key] = std::min(++level, kDeepest);
    if (firstLevel_ == 0 && use.depths.contains(leastDepth_)) firstLevel_ = level;
  }
}

bool HeadingStyles::IsHeading(const TextBlock& block) const {
  if (!CanBeHeading(block)) return false;
  const int depth = DepthOf(block.label);
  if (isNumbered_ && depth >= std::max(leastDepth_, 2)) return true;
  if (!levels_.contains(KeyOf(block.look))) return false;
  return block.look.size >= kLarger * body_.size || !isNumbered_ || depth > 0;
}

int HeadingStyles::LevelOf(const TextBlock& block) const {
  if (!IsHeading(block)) return 0;
  const int depth = DepthOf(block.label);
  if (isNumbered_ && depth >= leastDepth_) return std::min(firstLevel_ + depth - leastDepth_, kDeepest);
  const auto level = levels_.find(KeyOf(block.look));
  return level == levels_.end() ? kDeepest : level->second;
}

}  // namespace host
