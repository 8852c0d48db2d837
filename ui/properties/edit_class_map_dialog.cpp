#include "ui/properties/edit_class_map_dialog.h"

#include <algorithm>
#include <set>

#include "common/translation.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "ui/properties/structure_root.h"
#include "ui/properties/value_editor_dialog.h"

namespace accessibility_plugin {

namespace {

constexpr char kClassMap[] = "ClassMap";

}  // namespace

QPD_Dictionary* CDlgEditClassMap::GetClassMap() const {
  return PDFDictionaryGetDict(GetStructureRoot(document_), kClassMap);
}

std::set<std::string> CDlgEditClassMap::GetClassKeys() const {
  QPD_Dictionary* dictionary = GetClassMap();
  std::set<std::string> keys;
  uint64_t position = PDFDictionaryGetStartPosition(dictionary);
  while (position) {
    ByteStringHolder key(ByteStringNew());
    if (PDFDictionaryGetNextElement(dictionary, &position, key.Address())) keys.insert(BytesOf(key));
  }
  keys.erase("");
  return keys;
}

CDlgEditDictionary::Entry CDlgEditClassMap::MakeClass(const std::string& key, QPD_Dictionary* classMap) {
  Class& made = classes_.emplace_back(AttributeList(classMap, key), EditedEntry::MakeGroup(key));
  made.attributes.ShowIn(*made.entry);
  return made.entry;
}

CDlgEditDictionary::Entry CDlgEditClassMap::MakeNewClass(const std::string& key) {
  const Entry made = MakeClass(key, nullptr);
  AddAttributeObject(*made);
  return made;
}

CDlgEditDictionary::Entry CDlgEditClassMap::MakeRoot() {
  const Entry root = EditedEntry::MakeGroup({});
  for (const std::string& key : GetClassKeys()) root->Attach(MakeClass(key));
  return root;
}

CDlgEditDictionary::Entry CDlgEditClassMap::AddEntry(EditedEntry& parent) {
  if (parent.GetParent()) return CDlgEditAttributes::AddEntry(parent);
  std::set<std::u16string> names;
  for (const Entry& kid : parent.GetKids()) names.insert(kid->GetKey());
  CDlgValueEditor dialog(GetHandle(), kPDFName, {});
  dialog.SetTexts(Translate(u"IDS_STR_CLASS_MAP_NEW_CLASS"), Translate(u"IDS_STR_CLASS_MAP_NEW_CLASS_NAME"));
  dialog.Forbid(std::move(names), u"IDS_STR_DUPLICATE_CLASS");
  dialog.SetTooLongMessage(u"IDS_STR_CLASS_NAME_LEN_TIP");
  if (!dialog.Run()) return nullptr;
  const Entry made = MakeNewClass(WideToUtf8(dialog.GetValue()));
  parent.Attach(made);
  return made;
}

bool CDlgEditClassMap::WriteClasses() {
  QPD_Dictionary* structure = GetStructureRoot(document_);
  if (!structure) return false;
  QPD_Document* pdf = DocumentGetPDFDocument(document_);
  QPD_Dictionary* classMap = GetClassMap();
  const bool isNew = !classMap;
  if (isNew) classMap = PDFDictionaryNew();
  bool changed = false;
  for (const Entry& entry : GetRoot()->GetKids())
    changed |= std::ranges::find(classes_, entry, &Class::entry)->attributes.Write(pdf, classMap, *entry, false);
  if (isNew && changed) PDFDictionarySetReferenceTo(structure, kClassMap, pdf, AsObject(classMap));
  if (isNew && !changed) PDFDictionaryRelease(classMap);
  return changed;
}

bool CDlgEditClassMap::Apply() {
  bool changed = false;
  // The deleted ones first: a new class may have the name of one of them.
  for (const Class& one : classes_) {
    const char* key = one.entry->GetRawKey().c_str();
    if (std::ranges::count(GetRoot()->GetKids(), one.entry) || !PDFDictionaryKeyExist(GetClassMap(), key)) continue;
    PDFDictionaryRemoveKey(GetClassMap(), key);
    changed = true;
  }
  changed |= WriteClasses();
  if (changed) DocumentSetChanged(document_);
  return changed;
}

}  // namespace accessibility_plugin
