// A filled or stroked path.
#pragma once

#include "platform/host/content/page_object.h"
#include "platform/host/content/path.h"

namespace host {

class PathObject final : public QPD_PageObject {
 public:
  PageObjectType Type() const override { return kPageObjectPath; }
  /// With the width of the line for a stroked path.
  FloatRect Box() const override;
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  bool IsFilled() const;
  bool IsStroked() const;
  bool IsEvenOdd() const;
  /// The path in user space; `state->UserMatrix()` leads to the space of the list.
  Path Outline() const;
};

}  // namespace host
