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
  /// The way from the list of the text to the page.
  FloatMatrix matrix;
  /// In page space; without extent for a text of blanks.
  FloatRect box;
  /// Whether the text or a form around it is marked as an artifact.
  bool isArtifact;
};
using PageTextEntries = std::vector<PageTextEntry>;

/// Returns the texts of the page in the order in which they are painted.
PageTextEntries CollectPageTextEntries(QPD_Page* page);

/// Whether the text is no artifact and there is something to be seen of it.
bool IsBodyText(const PageTextEntry& text);

/// Returns the text of an entry of a text object: nothing for kerning, an empty text when the font does not say.
std::optional<std::u16string> GetCharacterText(QPD_PageObject* text, int entry);

bool IsSameTextLine(const FloatRect& a, const FloatRect& b);
/// Returns the distance between the centres. A step to another line counts for more than one along the line.
float GetTextDistance(const FloatRect& a, const FloatRect& b);

/// Takes the objects off their pages. References that have no content left leave the structure. False, with nothing
/// done, when one of the pages cannot be written.
bool RemovePageObjects(QPD_Document* document, const std::vector<lumarch::PageObjectLocation>& objects);

}  // namespace accessibility_plugin
