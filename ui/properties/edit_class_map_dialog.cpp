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

/// In the order of their bytes.
std::set<std::string> GetKeys(QPD_Dictionary* dictionary) {
  std::set<std::string> keys;
  uint64_t position = PDFDictionaryGetStartPosition(dictionary);
  while (position) {
    ByteStringHolder key(ByteStringNew());
    if (PDFDictionaryGetNextElement(dictionary, &position, key.Address())) keys.insert(BytesOf(key));
  }
  keys.erase("");
  return keys;
}

}  // namespace

QPD_Dictionary* CDlgEditClassMap::GetClassMap() const {
  return PDFDictionaryGetDict(GetStructureRoot(document_), kClassMap);
}

CDlgEditDictionary::Entry CDlgEditClassMap::MakeClass(const std::string& key) {
  const Entry entry = EditedEntry::MakeGroup(Utf8ToWide(key));
  Class made{AttributeList(GetClassMap(), key), entry};
  made.attributes.ShowIn(*entry);
  classes_.insert_or_assign(key, std::move(made));
  return entry;
}

CDlgEditDictionary::Entry CDlgEditClassMap::MakeRoot() {
  const Entry root = EditedEntry::MakeGroup({});
  for (const std::string& key : GetKeys(GetClassMap())) root->Attach(MakeClass(key));
  return root;
}

CDlgEditDictionary::Entry CDlgEditClassMap::AddEntry(EditedEntry& parent) {
  if (parent.GetParent()) return CDlgEditAttributes::AddEntry(parent);
  std::set<std::u16string> names;
  for (const Entry& kid : parent.GetKids()) names.insert(kid->GetKey());
  CDlgValueEditor dialog(GetHandle(), kPDFName, {});
  dialog.SetTexts(Translate(u"IDS_STR_CLASS_MAP_NEW_CLASS"), Translate(u"IDS_STR_CLASS_MAP_NEW_CLASS_NAME"));
  dialog.Forbid(std::move(names), u"IDS_STR_DUPLICATE_CLASS");
  if (!dialog.Run()) return nullptr;
  const Entry made = MakeClass(WideToUtf8(dialog.GetValue()));
  if (made->GetKids().empty()) AddAttributeObject(*made);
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
  for (const Entry& entry : GetRoot()->GetKids()) {
    const auto same = std::ranges::find_if(classes_, [&](const auto& one) { return one.second.entry == entry; });
    changed |= same->second.attributes.Write(pdf, classMap, *entry, false);
  }
  if (isNew && changed) PDFDictionarySetReferenceTo(structure, kClassMap, pdf, AsObject(classMap));
  if (isNew && !changed) PDFDictionaryRelease(classMap);
  return changed;
}

bool CDlgEditClassMap::Apply() {
  bool changed = WriteClasses();
  const auto& left = GetRoot()->GetKids();
  QPD_Dictionary* classMap = GetClassMap();
  for (const auto& [key, one] : classes_) {
    if (!classMap || std::ranges::find(left, one.entry) != left.end()) continue;
    changed |= PDFDictionaryKeyExist(classMap, key.c_str()) != 0;
    PDFDictionaryRemoveKey(classMap, key.c_str());
  }
  if (changed) DocumentSetChanged(document_);
  return changed;
}

}  // namespace accessibility_plugin
