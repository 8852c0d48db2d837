/*
 * Edits the properties of a marked-content sequence through a clone, which is handed to the
 * sequence only after the changes are written into it. A layer's dictionary is edited in place and
 * needs no handing over.
 */
#include "ui/properties/edit_container_dictionary_dialog.h"

#include "common/dialogs/damaged_page.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_object.h"

namespace accessibility_plugin {

bool CDlgEditContainerDictionary::IsLayer() const { return container_->GetProperty(lumarch::kContentTag) == u"OC"; }

CDlgEditDictionary::Entry CDlgEditContainerDictionary::LoadRoot() {
  if (IsLayer()) return CDlgEditContentDictionary::LoadRoot();
  // The tree works on this clone, so copy_ must keep it alive until Apply() is done.
  copy_.Reset(PDFObjectGetDict(PDFObjectClone(AsObject(container_->GetMarkPropertyDict()), 0)));
  return EditedEntry::MakeRoot(AsObject(copy_.Get()));
}

bool CDlgEditContainerDictionary::Apply() {
  QPD_Document* pdf = DocumentGetPDFDocument(document_);
  if (!GetRoot()->WriteChanges(pdf)) return false;
  if (IsLayer() || container_->SetMarkProperties(copy_)) return true;
  // The user is told when the sequence does not take the properties, and false keeps the document
  // from being marked as changed.
  TellOfRefusedEdit(pdf, {container_->GetPageIndex()});
  return false;
}

}  // namespace accessibility_plugin
