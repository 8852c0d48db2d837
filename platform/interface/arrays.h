// The host's arrays, and sets of text ranges.
//
// An element out of range is 0 or null. What an operation appends stands at the end; IntArrayAdd and PtrArrayAdd answer
// its index.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

// Pointers. What they point to never belongs to the array.

/// A new empty array; release with PtrArrayDestroy.
inline constexpr HostOperation<4, 0, QS_PtrArray*()> PtrArrayNew{{"PtrArrayNew"}};

/// Frees the array.
inline constexpr HostOperation<4, 1, void(QS_PtrArray* array)> PtrArrayDestroy{{"PtrArrayDestroy"}};

/// The number of elements.
inline constexpr HostOperation<4, 2, int(QS_PtrArray* array)> PtrArrayGetSize{{"PtrArrayGetSize"}};

/// Empties the array.
inline constexpr HostOperation<4, 5, void(QS_PtrArray* array)> PtrArrayRemoveAll{{"PtrArrayRemoveAll"}};

/// The element at the index.
inline constexpr HostOperation<4, 6, void*(QS_PtrArray* array, int index)> PtrArrayGetAt{{"PtrArrayGetAt"}};

/// Appends an element.
inline constexpr HostOperation<4, 9, int(QS_PtrArray* array, void* element), -1> PtrArrayAdd{{"PtrArrayAdd"}};

// Numbers of 16 bits, such as page indexes.

/// A new empty array; release with WordArrayDestroy.
inline constexpr HostOperation<6, 0, QS_WordArray*()> WordArrayNew{{"WordArrayNew"}};

/// Frees the array.
inline constexpr HostOperation<6, 1, void(QS_WordArray* array)> WordArrayDestroy{{"WordArrayDestroy"}};

/// The number of elements.
inline constexpr HostOperation<6, 2, int(QS_WordArray* array)> WordArrayGetSize{{"WordArrayGetSize"}};

/// The element at the index.
inline constexpr HostOperation<6, 6, uint16_t(QS_WordArray* array, int index)> WordArrayGetAt{{"WordArrayGetAt"}};

/// Appends a number.
inline constexpr HostOperation<6, 9, void(QS_WordArray* array, uint16_t value)> WordArrayAdd{{"WordArrayAdd"}};

// Numbers of 32 bits.

/// A new empty array, for an operation to fill; release with DWordArrayDestroy.
inline constexpr HostOperation<7, 0, QS_DWordArray*()> DWordArrayNew{{"DWordArrayNew"}};

/// Frees the array.
inline constexpr HostOperation<7, 1, void(QS_DWordArray* array)> DWordArrayDestroy{{"DWordArrayDestroy"}};

/// The number of elements.
inline constexpr HostOperation<7, 2, int(QS_DWordArray* array)> DWordArrayGetSize{{"DWordArrayGetSize"}};

/// The element at the index.
inline constexpr HostOperation<7, 6, uint32_t(QS_DWordArray* array, int index)> DWordArrayGetAt{{"DWordArrayGetAt"}};

// Texts. The array has copies of its own.

/// A new empty array; release with WideStringArrayDestroy.
inline constexpr HostOperation<9, 0, QS_WideStringArray*()> WideStringArrayNew{{"WideStringArrayNew"}};

/// Frees the array with its texts.
inline constexpr HostOperation<9, 1, void(QS_WideStringArray* array)> WideStringArrayDestroy{
    {"WideStringArrayDestroy"}};

/// The text at the index.
inline constexpr HostOperation<9, 2, void(QS_WideStringArray* array, int index, QS_WideString** out)>
    WideStringArrayGetAt{{"WideStringArrayGetAt"}};

/// The number of texts.
inline constexpr HostOperation<9, 3, int(QS_WideStringArray* array)> WideStringArrayGetCount{
    {"WideStringArrayGetCount"}};

/// Appends a text.
inline constexpr HostOperation<9, 5, void(QS_WideStringArray* array, const char16_t* text)> WideStringArrayAdd{
    {"WideStringArrayAdd"}};

// Signed numbers.

/// A new empty array; release with IntArrayDestroy.
inline constexpr HostOperation<264, 0, QS_IntArray*()> IntArrayNew{{"IntArrayNew"}};

/// Frees the array.
inline constexpr HostOperation<264, 1, void(QS_IntArray* array)> IntArrayDestroy{{"IntArrayDestroy"}};

/// The number of elements.
inline constexpr HostOperation<264, 2, int(QS_IntArray* array)> IntArrayGetSize{{"IntArrayGetSize"}};

/// The element at the index.
inline constexpr HostOperation<264, 6, int(QS_IntArray* array, int index)> IntArrayGetAt{{"IntArrayGetAt"}};

/// Appends a number.
inline constexpr HostOperation<264, 9, int(QS_IntArray* array, int value), -1> IntArrayAdd{{"IntArrayAdd"}};

// Ranges of characters by page. The characters are those of the page's text page, see text_page.h.

/// A new empty set, for TextSelectionGetRanges to fill; release with TextRangeSetDestroy.
inline constexpr HostOperation<340, 0, QS_TextRangeSet*()> TextRangeSetNew{{"TextRangeSetNew"}};

/// Frees the set.
inline constexpr HostOperation<340, 1, void(QS_TextRangeSet* set)> TextRangeSetDestroy{{"TextRangeSetDestroy"}};

/// Appends the indexes of the pages that have ranges, ascending.
inline constexpr HostOperation<340, 2, void(QS_TextRangeSet* set, QS_IntArray* out)> TextRangeSetGetPages{
    {"TextRangeSetGetPages"}};

/// The number of ranges on the page.
inline constexpr HostOperation<340, 3, int(QS_TextRangeSet* set, int pageIndex)> TextRangeSetCountRanges{
    {"TextRangeSetCountRanges"}};

/// A range as the index of its first character in the low 32 bits and that of its last one in the high 32 bits.
inline constexpr HostOperation<340, 4, uint64_t(QS_TextRangeSet* set, int pageIndex, int index)> TextRangeSetGetRange{
    {"TextRangeSetGetRange"}};
