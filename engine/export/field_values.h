// What form fields hold, as text for everybody to read.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace lumarch {

/// The value; that of a password is nobody's business.
std::u16string GetFieldValue(QPD_FormField* field);

/// The value that a widget shows, or the state of its button, also when the form does not list it. Empty for any other
/// annotation.
std::u16string GetWidgetValue(QPD_Dictionary* annotation);

}  // namespace lumarch
