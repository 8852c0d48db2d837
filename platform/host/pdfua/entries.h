// Conditions about single entries: of the catalog, the metadata, layers, embedded files, the form and the encryption.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// True for a document of a version after PDF 1.7, of which PDF/UA-1 is a kind.
bool IsAfterPdf17(QPD_Document& document);

void ExamineMetadata(Examination& examination);
void RepairMetadata(QPD_Document& document, const std::vector<Failure>& failures);
/// Makes the document say that it is PDF/UA-1, or no longer say so.
void Identify(QPD_Document& document, bool isPdfUa);
/// Makes the document say that it has a structure.
void MarkAsTagged(QPD_Document& document);

void ExamineCatalog(Examination& examination);
void RepairCatalog(QPD_Document& document, const std::vector<Failure>& failures);

void ExamineLayers(Examination& examination);
void RepairLayers(QPD_Document& document, const std::vector<Failure>& failures);

void ExamineFiles(Examination& examination);
/// True when a file specification has no name, or only in one of two forms.
bool LacksFileName(const QPD_Dictionary& specification);
void RepairFileNames(QPD_Document& document, const std::vector<Failure>& failures);

void ExamineDynamicForm(Examination& examination);
void RepairDynamicForm(QPD_Document& document, const std::vector<Failure>& failures);

void ExamineEncryption(Examination& examination);

}  // namespace host
