// Tells the user why an edit of page content has done nothing.
#pragma once

#include <set>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// After an edit of these pages was refused: names the first one that cannot be read whole, and is therefore never
/// rewritten. Says nothing when all are sound. The document may close meanwhile.
void TellOfDamagedPage(QPD_Document* document, const std::set<int>& pageIndexes);
/// The same for edits that are refused, too, in a tagged form that is painted more than once: names the first page with
/// such a form.
void TellOfRefusedEdit(QPD_Document* document, const std::set<int>& pageIndexes);

}  // namespace accessibility_plugin
