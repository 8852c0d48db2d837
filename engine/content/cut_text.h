// Makes a part of a text object an object of its own.
#pragma once

#include "engine/content/page_content_edit.h"

namespace lumarch {

/// Cuts the text in front of the entry `start`. The rest becomes an object right behind it, in the same marked content.
/// Returns the position of that object. No character moves on the page.
uint64_t CutText(PageContentEdit& edit, const PageObjectLocation& location, int start);

}  // namespace lumarch
