// Gives a document the structure of another one with the same layout.
//
// Nothing but places is compared. The elements of the template are made anew in the target, and each takes the text
// that lies where its own content lies in the template. The contract is in platform/interface/extension_entries.h.
#pragma once

#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

bool ExtApplyTemplateTags(QPD_Document* templateDocument, QPD_Document* target, const TemplateTagOptions* options,
                          TemplateTagResult* result);

}  // namespace accessibility_plugin
