// What only Q can take back: matrices, clips and external graphics states, in the order in which they came into force.
//
// Each frame adds one of them to the frame around it. Frames are shared by all graphics states below them, so that two
// objects lie in the same surroundings when they have the same frame.
#pragma once

#include <memory>
#include <vector>

#include "platform/host/content/content_bytes.h"
#include "platform/host/content/matrix.h"
#include "platform/host/content/resource.h"
#include "platform/interface/types.h"

namespace host {

struct Frame;
struct GraphicsState;
using FramePtr = std::shared_ptr<const Frame>;

/// Text that clips what is painted after it (rendering modes 4 to 7).
struct ClipText {
  std::shared_ptr<const GraphicsState> state;
  /// Text space to user space.
  Matrix matrix;
  /// Operand and operator of the show.
  ContentBytes show;
};

struct Frame {
  enum Kind { kMatrix, kClipPath, kClipText, kExternalState };

  ~Frame();

  FramePtr outer;
  Kind kind = kMatrix;

  /// User space to the space of the list, with every frame around this one.
  Matrix matrix;
  /// The box of everything that clips, in the space of the list.
  bool isClipped = false;
  FloatRect clipBox;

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

}  // namespace host
