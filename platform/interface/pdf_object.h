// PDF objects of every kind, and the simple kinds.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// 1 boolean, 2 number, 3 string, 4 name, 5 array, 6 dictionary, 7 stream, 8 null, 9 reference; the stored
/// object's own type, references are not followed.
inline constexpr HostOperation<61, 0, int(QPD_Object* obj)> PDFObjectGetType{{"PDFObjectGetType"}};

/// The object number, 0 for a direct object (also for the dictionary of a stream).
inline constexpr HostOperation<61, 1, uint32_t(QPD_Object* obj)> PDFObjectGetObjNum{{"PDFObjectGetObjNum"}};

/// Direct deep copy; references inside stay references; owned until given away, else PDFObjectRelease.
inline constexpr HostOperation<61, 3, QPD_Object*(QPD_Object* obj, int zero)> PDFObjectClone{{"PDFObjectClone"}};

/// Target of a reference, the object itself otherwise, borrowed; 0 when it does not resolve or for 0.
inline constexpr HostOperation<61, 6, QPD_Object*(QPD_Object* obj)> PDFObjectGetDirect{{"PDFObjectGetDirect"}};

/// Frees an object that was never stored; nothing for one that a document holds.
inline constexpr HostOperation<61, 7, void(QPD_Object* obj)> PDFObjectRelease{{"PDFObjectRelease"}};

/// The bytes of a string or name, empty for other kinds.
inline constexpr HostOperation<61, 8, void(QPD_Object* obj, QS_ByteString** out)> PDFObjectGetString{
    {"PDFObjectGetString"}};

/// Fills out with the text of a string or name decoded as PDF text (UTF-16BE, UTF-8 with mark, PDFDocEncoding).
inline constexpr HostOperation<61, 9, void(QPD_Object* obj, QS_WideString** out)> PDFObjectGetUnicodeText{
    {"PDFObjectGetUnicodeText"}};

/// Numeric value, 0 for other kinds.
inline constexpr HostOperation<61, 10, float(QPD_Object* obj)> PDFObjectGetNumber{{"PDFObjectGetNumber"}};

/// Integer value; a boolean's 0 or 1; resolves a reference (attribute values are read as stored).
inline constexpr HostOperation<61, 11, int(QPD_Object* obj)> PDFObjectGetInteger{{"PDFObjectGetInteger"}};

/// The dictionary itself, a stream's dictionary, or the one a reference names; 0 for any other kind (a plain MCID
/// number gives 0).
inline constexpr HostOperation<61, 12, QPD_Dictionary*(QPD_Object* obj)> PDFObjectGetDict{{"PDFObjectGetDict"}};

/// The array itself or the one behind a reference, borrowed; 0 for other kinds; same array = same handle (the
/// edit rules compare handles).
inline constexpr HostOperation<61, 13, QPD_Array*(QPD_Object* object)> PDFObjectGetArray{{"PDFObjectGetArray"}};

/// Replaces the value of a name object in place, so that the entry that holds it changes.
inline constexpr HostOperation<61, 14, void(QPD_Object* object, const char* text)> PDFObjectSetString{
    {"PDFObjectSetString"}};

/// Changes the text of a string in place, encoded as PDF text.
inline constexpr HostOperation<61, 15, void(QPD_Object* object, const char16_t* text, int length)>
    PDFObjectSetUnicodeText{{"PDFObjectSetUnicodeText"}};

/// Type code after a reference is followed.
inline constexpr HostOperation<61, 16, int(QPD_Object* object)> PDFObjectGetDirectType{{"PDFObjectGetDirectType"}};

/// The indirect object that holds a direct one (for a stream dictionary: the stream, whose number identifies the
/// XObject); 0 when none.
inline constexpr HostOperation<61, 19, QPD_Object*(QPD_Object* obj)> PDFObjectGetContainer{{"PDFObjectGetContainer"}};

/// Borrowed NUL-terminated text of a name or string, 0 for other kinds.
inline constexpr HostOperation<61, 22, const char*(QPD_Object* object)> PDFObjectGetCString{{"PDFObjectGetCString"}};

/// Name or string bytes decoded with the named encoding (utf-8).
inline constexpr HostOperation<61, 24, void(QPD_Object* obj, const char* charset, QS_WideString** out)>
    PDFObjectDecodeString{{"PDFObjectDecodeString"}};

/// New direct boolean, owned until it is put into a container.
inline constexpr HostOperation<62, 0, QPD_Object*(int value)> PDFBooleanNew{{"PDFBooleanNew"}};

/// New direct integer; owned until given to a container.
inline constexpr HostOperation<63, 0, QPD_Object*(int value)> PDFNumberNewInteger{{"PDFNumberNewInteger"}};

/// Non-zero for a number written as integer, 0 for a real such as 3.0.
inline constexpr HostOperation<63, 7, int(QPD_Object* number)> PDFNumberIsInteger{{"PDFNumberIsInteger"}};

/// Changes the value in place; a whole value must be written as an integer (RowSpan, ColSpan).
inline constexpr HostOperation<63, 10, void(QPD_Object* number, float value)> PDFNumberSetNumber{
    {"PDFNumberSetNumber"}};

/// The value (UserUnit).
inline constexpr HostOperation<63, 11, float(QPD_Object* number)> PDFNumberGetNumber{{"PDFNumberGetNumber"}};

/// Direct real number, owned until handed over.
inline constexpr HostOperation<63, 900, QPD_Object*(float value)> PDFNumberNewFloat{{"PDFNumberNewFloat"}};

/// New direct text string, encoded as PDF text; owned until given to a container.
inline constexpr HostOperation<64, 1, QPD_Object*(const char16_t* text)> PDFStringNew{{"PDFStringNew"}};

/// New direct name from UTF-8 bytes without slash, owned until it is put into a container.
inline constexpr HostOperation<65, 0, QPD_Object*(const char* name)> PDFNameNew{{"PDFNameNew"}};

/// Bytes of the name without slash; empty for another kind.
inline constexpr HostOperation<65, 1, void(QPD_Object* name, QS_ByteString** out)> PDFNameGetString{
    {"PDFNameGetString"}};

/// New null object, owned until stored.
inline constexpr HostOperation<71, 0, QPD_Object*()> PDFNullNew{{"PDFNullNew"}};

/// New reference object, owned until stored.
inline constexpr HostOperation<72, 0, QPD_Object*(QPD_Document* doc, uint32_t objectNumber)> PDFReferenceNew{
    {"PDFReferenceNew"}};

/// Object number it points to.
inline constexpr HostOperation<72, 2, uint32_t(QPD_Object* reference)> PDFReferenceGetObjNum{{"PDFReferenceGetObjNum"}};
