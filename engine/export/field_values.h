// What form fields hold, as text for everybody to read.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace lumarch {

/// Returns the value of the field; empty for a password, which nobody may read.
std::u16string GetFieldValue(QPD_FormField* field);

/// Returns the value that a widget shows, or the state of its button, even when the form does not list the widget.
/// Empty for any other annotation.
std::u16string GetWidgetValue(QPD_Dictionary* annotation);

}  // namespace lumarch
