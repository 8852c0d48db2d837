/*
 * Builds chains of frames in which each frame starts from the matrix, clip and depth of the one
 * around it. A key hashed from the origin and the outer key stands for the whole chain, so AreSame
 * compares surroundings without walking them. Nested rebuilds a chain inside other surroundings by
 * the same means.
 */
#include "platform/host/content/frame.h"

#include <algorithm>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

Frame::Frame(Kind kind, FramePtr around, uint64_t origin) : outer(std::move(around)), kind(kind) {
  constexpr uint64_t kMix = 0x9E3779B97F4A7C15;
  key = (origin + kMix) * kMix;
  if (!outer) return;
  key = (key ^ outer->key) * kMix + (outer->key >> 31);
  depth = outer->depth + 1;
  matrix = outer->matrix;
  isClipped = outer->isClipped;
  clipBox = outer->clipBox;
}

// Frees the frames in a loop. Content can nest them by the million, so they must not free each other recursively.
Frame::~Frame() {
  FramePtr next = std::move(outer);
  // A count of one means that this is the last owner. Its `outer` is moved out before it is freed,
  // so its own destructor finds nothing to follow. A frame still in use elsewhere ends the loop.
  while (next && next.use_count() == 1) {
    FramePtr after = std::move(const_cast<Frame&>(*next).outer);
    next = std::move(after);
  }
}

bool Frame::AreSame(const Frame* a, const Frame* b) { return a == b || (a && b && a->key == b->key); }

bool Frame::Holds(const Frame* outer, const Frame* inner) {
  if (!outer) return true;
  while (inner && inner->depth > outer->depth) inner = inner->outer.get();
  return AreSame(outer, inner);
}

void Frame::AddClip(const FloatRect& box) {
  clipBox = isClipped ? Common(clipBox, box) : box;
  // Clips that do not meet leave an inverted box, which is reset. `isClipped` stays true, so this
  // is not taken for a missing clip.
  if (clipBox.left > clipBox.right || clipBox.bottom > clipBox.top) clipBox = {};
  isClipped = true;
}

FramePtr Nested(FramePtr outer, const FramePtr& inner) {
  std::vector<const Frame*> chain;
  for (const Frame* next = inner.get(); next; next = next->outer.get()) chain.push_back(next);
  // Read before the loop, which moves `outer` away. Each old matrix already contains the frames
  // around it in its own chain, so this one is applied once to each copy.
  const Matrix matrix = outer ? outer->matrix : Matrix();
  for (auto next = chain.rbegin(); next != chain.rend(); ++next) {
    const Frame& frame = **next;
    auto copy = std::make_shared<Frame>(frame.kind, std::move(outer), frame.key);
    copy->matrix = frame.matrix * matrix;
    copy->step = frame.step;
    copy->path = frame.path;
    copy->evenOdd = frame.evenOdd;
    copy->text = frame.text;
    copy->externalState = frame.externalState;
    if (frame.isClipped) copy->AddClip(matrix.Box(frame.clipBox));
    outer = std::move(copy);
  }
  return outer;
}

}  // namespace host
