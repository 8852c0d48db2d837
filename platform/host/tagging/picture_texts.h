// What a document says of its pictures, while it gets another structure: no layout tells that.
#pragma once

#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/pdf/document.h"
#include "platform/host/recognition/region.h"
#include "platform/host/tagging/old_texts.h"

namespace host {

class PictureTexts {
 public:
  PictureTexts() = default;
  /// Reads the texts. It must be made while the old structure still stands.
  explicit PictureTexts(QPD_Document* document);

  /// Gives the texts to the figures of the page that show these pictures now, each text once. A sign that a link shows
  /// becomes a figure for it, and so does a picture that does not look like one, such as a key in a line of words, or a
  /// few bars.
  void Describe(const QPD_PageObjectHolder& content, Region* page);

 private:
  void DescribeFigures(Region* region);
  void DescribeSign(Region* link);
  /// Makes figures of described pictures that are in no region.
  std::vector<Region> TakeSigns(const QPD_PageObjectHolder& content, const Region& page);

  OldTexts old_;
};

}  // namespace host
