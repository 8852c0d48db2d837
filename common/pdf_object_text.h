// PDF objects as the property editors show them: lines such as "/Type    /Page" in a tree.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// An entry of a dictionary, or an element of an array under "[0]", "[1]" and so on.
struct PdfEntry {
  /// As the editors show it.
  std::u16string key;
  /// Borrowed, references followed; null when the reference leads nowhere.
  QPD_Object* value;
  /// The bytes of the key, which need not be a text. Empty in an array.
  std::string rawKey;
  /// As it stands in its container: a reference is still one.
  QPD_Object* stored;
};

/// A name as the editors show it. Of one that is no UTF-8 they show the bytes as a file has them: "#DCberschrift".
std::u16string ShowName(const std::string& bytes);

/// The editors tell real numbers and integers apart: their numbers in the list of type names go on behind the
/// `PDFObjectType` values, and `kPDFNumber` has no name.
enum PdfNumberKind : int { kPdfReal = 10, kPdfInteger = 11 };

namespace CGeneralUtils {

/// By type number, in the language of the first call; empty where a number has no name.
const std::vector<std::u16string>& GetPdfObjectTypeNames();

/// Empty for null and for a PDF null. A reference counts as a dictionary, whatever it leads to.
std::u16string FormatPdfObjectValue(QPD_Object* object);
/// The line of an entry: key, four blanks, value. Keys of dictionaries get a slash.
std::u16string FormatEntryLine(std::u16string_view key, bool keyIsName, std::u16string_view value);
/// That line; empty without a value.
std::u16string FormatPdfObjectText(const PdfEntry& entry, bool keyIsName);
/// The key in such a line. `keyLength` is without the slash, but with the brackets; the line alone does not tell it,
/// because keys may hold blanks.
std::u16string GetKeyFromItemText(std::u16string_view line, size_t keyLength);

/// Whether there is anything to unfold, also behind a reference.
bool HasPdfObjectChildren(QPD_Object* object);
/// Sorted by key; entries with an empty key are left out. Empty for null.
std::vector<PdfEntry> GetDictionaryEntries(QPD_Dictionary* dictionary);
std::vector<PdfEntry> GetArrayEntries(QPD_Array* array);

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
