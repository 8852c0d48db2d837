// Conditions about languages: whoever reads a text aloud has to know its language.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineLanguages(Examination& examination);
/// Gives the document the language that its elements name, or else that of its text. Where that is unknown it gets that
/// of the editor.
void RepairLanguages(QPD_Document& document, const std::vector<Failure>& failures);
/// There is text, and nothing tells its language.
bool IsLanguageUnknown(QPD_Document& document);

}  // namespace host
