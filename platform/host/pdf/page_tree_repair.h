// The shape of a page tree. The host finds the pages in whatever there is; other readers want every entry.
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// Writes the types, parents and counts that are missing or wrong, and drops what is neither page nor node. The pages
/// and their order stay.
void MendPageTree(QPD_Document& document);

}  // namespace host
