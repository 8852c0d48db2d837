/*
 * Creates the fonts of a document and loads their programs and character maps, each kept in a
 * table by pointer or name. Of picks the class by the Subtype, and the font comes back later for
 * its program and maps. MapOf and KnownMap can be entered again through the base of a map. Both
 * put null into their table before they read, so a circle of maps ends at that null.
 */
#include "platform/host/fonts/document_fonts.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "platform/host/fonts/cid_font.h"
#include "platform/host/fonts/cmap_reader.h"
#include "platform/host/fonts/font_program.h"
#include "platform/host/fonts/simple_font.h"
#include "platform/host/fonts/type3_font.h"

namespace host {

namespace {

constexpr char kMapFolder[] = "/usr/share/poppler/cMap";

/// True for a name that can be a map. Names come from documents and must not lead out of the folder.
bool IsMapName(std::string_view name) {
  return !name.empty() &&
         std::all_of(name.begin(), name.end(), [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; });
}

/// Reads the file of a map. Each character collection has a folder for its maps. Empty when there is no such map.
std::string ReadMapFile(std::string_view name) {
  std::error_code error;
  // The error code turns a missing folder into an empty loop instead of an exception.
  for (const auto& collection : std::filesystem::directory_iterator(kMapFolder, error)) {
    std::ifstream file(collection.path() / name, std::ios::binary);
    if (file && collection.is_directory(error)) return {std::istreambuf_iterator<char>(file), {}};
  }
  return {};
}

}  // namespace

DocumentFonts::DocumentFonts(QPD_Document* document) : document_(document) {
  if (FT_Init_FreeType(&library_)) library_ = nullptr;
}

DocumentFonts::~DocumentFonts() {
  // Fonts share the programs, and these are loaded with the library, so both go before it is
  // closed. The members themselves would be destroyed only after this body.
  fonts_.clear();
  programs_.clear();
  if (library_) FT_Done_FreeType(library_);
}

QPD_Font* DocumentFonts::Of(QPD_Dictionary* dictionary) {
  // Null is a key like the others and gets a SimpleFont. The reference stays valid even if the
  // table grows meanwhile.
  std::unique_ptr<QPD_Font>& font = fonts_[dictionary];
  if (font) return font.get();
  if (dictionary && dictionary->IsName("Subtype", "Type0"))
    font = std::make_unique<QPD_CIDFont>(*this, dictionary);
  else if (dictionary && dictionary->IsName("Subtype", "Type3"))
    font = std::make_unique<Type3Font>(*this, dictionary);
  else
    font = std::make_unique<SimpleFont>(*this, dictionary);
  return font.get();
}

std::shared_ptr<const FontProgram> DocumentFonts::ProgramOf(const QPD_Dictionary* descriptor, bool isCidFont) {
  QPD_Stream* stream = nullptr;
  for (const char* key : {"FontFile", "FontFile2", "FontFile3"})
    if (descriptor && !stream) stream = descriptor->GetStream(key);
  if (!stream || !library_) return nullptr;
  // Programs read before an edit are not handed out again. A font that already holds one keeps it
  // alive through its shared pointer.
  if (document_->HasNewEdits(&editsAtPrograms_)) programs_.clear();
  const auto [program, isNew] = programs_.try_emplace({stream, isCidFont});
  if (isNew) program->second = FontProgram::Load(library_, stream, isCidFont);
  return program->second;
}

std::shared_ptr<const CMap> DocumentFonts::MapOf(QPD_Object* nameOrStream) {
  if (!nameOrStream) return nullptr;
  QPD_Stream* stream = nameOrStream->Stream();
  if (!stream) return KnownMap(nameOrStream->Bytes());
  const auto known = embeddedMaps_.find(stream);
  if (known != embeddedMaps_.end()) return known->second;

  // A map that is still being read counts as missing, since it may name one that builds on it in turn.
  embeddedMaps_[stream] = nullptr;
  // The entry is looked up anew, since reading the base may add others and invalidate the iterator
  // from above.
  return embeddedMaps_[stream] = ReadStream(stream);
}

std::shared_ptr<const CMap> DocumentFonts::ReadStream(QPD_Stream* stream) {
  constexpr int kDeepest = 16;
  // Bounds the recursion for long chains of different streams: 16 are read, the 17th counts as
  // missing.
  if (openMaps_ >= kDeepest) return nullptr;
  ++openMaps_;
  std::shared_ptr<const CMap> base = MapOf(stream->Dict()->Value("UseCMap"));
  --openMaps_;
  return ReadCMap(
      stream->Decoded(), [this](std::string_view name) { return KnownMap(name); }, std::move(base));
}

std::shared_ptr<const CMap> DocumentFonts::KnownMap(std::string_view name) {
  const auto known = knownMaps_.find(name);
  if (known != knownMaps_.end()) return known->second;
  // Refused names are not stored, so they take up no space in the table.
  if (!IsMapName(name)) return nullptr;

  // The reference holds while nested calls add entries, since std::map does not move its nodes. A
  // map without a file stays null here and is not searched for again.
  std::shared_ptr<const CMap>& map = knownMaps_[std::string(name)];
  if (name == "Identity-H" || name == "Identity-V") return map = CMap::Identity(name == "Identity-V");
  if (const std::string data = ReadMapFile(name); !data.empty())
    map = ReadCMap(data, [this](std::string_view base) { return KnownMap(base); });
  return map;
}

}  // namespace host

QPD_Font* QPD_Font::Of(QPD_Document* document, QPD_Dictionary* dictionary) {
  return document->Part<host::DocumentFonts>().Of(dictionary);
}
