// Conditions about what the pages show: every piece is either tagged or an artifact.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineContent(Examination& examination);

/// Removes marks that contradict those around them.
void RepairMarks(QPD_Document& document, const std::vector<Failure>& failures);
/// Tags untagged content by its layout. What is there for the look alone becomes an artifact.
void TagContent(QPD_Document& document, const std::vector<Failure>& failures);
/// Removes the mark of a tagged form from forms that hold no tags, or have lost them. Such forms may be painted several
/// times.
void ReleaseForms(QPD_Document& document, const std::vector<Failure>& failures);
void RemoveReferences(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
