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

/// Returns the form objects through which the page paints the list, outermost first: none for the page's own list.
/// Without a value when the page does not paint the list.
std::optional<std::vector<QPD_PageObject*>> FindEnclosingForms(QPD_Page* page, QPD_PageObjectHolder* list);

/// Returns the path of the object. Empty when one of these objects does not stand in the list of the one before it.
ObjectPath GetPageObjectIndexPath(QPD_Page* page, const std::vector<QPD_PageObject*>& enclosingForms,
                                  QPD_PageObject* object);

/// Returns the list that holds the object of the path; null when the path leads nowhere.
QPD_PageObjectHolder* ResolveIndexPathContainer(QPD_Page* page, const ObjectPath& path);

}  // namespace lumarch
