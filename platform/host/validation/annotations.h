// The annotations that people meet on a page.
#pragma once

#include <vector>

#include "platform/host/pdf/document.h"

namespace host {

/// True for one that shows on the screen and stands for itself: no pop-up, no mark for the printer, nothing without
/// extent or beside the page. `page` is null when nobody knows it.
bool IsVisible(const QPD_Dictionary& annotation, QPD_Dictionary* page);

/// In the order of the page.
std::vector<QPD_Dictionary*> VisibleAnnotations(QPD_Dictionary* page);

}  // namespace host
