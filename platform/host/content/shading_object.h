// A shading that fills its clip (the operator sh).
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class ShadingObject final : public CopiedPageObject<ShadingObject> {
 public:
  ShadingObject(StatePtr state, Resource shading);

  PageObjectType Type() const override { return kPageObjectShading; }

  /// The shading dictionary, that of a stream included.
  QPD_Dictionary* Shading() const;
  const Resource& Name() const { return shading_; }

 private:
  /// The clip, since nothing else bounds the shading; without a clip the "BBox" of the shading, or else the whole
  /// page or form.
  FloatRect Measure() const override;

  Resource shading_;
};

}  // namespace host
