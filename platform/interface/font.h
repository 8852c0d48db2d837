// Fonts: text, widths and boxes of character codes.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Non-zero when codes can be turned into text.
inline constexpr HostOperation<99, 13, int(QPD_Font* font)> PDFFontCanMapUnicode{{"PDFFontCanMapUnicode"}};

/// Fills out with the text of the code (ToUnicode, then encoding); empty when unknown; may hold several units.
inline constexpr HostOperation<99, 24, void(QPD_Font* font, uint32_t code, QS_WideString** out)> PDFFontGetUnicode{
    {"PDFFontGetUnicode"}};

/// Advance width in thousandths of the font size.
inline constexpr HostOperation<99, 36, int(QPD_Font* font, uint32_t code)> PDFFontGetCharWidth{{"PDFFontGetCharWidth"}};

/// As PDFFontGetUnicode; empty when the code has no text.
inline constexpr HostOperation<99, 49, void(QPD_Font* font, uint32_t code, QS_WideString** out)> PDFFontGetCodeText{
    {"PDFFontGetCodeText"}};

/// CID font, 0 for a simple font.
inline constexpr HostOperation<99, 900, QPD_CIDFont*(QPD_Font* font)> PDFFontGetCIDFont{{"PDFFontGetCIDFont"}};

/// Glyph box in thousandths; first and third value are read (left, right).
inline constexpr HostOperation<99, 901, IntRect(QPD_Font* font, uint32_t code)> PDFFontGetCharBBox{
    {"PDFFontGetCharBBox"}};

/// Font box in thousandths; second and fourth value are read (vertical extent).
inline constexpr HostOperation<99, 902, IntRect(QPD_Font* font)> PDFFontGetFontBBox{{"PDFFontGetFontBBox"}};

/// Non-zero for vertical writing.
inline constexpr HostOperation<99, 903, int(QPD_CIDFont* font)> PDFFontIsVertWriting{{"PDFFontIsVertWriting"}};

/// CID of the code.
inline constexpr HostOperation<901, 0, uint32_t(QPD_CIDFont* font, uint32_t code)> CIDFontCIDFromCharCode{
    {"CIDFontCIDFromCharCode"}};

/// Bytes of the code; word spacing counts only when code 32 has one byte.
inline constexpr HostOperation<901, 1, int(QPD_CIDFont* font, uint32_t code)> CIDFontGetCharSize{
    {"CIDFontGetCharSize"}};

/// Signed vertical advance in thousandths.
inline constexpr HostOperation<901, 2, int16_t(QPD_CIDFont* font, uint32_t cid)> CIDFontGetVertWidth{
    {"CIDFontGetVertWidth"}};

/// Non-zero for vertical writing.
inline constexpr HostOperation<901, 3, int(QPD_CIDFont* font)> CIDFontIsVertWriting{{"CIDFontIsVertWriting"}};

/// Scratch object, owned, release with CharExtentRelease.
inline constexpr HostOperation<902, 0, QPD_CharExtent*()> CharExtentCreate{{"CharExtentCreate"}};

/// Frees it.
inline constexpr HostOperation<902, 1, void(QPD_CharExtent* extent)> CharExtentRelease{{"CharExtentRelease"}};
