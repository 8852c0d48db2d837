/*
 * Shows the classes named in a structure element's "C" entry, each with its attribute objects from
 * the class map, and writes both back. Apply() stores the definitions in the class map, which
 * belongs to the whole document, and the names in the element. It does not run the base class's
 * removal of deleted classes, so deleting a row here takes the class from this element but leaves
 * its definition in the document.
 */
#include "ui/properties/edit_attribute_classes_dialog.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

#include "platform/interface/document.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "ui/properties/add_class_dialog.h"

namespace accessibility_plugin {

namespace {

constexpr char kClasses[] = "C";

/// A class of the element, with the revision number behind it.
struct ClassName {
  std::string name;
  QPD_Object* revision = nullptr;
};

// Accepts a single name or an array in which a number belongs to the name before it: [/a 2 /b]
// gives a with revision 2 and b with none. A number ahead of the first name is passed over.
std::vector<ClassName> ReadNames(QPD_Dictionary* element) {
  QPD_Object* value = PDFDictionaryGetElementValue(element, kClasses);
  if (PDFObjectGetDirectType(value) == kPDFName) return {{HostBytes(PDFObjectGetString, value)}};
  QPD_Array* array = PDFObjectGetArray(value);
  std::vector<ClassName> names;
  const int count = PDFArrayGetCount(array);
  for (int i = 0; i < count; ++i) {
    QPD_Object* element = PDFArrayGetElement(array, i);
    if (PDFObjectGetDirectType(element) == kPDFName) {
      names.push_back({HostBytes(PDFObjectGetString, element)});
    } else if (!names.empty() && PDFObjectGetDirectType(element) == kPDFNumber) {
      names.back().revision = element;
    }
  }
  // Empty names go only after the loop. If they were skipped inside it, a number behind one would
  // end up with the class before it.
  std::erase_if(names, [](const ClassName& one) { return one.name.empty(); });
  return names;
}

}  // namespace

CDlgEditDictionary::Entry CDlgEditAttributeClasses::LoadRoot() {
  const Entry root = EditedEntry::MakeGroup({});
  // The set gives one row to a class that the element names twice, and sorts the rows by name.
  std::set<std::string> names;
  for (const ClassName& one : ReadNames(element_)) names.insert(one.name);
  for (const std::string& name : names) root->Attach(MakeClass(name));
  return root;
}

CDlgEditDictionary::Entry CDlgEditAttributeClasses::NewItem(EditedEntry& parent) {
  if (parent.GetParent()) return CDlgEditAttributes::NewItem(parent);
  CDlgAddClass::Names taken, offered;
  for (const Entry& kid : parent.GetKids()) taken.insert(kid->GetKey());
  // The dialog gives back the name as shown, but the class map is searched by raw key, so this map
  // leads from one to the other.
  std::map<std::u16string, std::string> defined;
  for (const PdfEntry& one : CGeneralUtils::GetDictionaryEntries(ReadClassMap())) {
    defined.emplace(one.key, one.rawKey);
    if (!taken.contains(one.key)) offered.insert(one.key);
  }
  CDlgAddClass dialog(GetHandle(), std::move(offered), std::move(taken));
  if (!dialog.Run()) return nullptr;
  const auto known = defined.find(dialog.GetName());
  // A class that the document defines comes with its present attribute objects; an unknown name
  // starts with one new object.
  const Entry made = known == defined.end() ? MakeNewClass(WideToUtf8(dialog.GetName())) : MakeClass(known->second);
  parent.Attach(made);
  return made;
}

// Compares the stored names with the rows and rewrites "C" only on a difference. With [/a 2 /b],
// deleting b and adding c drops b, appends c and writes [/a 2 /c].
bool CDlgEditAttributeClasses::WriteNames() {
  std::vector<ClassName> names = ReadNames(element_);
  const size_t before = names.size();
  const auto& left = GetRoot()->GetKids();
  std::erase_if(names,
                [&](const ClassName& one) { return !std::ranges::count(left, one.name, &EditedEntry::GetRawKey); });
  bool changed = names.size() != before;
  for (const Entry& kid : left) {
    if (std::ranges::count(names, kid->GetRawKey(), &ClassName::name)) continue;
    names.push_back({kid->GetRawKey()});
    changed = true;
  }
  if (!changed) return false;
  if (names.empty()) {
    PDFDictionaryRemoveKey(element_, kClasses);
  } else if (names.size() == 1) {
    PDFDictionarySetName(element_, kClasses, names.front().name.c_str());
  } else {
    // The revision objects were read from the old array, so the new one is filled before it takes
    // the old one's place.
    QPD_Array* array = PDFArrayNew();
    for (const ClassName& one : names) {
      PDFArrayAddName(array, one.name.c_str());
      if (one.revision) PDFArrayAdd(array, one.revision, DocumentGetPDFDocument(document_));
    }
    PDFDictionarySetDirect(element_, kClasses, AsObject(array));
  }
  return true;
}

bool CDlgEditAttributeClasses::Apply() {
  // Runs on its own line because || would skip the second call after a true first one, and the
  // names must be written in either case.
  const bool definitionsChanged = WriteClasses();
  return WriteNames() || definitionsChanged;
}

}  // namespace accessibility_plugin
