// Tags for what has none, by the layout of the pages.
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// Tags all content that has no tags. Tags and artifacts stay what they are.
void TagByLayout(QPD_Document& document);

}  // namespace host
