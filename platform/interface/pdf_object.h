// PDF objects of every type, and new ones of the simple types.
//
// An object has one handle for as long as its document is open, whatever way leads to it: compare handles to tell
// whether two objects are the same. A new object is a direct one and belongs to the caller until it is stored in an
// array, a dictionary or a document. One that is never stored is released.
//
// What asks for a value follows references, and answers 0, null or an empty text for an object of another type.
// Names are without slash.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The `PDFObjectType` of the object itself: a reference is one.
inline constexpr HostOperation<61, 0, int(QPD_Object* object), kPDFNull> PDFObjectGetType{{"PDFObjectGetType"}};

/// The object number; 0 for a direct object, such as the dictionary of a stream.
inline constexpr HostOperation<61, 1, uint32_t(QPD_Object* object)> PDFObjectGetObjNum{{"PDFObjectGetObjNum"}};

/// A direct copy of the object with all that it holds, owned until it is stored; otherwise release it with
/// PDFObjectRelease. References stay references.
inline constexpr HostOperation<61, 3, QPD_Object*(QPD_Object* object, int)> PDFObjectClone{{"PDFObjectClone"}};

/// What a reference leads to, null when nothing; any other object itself.
inline constexpr HostOperation<61, 6, QPD_Object*(QPD_Object* object)> PDFObjectGetDirect{{"PDFObjectGetDirect"}};

/// Frees an object that was never stored. Nothing happens to one that a document holds.
inline constexpr HostOperation<61, 7, void(QPD_Object* object)> PDFObjectRelease{{"PDFObjectRelease"}};

/// The bytes of a string or name.
inline constexpr HostOperation<61, 8, void(QPD_Object* object, QS_ByteString** out)> PDFObjectGetString{
    {"PDFObjectGetString"}};

/// The text of a string, name or stream, for people to read.
inline constexpr HostOperation<61, 9, void(QPD_Object* object, QS_WideString** out)> PDFObjectGetUnicodeText{
    {"PDFObjectGetUnicodeText"}};

/// The value of a number.
inline constexpr HostOperation<61, 10, float(QPD_Object* object)> PDFObjectGetNumber{{"PDFObjectGetNumber"}};

/// The value of a number without its fraction; 1 for true.
inline constexpr HostOperation<61, 11, int(QPD_Object* object)> PDFObjectGetInteger{{"PDFObjectGetInteger"}};

/// The dictionary, or that of a stream.
inline constexpr HostOperation<61, 12, QPD_Dictionary*(QPD_Object* object)> PDFObjectGetDict{{"PDFObjectGetDict"}};

/// The array.
inline constexpr HostOperation<61, 13, QPD_Array*(QPD_Object* object)> PDFObjectGetArray{{"PDFObjectGetArray"}};

/// The `PDFObjectType` of what a reference leads to, or of the object itself.
inline constexpr HostOperation<61, 16, int(QPD_Object* object)> PDFObjectGetDirectType{{"PDFObjectGetDirectType"}};

/// The bytes of a string or name with a NUL behind them, valid until the object changes. Null for another type.
inline constexpr HostOperation<61, 22, const char*(QPD_Object* object)> PDFObjectGetCString{{"PDFObjectGetCString"}};

/// The text of a string or name whose bytes are in the charset, "utf-8".
inline constexpr HostOperation<61, 24, void(QPD_Object* object, const char* charset, QS_WideString** out)>
    PDFObjectDecodeString{{"PDFObjectDecodeString"}};

// The simple types. New objects are owned until they are stored; otherwise release them with PDFObjectRelease.

/// A new boolean.
inline constexpr HostOperation<62, 0, QPD_Object*(int value)> PDFBooleanNew{{"PDFBooleanNew"}};

/// A new integer.
inline constexpr HostOperation<63, 0, QPD_Object*(int value)> PDFNumberNewInteger{{"PDFNumberNewInteger"}};

/// Non-zero for a number that is written as an integer, unlike 3.0.
inline constexpr HostOperation<63, 7, int(QPD_Object* number)> PDFNumberIsInteger{{"PDFNumberIsInteger"}};

/// A new number. A whole one is written as an integer.
inline constexpr HostOperation<63, 900, QPD_Object*(float value)> PDFNumberNewFloat{{"PDFNumberNewFloat"}};

/// A new text string.
inline constexpr HostOperation<64, 1, QPD_Object*(const char16_t* text)> PDFStringNew{{"PDFStringNew"}};

/// A new name, given in UTF-8.
inline constexpr HostOperation<65, 0, QPD_Object*(const char* name)> PDFNameNew{{"PDFNameNew"}};

/// The bytes of a name.
inline constexpr HostOperation<65, 1, void(QPD_Object* name, QS_ByteString** out)> PDFNameGetString{
    {"PDFNameGetString"}};

/// A new null object.
inline constexpr HostOperation<71, 0, QPD_Object*()> PDFNullNew{{"PDFNullNew"}};
