// Repairs of annotations: their places in the structure, and what they play.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// Puts annotations below elements of the type that they need, each field below its own, and takes marks for the
/// printer out of the structure.
void RepairAnnotationTags(QPD_Document& document, const std::vector<Failure>& failures);
void RepairTabOrder(QPD_Document& document, const std::vector<Failure>& failures);
void RepairMediaClips(QPD_Document& document, const std::vector<Failure>& failures);
void MarkPrinterMarks(QPD_Document& document, const std::vector<Failure>& failures);
void RemoveTrapNets(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
