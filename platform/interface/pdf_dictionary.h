// PDF dictionaries.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New empty dictionary, owned until stored (set, added to a document, or given to a mark item).
inline constexpr HostOperation<67, 0, QPD_Dictionary*()> PDFDictionaryNew{{"PDFDictionaryNew"}};

/// Value as stored, references not followed; borrowed; null when absent; keys without the slash.
inline constexpr HostOperation<67, 1, QPD_Object*(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetElement{
    {"PDFDictionaryGetElement"}};

/// The entry with references followed; borrowed, the same handle each time, 0 when absent.
inline constexpr HostOperation<67, 2, QPD_Object*(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetElementValue{
    {"PDFDictionaryGetElementValue"}};

/// Raw bytes of a string or name value; empty for another kind or a missing key.
inline constexpr HostOperation<67, 3, int(QPD_Dictionary* dict, const char* key, QS_ByteString** out)>
    PDFDictionaryGetString{{"PDFDictionaryGetString"}};

/// Text of a string (PDF text string) or name value, empty when absent.
inline constexpr HostOperation<67, 4, void(QPD_Dictionary* dict, const char* key, QS_WideString** out)>
    PDFDictionaryGetUnicodeText{{"PDFDictionaryGetUnicodeText"}};

/// Integer value, 0 when absent (R of the encryption dictionary).
inline constexpr HostOperation<67, 5, int(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetInteger{
    {"PDFDictionaryGetInteger"}};

/// Integer value of the dictionary's own entry (no inheritance), the default when absent.
inline constexpr HostOperation<67, 6, int(QPD_Dictionary* dict, const char* key, int def)>
    PDFDictionaryGetIntegerDefault{{"PDFDictionaryGetIntegerDefault"}};

/// Boolean value; 0 when absent.
inline constexpr HostOperation<67, 7, int(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetBoolean{
    {"PDFDictionaryGetBoolean"}};

/// Dictionary (or stream's dictionary) of the entry, references followed; borrowed; one handle per PDF object,
/// compared by value; 0 for other kinds.
inline constexpr HostOperation<67, 9, QPD_Dictionary*(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetDict{
    {"PDFDictionaryGetDict"}};

/// Stream of the entry, references followed; borrowed, 0 otherwise.
inline constexpr HostOperation<67, 10, QPD_Stream*(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetStream{
    {"PDFDictionaryGetStream"}};

/// Array value, references resolved, borrowed; 0 otherwise; same array = same handle.
inline constexpr HostOperation<67, 11, QPD_Array*(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetArray{
    {"PDFDictionaryGetArray"}};

/// Four numbers of the entry as written (not normalised), all 0 when absent.
inline constexpr HostOperation<67, 12, FloatRect(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetRect{
    {"PDFDictionaryGetRect"}};

/// Non-zero when the dictionary itself holds the key.
inline constexpr HostOperation<67, 15, int(QPD_Dictionary* dict, const char* key)> PDFDictionaryKeyExist{
    {"PDFDictionaryKeyExist"}};

/// Position of the first entry, 0 when the dictionary is empty.
inline constexpr HostOperation<67, 16, uint64_t(QPD_Dictionary* dict)> PDFDictionaryGetStartPosition{
    {"PDFDictionaryGetStartPosition"}};

/// Value as stored at the position, key written to outKey, position moved on (0 after the last); the dictionary
/// is not changed during the walk.
inline constexpr HostOperation<67, 17, QPD_Object*(QPD_Dictionary* dict, uint64_t* pos, QS_ByteString** outKey)>
    PDFDictionaryGetNextElement{{"PDFDictionaryGetNextElement"}};

/// Stores the object under the key, replacing an earlier value; document 0 = directly; the dictionary takes
/// ownership.
inline constexpr HostOperation<67, 18,
                               void(QPD_Dictionary* dict, const char* key, QPD_Object* value, QPD_Document* pdf)>
    PDFDictionarySetAt{{"PDFDictionarySetAt"}};

/// Stores a name from UTF-8 bytes without slash (a media type holds a slash of its own).
inline constexpr HostOperation<67, 19, void(QPD_Dictionary* dict, const char* key, const char* name)>
    PDFDictionarySetName{{"PDFDictionarySetName"}};

/// Stores a string with exactly these bytes, NUL bytes included.
inline constexpr HostOperation<67, 20, void(QPD_Dictionary* dict, const char* key, QS_ByteString* value)>
    PDFDictionarySetString{{"PDFDictionarySetString"}};

/// Stores an integer (file sizes are passed as unsigned 32-bit).
inline constexpr HostOperation<67, 21, void(QPD_Dictionary* dict, const char* key, int value)> PDFDictionarySetInteger{
    {"PDFDictionarySetInteger"}};

/// Stores a number; a whole value must be written as an integer (/Count).
inline constexpr HostOperation<67, 22, void(QPD_Dictionary* dict, const char* key, float value)> PDFDictionarySetNumber{
    {"PDFDictionarySetNumber"}};

/// Stores a reference to the object.
inline constexpr HostOperation<67, 23, void(QPD_Dictionary* dict, const char* key, QPD_Document* pdf, uint32_t objNum)>
    PDFDictionarySetReference{{"PDFDictionarySetReference"}};

/// Sets the entry to true or false.
inline constexpr HostOperation<67, 29, void(QPD_Dictionary* dict, const char* key, int value)> PDFDictionarySetBoolean{
    {"PDFDictionarySetBoolean"}};

/// Removes the entry, nothing when absent (StructParent, StructParents).
inline constexpr HostOperation<67, 30, void(QPD_Dictionary* dict, const char* key)> PDFDictionaryRemoveKey{
    {"PDFDictionaryRemoveKey"}};

/// Number of entries.
inline constexpr HostOperation<67, 33, int(QPD_Dictionary* dict)> PDFDictionaryGetCount{{"PDFDictionaryGetCount"}};

/// Stores the object as it is given (an indirect one stays a reference); ownership passes.
inline constexpr HostOperation<67, 34, void(QPD_Dictionary* dict, const char* key, QPD_Object* value)>
    PDFDictionarySetDirect{{"PDFDictionarySetDirect"}};

/// Fills out with the bytes of the entry, with the default when absent.
inline constexpr HostOperation<
    67, 39, void(QPD_Dictionary* dict, const char* key, const char* defaultText, QS_ByteString** out)>
    PDFDictionaryGetStringDefault{{"PDFDictionaryGetStringDefault"}};

/// Releases a new dictionary that was not stored.
inline constexpr HostOperation<67, 40, void(QPD_Dictionary* dict)> PDFDictionaryRelease{{"PDFDictionaryRelease"}};

/// Stores the text as PDF text string.
inline constexpr HostOperation<67, 41, void(QPD_Dictionary* dict, const char* key, const char16_t* text)>
    PDFDictionarySetUnicodeText{{"PDFDictionarySetUnicodeText"}};

/// Replaces all entries of dst by copies of src's; dst keeps its handle and object number.
inline constexpr HostOperation<67, 42, void(QPD_Dictionary* dst, QPD_Dictionary* src)> PDFDictionaryCopyFrom{
    {"PDFDictionaryCopyFrom"}};

/// Stores the value as given (references, null), the dictionary takes it over.
inline constexpr HostOperation<67, 43, void(QPD_Dictionary* dict, const char* key, QPD_Object* value)>
    PDFDictionarySetElement{{"PDFDictionarySetElement"}};

/// Removes the entry; with freeValue 0 the value stays valid and may be stored again.
inline constexpr HostOperation<67, 44, void(QPD_Dictionary* dict, const char* key, int freeValue)>
    PDFDictionaryClearKey{{"PDFDictionaryClearKey"}};

/// Stores a reference to an object that was made indirect before.
inline constexpr HostOperation<67, 45,
                               void(QPD_Dictionary* dict, const char* key, QPD_Document* document, QPD_Object* target)>
    PDFDictionarySetReferenceTo{{"PDFDictionarySetReferenceTo"}};

/// Name object under the key, borrowed, 0 when it is no name.
inline constexpr HostOperation<67, 48, QPD_Object*(QPD_Dictionary* dict, const char* key)> PDFDictionaryGetNameObject{
    {"PDFDictionaryGetNameObject"}};
