// What of a page's content people see.
#pragma once

#include <vector>

#include "platform/host/content/text_object.h"
#include "platform/host/structure/struct_node.h"

namespace host {

/// True for text that consists of spaces, also of characters without meaning that look like them.
bool HasOnlySpaces(const TextObject& text);

/// True for an object that nobody would miss.
bool ShowsNothing(const QPD_PageObject& object);
/// The same for all that the reference names.
bool ShowsNothing(const QPD_MarkedContentRef& reference);
/// It is only drawn around what the others name, as a border or a ground.
bool GoesAround(const QPD_MarkedContentRef& reference, const std::vector<const QPD_MarkedContentRef*>& others);

}  // namespace host
