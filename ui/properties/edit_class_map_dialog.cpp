/*
 * Shows the document's "ClassMap" as a tree of classes and writes the changed classes back. Each
 * class row made is also kept in classes_, together with the attribute list that fills and writes
 * it. A row taken out of the tree stays there without a parent, which is how Apply() recognises a
 * class to remove.
 */
#include "ui/properties/edit_class_map_dialog.h"

#include <set>

#include "common/translation.h"
#include "engine/tagtree/structure_root.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"
#include "ui/properties/value_editor_dialog.h"

namespace accessibility_plugin {

namespace {

constexpr char kClassMap[] = "ClassMap";

}  // namespace

CDlgEditDictionary::Look CDlgEditClassMap::GetLook() const {
  return {.caption = u"IDS_STR_CLASS_MAP_CAPTION",
          .tip = u"IDS_STR_CLASS_MAP_EDITOR_TIP",
          .root = u"IDS_STR_CLASS_MAP_ROOT_PATH",
          .rootType = u"IDS_STR_CLASS_MAP_ROOT_TYPE",
          .opensRoot = true};
}

QPD_Dictionary* CDlgEditClassMap::ReadClassMap() const {
  return PDFDictionaryGetDict(lumarch::GetStructTreeRoot(DocumentGetPDFDocument(document_)), kClassMap);
}

CDlgEditDictionary::Entry CDlgEditClassMap::MakeClass(const std::string& key, QPD_Dictionary* classMap) {
  // The reference holds only until the next class is added, since the vector may then move its
  // elements.
  Class& made =
      classes_.emplace_back(AttributeList(AttributeList::kOfClass, classMap, key), EditedEntry::MakeGroup(key));
  made.attributes.ShowIn(*made.entry);
  return made.entry;
}

CDlgEditDictionary::Entry CDlgEditClassMap::MakeNewClass(const std::string& key) {
  // The null class map keeps old attributes out when the name of a class deleted in this session
  // is used again while the document still defines it.
  const Entry made = MakeClass(key, nullptr);
  AddAttributeObject(*made);
  return made;
}

CDlgEditDictionary::Entry CDlgEditClassMap::LoadRoot() {
  const Entry root = EditedEntry::MakeGroup({});
  for (const PdfEntry& one : CGeneralUtils::GetDictionaryEntries(ReadClassMap())) root->Attach(MakeClass(one.rawKey));
  return root;
}

CDlgEditDictionary::Entry CDlgEditClassMap::NewItem(EditedEntry& parent) {
  if (parent.GetParent()) return CDlgEditAttributes::NewItem(parent);
  std::set<std::u16string> names;
  // Only names now in the tree are forbidden, so the name of a deleted class is free again.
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
  QPD_Document* pdf = DocumentGetPDFDocument(document_);
  QPD_Dictionary* structure = lumarch::GetStructTreeRoot(pdf);
  if (!structure) return false;
  QPD_Dictionary* classMap = ReadClassMap();
  const bool isNew = !classMap;
  // A new map is linked into the structure root only if some class was written into it; otherwise
  // it is released, and the document gains no empty "ClassMap".
  if (isNew) classMap = PDFDictionaryNew();
  bool changed = false;
  for (Class& one : classes_)
    if (one.entry->GetParent()) changed |= one.attributes.Write(pdf, classMap, *one.entry);
  if (isNew && changed) PDFDictionarySetReferenceTo(structure, kClassMap, pdf, AsObject(classMap));
  if (isNew && !changed) PDFDictionaryRelease(classMap);
  return changed;
}

bool CDlgEditClassMap::Apply() {
  bool changed = false;
  // Deleted classes are written first, since a new class may have the name of one of them.
  for (const Class& one : classes_) {
    const char* key = one.entry->GetRawKey().c_str();
    // A class that was added and deleted in the same session was never stored, so there is no key
    // to remove.
    if (one.entry->GetParent() || !PDFDictionaryKeyExist(ReadClassMap(), key)) continue;
    PDFDictionaryRemoveKey(ReadClassMap(), key);
    changed = true;
  }
  // WriteClasses() stands first so that it runs even when a removal has already set the flag.
  return WriteClasses() || changed;
}

}  // namespace accessibility_plugin
