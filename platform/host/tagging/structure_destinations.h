// Bookmarks, links and named destinations that lead to structure elements, while a document gets another structure.
#pragma once

#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/document_changes.h"
#include "platform/host/tagging/element_links.h"

namespace host {

/// To be made while the old structure still stands. It remembers the elements by the content that they begin with.
class StructureDestinations {
 public:
  explicit StructureDestinations(QPD_Document* document);

  /// Leads each to the element that has its content now. The others stay as they are.
  void Redirect(DocumentChanges* changes) const;

 private:
  /// An object, or a form that paints it.
  struct Place {
    QPD_PageObjectHolder* list;
    FloatRect box;
  };
  struct Destination {
    ElementLink link;
    QPD_Dictionary* page = nullptr;
    /// The innermost first. Empty for an element without content.
    std::vector<Place> places = {};
  };

  void FindContent(QPD_StructElement& element, Destination* destination);

  QPD_Document* document_;
  std::vector<Destination> destinations_;
};

}  // namespace host
