// The annotations that people meet on a page.
#pragma once

#include <vector>

#include "platform/host/pdf/document.h"

namespace host {

/// True for an annotation that shows on the screen and stands for itself. Pop-ups, marks for the printer, and what has
/// no extent or lies beside the page do not. `page` is null when it is not known.
bool IsVisible(const QPD_Dictionary& annotation, QPD_Dictionary* page);

/// The visible annotations in the order of the page.
std::vector<QPD_Dictionary*> VisibleAnnotations(QPD_Dictionary* page);

}  // namespace host
