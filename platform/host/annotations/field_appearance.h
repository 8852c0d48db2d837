// How a widget shows the text of its field.
#pragma once

#include "platform/host/annotations/form_field.h"

namespace host {

/// Draws the value of a text or choice field anew in the widget's normal appearance; background and border stay. Where
/// the field's font lacks a character, viewers are asked to draw the fields themselves.
void RenewAppearance(const QPD_FormField& field, QPD_Dictionary* widget);

}  // namespace host
