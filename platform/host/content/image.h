// The samples of an image object: an image XObject, or an image written into the content.
#pragma once

#include <memory>
#include <string_view>

#include "platform/host/content/content_bytes.h"
#include "platform/interface/types.h"

struct QPD_Image {
  /// The image XObject; null for an inline image.
  QPD_Stream* stream = nullptr;
  /// The whole inline image, BI to EI.
  host::ContentBytes inlineImage;
  /// The resources in which an inline image finds its colour space.
  QPD_Dictionary* resources = nullptr;

  /// The image dictionary; for an inline image one with its keys and values written out in full.
  QPD_Dictionary* Dict() const;
  int Width() const;
  int Height() const;
  /// The encoded samples of an inline image.
  std::string_view InlineData() const;

 private:
  /// The dictionary of an inline image, made when it is first asked for.
  mutable std::shared_ptr<QPD_Dictionary> inlineDictionary_;
};
