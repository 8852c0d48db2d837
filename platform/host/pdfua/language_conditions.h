// Conditions about languages: whoever reads a text aloud has to know its language.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineLanguages(Examination& examination);
/// Gives the document the language that its elements name, or else that of its text. When the text does not tell it,
/// the document gets none, since a wrong voice would read it.
void RepairLanguages(QPD_Document& document, const std::vector<Failure>& failures);
/// True when the language can only be guessed.
bool IsLanguageUnknown(QPD_Document& document);

}  // namespace host
