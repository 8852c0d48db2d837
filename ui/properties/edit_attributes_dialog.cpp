/*
 * Tells three kinds of rows apart for the editors built on it: groups, attribute objects directly
 * below a group, and ordinary entries below those. Rights, path, type name and line text depend on
 * the kind, and ordinary entries mostly fall back to the general dictionary editor.
 */
#include "ui/properties/edit_attributes_dialog.h"

#include "common/translation.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

/// True for the row of a class and for the top row.
bool IsGroup(const EditedEntry& entry) { return entry.GetType() == EditedEntry::kGroup; }

// The group test comes first because the top row, which is a group, has no parent to look at.
bool IsAttributeObject(const EditedEntry& entry) { return !IsGroup(entry) && IsGroup(*entry.GetParent()); }

}  // namespace

CDlgEditDictionary::Rights CDlgEditAttributes::GetEditRights(EditedEntry& entry) {
  return {
      .canAdd = IsGroup(entry) || entry.IsContainer(), .canDelete = entry.GetParent() != nullptr, .canChange = true};
}

std::u16string CDlgEditAttributes::GetPathStep(const EditedEntry& entry) const {
  return IsAttributeObject(entry) ? std::u16string() : entry.GetKey();
}

std::u16string CDlgEditAttributes::GetTypeName(const EditedEntry& entry) const {
  // Groups are answered here because the base class uses the type as an index into the names of
  // PDF object types.
  return IsGroup(entry) ? Translate(u"IDS_STR_CLASS_MAP_CLASS_TYPE") : CDlgEditDictionary::GetTypeName(entry);
}

std::u16string CDlgEditAttributes::GetLine(const EditedEntry& entry) const {
  if (IsGroup(entry)) return u"/" + entry.GetKey() + u"    " + GetTypeName(entry);
  if (!IsAttributeObject(entry)) return entry.GetLine();
  // Positions count from 0 but are shown from 1, so the object at index 0 reads as number 1.
  return FormatWString(u"/%ls  %d    <<%ls>>", Translate(u"IDS_STR_CLASS_MAP_CLASS_ATTRIBUTE_OBJ").c_str(),
                       static_cast<int>(entry.GetIndex()) + 1, GetTypeName(entry).c_str());
}

CDlgEditDictionary::Entry CDlgEditAttributes::NewItem(EditedEntry& parent) {
  return IsGroup(parent) ? AddAttributeObject(parent) : CDlgEditDictionary::NewItem(parent);
}

}  // namespace accessibility_plugin
