#include "platform/host/content/page_object.h"

#include <atomic>

using namespace host;

namespace {

/// The same frames, with one matrix around them all.
FramePtr Transformed(const FramePtr& frame, const Matrix& matrix) {
  std::vector<const Frame*> chain;
  for (const Frame* next = frame.get(); next; next = next->outer.get()) chain.push_back(next);
  auto outermost = std::make_shared<Frame>(Frame::kMatrix, nullptr);
  outermost->step = outermost->matrix = matrix;
  FramePtr result = std::move(outermost);
  for (auto next = chain.rbegin(); next != chain.rend(); ++next) {
    auto copy = std::make_shared<Frame>(**next);
    copy->outer = std::move(result);
    copy->depth = copy->outer->depth + 1;
    copy->matrix = (*next)->matrix * matrix;
    if (copy->isClipped) copy->clipBox = matrix.Box((*next)->clipBox);
    result = std::move(copy);
  }
  return result;
}

}  // namespace

uint64_t QPD_PageObject::NextNumber() {
  static std::atomic<uint64_t> last = 0;
  return ++last;
}

QPD_PageObject::QPD_PageObject(const QPD_PageObject& other)
    : marks(other.marks), state(other.state), look_(other.look_) {}

QPD_PageObject& QPD_PageObject::operator=(const QPD_PageObject& other) {
  marks = other.marks;
  state = other.state;
  look_ = other.look_;
  isMeasured_ = false;
  return *this;
}

void QPD_PageObject::SetState(StatePtr changed) {
  state = std::move(changed);
  Changed();
}

void QPD_PageObject::Changed() {
  look_ = NextNumber();
  isMeasured_ = false;
}

FloatRect QPD_PageObject::Box() const {
  if (!isMeasured_) box_ = Measure();
  isMeasured_ = true;
  return box_;
}

void QPD_PageObject::Transform(const Matrix& matrix) {
  auto moved = std::make_shared<GraphicsState>(*state);
  moved->frame = Transformed(state->frame, matrix);
  SetState(std::move(moved));
}
