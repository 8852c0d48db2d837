// Conditions about what the pages show: every piece is either tagged or an artifact.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineContent(Examination& examination);

/// Takes off marks that contradict those around them.
void RepairMarks(QPD_Document& document, const std::vector<Failure>& failures);
/// Gives what has no tags those of its layout. What is there for the look alone becomes an artifact.
void TagContent(QPD_Document& document, const std::vector<Failure>& failures);
/// Forms that hold no tags, or no more, say so. Each of these may be painted several times.
void ReleaseForms(QPD_Document& document, const std::vector<Failure>& failures);
void RemoveReferences(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
