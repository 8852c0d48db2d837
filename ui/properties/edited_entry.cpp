#include "ui/properties/edited_entry.h"

#include <algorithm>
#include <map>
#include <utility>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "ui/properties/dictionary_edit_rules.h"
#include "ui/properties/number_text.h"

namespace accessibility_plugin {

namespace {

int TypeOf(QPD_Object* object) {
  const int type = PDFObjectGetType(object);
  if (type != kPDFNumber) return type;
  return PDFNumberIsInteger(object) ? kPdfInteger : kPdfReal;
}

/// The value as text, without the slash of a name or the parentheses of a string.
std::u16string ReadValue(QPD_Object* object, int type) {
  if (type == kPDFName) return ShowName(HostBytes(PDFObjectGetString, object));
  if (type == kPDFString) return HostText(PDFObjectGetUnicodeText, object);
  return CGeneralUtils::FormatPdfObjectValue(object);
}

}  // namespace

EditedEntry::Entry EditedEntry::MakeRoot(QPD_Object* object, int type) {
  const auto root = std::make_shared<EditedEntry>();
  root->stored_ = object;
  root->object_ = PDFObjectGetDirect(object);
  root->type_ = root->object_ ? TypeOf(root->object_) : type;
  if (!object) root->state_ = State::kMade;
  return root;
}

EditedEntry::Entry EditedEntry::MakeGroup(std::string key) {
  const auto group = std::make_shared<EditedEntry>();
  group->type_ = kGroup;
  group->key_ = std::move(key);
  group->isLoaded_ = true;
  return group;
}

void EditedEntry::Attach(const Entry& entry) {
  entry->parent_ = weak_from_this();
  entry->index_ = kids_.size();
  kids_.push_back(entry);
}

void EditedEntry::NumberKids() {
  for (size_t i = 0; i < kids_.size(); ++i) kids_[i]->index_ = i;
}

std::u16string EditedEntry::GetKey() const {
  const Entry parent = parent_.lock();
  if (!parent) return {};
  return parent->type_ == kPDFArray ? FormatWString(u"[%d]", static_cast<int>(index_)) : ShowName(key_);
}

std::u16string EditedEntry::GetLine() const {
  const auto& names = CGeneralUtils::GetPdfObjectTypeNames();
  std::u16string value = value_;
  if (type_ == kPDFName) value = u"/" + value_;
  if (type_ == kPDFString) value = u"(" + value_ + u")";
  if (type_ == kPDFArray) value = u"[" + names[type_] + u"]";
  if (type_ == kPDFDictionary || type_ == kPDFStream) value = u"<<" + names[type_] + u">>";
  const Entry parent = parent_.lock();
  return CGeneralUtils::FormatEntryLine(GetKey(), parent && parent->type_ != kPDFArray, value);
}

void EditedEntry::Load() {
  if (std::exchange(isLoaded_, true) || !CGeneralUtils::HasPdfObjectChildren(object_)) return;
  const std::vector<PdfEntry> entries = type_ == kPDFArray
                                            ? CGeneralUtils::GetArrayEntries(PDFObjectGetArray(object_))
                                            : CGeneralUtils::GetDictionaryEntries(PDFObjectGetDict(object_));
  for (const PdfEntry& entry : entries) AddStored(entry);
}

void EditedEntry::AddStored(const PdfEntry& entry) {
  const auto kid = std::make_shared<EditedEntry>();
  kid->key_ = entry.rawKey;
  kid->stored_ = entry.stored;
  kid->object_ = entry.value;
  kid->type_ = entry.value ? TypeOf(entry.value) : kPDFNull;
  if (kid->HasValue()) kid->value_ = ReadValue(entry.value, kid->type_);
  Attach(kid);
}

const std::vector<EditedEntry::Entry>& EditedEntry::GetKids() {
  Load();
  return kids_;
}

EditedEntry::Entry EditedEntry::FindKid(std::u16string_view key) {
  for (const Entry& kid : GetKids())
    if (kid->GetKey() == key) return kid;
  return nullptr;
}

void EditedEntry::SetValue(std::u16string value) {
  value_ = std::move(value);
  if (state_ == State::kMade) return;
  const std::u16string stored = ReadValue(object_, type_);
  const bool isStored = value_ == (type_ == kPdfReal ? TidyNumber(type_, stored).text : stored);
  state_ = isStored ? State::kStored : State::kChanged;
}

EditedEntry::Entry EditedEntry::AddKid(const std::u16string& key, int type, std::u16string value) {
  Load();
  const auto kid = std::make_shared<EditedEntry>();
  kid->state_ = State::kMade;
  kid->type_ = type;
  if (type_ != kPDFArray) kid->key_ = WideToUtf8(key);
  kid->value_ = std::move(value);
  Attach(kid);
  return kid;
}

void EditedEntry::Delete() {
  const Entry parent = std::exchange(parent_, {}).lock();
  if (!parent) return;
  if (state_ != State::kMade && parent->type_ != kGroup) {
    if (parent->type_ == kPDFArray) {
      parent->deletedElements_.insert(stored_);
    } else {
      parent->deletedKeys_.push_back(key_);
    }
  }
  const Entry self = shared_from_this();
  std::erase(parent->kids_, self);
  parent->NumberKids();
}

bool EditedEntry::WriteChanges(QPD_Document* document) {
  if (!isLoaded_ || !object_) return false;
  if (QPD_Array* array = PDFObjectGetArray(object_)) return WriteArray(document, array);
  QPD_Dictionary* dictionary = PDFObjectGetDict(object_);
  return dictionary && WriteDictionary(document, dictionary);
}

bool EditedEntry::WriteBelow(QPD_Document* document) {
  bool changed = false;
  for (const Entry& kid : kids_)
    if (kid->state_ == State::kStored) changed |= kid->WriteChanges(document);
  return changed;
}

bool EditedEntry::WriteDictionary(QPD_Document* document, QPD_Dictionary* dictionary) {
  bool changed = WriteBelow(document) || !deletedKeys_.empty();
  for (const std::string& key : deletedKeys_) PDFDictionaryRemoveKey(dictionary, key.c_str());
  for (const Entry& kid : kids_) {
    if (kid->state_ == State::kStored) continue;
    if (kid->IsContainer() && kid->kids_.empty() && DictEditorEventHandler::IsInheritablePageTreeKey(*kid)) continue;
    changed = true;
    QPD_Object* value = kid->MakeObject(document);
    if (kid->type_ == kPDFDictionary) {
      PDFDictionarySetReferenceTo(dictionary, kid->key_.c_str(), document, value);
    } else {
      PDFDictionarySetDirect(dictionary, kid->key_.c_str(), value);
    }
  }
  return changed;
}

bool EditedEntry::WriteArray(QPD_Document* document, QPD_Array* array) {
  const bool changedBelow = WriteBelow(document);
  std::map<QPD_Object*, EditedEntry*> changed;
  std::vector<EditedEntry*> made;
  for (const Entry& kid : kids_) {
    if (kid->state_ == State::kChanged) changed[kid->stored_] = kid.get();
    if (kid->state_ == State::kMade) made.push_back(kid.get());
  }
  if (deletedElements_.empty() && changed.empty() && made.empty()) return changedBelow;
  // Reads the array as it is now, since another row may stand for the same one and have written already.
  std::vector<QPD_Object*> elements;
  const int count = PDFArrayGetCount(array);
  for (int i = 0; i < count; ++i) elements.push_back(PDFArrayGetElement(array, i));
  for (int i = count; i-- > 0;) PDFArrayRemoveAtIndex(array, i, 0);
  for (QPD_Object* element : elements) {
    if (deletedElements_.contains(element)) continue;
    const auto entry = changed.find(element);
    PDFArrayAdd(array, entry == changed.end() ? element : entry->second->MakeObject(document), document);
  }
  for (EditedEntry* entry : made) {
    QPD_Object* element = entry->MakeObject(document);
    if (entry->IsContainer()) PDFDocumentAddIndirectObject(document, element);
    PDFArrayAdd(array, element, document);
  }
  return true;
}

std::string EditedEntry::GetNameBytes() const {
  // The name may be that of a key beside it, as in a role map. The bytes of that key need not be a text, so they are
  // copied.
  const Entry parent = parent_.lock();
  const Entry named = parent->type_ == kPDFDictionary ? parent->FindKid(value_) : nullptr;
  return named ? named->key_ : WideToUtf8(value_);
}

QPD_Object* EditedEntry::MakeObject(QPD_Document* document) {
  switch (type_) {
    case kPDFBoolean:
      return PDFBooleanNew(value_ == u"True");
    case kPdfInteger:
      return PDFNumberNewInteger(static_cast<int>(ReadNumber(value_)));
    case kPdfReal:
      return PDFNumberNewFloat(static_cast<float>(ReadNumber(value_)));
    case kPDFString:
      return PDFStringNew(value_.c_str());
    case kPDFName:
      return PDFNameNew(GetNameBytes().c_str());
    case kPDFArray: {
      QPD_Array* array = PDFArrayNew();
      WriteArray(document, array);
      return AsObject(array);
    }
    case kPDFDictionary: {
      QPD_Dictionary* dictionary = PDFDictionaryNew();
      WriteDictionary(document, dictionary);
      return AsObject(dictionary);
    }
  }
  return PDFNullNew();
}

}  // namespace accessibility_plugin
