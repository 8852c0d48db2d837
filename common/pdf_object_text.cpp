/*
 * Turns PDF objects into lines of text and takes keys out of such lines again.
 * `GetDictionaryEntries` and `GetArrayEntries` list what a container holds, and
 * `FormatPdfObjectText` joins an entry's key with the text from `FormatPdfObjectValue`.
 * `GetKeyFromItemText` undoes that, so it must agree with `FormatEntryLine` on the slash and
 * `kGap`.
 */
#include "common/pdf_object_text.h"

#include <algorithm>

#include "common/translation.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

std::u16string ShowName(const std::string& bytes) {
  std::u16string text = Utf8ToWide(bytes);
  // Bytes that do not survive the way there and back are no UTF-8. The bytes 41 E9 42 then show as
  // "A#E9B".
  if (WideToUtf8(text) == bytes) return text;
  text.clear();
  // Unsigned, since a signed byte from 0x80 up would be negative and pass for ASCII.
  for (const unsigned char byte : bytes) text += byte < 0x80 ? std::u16string(1, byte) : FormatWString(u"#%02X", byte);
  return text;
}

namespace CGeneralUtils {

namespace {

constexpr std::u16string_view kGap = u"    ";

std::u16string FormatNumber(QPD_Object* number) {
  if (PDFNumberIsInteger(number)) return FormatWString(u"%d", PDFObjectGetInteger(number));
  std::u16string text = FormatWString(u"%f", PDFObjectGetNumber(number));
  // `%f` writes six decimals: 0.5 comes as "0.500000" and is cut to "0.5", 100 as "100.000000" and
  // is cut to "100.", then to "100". The point keeps the zeros before it. 0.0000001 shows as "0".
  text.erase(text.find_last_not_of(u'0') + 1);
  if (text.ends_with(u'.')) text.pop_back();
  return text;
}

/// Follows a reference. A PDF null is a value like any other here, while the host takes it for nothing.
QPD_Object* Follow(QPD_Object* value) {
  return value && PDFObjectGetType(value) == kPDFReference ? PDFObjectGetDirect(value) : value;
}

}  // namespace

const std::vector<std::u16string>& GetPdfObjectTypeNames() {
  static const std::vector<std::u16string> names = [] {
    std::vector<std::u16string> result(kPdfInteger + 1);
    result[kPDFBoolean] = Translate(u"IDS_STR_PDFOBJ_BOOL");
    result[kPDFString] = Translate(u"IDS_STR_PDFOBJ_STRING");
    result[kPDFName] = Translate(u"IDS_STR_PDFOBJ_NAME");
    result[kPDFArray] = Translate(u"IDS_STR_PDFOBJ_ARRAY");
    result[kPDFDictionary] = Translate(u"IDS_STR_PDFOBJ_DIC");
    result[kPDFStream] = Translate(u"IDS_STR_PDFOBJ_STREAM");
    result[kPDFNull] = Translate(u"IDS_STR_PDFOBJ_NONE");
    result[kPdfReal] = Translate(u"IDS_STR_PDFOBJ_FLOAT");
    result[kPdfInteger] = Translate(u"IDS_STR_PDFOBJ_INT");
    return result;
  }();
  return names;
}

std::u16string FormatPdfObjectValue(QPD_Object* object) {
  if (!object) return {};
  const auto& names = GetPdfObjectTypeNames();
  switch (PDFObjectGetType(object)) {
    case kPDFBoolean:
      return PDFObjectGetInteger(object) ? u"True" : u"False";
    case kPDFNumber:
      return FormatNumber(object);
    case kPDFString:
      return u"(" + HostText(PDFObjectGetUnicodeText, object) + u")";
    case kPDFName:
      return u"/" + HostText(PDFObjectDecodeString, object, "utf-8");
    case kPDFArray:
      return u"[" + names[kPDFArray] + u"]";
    case kPDFDictionary:
    case kPDFReference:
      return u"<<" + names[kPDFDictionary] + u">>";
    case kPDFStream:
      return u"<<" + names[kPDFStream] + u">>";
  }
  return {};
}

std::u16string FormatEntryLine(std::u16string_view key, bool keyIsName, std::u16string_view value) {
  return std::u16string(keyIsName ? u"/" : u"").append(key).append(kGap).append(value);
}

std::u16string FormatPdfObjectText(const PdfEntry& entry, bool keyIsName) {
  // A PDF null still gets a line, which ends after the gap. Only a null pointer gives none.
  return entry.value ? FormatEntryLine(entry.key, keyIsName, FormatPdfObjectValue(entry.value)) : std::u16string();
}

std::u16string GetKeyFromItemText(std::u16string_view line, size_t keyLength) {
  // With a length of 9, "/My    Key    5" gives "My    Key", where a search for the gap would stop
  // after "My".
  if (line.starts_with(u'/')) return std::u16string(line.substr(1, keyLength));
  if (line.starts_with(u'[')) return std::u16string(line.substr(0, keyLength));
  const size_t gap = line.find(kGap);
  return gap == line.npos ? std::u16string() : std::u16string(line.substr(0, gap));
}

bool HasPdfObjectChildren(QPD_Object* object) {
  QPD_Object* direct = PDFObjectGetDirect(object);
  if (!direct) return false;
  if (QPD_Array* array = PDFObjectGetArray(direct)) return PDFArrayGetCount(array) > 0;
  QPD_Dictionary* dictionary = PDFObjectGetDict(direct);
  return dictionary && PDFDictionaryGetCount(dictionary) > 0;
}

std::vector<PdfEntry> GetDictionaryEntries(QPD_Dictionary* dictionary) {
  std::vector<PdfEntry> entries;
  uint64_t position = PDFDictionaryGetStartPosition(dictionary);
  // Zero is the end. `PDFDictionaryGetNextElement` moves the position on, so skipped entries
  // cannot hold up the loop.
  while (position) {
    ByteStringHolder key(ByteStringNew());
    QPD_Object* value = PDFDictionaryGetNextElement(dictionary, &position, key.Address());
    const std::string bytes = BytesOf(key);
    // The raw bytes are kept because the shown key does not always lead back to them: the byte DC
    // and the text "#DC" look the same.
    if (value && !bytes.empty()) entries.push_back({ShowName(bytes), Follow(value), bytes, value});
  }
  // Compares code units, so "Z" comes before "a". Keys that look the same keep their order.
  std::ranges::stable_sort(entries, {}, &PdfEntry::key);
  return entries;
}

std::vector<PdfEntry> GetArrayEntries(QPD_Array* array) {
  std::vector<PdfEntry> entries;
  const int count = PDFArrayGetCount(array);
  for (int i = 0; i < count; ++i) {
    QPD_Object* element = PDFArrayGetElement(array, i);
    // Elements without a value are kept too, so that an entry's place is its index in the array.
    entries.push_back({FormatWString(u"[%d]", i), Follow(element), {}, element});
  }
  return entries;
}

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
