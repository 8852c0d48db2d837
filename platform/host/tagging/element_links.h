// Bookmarks, actions and named destinations that lead to structure elements.
#pragma once

#include <vector>

#include "platform/host/pdf/document.h"

namespace host {

struct ElementLink {
  /// The dictionary that leads to the element: a bookmark with "SE", or an action or a named destination with "SD".
  QPD_Dictionary* owner;
  const char* key;
  /// The dictionary of the element, which may be out of the structure.
  QPD_Dictionary* element;

  bool IsBookmark() const;
};

std::vector<ElementLink> FindElementLinks(QPD_Document& document);

}  // namespace host
