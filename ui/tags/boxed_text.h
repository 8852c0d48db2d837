// Copies the text that stands in boxes on the pages.
#pragma once

#include "common/panels/selection_highlights.h"

namespace accessibility_plugin {

/// Copies the text to the clipboard, page by page, as the editor copies a selection.
void CopyTextInBoxes(QN_Document* document, const PageBoxes& boxes);

}  // namespace accessibility_plugin
