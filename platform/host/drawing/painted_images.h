// The images of a document as they were painted last, for a page that paints one a thousand times.
#pragma once

#include <cstddef>
#include <list>
#include <memory>

#include "platform/host/content/image.h"
#include "platform/host/drawing/picture_writer.h"
#include "platform/host/drawing/surface.h"
#include "platform/host/pdf/document.h"

namespace host {

/// A decoded image as Cairo paints it.
struct PaintedImage {
  /// The picture; null for a stencil, which colours what it covers.
  Surface picture;
  /// The mask; null when the picture covers all that lies below it.
  Surface cover;
};

/// Keeps the images that were used last, up to a limit in bytes, until the document is edited.
class PaintedImages final : public DocumentPart {
 public:
  explicit PaintedImages(QPD_Document* document) : document_(document) {}

  /// Decodes the image, as finely as it takes to paint it at this size, unless it is kept. Null when it cannot be
  /// decoded.
  std::shared_ptr<const PaintedImage> Get(const QPD_Image& image, QPD_Dictionary* resources, const PictureSize& shown);

 private:
  struct Entry {
    QPD_Stream* stream;
    QPD_Dictionary* resources;
    PictureSize fineness;
    std::shared_ptr<const PaintedImage> image;
    size_t size;
  };

  QPD_Document* document_;
  uint64_t edits_ = 0;
  /// The kept images. The one that was used last comes first.
  std::list<Entry> kept_;
  size_t size_ = 0;
};

}  // namespace host
