// Figures without content: word processors leave their pictures out of the structure, and say by the box alone which
// picture a figure describes.
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// Gives such figures the pictures that are painted in their boxes for the look alone. Many readers skip a figure that
/// holds nothing, and nobody would hear its text.
void FillBareFigures(QPD_Document& document);

}  // namespace host
