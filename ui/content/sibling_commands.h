// What the Content panel has the editor's other plug-ins do. Without the plug-in, nothing happens.
#pragma once

#include "ui/content/content_rows.h"

namespace accessibility_plugin {

/// The XMP stream of an image; null for one that has none, and for other items.
QPD_Stream* GetImageMetadata(const ContentItem& item);
void ShowMetadata(QPD_Stream* metadata);

/// True when the items are pages or their content, all of one page, and the page organiser allows to save them as a
/// document.
bool CanSaveAsDocument(QN_Document* document, const ContentItems& items);

/// Has the optimiser show what takes the room in the document as it is now. It needs a copy of a changed document;
/// false when that could not be written.
bool AuditSpaceUsage(QN_Document* document);

}  // namespace accessibility_plugin
