#include "platform/host/drawing/painted_images.h"

#include <algorithm>
#include <bit>

#include "platform/host/drawing/image_decoder.h"

namespace host {
namespace {

constexpr size_t kMostKept = size_t{128} << 20;

size_t SizeOf(const Surface& surface) {
  if (!surface) return 0;
  return size_t(cairo_image_surface_get_stride(surface.get())) * cairo_image_surface_get_height(surface.get());
}

std::shared_ptr<const PaintedImage> Decode(const QPD_Image& image, QPD_Dictionary* resources,
                                           const PictureSize& fineness) {
  const DecodedImage decoded = DecodeImage(image, resources, fineness);
  if (!decoded.picture) return nullptr;
  const bool isStencil = decoded.picture->IsMask();
  // An image whose mask cannot be read is not painted. Without it the image would hide the page below: scanned letters
  // are a black picture with the letters as its mask.
  const bool isMasked = image.Dict()->GetStream("SMask") || image.Dict()->GetStream("Mask");
  if (isMasked && !isStencil && !decoded.mask) return nullptr;
  const QS_BitmapSource* cover = isStencil ? decoded.picture.get() : decoded.mask.get();
  auto painted = std::make_shared<PaintedImage>();
  if (!isStencil) painted->picture = ToSurface(*decoded.picture);
  if (cover) painted->cover = ToSurface(WithAlpha(*cover, *cover));
  // True for an image that Cairo can paint. It has no surface for the very longest ones.
  const auto isUsable = [](const Surface& surface) {
    return !surface || cairo_surface_status(surface.get()) == CAIRO_STATUS_SUCCESS;
  };
  return isUsable(painted->picture) && isUsable(painted->cover) ? painted : nullptr;
}

/// The size to which an image is decoded: at least twice as fine as it is shown, since Cairo reduces the rest more
/// smoothly. It goes up in steps, for an image that is painted at many sizes.
PictureSize FinenessFor(const PictureSize& shown) {
  const auto step = [](int length) { return static_cast<int>(std::bit_ceil(2 * static_cast<uint32_t>(length))); };
  return {step(shown.width), step(shown.height)};
}

}  // namespace

std::shared_ptr<const PaintedImage> PaintedImages::Get(const QPD_Image& image, QPD_Dictionary* resources,
                                                       const PictureSize& shown) {
  const PictureSize fineness = FinenessFor(shown);
  // An image that is written into the content is not kept, since it has no name to find it by.
  if (!image.stream) return Decode(image, resources, fineness);
  if (document_->HasNewEdits(&edits_)) {
    kept_.clear();
    size_ = 0;
  }
  const auto known = std::ranges::find_if(kept_, [&](const Entry& entry) {
    return entry.stream == image.stream && entry.resources == resources && entry.fineness.width >= fineness.width &&
           entry.fineness.height >= fineness.height;
  });
  if (known != kept_.end()) {
    kept_.splice(kept_.begin(), kept_, known);
    return known->image;
  }

  const std::shared_ptr<const PaintedImage> painted = Decode(image, resources, fineness);
  kept_.push_front({image.stream, resources, fineness, painted, 0});
  if (painted) kept_.front().size = SizeOf(painted->picture) + SizeOf(painted->cover);
  size_ += kept_.front().size;
  while (size_ > kMostKept) {
    size_ -= kept_.back().size;
    kept_.pop_back();
  }
  return painted;
}

}  // namespace host
