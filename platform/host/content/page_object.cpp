/*
 * Keeps an object's look number and cached box in step with its state: a change renews the number
 * and drops the box, which Box() measures again when asked.
 */
#include "platform/host/content/page_object.h"

#include <atomic>

using namespace host;

uint64_t QPD_PageObject::NextNumber() {
  static std::atomic<uint64_t> last = 0;
  return ++last;
}

// Holder, position and ownership keep their defaults, so a copy starts detached.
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
  // Copies of the object share the state, so a new one is changed instead.
  auto moved = std::make_shared<GraphicsState>(*state);
  auto around = std::make_shared<Frame>(Frame::kMatrix, nullptr, NextNumber());
  around->step = around->matrix = matrix;
  moved->frame = Nested(std::move(around), state->frame);
  SetState(std::move(moved));
}
