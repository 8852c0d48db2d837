// Stands for a marked-content sequence that paints nothing, so that the sequence has a place in the list.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class EmptyMarkObject final : public CopiedPageObject<EmptyMarkObject> {
 public:
  EmptyMarkObject() : CopiedPageObject(std::make_shared<const GraphicsState>()) {}

  PageObjectType Type() const override { return kPageObjectEmptyMark; }

 private:
  FloatRect Measure() const override { return {}; }
};

}  // namespace host
