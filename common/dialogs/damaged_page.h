// Tells the user why an edit of page content has done nothing.
#pragma once

#include <set>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Names the first of the pages that cannot be read whole, and is therefore never rewritten. Call it when an edit of
/// these pages was refused. Says nothing when all are sound. The document may close meanwhile.
void TellOfDamagedPage(QPD_Document* document, const std::set<int>& pageIndexes);
/// Like `TellOfDamagedPage`, for edits that are also refused in a tagged form which is painted more than once. When no
/// page is damaged, it names the first one with such a form.
void TellOfRefusedEdit(QPD_Document* document, const std::set<int>& pageIndexes);

}  // namespace accessibility_plugin
