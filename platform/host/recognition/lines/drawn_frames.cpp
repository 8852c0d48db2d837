/*
 * Pairs each horizontal rule with the nearest one below it that has the same ends, so that rules
 * at 100, 80 and 60 give two frames, 100 to 80 and 80 to 60.
 */
#include "platform/host/recognition/lines/drawn_frames.h"

#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

constexpr double kMeet = 2;  // corners are round, or don't quite meet

bool AreNear(double a, double b) { return std::abs(a - b) < kMeet; }

}  // namespace

std::vector<FloatRect> FindDrawnFrames(const std::vector<Rule>& rules) {
  constexpr size_t kMost = 50;  // more are a drawing
  std::vector<FloatRect> frames;
  if (rules.size() > kMost) return frames;
  for (const Rule& top : rules) {
    if (!top.isHorizontal) continue;
    const Rule* bottom = nullptr;
    for (const Rule& rule : rules)
      if (rule.isHorizontal && rule.position < top.position - kMeet && AreNear(rule.from, top.from) &&
          AreNear(rule.to, top.to) && (!bottom || rule.position > bottom->position))
        bottom = &rule;
    if (bottom) frames.push_back(Union(top.Box(), bottom->Box()));
  }
  return frames;
}

}  // namespace host
