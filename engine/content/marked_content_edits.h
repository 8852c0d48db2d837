// Edits that a change of the structure asks of the page content.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/content/page_content_edit.h"

namespace lumarch {

/// MCIDs by the stream that they count in: the dictionary that `MarkedContentRefGetStream` gives.
using MCIDsByStream = std::map<QPD_Dictionary*, std::set<int>>;

/// Gives the sequences with these MCIDs another tag, on the page itself and in the forms on it.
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

/// Makes the content of the reference an artifact. The reference stays; it names nothing any more.
void RemoveNodePageContent(PageContentEdit& edit, QPD_MarkedContentRef* reference, const ArtifactProperties& artifact);

}  // namespace lumarch
