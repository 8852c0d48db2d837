// Figures without content: word processors leave their pictures out of the structure, and say by the box alone which
// picture a figure describes.
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// Gives such figures what is painted there for the look alone. Many readers pass over a figure that holds nothing, and
/// nobody would hear its text.
void FillBareFigures(QPD_Document& document);

}  // namespace host
