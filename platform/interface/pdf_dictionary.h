// PDF dictionaries. What holds for all PDF objects stands in pdf_object.h.
//
// Keys are without slash. An entry of another type than the one asked for reads like a missing one. What is stored
// replaces an earlier value and belongs to the dictionary from then on.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty dictionary, owned until it is stored; otherwise release it with PDFDictionaryRelease.
inline constexpr HostOperation<67, 0, QPD_Dictionary*()> PDFDictionaryNew{{"PDFDictionaryNew"}};

/// The value as stored: a reference stays one. Null when there is none.
inline constexpr HostOperation<67, 1, QPD_Object*(QPD_Dictionary* dictionary, const char* key)> PDFDictionaryGetElement{
    {"PDFDictionaryGetElement"}};

/// The value, references followed; null when it leads nowhere.
inline constexpr HostOperation<67, 2, QPD_Object*(QPD_Dictionary* dictionary, const char* key)>
    PDFDictionaryGetElementValue{{"PDFDictionaryGetElementValue"}};

/// The bytes of a string or name; empty, and an answer of 0, when there are none.
inline constexpr HostOperation<67, 3, int(QPD_Dictionary* dictionary, const char* key, QS_ByteString** out)>
    PDFDictionaryGetString{{"PDFDictionaryGetString"}};

/// The text of a string or name; empty when there is none.
inline constexpr HostOperation<67, 4, void(QPD_Dictionary* dictionary, const char* key, QS_WideString** out)>
    PDFDictionaryGetUnicodeText{{"PDFDictionaryGetUnicodeText"}};

/// The value as an integer; 0 when it is no number.
inline constexpr HostOperation<67, 5, int(QPD_Dictionary* dictionary, const char* key)> PDFDictionaryGetInteger{
    {"PDFDictionaryGetInteger"}};

/// The dictionary, or that of a stream, references followed; null when there is none.
inline constexpr HostOperation<67, 9, QPD_Dictionary*(QPD_Dictionary* dictionary, const char* key)>
    PDFDictionaryGetDict{{"PDFDictionaryGetDict"}};

/// The stream, references followed; null when there is none.
inline constexpr HostOperation<67, 10, QPD_Stream*(QPD_Dictionary* dictionary, const char* key)> PDFDictionaryGetStream{
    {"PDFDictionaryGetStream"}};

/// The array, references followed; null when there is none.
inline constexpr HostOperation<67, 11, QPD_Array*(QPD_Dictionary* dictionary, const char* key)> PDFDictionaryGetArray{
    {"PDFDictionaryGetArray"}};

/// The four numbers of an array as left, bottom, right and top, in whatever order the file has the sides; all zero when
/// there are none.
inline constexpr HostOperation<67, 12, FloatRect(QPD_Dictionary* dictionary, const char* key)> PDFDictionaryGetRect{
    {"PDFDictionaryGetRect"}};

/// Non-zero when the dictionary itself has the key.
inline constexpr HostOperation<67, 15, int(QPD_Dictionary* dictionary, const char* key)> PDFDictionaryKeyExist{
    {"PDFDictionaryKeyExist"}};

/// Where a walk over the entries begins; 0 for an empty dictionary.
inline constexpr HostOperation<67, 16, uint64_t(QPD_Dictionary* dictionary)> PDFDictionaryGetStartPosition{
    {"PDFDictionaryGetStartPosition"}};

/// The value at the position as stored, and its key. The position moves to the next entry, to 0 behind the last. The
/// dictionary must not change during the walk.
inline constexpr HostOperation<67, 17, QPD_Object*(QPD_Dictionary* dictionary, uint64_t* position, QS_ByteString** key)>
    PDFDictionaryGetNextElement{{"PDFDictionaryGetNextElement"}};

/// Stores an object: an indirect one as a reference to it, one that is stored elsewhere as a copy. The document may be
/// null.
inline constexpr HostOperation<
    67, 18, void(QPD_Dictionary* dictionary, const char* key, QPD_Object* value, QPD_Document* document), kAlsoForNull>
    PDFDictionarySetAt{{"PDFDictionarySetAt"}};

/// Stores a name, given in UTF-8 without slash.
inline constexpr HostOperation<67, 19, void(QPD_Dictionary* dictionary, const char* key, const char* name)>
    PDFDictionarySetName{{"PDFDictionarySetName"}};

/// Stores a string of these bytes.
inline constexpr HostOperation<67, 20, void(QPD_Dictionary* dictionary, const char* key, QS_ByteString* value)>
    PDFDictionarySetString{{"PDFDictionarySetString"}};

/// Stores an integer.
inline constexpr HostOperation<67, 21, void(QPD_Dictionary* dictionary, const char* key, int value)>
    PDFDictionarySetInteger{{"PDFDictionarySetInteger"}};

/// Stores true, or false for 0.
inline constexpr HostOperation<67, 29, void(QPD_Dictionary* dictionary, const char* key, int value)>
    PDFDictionarySetBoolean{{"PDFDictionarySetBoolean"}};

/// Removes an entry for good.
inline constexpr HostOperation<67, 30, void(QPD_Dictionary* dictionary, const char* key)> PDFDictionaryRemoveKey{
    {"PDFDictionaryRemoveKey"}};

/// The number of entries.
inline constexpr HostOperation<67, 33, int(QPD_Dictionary* dictionary)> PDFDictionaryGetCount{
    {"PDFDictionaryGetCount"}};

/// Stores an object in the same way as PDFDictionarySetAt.
inline constexpr HostOperation<67, 34, void(QPD_Dictionary* dictionary, const char* key, QPD_Object* value),
                               kAlsoForNull>
    PDFDictionarySetDirect{{"PDFDictionarySetDirect"}};

/// Frees a dictionary that was never stored.
inline constexpr HostOperation<67, 40, void(QPD_Dictionary* dictionary)> PDFDictionaryRelease{{"PDFDictionaryRelease"}};

/// Stores a text as a PDF text string.
inline constexpr HostOperation<67, 41, void(QPD_Dictionary* dictionary, const char* key, const char16_t* text)>
    PDFDictionarySetUnicodeText{{"PDFDictionarySetUnicodeText"}};

/// Stores a reference to the object, which becomes indirect when it was not.
inline constexpr HostOperation<
    67, 45, void(QPD_Dictionary* dictionary, const char* key, QPD_Document* document, QPD_Object* target)>
    PDFDictionarySetReferenceTo{{"PDFDictionarySetReferenceTo"}};
