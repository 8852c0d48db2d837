/*
 * Finds the name and the number of components of an ICC profile, and embeds a fitting profile from
 * a folder as an "ICCBased" space. Reads go through Number and Part, which give zero or nothing
 * beyond the end, so a cut-off profile yields an empty name or no components instead of a bad
 * access. EmbeddedProfiles keeps one space per number of components, so colours and images
 * converted later share it.
 */
#include "platform/host/drawing/color_profile.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <vector>

#include "platform/host/base/read_file.h"
#include "platform/text/text.h"

namespace host {
namespace {

constexpr size_t kHeaderSize = 128;

// Reads big-endian, as ICC profiles are written. The size is subtracted rather than added to the
// offset, which could overflow.
uint32_t Number(std::string_view bytes, size_t at) {
  if (at > bytes.size() || bytes.size() - at < 4) return 0;
  uint32_t number = 0;
  for (int i = 0; i < 4; ++i) number = number << 8 | static_cast<unsigned char>(bytes[at + i]);
  return number;
}

// The check is needed because substr throws for a start beyond the end; a length that is too long
// is just clipped.
std::string_view Part(std::string_view bytes, size_t at, size_t length) {
  return at < bytes.size() ? bytes.substr(at, length) : std::string_view();
}

/// The text of a description in either of its two forms.
std::string ReadText(std::string_view tag) {
  if (Part(tag, 0, 4) == "desc") {
    // The older form has its length at 8 and plain text from 12, which is cut at the first zero
    // byte.
    const std::string_view text = Part(tag, 12, Number(tag, 8));
    return std::string(text.substr(0, text.find('\0')));
  }
  if (Part(tag, 0, 4) != "mluc") return {};
  std::u16string text;
  // The newer form holds a text per language; the first one is taken, with its length at 20 and
  // its offset at 24, counted from the start of the tag. The units are big-endian UTF-16, and an
  // odd last byte is dropped.
  const std::string_view units = Part(tag, Number(tag, 24), Number(tag, 20));
  for (size_t i = 0; i + 1 < units.size(); i += 2)
    text += static_cast<char16_t>(static_cast<unsigned char>(units[i]) << 8 | static_cast<unsigned char>(units[i + 1]));
  return text::ToUtf8(text);
}

int ComponentsOf(std::string_view profile) {
  // The names are padded to four characters, hence the blank in "RGB ". Other spaces give 0.
  const std::string_view space = Part(profile, 16, 4);
  return space == "GRAY" ? 1 : space == "RGB " ? 3 : space == "CMYK" ? 4 : 0;
}

/// The profiles in the folder and below it. Those of the usual spaces come first, since converted colours are made for
/// these.
std::vector<std::filesystem::path> ListProfiles(const std::string& folder) {
  std::vector<std::filesystem::path> files;
  std::error_code error;
  for (std::filesystem::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
       entry.increment(error))
    if (entry->path().extension() == ".icc" || entry->path().extension() == ".icm") files.push_back(entry->path());
  // Folders are listed in no fixed order, so sorting makes the choice repeatable. The partition is
  // stable and keeps that order within both groups.
  std::ranges::sort(files);
  std::ranges::stable_partition(files, [](const std::filesystem::path& path) {
    return path.stem() == "sRGB" || path.stem().string().starts_with("default_");
  });
  return files;
}

}  // namespace

std::string ProfileName(std::string_view profile) {
  constexpr size_t kEntrySize = 12;
  const uint32_t tags = Number(profile, kHeaderSize);
  for (uint32_t i = 0; i < tags; ++i) {
    const size_t entry = kHeaderSize + 4 + i * kEntrySize;
    // Ends the loop at the end of the data, however large a count a damaged profile claims.
    if (entry >= profile.size()) break;
    if (Part(profile, entry, 4) == "desc")
      return ReadText(Part(profile, Number(profile, entry + 4), Number(profile, entry + 8)));
  }
  return {};
}

QPD_Object* EmbeddedProfiles::Embed(const std::string& folder, int components) {
  // The folder plays no part in the key, so the first profile found stays in use. A failed search
  // isn't kept and runs again next time.
  if (const auto known = spaces_.find(components); known != spaces_.end()) return known->second;
  for (const std::filesystem::path& path : ListProfiles(folder)) {
    // A file that cannot be read becomes an empty profile with 0 components and is passed over.
    std::string profile = ReadFile(path).value_or("");
    if (ComponentsOf(profile) != components) continue;
    QPD_Stream* stream = NewStream(std::move(profile));
    stream->Dict()->Set("N", NewInteger(components));
    document_->Add(stream);
    QPD_Array* space = NewArray();
    space->Add(NewName("ICCBased"));
    space->Add(stream);
    document_->Add(space);
    return spaces_[components] = space;
  }
  return nullptr;
}

}  // namespace host
