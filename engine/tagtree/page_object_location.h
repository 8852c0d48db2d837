// Names a page object without holding it.
#pragma once

#include <cstdint>

#include "platform/interface/types.h"

namespace lumarch {

/// Valid while the page stays loaded and the object in its list.
struct PageObjectLocation {
  QPD_Page* page;
  /// The list that holds the object: the page's own, or that of a form on the page.
  QPD_PageObjectHolder* list;
  /// The object's position in that list.
  uint64_t position;

  bool operator==(const PageObjectLocation&) const = default;
};

}  // namespace lumarch
