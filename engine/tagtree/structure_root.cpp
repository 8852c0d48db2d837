#include "engine/tagtree/structure_root.h"

#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

constexpr char kKey[] = "StructTreeRoot";

}  // namespace

bool IsMarkedAsTagged(QPD_Document* document) {
  const HostHolder<MarkInfoRelease> info(MarkInfoCreate(document));
  return MarkInfoIsTagged(info);
}

void SetMarkedAsTagged(QPD_Document* document, bool tagged) {
  const HostHolder<MarkInfoRelease> info(MarkInfoCreate(document));
  MarkInfoSetTagged(info, tagged);
}

QPD_Dictionary* GetStructTreeRoot(QPD_Document* document) {
  QPD_Dictionary* root = PDFDictionaryGetDict(PDFDocumentGetRoot(document), kKey);
  if (root) PDFDocumentAddIndirectObject(document, AsObject(root));
  return root;
}

void SetStructTreeRoot(QPD_Document* document, QPD_Dictionary* root) {
  PDFDictionarySetReferenceTo(PDFDocumentGetRoot(document), kKey, document, AsObject(root));
}

void RemoveStructTreeRoot(QPD_Document* document) { PDFDictionaryRemoveKey(PDFDocumentGetRoot(document), kKey); }

}  // namespace lumarch
