// Metadata that strict readers of XML refuse.
#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace host {

/// The namespace that writers of metadata mean by a prefix that they forgot to declare. Empty for one that few use.
std::string UsualNameSpace(std::string_view prefix);

/// Makes the element readable for strict readers. Programs write properties whose prefix they never declare, or an
/// attribute twice. A missing declaration is added if the prefix is known; otherwise the prefix becomes a part of the
/// name.
void MendPrefixes(pugi::xml_node element);

}  // namespace host
