#include "ui/checker/pdfua_structure.h"

#include <set>

#include "engine/tagtree/structure_root.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_trees.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace accessibility_plugin {

namespace {

/// Marked content of the page itself, not of a form that it paints, hangs below the element.
int HoldsContentOfPage(QPD_StructNode* node, void* page) {
  QPD_StructElement* element = StructNodeGetElement(node);
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i) {
    QPD_MarkedContentRef* content = StructNodeGetMCR(StructElementGetKid(element, i));
    if (content && MarkedContentRefGetStream(content) == page) return 1;
  }
  return 0;
}

/// True when content of a page cannot find its way back into the structure: the page has no number, shares it with
/// another one, or nothing stands under it. Pages without tagged content need none.
bool HasBrokenStructParents(QPD_Document* document) {
  const HostHolder<StructTreeRelease> tree(StructTreeOpen(document, 0, 1));
  if (!tree) return false;
  QPD_NumberTree* parents = NumberTreeOpen(StructTreeGetRootDict(tree), "ParentTree");
  std::set<int> numbers;
  const int pages = PDFDocumentGetPageCount(document);
  for (int i = 0; i < pages; ++i) {
    QPD_Dictionary* page = PDFDocumentGetPage(document, i);
    if (!page || !StructTreeEnumPageNodes(tree, page, HoldsContentOfPage, page)) continue;
    const int number = PDFDictionaryGetIntegerDefault(page, "StructParents", -1);
    if (number < 0 || !numbers.insert(number).second || !parents || !NumberTreeLookup(parents, number)) return true;
  }
  return false;
}

}  // namespace

PdfUaStructure::PdfUaStructure(QPD_Document* document) : document_(document) {
  if (!HasBrokenStructParents(document)) return;
  removed_ = lumarch::GetStructTreeRoot(document);
  lumarch::RemoveStructTreeRoot(document);
}

PdfUaStructure::~PdfUaStructure() {
  if (removed_ && document_ && !lumarch::GetStructTreeRoot(document_.Get()))
    lumarch::SetStructTreeRoot(document_.Get(), removed_);
}

}  // namespace accessibility_plugin
