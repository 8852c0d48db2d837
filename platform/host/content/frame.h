// What only Q can take back: matrices, clips and external graphics states, in the order in which they came into force.
//
// Each frame adds one of them to the frame around it. Frames are shared by all graphics states below them, so that two
// objects lie in the same surroundings when they have the same frame.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/content/content_bytes.h"
#include "platform/host/content/resource.h"
#include "platform/host/content/text_state.h"
#include "platform/interface/types.h"

namespace host {

struct Frame;
using FramePtr = std::shared_ptr<const Frame>;

/// Text that clips what is painted after it (rendering modes 4 to 7).
struct ClipText {
  TextState state;
  /// The matrix from text space to the user space of the frame, without scaling and rise.
  Matrix matrix;
  /// The operand of the show operator.
  ContentBytes show;
};

struct Frame {
  enum Kind { kMatrix, kClipPath, kClipText, kExternalState };

  /// A frame inside `outer`, which may be null, with nothing added yet. `origin` tells what adds it: frames with the
  /// same origins all the way out are the same frame.
  Frame(Kind kind, FramePtr outer, uint64_t origin);
  ~Frame();

  // Null stands for the initial state, which is around everything.
  static bool AreSame(const Frame* a, const Frame* b);
  /// True when both are the same frame, and when `outer` lies around `inner`.
  static bool Holds(const Frame* outer, const Frame* inner);

  FramePtr outer;
  uint32_t depth = 1;
  uint64_t key;
  Kind kind;

  /// The matrix from user space to the space of the list, with every frame around this one.
  Matrix matrix;
  /// The box of all paths that clip, in the space of the list.
  bool isClipped = false;
  FloatRect clipBox;
  void AddClip(const FloatRect& box);

  /// For `kMatrix`, the matrix that this frame puts before the one around it.
  Matrix step;
  /// For `kClipPath`, the path operators in the user space of this frame.
  ContentBytes path;
  bool evenOdd = false;
  /// For `kClipText`, all that one text object added to the clip.
  std::vector<ClipText> text;
  /// For `kExternalState`, the state's resource.
  Resource externalState;
};

/// Copies of the inner frames, with the outer ones around them.
FramePtr Nested(FramePtr outer, const FramePtr& inner);

}  // namespace host
