// Colour profiles: their names, and those that a document embeds.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/host/pdf/document.h"

namespace host {

/// The description in a profile; empty when there is none.
std::string ProfileName(std::string_view profile);

/// The profiles that were embedded in a document, one for each number of components.
class EmbeddedProfiles final : public DocumentPart {
 public:
  explicit EmbeddedProfiles(QPD_Document* document) : document_(document) {}

  /// Makes an "ICCBased" space with so many components, of a profile in or below the folder; null when there is none.
  QPD_Object* Embed(const std::string& folder, int components);

 private:
  QPD_Document* document_;
  std::map<int, QPD_Object*> spaces_;
};

}  // namespace host
