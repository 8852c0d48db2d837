// Tells which content of a page people see.
#pragma once

#include <vector>

#include "platform/host/content/text_object.h"
#include "platform/host/structure/struct_node.h"

namespace host {

/// True for text that consists of spaces, also of characters without meaning that look like them.
bool HasOnlySpaces(const TextObject& text);

/// True for an object that nobody would miss.
bool ShowsNothing(const QPD_PageObject& object);
/// True when nobody would miss the content of the reference.
bool ShowsNothing(const QPD_MarkedContentRef& reference);
/// True when the content is only drawn around that of the others, as a border or a ground.
bool GoesAround(const QPD_MarkedContentRef& reference, const std::vector<const QPD_MarkedContentRef*>& others);

}  // namespace host
