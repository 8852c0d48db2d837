// What a page paints, with its place on the page.
#pragma once

#include <functional>

#include "platform/host/base/matrix.h"
#include "platform/host/content/page_object_holder.h"

namespace host {

/// Calls back for each object of the list and of the forms that it paints, with its visible box. `toPage` leads from
/// the list to page space.
void ForAllPlaced(const QPD_PageObjectHolder& list, const Matrix& toPage,
                  const std::function<void(QPD_PageObject* object, const FloatRect& box)>& action);

}  // namespace host
