// Lets another plug-in build a structure region by region. All that is tagged on one page goes into one "Part".
#pragma once

#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

bool ExtTagPageRegion(QPD_Document* document, const TemplateTagRegion* region);

/// Makes the next region of each page begin a new "Part".
void ForgetPageParts(QPD_Document* document);

}  // namespace accessibility_plugin
