#include "engine/check/auto_tag_form_field.h"

#include "engine/content/provider_proxy.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

bool IsWidget(QPD_Dictionary* annotation) {
  return HostBytes(PDFDictionaryGetString, annotation, "Subtype") == "Widget";
}

/// Without loading the page.
bool HasWidgets(QPD_Dictionary* page) {
  QPD_Array* annotations = PDFDictionaryGetArray(page, "Annots");
  for (int i = PDFArrayGetCount(annotations); i-- > 0;)
    if (IsWidget(PDFArrayGetDict(annotations, i))) return true;
  return false;
}

}  // namespace

void CPDF_AutoTagFormField::ForEachUntaggedWidget(
    const std::function<bool(QPD_Page* page, QPD_Dictionary* widget)>& action) {
  const auto tree = FindTagTree(document_);
  const int count = tree ? PDFDocumentGetPageCount(document_) : 0;
  for (int i = 0; i < count; ++i) {
    if (!HasWidgets(PDFDocumentGetPage(document_, i))) continue;
    const CQPD_AnnotListProxy list = GetProviderProxy()->GetAnnotListProxy(document_, i);
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, i);
    if (!page.GetPage() || !list.GetAnnotList()) continue;
    QPD_Dictionary* pageDictionary = PDFPageGetDict(page.GetPage());
    for (int k = PDFAnnotListCount(list.GetAnnotList()); k-- > 0;) {
      QPD_Dictionary* annotation = PDFAnnotGetDict(PDFAnnotListGetAt(list.GetAnnotList(), k));
      if (!IsWidget(annotation)) continue;
      if (!tree->FindAnnotRefRaw(pageDictionary, annotation) && !action(page.GetPage(), annotation)) return;
    }
  }
}

bool CPDF_AutoTagFormField::TagFormFields() {
  const auto tree = FindTagTree(document_);
  if (!tree) return false;
  const EditScope edit(document_);
  bool all = true;
  ForEachUntaggedWidget([&](QPD_Page* page, QPD_Dictionary* widget) {
    all &= tree->TagAnnotation(page, widget, u"Form") != nullptr;
    return true;
  });
  return all;
}

bool CPDF_AutoTagFormField::HasUntaggedFormFields() {
  bool found = false;
  ForEachUntaggedWidget([&](QPD_Page*, QPD_Dictionary*) {
    found = true;
    return false;
  });
  return found;
}

}  // namespace lumarch
