/*
 * Binds the operations that objects of any kind share, the reading of their values and the making
 * of simple ones. Some reads look at the object itself and others first follow a reference with
 * Resolve, and the difference matters for indirect values. Strings go out as copies, except for
 * the C string, which points into the object.
 */
#include "platform/host/base/pdf_text.h"
#include "platform/host/base/strings.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/interface/pdf_object.h"

namespace host {
namespace {

// Looks at the type of the object itself, so a reference has to be resolved before it is passed
// in.
bool IsText(QPD_Object* object) { return object && (object->type == kPDFString || object->type == kPDFName); }

void ProvideAnyObject(HandleTables& tables) {
  tables.Provide(PDFObjectGetType, [](QPD_Object* object) -> int { return object->type; });
  // Unlike PDFObjectGetType, this looks behind a reference. One that leads nowhere counts as null.
  tables.Provide(PDFObjectGetDirectType, [](QPD_Object* object) -> int {
    QPD_Object* target = object->Resolve();
    return target ? target->type : kPDFNull;
  });
  tables.Provide(PDFObjectGetObjNum, [](QPD_Object* object) { return object->number; });
  tables.Provide(PDFObjectGetDirect, [](QPD_Object* object) { return object->Resolve(); });
  tables.Provide(PDFObjectGetDict, [](QPD_Object* object) { return object->Dictionary(); });
  tables.Provide(PDFObjectGetArray, [](QPD_Object* object) { return object->Array(); });
  tables.Provide(PDFObjectClone, [](QPD_Object* object, int) { return object->Clone(); });
  tables.Provide(PDFObjectRelease, Release);
}

void ProvideObjectValues(HandleTables& tables) {
  tables.Provide(PDFObjectGetNumber, [](QPD_Object* object) { return static_cast<float>(object->Number()); });
  tables.Provide(PDFObjectGetInteger, [](QPD_Object* object) { return object->Integer(); });
  tables.Provide(PDFObjectGetString,
                 [](QPD_Object* object, QS_ByteString** out) { Answer(out, std::string(object->Bytes())); });
  tables.Provide(PDFObjectGetCString, [](QPD_Object* object) -> const char* {
    QPD_Object* target = object->Resolve();
    // The pointer leads to the bytes of the object and lasts no longer than they do. Objects that
    // are neither strings nor names give null.
    return IsText(target) ? target->Bytes().data() : nullptr;
  });
  tables.Provide(PDFObjectGetUnicodeText, [](QPD_Object* object, QS_WideString** out) { Answer(out, object->Text()); });
  // The encoding that the caller names is ignored; DecodeForeignText works from the bytes alone.
  tables.Provide(PDFObjectDecodeString, [](QPD_Object* object, const char*, QS_WideString** out) {
    Answer(out, DecodeForeignText(object->Bytes()));
  });
}

void ProvideSimpleKinds(HandleTables& tables) {
  tables.Provide(PDFNullNew, NewNull);
  tables.Provide(PDFBooleanNew, [](int value) { return NewBoolean(value != 0); });

  tables.Provide(PDFNumberNewInteger, [](int value) { return NewInteger(value); });
  tables.Provide(PDFNumberNewFloat, [](float value) { return NewNumber(value); });
  // Makes a plain 0 or 1 for the interface.
  tables.Provide(PDFNumberIsInteger, [](QPD_Object* number) -> int { return number->IsInteger(); });

  tables.Provide(PDFStringNew, [](const char16_t* text) { return NewText(View(text)); });
  tables.Provide(PDFNameNew, [](const char* name) { return NewName(View(name)); });
  tables.Provide(PDFNameGetString, [](QPD_Object* name, QS_ByteString** out) {
    QPD_Object* target = name->Resolve();
    // Strings are refused here, although PDFObjectGetString would give their bytes. The caller
    // gets an empty string for them.
    Answer(out, target && target->type == kPDFName ? std::string(target->Bytes()) : std::string());
  });
}

}  // namespace

void ProvideObjects(HandleTables& tables) {
  ProvideAnyObject(tables);
  ProvideObjectValues(tables);
  ProvideSimpleKinds(tables);
}

}  // namespace host
