// The places in a structure for what is read beside tagged content.
#pragma once

#include <string_view>

#include "platform/host/structure/struct_node.h"

namespace host {

/// True for an element that is read without a break as a part of what is around it.
bool IsPartOfText(const QPD_StructElement& element);

/// True for an element that blocks are put into; null is the top level.
bool IsGroup(const QPD_StructElement* element);

/// The node beside which a new block can be put: the one around `content` in the nearest group, or in the cell or list
/// body that holds `other`, too, or in the item before that of `other`. `other` may be null.
QPD_StructNode* BlockAround(QPD_StructNode* content, const QPD_StructNode* other);

/// The node beside which more of the same text can be put, in the paragraph of `content`. It stands outside of what is
/// read as one, such as a link, unless that holds `other`, too. Null when no paragraph around it is heard.
QPD_StructNode* TextAround(QPD_StructNode* content, const QPD_StructNode* other);

/// The node around `content`, or itself, that stands right in an element of the type; null when there is none.
QPD_StructNode* PartOf(std::string_view type, QPD_StructNode* content);

}  // namespace host
