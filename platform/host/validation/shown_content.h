// What of a page's content people see.
#pragma once

#include "platform/host/content/text_object.h"

namespace host {

/// True for text that consists of spaces, also of characters without meaning that look like them.
bool HasOnlySpaces(const TextObject& text);

/// True for an object that nobody would miss.
bool ShowsNothing(const QPD_PageObject& object);

}  // namespace host
