// What the structure says of pages that the document has lost.
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// References of a removed page to forms that other pages paint too: they are the others' from now on.
void LeaveFormsToOtherPages(QPD_Document* document, const QPD_Dictionary* removed);

}  // namespace host
