#include "ui/properties/dictionary_edit_rules.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin::dictionary_rules {

namespace {

constexpr int kBoxSides = 4;

bool IsBox(const EditedEntry& entry) {
  constexpr const char16_t* kBoxes[] = {u"MediaBox", u"CropBox", u"TrimBox", u"ArtBox", u"BleedBox"};
  return std::ranges::any_of(kBoxes, [&](const char16_t* name) { return IsNamed(entry, name); });
}

int ReadInteger(const std::u16string& text) {
  const std::string digits = WideToUtf8(text);
  int value = 0;
  std::from_chars(digits.data() + digits.starts_with('+'), digits.data() + digits.size(), value);
  return value;
}

/// A page must be a little wider and higher than this. True also for what is no box.
bool IsLargeEnough(QPD_Array* box, int changedSide = -1, int value = 0) {
  constexpr float kLeast = 2;
  if (!box || PDFArrayGetCount(box) < kBoxSides) return true;
  const auto side = [&](int i) { return i == changedSide ? static_cast<float>(value) : PDFArrayGetNumber(box, i); };
  return std::abs(side(2) - side(0)) > kLeast && std::abs(side(3) - side(1)) > kLeast;
}

bool IsPageTreeLink(const EditedEntry& entry) {
  if (IsNamed(entry, u"Pages") || IsNamed(entry, u"Parent")) return HasType(&entry, "Pages");
  return (IsNamed(entry, u"Kids") || IsNamed(entry, u"Count")) && HasType(entry.GetParent().get(), "Pages");
}

/// Other programs rely on it to know whether their data is still right.
bool IsNeededDate(const EditedEntry& entry) {
  const auto holder = entry.GetParent();
  return IsNamed(entry, u"LastModified") && HasType(holder.get(), "Pages") &&
         PDFDictionaryKeyExist(PDFObjectGetDict(holder->GetObject()), "PieceInfo");
}

}  // namespace

bool HasType(const EditedEntry* entry, const char* type) {
  QPD_Object* object = entry && entry->GetType() == kPDFDictionary ? entry->GetObject() : nullptr;
  return object && HostBytes(PDFDictionaryGetString, PDFObjectGetDict(object), "Type") == type;
}

bool IsNamed(const EditedEntry& entry, const char16_t* name) { return EqualsNoCase(entry.GetKey(), name); }

bool IsPageList(const EditedEntry& entry) {
  return IsNamed(entry, u"Kids") && HasType(entry.GetParent().get(), "Pages");
}

bool CanDelete(const EditedEntry& entry) {
  if (IsPageTreeLink(entry) || IsNeededDate(entry)) return false;
  const auto holder = entry.GetParent();
  if (IsNamed(entry, u"MediaBox") && HasType(holder.get(), "Pages"))
    return IsLargeEnough(PDFDictionaryGetArray(PDFObjectGetDict(holder->GetObject()), "CropBox"));
  return !(holder && holder->GetType() == kPDFArray && IsBox(*holder) && entry.GetIndex() <= kBoxSides);
}

bool CanChange(const EditedEntry& entry) {
  return !(IsNamed(entry, u"Count") && HasType(entry.GetParent().get(), "Pages")) && !IsNeededDate(entry);
}

bool CanAddTo(const EditedEntry& container) {
  QPD_Array* array = container.GetType() == kPDFArray && container.GetObject() && IsBox(container)
                         ? PDFObjectGetArray(container.GetObject())
                         : nullptr;
  return !array || PDFArrayGetCount(array) < kBoxSides;
}

bool IsValueSound(const EditedEntry& entry, const std::u16string& value) {
  const auto holder = entry.GetParent();
  if (!holder) return true;
  if (IsNamed(entry, u"UserUnit") && HasType(holder.get(), "Pages")) {
    const int unit = ReadInteger(value);
    return unit >= 1 && unit <= 15'000'000;
  }
  const bool isVisibleBox = IsNamed(*holder, u"MediaBox") || IsNamed(*holder, u"CropBox");
  if (!isVisibleBox || !holder->GetObject() || !HasType(holder->GetParent().get(), "Pages")) return true;
  return IsLargeEnough(PDFObjectGetArray(holder->GetObject()), static_cast<int>(entry.GetIndex()), ReadInteger(value));
}

}  // namespace accessibility_plugin::dictionary_rules
