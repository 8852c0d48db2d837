// What the structure says of pages that the document has lost.
#pragma once

#include <set>

#include "platform/host/pdf/document.h"

namespace host {

/// Takes out of the structure what is read on the removed pages alone. Content of forms that another page paints too is
/// that one's from now on.
void RemovePagesFromStructure(QPD_Document* document, const std::set<const QPD_Dictionary*>& removed);

}  // namespace host
