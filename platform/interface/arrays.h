// The host's array types and the set of selected text ranges.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty array of pointers, owned, release with PtrArrayDestroy; the pointers in it are not.
inline constexpr HostOperation<4, 0, QS_PtrArray*()> PtrArrayNew{{"PtrArrayNew"}};

/// Frees the array, not what its elements point to.
inline constexpr HostOperation<4, 1, void(QS_PtrArray* a)> PtrArrayDestroy{{"PtrArrayDestroy"}};

/// Number of elements.
inline constexpr HostOperation<4, 2, int(QS_PtrArray* a)> PtrArrayGetSize{{"PtrArrayGetSize"}};

/// Empties the array without touching what the pointers name.
inline constexpr HostOperation<4, 5, void(QS_PtrArray* array)> PtrArrayRemoveAll{{"PtrArrayRemoveAll"}};

/// Element at the index.
inline constexpr HostOperation<4, 6, void*(QS_PtrArray* a, int index)> PtrArrayGetAt{{"PtrArrayGetAt"}};

/// Appends the element (not owned by the list).
inline constexpr HostOperation<4, 9, int(QS_PtrArray* a, void* p)> PtrArrayAdd{{"PtrArrayAdd"}};

/// New empty array of 16-bit values, owned, release with WordArrayDestroy.
inline constexpr HostOperation<6, 0, QS_WordArray*()> WordArrayNew{{"WordArrayNew"}};

/// Frees the array.
inline constexpr HostOperation<6, 1, void(QS_WordArray* a)> WordArrayDestroy{{"WordArrayDestroy"}};

/// Number of 16-bit entries (page indexes).
inline constexpr HostOperation<6, 2, int(QS_WordArray* a)> WordArrayGetSize{{"WordArrayGetSize"}};

/// Element at the index (page index, read as 16 bits).
inline constexpr HostOperation<6, 6, uint16_t(QS_WordArray* a, int index)> WordArrayGetAt{{"WordArrayGetAt"}};

/// Appends a value.
inline constexpr HostOperation<6, 9, void(QS_WordArray* a, uint16_t v)> WordArrayAdd{{"WordArrayAdd"}};

/// New empty list, owned, release with DWordArrayDestroy; one per character record, the host fills it with the
/// code values.
inline constexpr HostOperation<7, 0, QS_DWordArray*()> DWordArrayNew{{"DWordArrayNew"}};

/// Releases the list.
inline constexpr HostOperation<7, 1, void(QS_DWordArray* a)> DWordArrayDestroy{{"DWordArrayDestroy"}};

/// Number of elements.
inline constexpr HostOperation<7, 2, int(QS_DWordArray* a)> DWordArrayGetSize{{"DWordArrayGetSize"}};

/// Element at the index (0-based page index).
inline constexpr HostOperation<7, 6, uint32_t(QS_DWordArray* a, int index)> DWordArrayGetAt{{"DWordArrayGetAt"}};

/// New empty array of wide strings, owned, release with WideStringArrayDestroy.
inline constexpr HostOperation<9, 0, QS_WideStringArray*()> WideStringArrayNew{{"WideStringArrayNew"}};

/// Frees the array with its texts.
inline constexpr HostOperation<9, 1, void(QS_WideStringArray* a)> WideStringArrayDestroy{{"WideStringArrayDestroy"}};

/// Copies the text at the index into out.
inline constexpr HostOperation<9, 2, void(QS_WideStringArray* a, int index, QS_WideString** out)> WideStringArrayGetAt{
    {"WideStringArrayGetAt"}};

/// Number of texts.
inline constexpr HostOperation<9, 3, int(QS_WideStringArray* array)> WideStringArrayGetCount{
    {"WideStringArrayGetCount"}};

/// Appends a copy of the text.
inline constexpr HostOperation<9, 5, void(QS_WideStringArray* array, const char16_t* text)> WideStringArrayAdd{
    {"WideStringArrayAdd"}};

/// New empty int array; owned, release with IntArrayDestroy.
inline constexpr HostOperation<264, 0, QS_IntArray*()> IntArrayNew{{"IntArrayNew"}};

/// Releases the array.
inline constexpr HostOperation<264, 1, void(QS_IntArray* a)> IntArrayDestroy{{"IntArrayDestroy"}};

/// Number of elements.
inline constexpr HostOperation<264, 2, int(QS_IntArray* a)> IntArrayGetSize{{"IntArrayGetSize"}};

/// Element at the index.
inline constexpr HostOperation<264, 6, int(QS_IntArray* a, int index)> IntArrayGetAt{{"IntArrayGetAt"}};

/// Appends a value.
inline constexpr HostOperation<264, 9, int(QS_IntArray* array, int value)> IntArrayAdd{{"IntArrayAdd"}};

/// New empty set, owned, release with TextRangeSetDestroy.
inline constexpr HostOperation<340, 0, QS_TextRangeSet*()> TextRangeSetNew{{"TextRangeSetNew"}};

/// Releases the set.
inline constexpr HostOperation<340, 1, void(QS_TextRangeSet* set)> TextRangeSetDestroy{{"TextRangeSetDestroy"}};

/// Page indices that have ranges, ascending.
inline constexpr HostOperation<340, 2, void(QS_TextRangeSet* set, QS_IntArray* out)> TextRangeSetGetPages{
    {"TextRangeSetGetPages"}};

/// Number of ranges on the page.
inline constexpr HostOperation<340, 3, int(QS_TextRangeSet* set, int pageIndex)> TextRangeSetCountRanges{
    {"TextRangeSetCountRanges"}};

/// First character index in the low 32 bits, last one (inclusive) in the high 32 bits.
inline constexpr HostOperation<340, 4, uint64_t(QS_TextRangeSet* set, int pageIndex, int index)> TextRangeSetGetRange{
    {"TextRangeSetGetRange"}};
