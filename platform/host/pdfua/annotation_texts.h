// The texts of annotations, for people who do not see them.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// Writes texts that the document has already. A link gets the words that it lies on or where it leads, a field its
/// label, an attachment its file, a pop-up the text of its note, and any other annotation what it shows.
void RepairAnnotationTexts(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
