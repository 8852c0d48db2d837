// Whether an export can rely on a document's structure.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// The structure leads to text of the pages, or they have none that is to be read. One that names only annotations, or
/// marked content without text, would leave out all that the document says.
bool IsTextInStructure(QPD_Document* document);

/// The text is not in the structure, and nothing that somebody wrote for page content is lost when new tags replace the
/// old ones: the texts of figures can be kept.
bool NeedsTags(QPD_Document* document);

}  // namespace lumarch
