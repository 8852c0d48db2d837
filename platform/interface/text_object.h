// Text objects: characters, positions, state.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Font size as set by Tf.
inline constexpr HostOperation<79, 6, float(QPD_TextState* state)> TextStateGetFontSize{{"TextStateGetFontSize"}};

/// Font size after horizontal scaling by the text matrix; divided by the font size it gives the advance ratio.
inline constexpr HostOperation<79, 7, float(QPD_TextState* state)> TextStateGetScaledSize{{"TextStateGetScaledSize"}};

/// Text rendering mode 0-7; 1, 2, 5, 6 are stroked.
inline constexpr HostOperation<79, 16, int(QPD_TextState* state)> TextStateGetRenderMode{{"TextStateGetRenderMode"}};

/// Character spacing in text-space units.
inline constexpr HostOperation<79, 18, float(QPD_TextState* state)> TextStateGetCharSpace{{"TextStateGetCharSpace"}};

/// Word spacing in text-space units.
inline constexpr HostOperation<79, 19, float(QPD_TextState* state)> TextStateGetWordSpace{{"TextStateGetWordSpace"}};

/// Number of entries, kerning entries included; the range of the index of TextObjectGetCharPos.
inline constexpr HostOperation<83, 2, int(QPD_PageObject* text)> TextObjectCountChars{{"TextObjectCountChars"}};

/// The entry at the index: character code (0xFFFFFFFF for kerning) and position in text space.
inline constexpr HostOperation<83, 3, TextCharPos(QPD_PageObject* text, int index)> TextObjectGetCharPos{
    {"TextObjectGetCharPos"}};

/// The number of entries, the same as TextObjectCountChars.
inline constexpr HostOperation<83, 4, int(QPD_PageObject* text)> TextObjectGetCharCount{{"TextObjectGetCharCount"}};

/// Code of a character; called with index -1 on a one-character object, which must give that character.
inline constexpr HostOperation<83, 5, void(QPD_PageObject* textObject, int index, uint32_t* code, uint32_t* other)>
    TextObjectGetItemCode{{"TextObjectGetItemCode"}};

/// Text space to the space of the list that holds the object.
inline constexpr HostOperation<83, 8, FloatMatrix(QPD_PageObject* text)> TextObjectGetTextMatrix{
    {"TextObjectGetTextMatrix"}};

/// Font, borrowed; 0 when none.
inline constexpr HostOperation<83, 9, QPD_Font*(QPD_PageObject* text)> TextObjectGetFont{{"TextObjectGetFont"}};

/// Font size.
inline constexpr HostOperation<83, 10, float(QPD_PageObject* text)> TextObjectGetFontSize{{"TextObjectGetFontSize"}};

/// Box of the character at the index within the object, page space; empty for none.
inline constexpr HostOperation<83, 22, FloatRect(QPD_PageObject* text, int index)> TextObjectGetCharBBox{
    {"TextObjectGetCharBBox"}};

/// The sum of the advances, also for a space.
inline constexpr HostOperation<83, 23, float(QPD_PageObject* text)> TextObjectGetWidth{{"TextObjectGetWidth"}};

/// The code of the entry at the index (0xFFFFFFFF for kerning).
inline constexpr HostOperation<83, 24, uint32_t(QPD_PageObject* text, int index, uint32_t* code, float* position)>
    TextObjectGetCharInfo{{"TextObjectGetCharInfo"}};

/// Ends a change of entries; box and origins are then recomputed.
inline constexpr HostOperation<83, 900, void(QPD_PageObject* text)> TextObjectAfterSetChars{
    {"TextObjectAfterSetChars"}};

/// Begins a change of entries.
inline constexpr HostOperation<83, 901, void(QPD_PageObject* text)> TextObjectBeforeSetChars{
    {"TextObjectBeforeSetChars"}};

/// Real glyph box of one entry in thousandths of the font size.
inline constexpr HostOperation<
    83, 902, FloatRect(QPD_PageObject* text, int index, int one, int zero, FloatMatrix matrix, QPD_CharExtent* extent)>
    TextObjectGetCharBox{{"TextObjectGetCharBox"}};

/// Count codes and count - 1 positions (entry i has its value at i - 1), for the caller to work on; they last until the
/// entries are replaced.
inline constexpr HostOperation<83, 903, void(QPD_PageObject* text, int* count, uint32_t** codes, float** positions)>
    TextObjectGetCharsAndPositions{{"TextObjectGetCharsAndPositions"}};

/// X of the text position (text matrix field 4).
inline constexpr HostOperation<83, 904, float(QPD_PageObject* text)> TextObjectGetPosX{{"TextObjectGetPosX"}};

/// Y of the text position (field 5).
inline constexpr HostOperation<83, 905, float(QPD_PageObject* text)> TextObjectGetPosY{{"TextObjectGetPosY"}};

/// Replaces the entries and the text position; positions 0 for a single entry.
inline constexpr HostOperation<
    83, 906, void(QPD_PageObject* text, int count, const uint32_t* codes, const float* positions, float x, float y)>
    TextObjectSetCharsAndPositions{{"TextObjectSetCharsAndPositions"}};
