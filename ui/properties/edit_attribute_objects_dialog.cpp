/*
 * Shows the attributes of one structure element below a nameless top group, and has the same
 * AttributeList write the rows back when the user accepts.
 */
#include "ui/properties/edit_attribute_objects_dialog.h"

#include "platform/interface/document.h"

namespace accessibility_plugin {

CDlgEditDictionary::Entry CDlgEditAttributeObjs::LoadRoot() {
  const Entry root = EditedEntry::MakeGroup({});
  attributes_.ShowIn(*root);
  return root;
}

bool CDlgEditAttributeObjs::Apply() {
  return attributes_.Write(DocumentGetPDFDocument(document_), element_, *GetRoot());
}

}  // namespace accessibility_plugin
