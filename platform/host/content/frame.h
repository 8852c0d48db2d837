// What only Q can take back: matrices, clips and external graphics states, in the order in which they came into force.
//
// Each frame adds one of them to the frame around it. Frames are shared by all graphics states below them, so that two
// objects lie in the same surroundings when they have the same frame.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/host/content/content_bytes.h"
#include "platform/host/content/matrix.h"
#include "platform/host/content/resource.h"
#include "platform/host/content/text_state.h"
#include "platform/interface/types.h"

namespace host {

struct Frame;
using FramePtr = std::shared_ptr<const Frame>;

/// Text that clips what is painted after it (rendering modes 4 to 7).
struct ClipText {
  TextState state;
  /// Text space to the user space of the frame, without scaling and rise.
  Matrix matrix;
  /// The operand of the show operator.
  ContentBytes show;
};

struct Frame {
  enum Kind { kMatrix, kClipPath, kClipText, kExternalState };

  /// A frame inside `outer`, which may be null, with nothing added yet.
  Frame(Kind kind, FramePtr outer);
  ~Frame();

  /// True when this frame is `inner` or lies around it. Null stands for the initial state, which is around everything.
  static bool Holds(const Frame* outer, const Frame* inner);

  FramePtr outer;
  /// The number of frames around this one.
  uint32_t depth = 0;
  Kind kind;

  /// User space to the space of the list, with every frame around this one.
  Matrix matrix;
  /// The box of everything that clips, in the space of the list.
  bool isClipped = false;
  FloatRect clipBox;
  void AddClip(const FloatRect& box);

  /// kMatrix: what this frame puts before the matrix around it.
  Matrix step;
  /// kClipPath: the path operators, in the user space of this frame.
  ContentBytes path;
  bool evenOdd = false;
  /// kClipText: all that one text object added to the clip.
  std::vector<ClipText> text;
  /// kExternalState
  Resource externalState;
};

/// Copies of the inner frames, with the outer ones around them.
FramePtr Nested(FramePtr outer, const FramePtr& inner);

}  // namespace host
