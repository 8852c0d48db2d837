#include "platform/host/recognition/tables/chunks/white_strips.h"

#include <algorithm>
#include <cmath>

namespace host {

WhiteStrips::WhiteStrips(const ChunkLine& line) {
  constexpr double kFar = 1e9;
  double from = -kFar;
  for (const TextChunk& chunk : line.chunks) {
    strips_.push_back({from, chunk.box.left, 1, chunk.isClose});
    from = chunk.box.right;
  }
  strips_.push_back({from, kFar, 1, 0});
}

bool WhiteStrips::HasBetween(double left, double right) const {
  return std::ranges::any_of(strips_, [&](const Strip& strip) { return strip.from > left && strip.to < right; });
}

bool WhiteStrips::EndAt(double place) const {
  constexpr double kOnePlace = 0.5;
  return std::any_of(strips_.begin() + 1, strips_.end(),
                     [place](const Strip& strip) { return std::abs(strip.to - place) < kOnePlace; });
}

std::vector<double> WhiteStrips::Middles() const {
  std::vector<double> middles;
  for (size_t i = 1; i + 1 < strips_.size(); ++i) middles.push_back((strips_[i].from + strips_[i].to) / 2);
  return middles;
}

double WhiteStrips::Widest() const {
  double widest = 0;
  for (size_t i = 1; i + 1 < strips_.size(); ++i) widest = std::max(widest, strips_[i].to - strips_[i].from);
  return widest;
}

WhiteStrips WhiteStrips::With(const ChunkLine& line) const {
  // Both are in font sizes.
  constexpr double kNarrowest = 0.35;
  constexpr double kNarrowestBesideOthers = 0.1;
  const std::vector<Strip> other = WhiteStrips(line).strips_;
  WhiteStrips common;
  for (size_t i = 0, j = 0; i < strips_.size() && j < other.size();) {
    const Strip strip = {std::max(strips_[i].from, other[j].from), std::min(strips_[i].to, other[j].to),
                         strips_[i].lines + 1, strips_[i].closeLines + other[j].closeLines};
    const bool isShown = strip.closeLines > 0 && 2 * strip.closeLines <= strip.lines;
    if (strip.to - strip.from > (isShown ? kNarrowestBesideOthers : kNarrowest) * line.size)
      common.strips_.push_back(strip);
    strips_[i].to < other[j].to ? ++i : ++j;
  }
  return common;
}

}  // namespace host
