// The search for content that is not part of the structure yet, or that needs a person's decision.
//
// Nothing is kept between calls: the caller carries the place where the search goes on.
#pragma once

#include <cstdint>
#include <variant>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

enum PDFFindType : int32_t {
  /// Objects in an "Artifact" sequence. Objects that follow each other in one sequence are found together.
  FindArtifacts = 0,
  // Annotations that no structure element refers to: "Text", "Link", and all but "Popup".
  FindUnmarkedComments = 1,
  FindUnmarkedLinks = 2,
  FindUnmarkedAnnots = 3,
  /// Objects without an MCID, shadings left aside. A form is found as a whole first, then what is unmarked in it.
  FindUnmarkedContent = 4,
  /// Objects in a "Suspect" sequence: text recognition was not sure of them.
  FindOCRSuspects = 5,
};

/// An object in the list of a page or of a form on it; `ObjectContainerGetAt` answers null once it is gone.
struct FindPageObject {
  QPD_PageObjectHolder* container;
  uint64_t position;
};

struct FindAnnot {
  QPD_Dictionary* annotDict;
};

/// One thing that was found.
struct FindInfo {
  PDFFindType type;
  int pageIndex;
  /// In page space.
  FloatRect rect;
  std::variant<FindPageObject, FindAnnot> element;
};

/// Where a search goes on within a page. A new one stands at the page's beginning.
struct FindPosition {
  /// The position of the object found last, or the index of the next annotation to look at.
  uint64_t position = 0;
  /// The positions of the forms around that object, outermost first.
  std::vector<uint64_t> formPath;
};

struct FindResult {
  /// What was found, all on one page. Only an artifact has several. Empty when the search is at its end.
  std::vector<FindInfo> matches;
  FindPosition next;
};

/// The next match on the page.
FindResult FindInPage(QPD_Document* document, int pageIndex, PDFFindType type, const FindPosition& start);

/// The next match on the start page or behind it; the first page follows the last. `pagesSearched` counts the pages
/// that a pass has entered, so that it enters none twice: the caller begins with 1 and keeps it between calls.
FindResult FindNext(QPD_Document* document, int startPage, PDFFindType type, const FindPosition& start,
                    int& pagesSearched);

/// False once an edit has taken the match off its page or made something else of it, so that its search would pass it
/// over.
bool IsStillMatch(QPD_Document* document, const FindInfo& match);

}  // namespace lumarch
