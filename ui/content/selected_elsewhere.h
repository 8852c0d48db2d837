// The content items of what the user has selected outside of the Content panel.
#pragma once

#include "engine/content/content_mgr.h"
#include "ui/content/content_rows.h"

namespace accessibility_plugin {

/// The selected text, page by page, and ends that selection; without one the selected page object. Reads no other
/// pages.
ContentItems TakePageSelection(lumarch::IPDF_DocContent& content);

/// Empty while the document has no Tags panel.
ContentItems GetContentOfSelectedTags(QPD_Document* document);

}  // namespace accessibility_plugin
