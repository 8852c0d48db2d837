#include "ui/properties/edit_container_dictionary_dialog.h"

#include "engine/content/content_changes.h"
#include "engine/content/provider_proxy.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"

namespace accessibility_plugin {

bool CDlgEditContainerDictionary::Apply() {
  // The properties lie in the page's content, which is written anew.
  QPD_Document* pdf = DocumentGetPDFDocument(document_);
  const auto page = lumarch::GetProviderProxy()->GetPageProxy(pdf, container_->GetPageIndex(false));
  if (!page.GetPage() || !GetRoot()->WriteChanges(pdf)) return false;
  QPD_Form* form = container_->GetFormContent();
  lumarch::ContentChanges changes(pdf);
  changes.Touch(page.GetPage(), form ? PDFFormGetObjectHolder(form) : PDFPageGetObjectHolder(page.GetPage()));
  changes.Publish(lumarch::ContentChanges::Cause::kEdit);
  return true;
}

}  // namespace accessibility_plugin
