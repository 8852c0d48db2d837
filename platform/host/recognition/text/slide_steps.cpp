#include "platform/host/recognition/text/slide_steps.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace host {

void SlideSteps::Add(const std::vector<const LayoutLine*>& text) {
  std::set<Placed> lines;
  for (const LayoutLine* line : text) lines.emplace(line->text, std::lround(line->start), std::lround(line->baseline));
  const std::set<Placed> last = std::exchange(last_, std::move(lines));
  const auto stays = [this](const Placed& line) { return last_.contains(line); };
  // A page that is the same as the last one is a copy and no step, and may have running titles.
  const bool isStep = last != last_ && 2 * std::ranges::count_if(last, stays) > std::ssize(last);
  slides_.push_back(slides_.empty() ? 0 : slides_.back() + !isStep);
}

}  // namespace host
