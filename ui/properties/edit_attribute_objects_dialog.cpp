#include "ui/properties/edit_attribute_objects_dialog.h"

#include "platform/interface/document.h"

namespace accessibility_plugin {

CDlgEditDictionary::Entry CDlgEditAttributeObjs::MakeRoot() {
  const Entry root = EditedEntry::MakeGroup({});
  attributes_.ShowIn(*root);
  return root;
}

bool CDlgEditAttributeObjs::Apply() {
  if (!element_ || !attributes_.Write(DocumentGetPDFDocument(document_), element_, *GetRoot(), true)) return false;
  DocumentSetChanged(document_);
  return true;
}

}  // namespace accessibility_plugin
