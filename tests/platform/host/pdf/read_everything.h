// Asks a document for all that it holds.
#pragma once

#include "platform/host/pdf/document.h"

namespace test {

inline void ReadObject(QPD_Object* object) {
  object->Text();
  object->Integer();
  object->Resolve();
  if (object->type == kPDFArray) {
    for (QPD_Object* element : static_cast<QPD_Array*>(object)->Elements()) ReadObject(element);
  } else if (object->type == kPDFDictionary) {
    for (const auto& [key, value] : static_cast<QPD_Dictionary*>(object)->Entries()) ReadObject(value);
  } else if (object->type == kPDFStream) {
    ReadObject(object->Dictionary());
    static_cast<QPD_Stream*>(object)->Decoded();
  }
}

/// Reads objects up to a number that no honest small file reaches.
inline void ReadEverything(QPD_Document& document) {
  for (uint32_t number = 1; number <= document.LastNumber() && number < 200000; ++number)
    if (QPD_Object* object = document.Object(number)) ReadObject(object);
  for (int page = 0; page < document.PageCount(); ++page) document.PageEntry(document.Page(page), "Resources");
}

}  // namespace test
