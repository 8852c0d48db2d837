// What a form XObject does to its content: it cuts it off at its edges, and paints it with whatever is in force where
// the form is painted.
#pragma once

#include "platform/host/content/form_object.h"

namespace host {

/// True when the object looks the same in the form as in the list that paints the form. `toForm` leads from the
/// object's list to the form's space. In doubt false.
bool ShowsUnchanged(const FormObject& form, const QPD_PageObject& object, const Matrix& toForm);

/// The state of the object with all that it takes from the forms around it. Its frames stay those of its own list.
GraphicsState InheritedState(const QPD_PageObject& object);

}  // namespace host
