// The text objects of a page, those in form XObjects too, with where they lie and what they say.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/tagtree/page_object_location.h"

namespace accessibility_plugin {

struct PageTextEntry {
  lumarch::PageObjectLocation location;
  QPD_PageObject* object;
  /// From its list to the page.
  FloatMatrix matrix;
  /// In page space; without extent for a text of blanks.
  FloatRect box;
  /// It is marked as an artifact, or a form around it is.
  bool isArtifact;
};
using PageTextEntries = std::vector<PageTextEntry>;

/// In the order in which they are painted.
PageTextEntries CollectPageTextEntries(QPD_Page* page);

/// It is no artifact, and there is something to be seen of it.
bool IsBodyText(const PageTextEntry& text);

/// What an entry of a text object stands for: nothing for kerning, an empty text when the font does not say.
std::optional<std::u16string> GetCharacterText(QPD_PageObject* text, int entry);

bool IsSameTextLine(const FloatRect& a, const FloatRect& b);
/// Between the centres, where a step to another line counts for more than one along the line.
float GetTextDistance(const FloatRect& a, const FloatRect& b);

/// Takes the objects off their pages, and the references to which that leaves no content out of the structure. False,
/// and nothing done, when one of the pages cannot be written.
bool RemovePageObjects(QPD_Document* document, const std::vector<lumarch::PageObjectLocation>& objects);

}  // namespace accessibility_plugin
