/*
 * Climbs from a structure element through its parents to tell what a content item belongs to.
 * Types are compared after the role map, whereas the tag comes straight from the marked-content
 * container. A null element ends each climb at once, so the null of untagged content can be passed
 * on.
 */
#include "engine/order/items/item_structure.h"

#include <algorithm>

#include "engine/content/content_item.h"
#include "engine/content/marked_content.h"
#include "platform/interface/heading_level.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

QPD_StructElement* GetParent(QPD_StructElement* element) { return StructNodeGetParent(StructNodeFromElement(element)); }

}  // namespace

std::string GetTag(IPDF_ContentItem& item) {
  return item.GetType() == kContentContainer ? WideToUtf8(item.GetProperty(kContentTag)) : std::string();
}

QPD_StructElement* GetOrderItemElement(IPDF_ContentItem& item) { return StructNodeGetParent(item.GetStructNode()); }

bool IsOneOf(std::string_view type, std::initializer_list<std::string_view> types) {
  return std::ranges::find(types, type) != types.end();
}

QPD_StructElement* FindAround(QPD_StructElement* element, std::initializer_list<std::string_view> types) {
  while (element && !IsOneOf(GetMappedType(element), types)) element = GetParent(element);
  return element;
}

bool IsInHeading(QPD_StructElement* element) {
  while (element && !HeadingLevel(GetMappedType(element))) element = GetParent(element);
  return element != nullptr;
}

QPD_StructElement* FindListOf(QPD_StructElement* element) {
  // A paragraph inside a list body gives null here, since only labels, bodies and items themselves
  // lead to a list.
  if (!element || !IsOneOf(GetMappedType(element), {"Lbl", "LBody", "LI"})) return nullptr;
  QPD_StructElement* list = nullptr;
  // The climb doesn't stop at the first list: for an LI in a list that is nested in another list's
  // LI, the outer L is returned.
  for (QPD_StructElement* above = GetParent(element); above; above = GetParent(above))
    if (GetMappedType(above) == "L") list = above;
  return list;
}

}  // namespace lumarch
