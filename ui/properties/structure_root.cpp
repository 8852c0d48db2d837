/*
 * Finds the structure tree root in a document's catalog and stores an edited dictionary under one
 * of its keys.
 */
#include "ui/properties/structure_root.h"

#include "platform/interface/document.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"

namespace accessibility_plugin {

QPD_Dictionary* GetStructureRoot(QN_Document* document) {
  return PDFDictionaryGetDict(PDFDocumentGetRoot(DocumentGetPDFDocument(document)), "StructTreeRoot");
}

bool WriteStructureEntry(QN_Document* document, const char* key, EditedEntry& entry) {
  QPD_Dictionary* structure = GetStructureRoot(document);
  if (!structure) return false;
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  // An entry with an object is updated in place, so the key needs no new reference.
  if (entry.GetObject()) {
    if (!entry.WriteChanges(pdf)) return false;
  } else {
    // An entry without object or kids adds no empty dictionary to the document.
    if (!entry.HasKids()) return false;
    PDFDictionarySetReferenceTo(structure, key, pdf, entry.MakeObject(pdf));
  }
  DocumentSetChanged(document);
  return true;
}

}  // namespace accessibility_plugin
