// Words whose letters come from two fonts. Some programs paint, and tag, the letters that the first one lacks behind
// the rest of the line: "Chào m ng b n", then "ừ ạ".
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// Puts such letters into the place where they are read, within their tags. The pages look as before.
void WeaveTaggedLetters(QPD_Document& document);

}  // namespace host
