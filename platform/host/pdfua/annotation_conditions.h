// Conditions about annotations: links, form fields, attachments, media and all others.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineAnnotations(Examination& examination);

/// Puts annotations below elements of the type that they need, and takes marks for the printer out of the structure.
void RepairAnnotationTags(QPD_Document& document, const std::vector<Failure>& failures);
/// Texts that the document has already: of a link its text or address, of a field its name, of an attachment its file.
void RepairAnnotationTexts(QPD_Document& document, const std::vector<Failure>& failures);
void RepairTabOrder(QPD_Document& document, const std::vector<Failure>& failures);
void RepairMediaClips(QPD_Document& document, const std::vector<Failure>& failures);
void MarkPrinterMarks(QPD_Document& document, const std::vector<Failure>& failures);
void RemoveTrapNets(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
