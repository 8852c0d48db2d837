// Which standard type a structure type stands for.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/pdf/object.h"

namespace host {

/// True for a structure type of PDF 1.7.
bool IsStandardType(std::string_view type);

/// Follows the "RoleMap" of the structure root up to a standard type. Returns the last type of a chain that leads to
/// none, and the type itself when the chain runs in a circle.
std::string MapType(const QPD_Dictionary* root, std::string_view type);

struct MappedType {
  std::string type;
  /// True when readers know the type in the namespace where the mapping ended.
  bool isStandard;
};
/// Maps a type of a namespace, whose "RoleMapNS" may lead into other namespaces. Without a namespace the type goes
/// through "RoleMap".
MappedType MapType(const QPD_Dictionary* root, std::string_view type, const QPD_Dictionary* nameSpace);

/// The namespace for an element that gets the type: the present one unless readers would not know the type there. Null
/// for none, so that "RoleMap" counts.
QPD_Dictionary* ChooseNamespace(const QPD_Dictionary* root, std::string_view type, QPD_Dictionary* present);

}  // namespace host
