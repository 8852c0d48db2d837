// Everything that the pages of a document paint, with what the marks around it say about its place in the structure.
#pragma once

#include <functional>

#include "platform/host/base/matrix.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/structure/struct_tree.h"

namespace host {

struct PaintedObject {
  QPD_PageObject* object;
  QPD_PageObjectHolder* list;
  QPD_Dictionary* page;
  int pageIndex;
  /// The matrix from the space of the list to page space.
  Matrix toPage;

  // These say what the marks around the object mean, together with those around the forms that paint it.
  bool isArtifact = false;
  /// The element that the object belongs to, and the reference to it there; null for none.
  QPD_StructElement* element = nullptr;
  QPD_StructNode* reference = nullptr;
  bool hasLanguage = false;

  /// The innermost sequence that contradicts one around it, or itself: an artifact in tagged content, or the other way
  /// round.
  MarkItem contradiction = nullptr;
};

/// Calls back for all objects in the order of painting, for forms before what they hold. `tree` may be null. The
/// callback may change marks.
void ForAllObjects(QPD_Document& document, const QPD_StructTree* tree,
                   const std::function<void(const PaintedObject&)>& action);

}  // namespace host
