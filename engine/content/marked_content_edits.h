// Edits that a change of the structure asks of the page content.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/content/page_content_edit.h"

namespace lumarch {

/// MCIDs by the stream that they count in: the dictionary of the page or form.
using MCIDsByStream = std::map<QPD_Dictionary*, std::set<int>>;

/// Returns the MCIDs of the content right below the element that is on the page.
MCIDsByStream FindOwnMCIDs(QPD_Page* page, QPD_StructElement* element);

/// Gives the sequences with these MCIDs another tag, on the page itself and in the forms on it. A form that is painted
/// elsewhere too keeps its tags: the new name is not worth losing those of its other paintings.
void RenameMarkedContentTags(PageContentEdit& edit, QPD_Page* page, const MCIDsByStream& mcids, const std::string& tag);

/// How an artifact says what it is: an `ArtifactType`, the sum of its `ArtifactEdge`s, and a name such as "Header" or
/// nothing.
struct ArtifactProperties {
  uint32_t type = 0;
  uint32_t edges = 0;
  std::string subtype;
};

/// A new "Artifact" sequence.
MarkItem MakeArtifactItem(const ArtifactProperties& artifact);

/// What becomes of a sequence that loses its MCID.
enum class UntaggedContent { kUnmarked, kArtifact };

/// Takes the MCIDs off everything that the object paints as a form, at any depth. References to them are deleted with
/// the structure elements that hold nothing else. The caller sees to the object's own marks.
void UntagFormContent(PageContentEdit& edit, const PageObjectLocation& object, UntaggedContent becomes);

/// Takes empty sequences out of the marked content with these MCIDs. Nobody sees them, so they stay behind when other
/// objects are moved or parted.
void ReleaseEmptyMarks(PageContentEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, const std::set<int>& mcids);

/// Takes these MCIDs from their sequences. The structure does not refer to them, so what is put into the sequences
/// would only seem to be tagged.
void ReleaseSequences(PageContentEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list, const std::set<int>& mcids);

}  // namespace lumarch
