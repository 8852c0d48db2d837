#include "ui/properties/edit_attributes_dialog.h"

#include "common/translation.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

CDlgEditDictionary::Rights CDlgEditAttributes::GetRights(EditedEntry& entry) {
  const bool isRow = entry.GetType() == EditedEntry::kGroup || IsAttributeObject(entry);
  const bool isContainer = isRow || entry.IsContainer();
  return {.canAdd = isContainer, .canDelete = entry.GetParent() != nullptr, .canChange = !isContainer};
}

CDlgEditDictionary::Details CDlgEditAttributes::GetDetails(EditedEntry& entry) {
  std::u16string path;
  for (Entry step = entry.shared_from_this(); step->GetParent(); step = step->GetParent()) {
    path = u"\\" + (IsAttributeObject(*step) ? std::u16string() : step->GetKey()) + path;
  }
  const auto typeName = [&] {
    if (!entry.GetParent()) return Translate(GetRootType());
    if (IsClass(entry)) return Translate(u"IDS_STR_CLASS_MAP_CLASS_TYPE");
    return CGeneralUtils::GetPdfObjectTypeNames()[entry.GetType()];
  };
  return {Translate(GetTexts().root) + path, typeName()};
}

std::u16string CDlgEditAttributes::GetLine(EditedEntry& entry) {
  if (IsClass(entry)) return u"/" + entry.GetKey() + u"    " + Translate(u"IDS_STR_CLASS_MAP_CLASS_TYPE");
  if (!IsAttributeObject(entry)) return entry.GetLine();
  return FormatWString(u"/%ls  %d    <<%ls>>", Translate(u"IDS_STR_CLASS_MAP_CLASS_ATTRIBUTE_OBJ").c_str(),
                       static_cast<int>(entry.GetIndex()) + 1,
                       CGeneralUtils::GetPdfObjectTypeNames()[entry.GetType()].c_str());
}

CDlgEditDictionary::Entry CDlgEditAttributes::AddEntry(EditedEntry& parent) {
  return parent.GetType() == EditedEntry::kGroup ? AddAttributeObject(parent) : CDlgEditDictionary::AddEntry(parent);
}

}  // namespace accessibility_plugin
