// Blanks between the words of text that programs have tagged. Browsers leave them out at the ends of lines.
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// Adds blanks where only a gap or the end of a line parts two words, since readers of the structure would hear one.
void PartTaggedWords(QPD_Document& document);

}  // namespace host
