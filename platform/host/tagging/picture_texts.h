// What a document says of its pictures, while it gets another structure: no layout tells that.
#pragma once

#include "platform/host/pdf/document.h"
#include "platform/host/recognition/region.h"
#include "platform/host/tagging/old_texts.h"

namespace host {

class PictureTexts {
 public:
  PictureTexts() = default;
  /// To be made while the old structure still stands.
  explicit PictureTexts(QPD_Document* document);

  /// Gives them to the figures of the page that show these pictures now, each text once. A sign that a link shows
  /// becomes a figure for it.
  void Describe(Region* page);

 private:
  void DescribeSign(Region* link);

  OldTexts old_;
};

}  // namespace host
