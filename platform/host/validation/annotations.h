// The annotations that people meet on a page.
#pragma once

#include <vector>

#include "platform/host/pdf/document.h"

namespace host {

/// Those that show on the screen and stand for themselves, in the order of the page. Left out are hidden ones, ones
/// without extent or beside the page, pop-ups, which belong to another annotation, and marks for the printer.
std::vector<QPD_Dictionary*> VisibleAnnotations(QPD_Document& document, QPD_Dictionary* page);

}  // namespace host
