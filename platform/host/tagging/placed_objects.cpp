/*
 * Walks through a list of page objects and, depth first, through the forms in it, handing over a
 * form before its contents.
 */
#include "platform/host/tagging/placed_objects.h"

#include "platform/host/content/clipped_box.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"

namespace host {

void ForAllPlaced(const QPD_PageObjectHolder& list, const Matrix& toPage,
                  const std::function<void(QPD_PageObject* object, const FloatRect& box)>& action) {
  for (QPD_PageObject* object : list.Objects()) {
    action(object, toPage.Box(ClippedBox(*object)));
    const FormObject* form = AsForm(object);
    // The form's own matrix comes first, as it leads from the form to the list around it.
    if (form && form->Form()) ForAllPlaced(*form->Form(), form->PreciseMatrix() * toPage, action);
  }
}

}  // namespace host
