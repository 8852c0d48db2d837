// The languages that a document says its texts are in, while it gets another structure.
#pragma once

#include <map>
#include <string>

#include "platform/host/pdf/document.h"
#include "platform/host/recognition/region.h"
#include "platform/host/tagging/old_texts.h"

namespace host {

class TextLanguages {
 public:
  TextLanguages() = default;
  /// Reads the languages. It must be made while the old structure still stands.
  explicit TextLanguages(QPD_Document* document);

  /// Names the languages again where they differ from that of the document.
  void Tell(Region* page) const;

 private:
  /// The number of letters in each language.
  using Letters = std::map<std::u16string, size_t>;

  void TellBlock(Region* region) const;
  void Count(const Region& region, Letters* letters) const;

  OldTexts old_;
  std::u16string ofDocument_;
};

}  // namespace host
