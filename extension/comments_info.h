// The comments of a page with their places in the structure, for plug-ins that turn a document into one for a word
// processor. The contracts are in platform/interface/extension_entries.h.
#pragma once

#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

bool ExtGetCommentsInfo(QPD_Document* document, QPD_Page* page, QPD_AnnotList* annotations, uint32_t mode,
                        QS_PtrArray** out);
void ExtReleaseCommentsInfo();

}  // namespace accessibility_plugin
