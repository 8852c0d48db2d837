/*
 * Holds an image together with its resource name; SetImage replaces both before it calls Changed,
 * which thus sees the new pair.
 */
#include "platform/host/content/image_object.h"

namespace host {

ImageObject::ImageObject(StatePtr state, QPD_Image image, Resource resource)
    : CopiedPageObject(std::move(state)), image_(std::move(image)), resource_(std::move(resource)) {}

void ImageObject::SetImage(QPD_Image image, Resource resource) {
  image_ = std::move(image);
  resource_ = std::move(resource);
  Changed();
}

}  // namespace host
