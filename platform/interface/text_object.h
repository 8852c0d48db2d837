// Text objects: what one operator shows. They are page objects, see page_object.h.
//
// An entry is a character or, with `kKerningCode`, kerning. Text space has the first character at its origin;
// lengths in it are before horizontal scaling.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

// Text states: PageObjectGetTextState.

/// The font size after the text matrix, measured along the line.
inline constexpr HostOperation<79, 7, float(QPD_TextState* state)> TextStateGetScaledSize{{"TextStateGetScaledSize"}};

/// The rendering mode, 0 to 7. Modes 1, 2, 5 and 6 stroke.
inline constexpr HostOperation<79, 16, int(QPD_TextState* state)> TextStateGetRenderMode{{"TextStateGetRenderMode"}};

// Text objects.

inline constexpr uint32_t kKerningCode = 0xFFFFFFFF;

/// The number of entries, kerning included.
inline constexpr HostOperation<83, 2, int(QPD_PageObject* text)> TextObjectCountChars{{"TextObjectCountChars"}};

/// The code of the entry and where it stands in text space.
inline constexpr HostOperation<83, 3, TextCharPos(QPD_PageObject* text, int index), kAlsoForNull> TextObjectGetCharPos{
    {"TextObjectGetCharPos"}};

/// The matrix from text space to the space of the list that holds the object.
inline constexpr HostOperation<83, 8, FloatMatrix(QPD_PageObject* text)> TextObjectGetTextMatrix{
    {"TextObjectGetTextMatrix"}};

/// The font, see font.h; null when there is none.
inline constexpr HostOperation<83, 9, QPD_Font*(QPD_PageObject* text)> TextObjectGetFont{{"TextObjectGetFont"}};

/// The font size, as Tf sets it.
inline constexpr HostOperation<83, 10, float(QPD_PageObject* text)> TextObjectGetFontSize{{"TextObjectGetFontSize"}};

/// The box of the entry in the space of the list that holds the object; all zero for kerning.
inline constexpr HostOperation<83, 22, FloatRect(QPD_PageObject* text, int index)> TextObjectGetCharBBox{
    {"TextObjectGetCharBBox"}};

/// Ends a change of the entries: boxes are measured anew.
inline constexpr HostOperation<83, 900, void(QPD_PageObject* text)> TextObjectAfterSetChars{
    {"TextObjectAfterSetChars"}};

/// Begins a change of the entries. Call it before the first and TextObjectAfterSetChars after the last.
inline constexpr HostOperation<83, 901, void(QPD_PageObject* text)> TextObjectBeforeSetChars{
    {"TextObjectBeforeSetChars"}};

/// The box of the entry's glyph in thousandths of the font size; all zero for kerning. The arguments without a name are
/// 1 and 0, the matrix is that of the text.
inline constexpr HostOperation<
    83, 902, FloatRect(QPD_PageObject* text, int index, int, int, FloatMatrix matrix, QPD_CharExtent* extent)>
    TextObjectGetCharBox{{"TextObjectGetCharBox"}};

/// The entries, to be worked on until others are set. The first one has no position, so that of entry i is
/// `positions[i-1]`: for a character how far it is from the first one, for kerning thousandths of the font size as in a
/// TJ array.
inline constexpr HostOperation<83, 903, void(QPD_PageObject* text, int* count, uint32_t** codes, float** positions),
                               kAlsoForNull>
    TextObjectGetCharsAndPositions{{"TextObjectGetCharsAndPositions"}};

/// The x of the first character in the space of the list.
inline constexpr HostOperation<83, 904, float(QPD_PageObject* text)> TextObjectGetPosX{{"TextObjectGetPosX"}};

/// The y of the first character in the space of the list.
inline constexpr HostOperation<83, 905, float(QPD_PageObject* text)> TextObjectGetPosY{{"TextObjectGetPosY"}};

/// Replaces the entries, given as TextObjectGetCharsAndPositions has them, and where the first character stands. The
/// positions of a single entry may be null.
inline constexpr HostOperation<
    83, 906, void(QPD_PageObject* text, int count, const uint32_t* codes, const float* positions, float x, float y)>
    TextObjectSetCharsAndPositions{{"TextObjectSetCharsAndPositions"}};
