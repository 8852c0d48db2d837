// The structure that content items belong to. Types are those after the role map.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "platform/interface/types.h"

namespace lumarch {

class IPDF_ContentItem;

/// Of a marked-content sequence, as it is written; other items have none.
std::string GetTag(IPDF_ContentItem& item);
/// The element that refers to the content; null when it is not tagged.
QPD_StructElement* GetOrderItemElement(IPDF_ContentItem& item);

bool IsOneOf(std::string_view type, std::initializer_list<std::string_view> types);
/// The element itself or the nearest one around it of these types; null when there is none.
QPD_StructElement* FindAround(QPD_StructElement* element, std::initializer_list<std::string_view> types);
bool IsInHeading(QPD_StructElement* element);
/// The list whose items, labels and bodies read as one: the outermost around the element; null for anything else.
QPD_StructElement* FindListOf(QPD_StructElement* element);

}  // namespace lumarch
