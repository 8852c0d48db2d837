// Where a text was cut and all its parts still stand together, each gets an operator of its own in the place of the one
// that showed the whole. So the parts keep their operators like everything that was read, and marks can stand between
// them.
#pragma once

#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/read_content.h"

namespace host {

/// The content that the list was read from, with an operator for each part of such a text. Fonts that only parts have
/// are added to the resources.
ReadContent CutTexts(QPD_PageObjectHolder& list, const ReadContent& read);

}  // namespace host
