// Conditions about structure elements: their types, headings, header cells, notes, and the texts of pictures and
// formulas.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineStructure(Examination& examination);

void RepairTypes(QPD_Document& document, const std::vector<Failure>& failures);
/// Numbers all headings by the order in which they follow each other.
void RepairHeadings(QPD_Document& document, const std::vector<Failure>& failures);
void RepairHeaderCells(QPD_Document& document, const std::vector<Failure>& failures);
void RepairNotes(QPD_Document& document, const std::vector<Failure>& failures);
/// Turns frames around pictures into groups. The text of a picture only a person knows.
void RepairFrames(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
