// Bookmarks, links and named destinations that lead to structure elements, while a document gets another structure.
#pragma once

#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/document_changes.h"
#include "platform/host/tagging/element_links.h"

namespace host {

/// Remembers the elements by the content that they begin with. It must be made while the old structure still stands.
class StructureDestinations {
 public:
  explicit StructureDestinations(QPD_Document* document);

  /// Leads each link to the element that has its content now. Links without such an element stay as they are.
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
    /// The object and the forms that paint it, the innermost first. Empty for an element without content.
    std::vector<Place> places = {};
  };

  void FindContent(QPD_StructElement& element, Destination* destination);

  QPD_Document* document_;
  std::vector<Destination> destinations_;
};

}  // namespace host
