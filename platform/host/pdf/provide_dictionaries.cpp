/*
 * Binds the dictionary operations of the interface to QPD_Dictionary. C strings and string handles
 * become views on the way in, and found text is copied out through Answer. The storing operations
 * make a new object and pass it to Set, which releases it if there is no dictionary. A walk over
 * the entries begins with the start position and goes on until the position is 0.
 */
#include "platform/host/base/strings.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/interface/pdf_dictionary.h"

namespace host {
namespace {

void ProvideElements(HandleTables& tables) {
  tables.Provide(PDFDictionaryGetCount, [](QPD_Dictionary* dictionary) { return dictionary->Count(); });
  tables.Provide(PDFDictionaryKeyExist,
                 [](QPD_Dictionary* dictionary, const char* key) -> int { return dictionary->Has(View(key)); });
  tables.Provide(PDFDictionaryGetElement,
                 [](QPD_Dictionary* dictionary, const char* key) { return dictionary->Get(View(key)); });
  tables.Provide(PDFDictionaryGetElementValue,
                 [](QPD_Dictionary* dictionary, const char* key) { return dictionary->Value(View(key)); });
  tables.Provide(PDFDictionaryGetDict,
                 [](QPD_Dictionary* dictionary, const char* key) { return dictionary->GetDictionary(View(key)); });
  tables.Provide(PDFDictionaryGetArray,
                 [](QPD_Dictionary* dictionary, const char* key) { return dictionary->GetArray(View(key)); });
  tables.Provide(PDFDictionaryGetStream,
                 [](QPD_Dictionary* dictionary, const char* key) { return dictionary->GetStream(View(key)); });

  // A position is the index of the entry, counted from 1.
  tables.Provide(PDFDictionaryGetStartPosition,
                 [](QPD_Dictionary* dictionary) -> uint64_t { return dictionary->Count() > 0; });
  // Gives one entry and moves the position on. With 3 entries the caller starts at 1, gets entries
  // 0, 1 and 2 while the position goes to 2, 3 and 0, and stops at 0. A position isn't tied to a
  // key, so a dictionary that changes during the walk can make it name another entry.
  tables.Provide(PDFDictionaryGetNextElement,
                 [](QPD_Dictionary* dictionary, uint64_t* position, QS_ByteString** outKey) -> QPD_Object* {
                   if (!position) return nullptr;
                   const uint64_t count = dictionary->Count();
                   // Zero marks the end, and a position beyond the count can be left over from a
                   // time when there were more entries. In both cases the position and the key
                   // stay as they were.
                   if (*position == 0 || *position > count) return nullptr;
                   const auto& [key, value] = dictionary->Entries()[*position - 1];
                   Answer(outKey, std::string(key));
                   *position = *position < count ? *position + 1 : 0;
                   return value;
                 });
}

void ProvideTypedValues(HandleTables& tables) {
  tables.Provide(PDFDictionaryGetString, [](QPD_Dictionary* dictionary, const char* key, QS_ByteString** out) -> int {
    const std::string_view bytes = dictionary->GetBytes(View(key));
    Answer(out, std::string(bytes));
    // A string that is there but empty also answers 0, so the result doesn't tell it from a
    // missing one.
    return !bytes.empty();
  });
  tables.Provide(PDFDictionaryGetUnicodeText, [](QPD_Dictionary* dictionary, const char* key, QS_WideString** out) {
    Answer(out, dictionary->GetText(View(key)));
  });
  tables.Provide(PDFDictionaryGetInteger,
                 [](QPD_Dictionary* dictionary, const char* key) { return dictionary->GetInteger(View(key)); });
  tables.Provide(PDFDictionaryGetRect,
                 [](QPD_Dictionary* dictionary, const char* key) { return dictionary->GetRect(View(key)); });
}

/// Stores the value, which belongs to the dictionary from then on.
void Set(QPD_Dictionary* dictionary, const char* key, QPD_Object* value) {
  if (dictionary) {
    dictionary->Set(View(key), value);
  } else {
    // The caller has already given the value away, so nobody else would release it.
    Release(value);
  }
}

void ProvideStoring(HandleTables& tables) {
  tables.Provide(PDFDictionarySetAt, [](QPD_Dictionary* dictionary, const char* key, QPD_Object* value, QPD_Document*) {
    Set(dictionary, key, value);
  });
  // Set fits this operation as it stands. PDFDictionarySetAt does the same and ignores its
  // document.
  tables.Provide(PDFDictionarySetDirect, Set);
  tables.Provide(PDFDictionarySetName, [](QPD_Dictionary* dictionary, const char* key, const char* name) {
    Set(dictionary, key, NewName(View(name)));
  });
  tables.Provide(PDFDictionarySetString, [](QPD_Dictionary* dictionary, const char* key, QS_ByteString* value) {
    Set(dictionary, key, NewString(View(value)));
  });
  tables.Provide(PDFDictionarySetUnicodeText, [](QPD_Dictionary* dictionary, const char* key, const char16_t* text) {
    Set(dictionary, key, NewText(View(text)));
  });
  tables.Provide(PDFDictionarySetInteger, [](QPD_Dictionary* dictionary, const char* key, int value) {
    Set(dictionary, key, NewInteger(value));
  });
  tables.Provide(PDFDictionarySetBoolean, [](QPD_Dictionary* dictionary, const char* key, int value) {
    // Any value other than 0 counts as true.
    Set(dictionary, key, NewBoolean(value != 0));
  });
  tables.Provide(PDFDictionarySetReferenceTo,
                 [](QPD_Dictionary* dictionary, const char* key, QPD_Document* document, QPD_Object* target) {
                   // Add makes the target an object of the document and gives its number, to which
                   // the new reference points. Without a document or a target the old entry stays.
                   // Without a dictionary the target is still added, and just the reference is
                   // released.
                   if (document && target) Set(dictionary, key, NewReference(document, document->Add(target)));
                 });
}

void ProvideWholeDictionaries(HandleTables& tables) {
  tables.Provide(PDFDictionaryNew, NewDictionary);
  tables.Provide(PDFDictionaryRelease, [](QPD_Dictionary* dictionary) { Release(dictionary); });
  // Remove hands the value back instead of freeing it, so it is released here.
  tables.Provide(PDFDictionaryRemoveKey,
                 [](QPD_Dictionary* dictionary, const char* key) { Release(dictionary->Remove(View(key))); });
}

}  // namespace

void ProvideDictionaries(HandleTables& tables) {
  ProvideElements(tables);
  ProvideTypedValues(tables);
  ProvideStoring(tables);
  ProvideWholeDictionaries(tables);
}

}  // namespace host
