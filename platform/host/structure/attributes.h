// The attributes of a structure element: "A", one attribute object or an array of them with revision numbers between,
// and the classes of "C", which the "ClassMap" of the structure root spells out.
#pragma once

#include <string_view>

#include "platform/host/pdf/object.h"

namespace host {

/// The value under the key in the element's own attribute objects of that owner, else in those of its classes.
QPD_Object* FindAttribute(const QPD_Dictionary* root, const QPD_Dictionary* element, std::string_view owner,
                          std::string_view key);

/// Stores the value in an attribute object of that owner, made when missing; null removes the key. An attribute object
/// that is stored by reference is replaced by a copy, since it may serve other elements, too. The same holds for a
/// class with a key that is to go.
void SetAttribute(const QPD_Dictionary* root, QPD_Dictionary* element, std::string_view owner, std::string_view key,
                  QPD_Object* value);

}  // namespace host
