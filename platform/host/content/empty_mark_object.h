// Stands for a marked-content sequence that paints nothing, so that the sequence has a place in the list.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class EmptyMarkObject final : public QPD_PageObject {
 public:
  EmptyMarkObject();

  PageObjectType Type() const override { return kPageObjectEmptyMark; }
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

 private:
  FloatRect Measure() const override { return {}; }
};

}  // namespace host
