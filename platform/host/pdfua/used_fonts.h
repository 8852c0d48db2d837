// The fonts that a document uses, and the codes that it shows with each.
//
// The fonts are read anew for each list, so that they follow changes of their dictionaries.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "platform/host/fonts/document_fonts.h"
#include "platform/host/pdfua/condition.h"

namespace host {

struct UsedFont {
  QPD_Font* font = nullptr;
  std::set<uint32_t> codes;
  /// Invisible text, like that under a scanned page, needs no glyphs.
  std::set<uint32_t> visibleCodes;
  /// Where it is used first.
  QPD_ValidatorContentLocation place = {};
};

class UsedFonts {
 public:
  explicit UsedFonts(QPD_Document* document);

  /// By font dictionary.
  const std::map<QPD_Dictionary*, UsedFont>& All() const { return fonts_; }

 private:
  DocumentFonts reader_;
  std::map<QPD_Dictionary*, UsedFont> fonts_;
};

}  // namespace host
