// The annotations that people meet on a page.
#pragma once

#include <vector>

#include "platform/host/pdf/document.h"

namespace host {

/// False for hidden annotations, for pop-ups, which belong to another one, and for marks for the printer.
bool IsForPeople(const QPD_Dictionary& annotation);

/// False for an annotation without extent, and for one beside its page.
bool LiesOnPage(const QPD_Dictionary& annotation, QPD_Document& document, QPD_Dictionary* page);

/// Those that show on the screen and stand for themselves, in the order of the page. Ones without extent or beside the
/// page are left out.
std::vector<QPD_Dictionary*> VisibleAnnotations(QPD_Document& document, QPD_Dictionary* page);

}  // namespace host
