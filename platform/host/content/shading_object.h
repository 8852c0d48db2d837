// A shading that fills its clip (the operator sh).
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class ShadingObject final : public CopiedPageObject<ShadingObject> {
 public:
  ShadingObject(StatePtr state, Resource shading);

  PageObjectType Type() const override { return kPageObjectShading; }

  /// The shading dictionary, or the one of a shading stream.
  QPD_Dictionary* Shading() const;
  const Resource& Name() const { return shading_; }

 private:
  /// The box of the clip, since nothing else bounds the shading. Without a clip it is the "BBox" of the shading, or
  /// else the whole page or form.
  FloatRect Measure() const override;

  Resource shading_;
};

}  // namespace host
