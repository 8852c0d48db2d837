// Metadata that strict readers of XML refuse.
#pragma once

#include <pugixml.hpp>

namespace host {

/// Programs write properties whose prefix they never declare, or an attribute twice. Makes the element readable for
/// all: a missing declaration is added where the prefix is known, and the prefix becomes a part of the name where it is
/// not.
void MendPrefixes(pugi::xml_node element);

}  // namespace host
