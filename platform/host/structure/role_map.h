// Which standard type a structure type stands for.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/pdf/object.h"

namespace host {

/// A structure type of PDF 1.7.
bool IsStandardType(std::string_view type);

/// Follows "RoleMap" of the structure root until a standard type. The last type of a chain that leads to none; the type
/// itself when the chain runs in a circle.
std::string MapType(const QPD_Dictionary* root, std::string_view type);

/// The same for a type of a namespace, whose "RoleMapNS" may lead into other namespaces. Without a namespace the type
/// goes through "RoleMap".
std::string MapType(const QPD_Dictionary* root, std::string_view type, const QPD_Dictionary* nameSpace);

}  // namespace host
