// The fonts of one document and the character maps that they share. Each is read once, when it is first asked for.
#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

#include "platform/host/fonts/cmap.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"

namespace host {

class FontProgram;

class DocumentFonts : public DocumentPart {
 public:
  explicit DocumentFonts(QPD_Document* document);
  ~DocumentFonts() override;

  QPD_Font* Of(QPD_Dictionary* dictionary);

  /// The map that a stream holds or a name stands for ("Encoding", "ToUnicode"); null when it cannot be read.
  std::shared_ptr<const CMap> MapOf(QPD_Object* nameOrStream);
  /// One of the maps that every reader knows; null for an unknown name and when its file is not installed.
  std::shared_ptr<const CMap> KnownMap(std::string_view name);

  /// The program of a font descriptor, shared by all fonts that have it; null when there is none that can be read.
  std::shared_ptr<const FontProgram> ProgramOf(const QPD_Dictionary* descriptor, bool isCidFont);

  const QPD_Document& Document() const { return *document_; }

 private:
  std::shared_ptr<const CMap> ReadStream(QPD_Stream* stream);

  const QPD_Document* document_;
  FT_Library library_ = nullptr;
  /// The font programs, by their stream and by whether a composite font has them.
  std::map<std::pair<const QPD_Stream*, bool>, std::shared_ptr<const FontProgram>> programs_;
  /// The document's count of edits when they were read.
  uint64_t editsAtPrograms_ = 0;
  std::unordered_map<QPD_Dictionary*, std::unique_ptr<QPD_Font>> fonts_;
  std::unordered_map<QPD_Stream*, std::shared_ptr<const CMap>> embeddedMaps_;
  std::map<std::string, std::shared_ptr<const CMap>, std::less<>> knownMaps_;
  int openMaps_ = 0;  // maps that are being read because others build on them
};

}  // namespace host
