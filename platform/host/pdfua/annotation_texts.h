// The texts of annotations, for people who do not see them.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// Writes texts that the document has already: what an annotation shows or lies on, of a link where it leads, of a
/// field its label, of an attachment its file, of a pop-up what its note says.
void RepairAnnotationTexts(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
