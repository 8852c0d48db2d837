// A shading that fills its clip (the operator sh).
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class ShadingObject final : public QPD_PageObject {
 public:
  PageObjectType Type() const override { return kPageObjectShading; }
  /// The clip, since nothing else bounds the shading; without a clip the "BBox" of the shading.
  FloatRect Box() const override;
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  /// The shading dictionary, that of a stream included; null when the resource is missing.
  QPD_Dictionary* Shading() const;
};

}  // namespace host
