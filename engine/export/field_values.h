// What form fields hold, as text for everybody to read.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace lumarch {

/// The value; that of a password is nobody's business.
std::u16string GetFieldValue(QPD_FormField* field);

/// The value of the field that the annotation shows, or the state of its button. Empty for any other annotation.
std::u16string GetWidgetValue(QPD_Document* document, QPD_Dictionary* annotation);

}  // namespace lumarch
