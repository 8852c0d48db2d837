// What an annotation looks like on its page.
#pragma once

#include "platform/host/content/form.h"

struct QPD_Annot;

namespace host {

struct Appearance {
  /// The form that shows the annotation; null when it shows nothing.
  const QPD_Form* form = nullptr;
  /// The matrix from the space that the form's own "Matrix" leads to, to the page.
  Matrix matrix;
};
Appearance AppearanceOf(QPD_Document* document, const QPD_Annot& annotation);

}  // namespace host
