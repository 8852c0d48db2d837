// What layout recognition sees on the pictures of a document. Pages are read several times, but a large scan takes long
// to decode: it is looked at once, and only little is kept of it.
#pragma once

#include <optional>
#include <unordered_map>

#include "platform/host/content/image_object.h"
#include "platform/host/drawing/bitmap.h"
#include "platform/host/pdf/document.h"
#include "platform/host/recognition/scans/picture_lines.h"

namespace host {

struct SeenPicture {
  /// The picture with one pixel for some points each way; empty when it cannot be decoded.
  QS_Bitmap spots;
  /// The lines on the picture; nothing unless somebody asked for them.
  std::optional<PictureLines> lines;
};

class SeenPictures final : public DocumentPart {
 public:
  explicit SeenPictures(QPD_Document*) {}

  /// `placement` leads from the unit square to the page. What is returned stays valid until the next call.
  const SeenPicture& Get(const ImageObject& image, const Matrix& placement, bool withLines);

  void ObjectChanged(QPD_Object* object) override;

 private:
  std::unordered_map<const QPD_Object*, SeenPicture> pictures_;
};

}  // namespace host
