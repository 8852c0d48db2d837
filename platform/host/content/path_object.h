// A filled or stroked path.
#pragma once

#include "platform/host/content/operators.h"
#include "platform/host/content/page_object.h"
#include "platform/host/content/path.h"

namespace host {

class PathObject final : public CopiedPageObject<PathObject> {
 public:
  /// `path` holds the operators that build the path, `paint` is the one that paints it.
  PathObject(StatePtr state, ContentBytes path, Operator paint);

  PageObjectType Type() const override { return kPageObjectPath; }

  bool IsFilled() const;
  bool IsStroked() const;
  bool IsEvenOdd() const;
  /// The path in user space; `state->UserMatrix()` leads to the space of the list.
  Path Outline() const;

  // The operators of the path, for writing it into content.
  const ContentBytes& Operators() const { return path_; }
  Operator Paint() const { return paint_; }

 private:
  /// The box of the path, with the width of the line when it is stroked.
  FloatRect Measure() const override;

  ContentBytes path_;
  Operator paint_;
};

}  // namespace host
