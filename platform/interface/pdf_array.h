// PDF arrays.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New empty direct array, owned; release with PDFArrayRelease unless stored.
inline constexpr HostOperation<66, 0, QPD_Array*()> PDFArrayNew{{"PDFArrayNew"}};

/// Number of elements, nulls included.
inline constexpr HostOperation<66, 1, int(QPD_Array* a)> PDFArrayGetCount{{"PDFArrayGetCount"}};

/// Element as stored (a reference stays a reference), borrowed, the same handle at every call; 0 out of range.
inline constexpr HostOperation<66, 2, QPD_Object*(QPD_Array* array, int index)> PDFArrayGetElement{
    {"PDFArrayGetElement"}};

/// The element with references followed, borrowed; 0 when it leads nowhere.
inline constexpr HostOperation<66, 3, QPD_Object*(QPD_Array* a, int index)> PDFArrayGetElementValue{
    {"PDFArrayGetElementValue"}};

/// Fills out with the bytes of the element when it is a string or name, else empty.
inline constexpr HostOperation<66, 6, void(QPD_Array* array, int index, QS_ByteString** out)> PDFArrayGetString{
    {"PDFArrayGetString"}};

/// Element as number, 0 for other kinds.
inline constexpr HostOperation<66, 8, float(QPD_Array* array, uint32_t index)> PDFArrayGetNumber{{"PDFArrayGetNumber"}};

/// Dictionary at the index, reference followed; null when it is none.
inline constexpr HostOperation<66, 9, QPD_Dictionary*(QPD_Array* a, int index)> PDFArrayGetDict{{"PDFArrayGetDict"}};

/// Removes the element and closes the gap.
inline constexpr HostOperation<66, 15, void(QPD_Array* a, int index)> PDFArrayRemoveAt{{"PDFArrayRemoveAt"}};

/// Appends; an indirect object is stored as a reference (document given), a direct one as itself; document 0 for
/// new direct objects; the array takes ownership.
inline constexpr HostOperation<66, 16, void(QPD_Array* array, QPD_Object* object, QPD_Document* document)> PDFArrayAdd{
    {"PDFArrayAdd"}};

/// Appends a real number.
inline constexpr HostOperation<66, 17, void(QPD_Array* array, float value)> PDFArrayAddNumber{{"PDFArrayAddNumber"}};

/// Appends an integer.
inline constexpr HostOperation<66, 18, void(QPD_Array* array, int value)> PDFArrayAddInteger{{"PDFArrayAddInteger"}};

/// Appends a string object with those bytes.
inline constexpr HostOperation<66, 19, void(QPD_Array* array, const char* bytes, int length)> PDFArrayAddString{
    {"PDFArrayAddString"}};

/// Appends a name from UTF-8 bytes without slash.
inline constexpr HostOperation<66, 20, void(QPD_Array* array, const char* name)> PDFArrayAddName{{"PDFArrayAddName"}};

/// Appends a reference to the object.
inline constexpr HostOperation<66, 21, void(QPD_Array* a, QPD_Document* pdf, uint32_t objNum)> PDFArrayAddReference{
    {"PDFArrayAddReference"}};

/// Removes the element; handles to it stay valid and may be stored again.
inline constexpr HostOperation<66, 26, void(QPD_Array* array, uint32_t index, int zero)> PDFArrayRemoveAtIndex{
    {"PDFArrayRemoveAtIndex"}};

/// Releases a new array that was not stored.
inline constexpr HostOperation<66, 28, void(QPD_Array* array)> PDFArrayRelease{{"PDFArrayRelease"}};
