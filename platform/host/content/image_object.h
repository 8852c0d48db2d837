// An image, painted into the unit square of user space.
#pragma once

#include <utility>

#include "platform/host/content/image.h"
#include "platform/host/content/page_object.h"

namespace host {

class ImageObject final : public CopiedPageObject<ImageObject> {
 public:
  /// `resource` names the image XObject in the resources; without a value for an inline image.
  ImageObject(StatePtr state, QPD_Image image, Resource resource = {});

  PageObjectType Type() const override { return image_.stream ? kPageObjectImage : kPageObjectInlineImage; }

  QPD_Image* Image() { return &image_; }
  const QPD_Image* Image() const { return &image_; }
  void SetImage(QPD_Image image, Resource resource = {});
  /// The image's stream; null for an inline image.
  QPD_Stream* Stream() const { return image_.stream; }
  const Resource& Name() const { return resource_; }
  /// The matrix from the unit square to the space of the list.
  FloatMatrix Matrix() const { return state->UserMatrix().Rounded(); }

 private:
  FloatRect Measure() const override { return state->UserMatrix().Box(0, 0, 1, 1); }

  QPD_Image image_;
  Resource resource_;
};

}  // namespace host
