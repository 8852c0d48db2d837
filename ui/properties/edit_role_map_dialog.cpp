#include "ui/properties/edit_role_map_dialog.h"

#include <map>

#include "core/application.h"
#include "engine/order/order.h"
#include "engine/tagtree/structure_root.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_dictionary.h"
#include "ui/order/order_changes.h"
#include "ui/properties/add_role_dialog.h"
#include "ui/properties/value_editor_dialog.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

constexpr char kRoleMap[] = "RoleMap";

/// Writes the types into the role map, which is made when the document has none. False when nothing changed.
bool WriteRoleMap(QPD_Document* document, EditedEntry& roles) {
  if (roles.GetObject()) return roles.WriteChanges(document);
  QPD_Dictionary* structure = lumarch::GetStructTreeRoot(document);
  if (!structure || roles.GetKids().empty()) return false;
  PDFDictionarySetReferenceTo(structure, kRoleMap, document, roles.MakeObject(document));
  return true;
}

}  // namespace

CDlgEditDictionary::Look CDlgEditRoleMap::GetLook() const {
  return {.caption = u"IDS_STR_TYPE_ROLE_MAP",
          .tip = u"IDS_STR_ROLE_MAP_EDITOR_TIP",
          .root = u"IDS_STR_ROLE_MAP_ROOT_PATH",
          .rootType = u"IDS_STR_TYPE_ROLE_MAP",
          .opensRoot = true};
}

CDlgEditDictionary::Entry CDlgEditRoleMap::LoadRoot() {
  QPD_Dictionary* roles = PDFDictionaryGetDict(lumarch::GetStructTreeRoot(DocumentGetPDFDocument(document_)), kRoleMap);
  return EditedEntry::MakeRoot(AsObject(roles));
}

CDlgEditDictionary::Rights CDlgEditRoleMap::GetEditRights(EditedEntry& entry) {
  const bool isRoot = !entry.GetParent();
  return {.canAdd = isRoot, .canDelete = !isRoot, .canChange = !isRoot};
}

CDlgEditDictionary::Entry CDlgEditRoleMap::NewItem(EditedEntry& parent) {
  std::map<std::u16string, std::u16string> roles;
  for (const Entry& kid : parent.GetKids()) roles.try_emplace(kid->GetKey(), kid->GetValue());
  CDlgAddRole dialog(GetHandle(), std::move(roles));
  return dialog.Run() ? parent.AddKid(dialog.GetRole(), kPDFName, dialog.GetStandardType()) : nullptr;
}

void CDlgEditRoleMap::PrepareChange(EditedEntry& entry, CDlgValueEditor& dialog) {
  dialog.Forbid({entry.GetKey()}, u"ID_STR_ROLE_MAP_SELF");
}

bool CDlgEditRoleMap::Apply() {
  QPD_Document* pdf = DocumentGetPDFDocument(document_);
  if (!WriteRoleMap(pdf, *GetRoot())) return false;
  const auto tags = theApp.GetTagPanelView(document_);
  if (tags && tags->GetRoleMapping() != RoleMapping::kOff) tags->RebuildForRoleMapping();
  // The reading order is found anew, since the mapped types decide which content is read as one block.
  if (lumarch::IPDF_Order* order = GetDocumentOrder(pdf)) order->ForgetItems();
  NoteOrderOfDocumentChanged(document_);
  return true;
}

}  // namespace accessibility_plugin
