// Which pages paint which form XObjects.
#pragma once

#include <vector>

#include "platform/host/content/form.h"

namespace host {

/// The forms that content with these resources can paint, at any depth.
std::vector<const QPD_Stream*> FormsIn(const QPD_Dictionary* resources);

/// A page of the document, beside the given one, that paints the stream of a form; null when none does.
QPD_Dictionary* FindOtherPage(QPD_Document* document, const QPD_Stream* form, const QPD_Dictionary* page);

}  // namespace host
