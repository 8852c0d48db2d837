// PDF arrays. What holds for all PDF objects stands in pdf_object.h.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty array, owned until it is stored; otherwise release it with PDFArrayRelease.
inline constexpr HostOperation<66, 0, QPD_Array*()> PDFArrayNew{{"PDFArrayNew"}};

/// The number of elements, null ones included.
inline constexpr HostOperation<66, 1, int(QPD_Array* array)> PDFArrayGetCount{{"PDFArrayGetCount"}};

/// The element as stored: a reference stays one. Null out of range.
inline constexpr HostOperation<66, 2, QPD_Object*(QPD_Array* array, int index)> PDFArrayGetElement{
    {"PDFArrayGetElement"}};

/// The element, references followed; null when it leads nowhere.
inline constexpr HostOperation<66, 3, QPD_Object*(QPD_Array* array, int index)> PDFArrayGetElementValue{
    {"PDFArrayGetElementValue"}};

/// The bytes of a string or name; empty for another type.
inline constexpr HostOperation<66, 6, void(QPD_Array* array, int index, QS_ByteString** out)> PDFArrayGetString{
    {"PDFArrayGetString"}};

/// The value of a number; 0 for another type.
inline constexpr HostOperation<66, 8, float(QPD_Array* array, uint32_t index)> PDFArrayGetNumber{{"PDFArrayGetNumber"}};

/// The dictionary, or that of a stream, references followed; null for another type.
inline constexpr HostOperation<66, 9, QPD_Dictionary*(QPD_Array* array, int index)> PDFArrayGetDict{
    {"PDFArrayGetDict"}};

// Editing. What is appended belongs to the array from then on.

/// Appends an object: an indirect one as a reference to it, one that is stored elsewhere as a copy. The document may be
/// null.
inline constexpr HostOperation<66, 16, void(QPD_Array* array, QPD_Object* object, QPD_Document* document), kAlsoForNull>
    PDFArrayAdd{{"PDFArrayAdd"}};

/// Appends a number.
inline constexpr HostOperation<66, 17, void(QPD_Array* array, float value)> PDFArrayAddNumber{{"PDFArrayAddNumber"}};

/// Appends a string of these bytes.
inline constexpr HostOperation<66, 19, void(QPD_Array* array, const char* bytes, int length)> PDFArrayAddString{
    {"PDFArrayAddString"}};

/// Appends a name, given in UTF-8 without slash.
inline constexpr HostOperation<66, 20, void(QPD_Array* array, const char* name)> PDFArrayAddName{{"PDFArrayAddName"}};

/// Appends a reference to the indirect object with that number.
inline constexpr HostOperation<66, 21, void(QPD_Array* array, QPD_Document* document, uint32_t objectNumber)>
    PDFArrayAddReference{{"PDFArrayAddReference"}};

/// Takes an element out. Its handle stays valid, so that it can be stored again.
inline constexpr HostOperation<66, 26, void(QPD_Array* array, uint32_t index, int)> PDFArrayRemoveAtIndex{
    {"PDFArrayRemoveAtIndex"}};

/// Frees an array that was never stored.
inline constexpr HostOperation<66, 28, void(QPD_Array* array)> PDFArrayRelease{{"PDFArrayRelease"}};
