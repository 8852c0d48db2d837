// Fonts of text objects: what a character code means, how far it advances, how large it is. Measures are in thousandths
// of the font size.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Non-zero when the font tells the text of its codes.
inline constexpr HostOperation<99, 13, int(QPD_Font* font)> PDFFontCanMapUnicode{{"PDFFontCanMapUnicode"}};

/// The text of a code, which may be several characters; empty when it is not known.
inline constexpr HostOperation<99, 24, void(QPD_Font* font, uint32_t code, QS_WideString** out)> PDFFontGetUnicode{
    {"PDFFontGetUnicode"}};

/// How far the code advances in horizontal writing.
inline constexpr HostOperation<99, 36, int(QPD_Font* font, uint32_t code)> PDFFontGetCharWidth{{"PDFFontGetCharWidth"}};

/// Answers the same as PDFFontGetUnicode.
inline constexpr HostOperation<99, 49, void(QPD_Font* font, uint32_t code, QS_WideString** out)> PDFFontGetCodeText{
    {"PDFFontGetCodeText"}};

/// The font as a composite (Type 0) one; null for a simple font.
inline constexpr HostOperation<99, 900, QPD_CIDFont*(QPD_Font* font)> PDFFontGetCIDFont{{"PDFFontGetCIDFont"}};

/// The box of the glyph. Its top is the larger y.
inline constexpr HostOperation<99, 901, IntRect(QPD_Font* font, uint32_t code)> PDFFontGetCharBBox{
    {"PDFFontGetCharBBox"}};

/// The box around all glyphs. Its top is the larger y.
inline constexpr HostOperation<99, 902, IntRect(QPD_Font* font)> PDFFontGetFontBBox{{"PDFFontGetFontBBox"}};

/// Non-zero when the font writes from top to bottom.
inline constexpr HostOperation<99, 903, int(QPD_CIDFont* font)> PDFFontIsVertWriting{{"PDFFontIsVertWriting"}};

// Composite fonts.

/// The CID of a code.
inline constexpr HostOperation<901, 0, uint32_t(QPD_CIDFont* font, uint32_t code)> CIDFontCIDFromCharCode{
    {"CIDFontCIDFromCharCode"}};

/// How far a CID advances in vertical writing, negative for downwards.
inline constexpr HostOperation<901, 2, int16_t(QPD_CIDFont* font, uint32_t cid)> CIDFontGetVertWidth{
    {"CIDFontGetVertWidth"}};

// The object that TextObjectGetCharBox works with.

/// A new object; release with CharExtentRelease.
inline constexpr HostOperation<902, 0, QPD_CharExtent*()> CharExtentCreate{{"CharExtentCreate"}};

/// Frees the object.
inline constexpr HostOperation<902, 1, void(QPD_CharExtent* extent)> CharExtentRelease{{"CharExtentRelease"}};
