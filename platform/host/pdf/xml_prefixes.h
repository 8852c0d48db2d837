// Metadata that strict readers of XML refuse.
#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace host {

/// What writers of metadata mean by a prefix that they forgot to declare; empty for one that few use.
std::string UsualNameSpace(std::string_view prefix);

/// Programs write properties whose prefix they never declare, or an attribute twice. Makes the element readable for
/// all: a missing declaration is added where the prefix is known, and the prefix becomes a part of the name where it is
/// not.
void MendPrefixes(pugi::xml_node element);

}  // namespace host
