// Makes a part of a text object an object of its own.
#pragma once

#include "engine/content/page_content_edit.h"

namespace lumarch {

/// Leaves the text with the entries in front of `start`; the rest becomes an object right behind it, in the same marked
/// content, whose position is the answer. No character moves on the page.
uint64_t CutText(PageContentEdit& edit, const PageObjectLocation& location, int start);

}  // namespace lumarch
