// References to marked content in forms.
#pragma once

#include "platform/host/pdf/document.h"

namespace host {

/// Names the form in references that leave it out. Such a reference means the first form on its page with that content,
/// unless the page has it itself, or another reference leads there.
void NameForms(QPD_Document& document);

}  // namespace host
