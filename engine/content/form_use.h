// Where a form XObject is painted.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// False for a form that is painted several times, on one page or on several: whatever changes in it changes in all
/// those places. True for null, the content of a page.
bool IsPaintedOnce(QPD_Document* document, QPD_Form* form);

/// True when the lists are of the same content, and when the first paints the other one through forms, at any depth.
bool Paints(QPD_PageObjectHolder* list, QPD_PageObjectHolder* other);

}  // namespace lumarch
