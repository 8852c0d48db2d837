/*
 * Binds the array operations of the interface to the methods of QPD_Array. The typed reads fetch
 * an element through Value and answer an empty string, zero or null when there is none. The adding
 * operations make their object first and then pass it to Add, which settles who owns it.
 */
#include "platform/host/base/strings.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/interface/pdf_array.h"

namespace host {
namespace {

QPD_Object* Value(QPD_Array* array, int index) { return array->Value(index); }

void ProvideReading(HandleTables& tables) {
  tables.Provide(PDFArrayGetCount, [](QPD_Array* array) { return array->Count(); });
  tables.Provide(PDFArrayGetElement, [](QPD_Array* array, int index) { return array->At(index); });
  tables.Provide(PDFArrayGetElementValue, Value);
  tables.Provide(PDFArrayGetString, [](QPD_Array* array, int index, QS_ByteString** out) {
    QPD_Object* value = Value(array, index);
    // Answers even when the element is missing, so the caller gets an empty string then.
    Answer(out, value ? std::string(value->Bytes()) : std::string());
  });
  tables.Provide(PDFArrayGetNumber, [](QPD_Array* array, uint32_t index) {
    // The index comes unsigned here but signed in the other reads, so 0xFFFFFFFF reaches Value as
    // -1.
    QPD_Object* value = Value(array, static_cast<int>(index));
    return value ? static_cast<float>(value->Number()) : 0;
  });
  tables.Provide(PDFArrayGetDict, [](QPD_Array* array, int index) {
    QPD_Object* value = Value(array, index);
    return value ? value->Dictionary() : nullptr;
  });
}

// Hands the value to the array, or releases it if there is no array. The value exists before the
// array is checked, so it would leak without the second branch.
void Add(QPD_Array* array, QPD_Object* value) {
  if (array) {
    array->Add(value);
  } else {
    Release(value);
  }
}

void ProvideWriting(HandleTables& tables) {
  tables.Provide(PDFArrayNew, NewArray);
  tables.Provide(PDFArrayRelease, [](QPD_Array* array) { Release(array); });
  tables.Provide(PDFArrayAdd, [](QPD_Array* array, QPD_Object* object, QPD_Document*) { Add(array, object); });
  tables.Provide(PDFArrayAddNumber, [](QPD_Array* array, float value) { Add(array, NewNumber(value)); });
  tables.Provide(PDFArrayAddString,
                 [](QPD_Array* array, const char* bytes, int length) { Add(array, NewString(View(bytes, length))); });
  tables.Provide(PDFArrayAddName, [](QPD_Array* array, const char* name) { Add(array, NewName(View(name))); });
  tables.Provide(PDFArrayAddReference,
                 [](QPD_Array* array, QPD_Document* pdf, uint32_t number) { Add(array, NewReference(pdf, number)); });
  tables.Provide(PDFArrayRemoveAtIndex,
                 [](QPD_Array* array, uint32_t index, int) { array->RemoveAt(static_cast<int>(index)); });
}

}  // namespace

void ProvidePdfArrays(HandleTables& tables) {
  ProvideReading(tables);
  ProvideWriting(tables);
}

}  // namespace host
