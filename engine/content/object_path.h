// Page objects named by index, which survives that a page is read anew.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

/// The index of an object in the page's list, or of the form object there, then of the object in the form's list, and
/// so on: the last index is the object's own.
using ObjectPath = std::vector<uint32_t>;

/// The form objects through which the page paints the list, outermost first: none for its own list. Without a value
/// when it does not paint it.
std::optional<std::vector<QPD_PageObject*>> FindEnclosingForms(QPD_Page* page, QPD_PageObjectHolder* list);

/// Empty when one of them does not stand in the list of the one before it.
ObjectPath GetPageObjectIndexPath(QPD_Page* page, const std::vector<QPD_PageObject*>& enclosingForms,
                                  QPD_PageObject* object);

/// The list that holds the object of the path; null when the path leads nowhere.
QPD_PageObjectHolder* ResolveIndexPathContainer(QPD_Page* page, const ObjectPath& path);

}  // namespace lumarch
