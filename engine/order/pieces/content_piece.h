// Pieces of page content that a person chooses.
#pragma once

#include <vector>

#include "engine/content/object_container.h"
#include "platform/interface/types.h"

namespace lumarch {

/// An annotation, a page object, or successive characters of a text object. Names no page: it may be kept while the
/// page is loaded anew, and then leads nowhere.
struct ContentPiece {
  /// In page space.
  FloatRect rect;
  /// Null for page content.
  QPD_Dictionary* annotation = nullptr;
  /// Whether it is an annotation that stands out of the rectangle which took it.
  bool isCut = false;

  QPD_PageObjectHolder* list = nullptr;
  uint64_t position = 0;
  /// The way from the list to the page.
  FloatMatrix matrix;
  /// Entries of a text object, both inclusive; -1 for other objects.
  int first = -1;
  int last = -1;
  /// The number of entries that the text had when its characters were chosen.
  int entryCount = 0;
  /// Whether it is a word whose letters run from the right and are shown from the left.
  bool isReversed = false;

  /// Null for an annotation.
  QPD_PageObject* GetPageObject() const { return ObjectContainerGetAt(list, position); }
  /// Returns the place of page content on the page as it is loaded now.
  PageObjectLocation GetLocation(QPD_Page* page) const { return {page, list, position}; }
  bool IsText() const { return first >= 0; }
  /// False for characters of a text that has been cut since.
  bool IsCurrent() const;
};

using ContentPieces = std::vector<ContentPiece>;

bool IsImage(QPD_PageObject* object);
bool IsArtifact(const ContentPiece& piece);
/// Whether it is a drawing, or a line that is painted as an image.
bool IsPath(const ContentPiece& piece);
/// Takes the paths out unless there is nothing else. They are the lines and grounds of what is to be tagged.
void SeparatePathObjects(ContentPieces& pieces);

FloatRect GetBox(const ContentPieces& pieces);

/// Returns the whole object as one piece.
ContentPiece MakePiece(const PageObjectLocation& location, const FloatMatrix& matrix);

}  // namespace lumarch
