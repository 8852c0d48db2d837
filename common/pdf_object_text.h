// PDF objects as the property editors show them: lines such as "/Type    /Page" in a tree.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// An entry of a dictionary, or an element of an array under "[0]", "[1]" and so on.
struct PdfEntry {
  /// The key as the editors show it.
  std::u16string key;
  /// The value, with references followed; null when a reference leads nowhere. Borrowed.
  QPD_Object* value;
  /// The bytes of the key, which need not be a text. Empty in an array.
  std::string rawKey;
  /// The value as it stands in its container, where it may be a reference.
  QPD_Object* stored;
};

/// The text that the editors show for a name. When the name is no UTF-8, they show its bytes as a file has them:
/// "#DCberschrift".
std::u16string ShowName(const std::string& bytes);

/// The editors tell real numbers and integers apart: their numbers in the list of type names go on behind the
/// `PDFObjectType` values, and `kPDFNumber` has no name.
enum PdfNumberKind : int { kPdfReal = 10, kPdfInteger = 11 };

namespace CGeneralUtils {

/// The names of the types by their numbers, in the language of the first call. Empty where a number has no name.
const std::vector<std::u16string>& GetPdfObjectTypeNames();

/// The value as text. Empty for null and for a PDF null. A reference counts as a dictionary, whatever it leads to.
std::u16string FormatPdfObjectValue(QPD_Object* object);
/// The line of an entry: key, four blanks, value. Keys of dictionaries get a slash.
std::u16string FormatEntryLine(std::u16string_view key, bool keyIsName, std::u16string_view value);
/// The line of an entry; empty when it has no value.
std::u16string FormatPdfObjectText(const PdfEntry& entry, bool keyIsName);
/// The key in the line of an entry. `keyLength` is without the slash, but with the brackets. The line alone does not
/// tell it, because keys may hold blanks.
std::u16string GetKeyFromItemText(std::u16string_view line, size_t keyLength);

/// True when the object, or what the reference leads to, has entries or elements.
bool HasPdfObjectChildren(QPD_Object* object);
/// The entries, sorted by key and without those that have an empty key. Empty for null.
std::vector<PdfEntry> GetDictionaryEntries(QPD_Dictionary* dictionary);
std::vector<PdfEntry> GetArrayEntries(QPD_Array* array);

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
