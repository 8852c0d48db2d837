// Conditions about languages: whoever reads a text aloud has to know its language.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineLanguages(Examination& examination);
/// Gives the document the language that its elements name, or else that of its text. A document that shows no text gets
/// that of the editor; one whose text tells none is left without, or a wrong voice would read it.
void RepairLanguages(QPD_Document& document, const std::vector<Failure>& failures);
/// There is text, and its language is a guess at best.
bool IsLanguageUnknown(QPD_Document& document);

}  // namespace host
