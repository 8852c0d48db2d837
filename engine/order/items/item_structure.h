// The structure that content items belong to. Types are those after the role map.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "platform/interface/types.h"

namespace lumarch {

class IPDF_ContentItem;

/// Returns the tag of a marked-content sequence as it is written; empty for other items.
std::string GetTag(IPDF_ContentItem& item);
/// Returns the element that refers to the content; null when it is not tagged.
QPD_StructElement* GetOrderItemElement(IPDF_ContentItem& item);

bool IsOneOf(std::string_view type, std::initializer_list<std::string_view> types);
/// Returns the element or the nearest one around it that has one of these types; null when there is none.
QPD_StructElement* FindAround(QPD_StructElement* element, std::initializer_list<std::string_view> types);
bool IsInHeading(QPD_StructElement* element);
/// Returns the list whose items, labels and bodies read as one, the outermost around the element; null for anything
/// else.
QPD_StructElement* FindListOf(QPD_StructElement* element);

}  // namespace lumarch
