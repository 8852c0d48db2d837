// Reading the content that a structure tree names: the objects of a marked-content sequence, where they lie, what they
// say.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "platform/interface/types.h"

namespace lumarch {

/// An object with the matrix from the space of its list to that of the page, and its place where that is known.
struct PlacedObject {
  QPD_PageObject* object;
  FloatMatrix matrix;
  PageObjectLocation location = {};
};

using ListAction = std::function<void(QPD_PageObjectHolder* list, const FloatMatrix& matrix)>;

/// Calls back for the page's own list, then for those of all forms on it, at any depth: once for each time that a form
/// is painted. `matrix` leads from the list to the page.
void ForEachObjectList(QPD_Page* page, const ListAction& action);
/// Does the same from any list on, which may be null.
void ForEachListIn(QPD_PageObjectHolder* list, const FloatMatrix& matrix, const ListAction& action);

/// Returns the MCIDs that content of the list has. An empty sequence does not count: nothing would be read there.
std::set<int> GetUsedMCIDs(QPD_PageObjectHolder* list);
/// Returns the MCIDs of all paintings of the list's stream on the page; none when the page does not paint it.
std::set<int> GetPaintedMCIDs(QPD_Page* page, QPD_PageObjectHolder* list);

/// Returns the "Rect" of the object that the reference names; all zero without one.
FloatRect GetKidRect(QPD_ObjectRef* reference);

/// Returns the structure type as it is written: of an element, or of the element above a reference.
std::u16string GetStructTypeName(QPD_StructNode* node);

/// The type that the element has after the role map.
std::string GetMappedType(QPD_StructElement* element);

/// Returns the place on the page that the element gives in its "BBox"; all zero where it gives none.
FloatRect GetLayoutBox(QPD_StructElement* element);

/// Returns the element's "ID" as text; empty without one.
std::u16string GetElementID(QPD_StructElement* element);

/// Returns the text of all objects, with blanks and line ends where they stand apart.
std::u16string ExtractObjectsText(QPD_Document* document, QPD_Dictionary* page,
                                  const std::vector<PlacedObject>& objects);

/// Returns the text of a single text object; empty for other objects.
std::u16string GetTextObjectText(QPD_PageObject* text);
/// Returns the same text with the blanks at its ends, which part it from its neighbours.
std::u16string GetUntrimmedText(QPD_PageObject* text);

}  // namespace lumarch
