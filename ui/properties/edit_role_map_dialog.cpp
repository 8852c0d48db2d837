#include "ui/properties/edit_role_map_dialog.h"

#include <map>

#include "common/translation.h"
#include "core/application.h"
#include "engine/order/order.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_dictionary.h"
#include "ui/order/order_changes.h"
#include "ui/properties/add_role_dialog.h"
#include "ui/properties/structure_root.h"
#include "ui/properties/value_editor_dialog.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

constexpr char kRoleMap[] = "RoleMap";

}  // namespace

CDlgEditDictionary::Texts CDlgEditRoleMap::GetTexts() const {
  return {u"IDS_STR_TYPE_ROLE_MAP", u"IDS_STR_ROLE_MAP_EDITOR_TIP", u"IDS_STR_ROLE_MAP_ROOT_PATH"};
}

CDlgEditDictionary::Entry CDlgEditRoleMap::MakeRoot() {
  QPD_Dictionary* roles = PDFDictionaryGetDict(GetStructureRoot(document_), kRoleMap);
  return EditedEntry::MakeRoot(AsObject(roles));
}

CDlgEditDictionary::Rights CDlgEditRoleMap::GetRights(EditedEntry& entry) {
  const bool isRoot = !entry.GetParent();
  return {.canAdd = isRoot, .canDelete = !isRoot, .canChange = !isRoot};
}

CDlgEditDictionary::Details CDlgEditRoleMap::GetDetails(EditedEntry& entry) {
  Details details = CDlgEditDictionary::GetDetails(entry);
  if (!entry.GetParent()) details.typeName = Translate(GetTexts().caption);
  return details;
}

CDlgEditDictionary::Entry CDlgEditRoleMap::AddEntry(EditedEntry& parent) {
  std::map<std::u16string, std::u16string> roles;
  for (const Entry& kid : parent.GetKids()) roles.try_emplace(kid->GetKey(), kid->GetValue());
  CDlgAddRole dialog(GetHandle(), std::move(roles));
  return dialog.Run() ? parent.AddKid(dialog.GetRole(), kPDFName, dialog.GetStandardType()) : nullptr;
}

void CDlgEditRoleMap::PrepareChange(EditedEntry& entry, CDlgValueEditor& dialog) {
  dialog.Forbid({entry.GetKey()}, u"ID_STR_ROLE_MAP_SELF");
}

bool CDlgEditRoleMap::Apply() {
  if (!WriteStructureEntry(document_, kRoleMap, *GetRoot())) return false;
  const auto tags = theApp.GetTagPanelView(document_);
  if (tags && tags->GetRoleMapping() != RoleMapping::kOff) tags->RebuildForRoleMapping();
  // The mapped types decide which content is read as one block.
  if (lumarch::IPDF_Order* order = GetDocumentOrder(DocumentGetPDFDocument(document_))) order->ForgetItems();
  NoteOrderOfDocumentChanged(document_);
  return true;
}

}  // namespace accessibility_plugin
