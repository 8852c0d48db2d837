#include "ui/properties/edited_entry.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <utility>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

int TypeOf(QPD_Object* object) {
  const int type = PDFObjectGetType(object);
  if (type != kPDFNumber) return type;
  return PDFNumberIsInteger(object) ? kPdfInteger : kPdfReal;
}

/// Without slash or parentheses.
std::u16string ReadValue(QPD_Object* object, int type) {
  std::u16string text = CGeneralUtils::FormatPdfObjectValue(object);
  if (type == kPDFName) return text.substr(1);
  if (type == kPDFString) return text.substr(1, text.size() - 2);
  return text;
}

template <typename Number>
Number ReadNumber(const std::u16string& text) {
  const std::string digits = WideToUtf8(text);
  const char* start = digits.data() + (digits.starts_with('+') ? 1 : 0);
  Number number = 0;
  std::from_chars(start, digits.data() + digits.size(), number);
  return number;
}

}  // namespace

std::u16string ShowKey(const std::string& key) {
  std::u16string text = Utf8ToWide(key);
  if (WideToUtf8(text) == key) return text;
  text.clear();
  for (const unsigned char byte : key) text += byte < 0x80 ? std::u16string(1, byte) : FormatWString(u"#%02X", byte);
  return text;
}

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
  return parent->type_ == kPDFArray ? FormatWString(u"[%d]", static_cast<int>(index_)) : ShowKey(key_);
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
  if (std::exchange(isLoaded_, true) || !object_) return;
  if (QPD_Array* array = PDFObjectGetArray(object_)) {
    const int count = PDFArrayGetCount(array);
    for (int i = 0; i < count; ++i) AddStored({}, PDFArrayGetElement(array, i));
    return;
  }
  QPD_Dictionary* dictionary = PDFObjectGetDict(object_);
  uint64_t position = PDFDictionaryGetStartPosition(dictionary);
  while (position) {
    ByteStringHolder key(ByteStringNew());
    QPD_Object* value = PDFDictionaryGetNextElement(dictionary, &position, key.Address());
    if (value && !BytesOf(key).empty()) AddStored(BytesOf(key), value);
  }
  std::ranges::sort(kids_, {}, [](const Entry& kid) { return Utf8ToWide(kid->key_); });
  NumberKids();
}

void EditedEntry::AddStored(std::string key, QPD_Object* stored) {
  const auto kid = std::make_shared<EditedEntry>();
  kid->key_ = std::move(key);
  kid->stored_ = stored;
  QPD_Object* direct = PDFObjectGetType(stored) == kPDFReference ? PDFObjectGetDirect(stored) : stored;
  kid->object_ = direct;
  kid->type_ = direct ? TypeOf(direct) : kPDFNull;
  if (!kid->IsContainer()) kid->value_ = ReadValue(direct, kid->type_);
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

bool EditedEntry::HasKids() {
  return isLoaded_ ? !kids_.empty() : IsContainer() && CGeneralUtils::HasPdfObjectChildren(object_);
}

void EditedEntry::SetValue(std::u16string value) {
  value_ = std::move(value);
  if (state_ == State::kStored) state_ = State::kChanged;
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
  const Entry parent = parent_.lock();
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
  // The array as it is now: another row may stand for the same one, and have written already.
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

QPD_Object* EditedEntry::MakeObject(QPD_Document* document) {
  switch (type_) {
    case kPDFBoolean:
      return PDFBooleanNew(value_ == u"True");
    case kPdfInteger:
      return PDFNumberNewInteger(ReadNumber<int>(value_));
    case kPdfReal:
      return PDFNumberNewFloat(ReadNumber<float>(value_));
    case kPDFString:
      return PDFStringNew(value_.c_str());
    case kPDFName:
      return PDFNameNew(WideToUtf8(value_).c_str());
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
