// The content items of what the user has selected outside of the Content panel.
#pragma once

#include "engine/content/content_mgr.h"
#include "ui/content/content_rows.h"

namespace accessibility_plugin {

/// The items of the selected text, page by page; without selected text, the item of the selected page object. The
/// selection of text ends. Only the pages of the selection are read.
ContentItems TakePageSelection(lumarch::IPDF_DocContent& content);

/// The items that the selected tags refer to; empty while the document has no Tags panel.
ContentItems GetContentOfSelectedTags(QPD_Document* document);

}  // namespace accessibility_plugin
