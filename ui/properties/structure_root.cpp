#include "ui/properties/structure_root.h"

#include "platform/interface/document.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"

namespace accessibility_plugin {

QPD_Dictionary* GetStructureRoot(QN_Document* document) {
  QPD_Document* pdf = document ? DocumentGetPDFDocument(document) : nullptr;
  QPD_Dictionary* catalog = pdf ? PDFDocumentGetRoot(pdf) : nullptr;
  return catalog ? PDFDictionaryGetDict(catalog, "StructTreeRoot") : nullptr;
}

bool WriteStructureEntry(QN_Document* document, const char* key, EditedEntry& entry) {
  QPD_Dictionary* structure = GetStructureRoot(document);
  if (!structure) return false;
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  if (entry.GetObject()) {
    if (!entry.WriteChanges(pdf)) return false;
  } else {
    if (!entry.HasKids()) return false;
    PDFDictionarySetReferenceTo(structure, key, pdf, entry.MakeObject(pdf));
  }
  DocumentSetChanged(document);
  return true;
}

}  // namespace accessibility_plugin
