#include "platform/host/content/image_object.h"

namespace host {

ImageObject::ImageObject(StatePtr state, QPD_Image image, Resource resource)
    : QPD_PageObject(std::move(state)), image_(std::move(image)), resource_(std::move(resource)) {}

std::unique_ptr<QPD_PageObject> ImageObject::Clone() const { return std::make_unique<ImageObject>(*this); }

bool ImageObject::CopyFrom(const QPD_PageObject& other) {
  const auto* image = dynamic_cast<const ImageObject*>(&other);
  if (image) *this = *image;
  return image;
}

void ImageObject::SetImage(QPD_Image image, Resource resource) {
  image_ = std::move(image);
  resource_ = std::move(resource);
  Changed();
}

}  // namespace host
