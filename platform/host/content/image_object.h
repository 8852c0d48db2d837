// An image, painted into the unit square of user space.
#pragma once

#include "platform/host/content/image.h"
#include "platform/host/content/page_object.h"

namespace host {

class ImageObject final : public QPD_PageObject {
 public:
  PageObjectType Type() const override { return image_.stream ? kPageObjectImage : kPageObjectInlineImage; }
  FloatRect Box() const override;
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  QPD_Image* Image() { return &image_; }
  /// The image's stream; null for an inline image.
  QPD_Stream* Stream() const { return image_.stream; }
  /// The unit square to the space of the list.
  FloatMatrix Matrix() const { return state->UserMatrix().Rounded(); }

 private:
  QPD_Image image_;
};

}  // namespace host
