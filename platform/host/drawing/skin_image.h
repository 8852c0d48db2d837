// The icons of the editor's skin.
#pragma once

#include <string_view>

#include "platform/host/drawing/bitmap.h"

namespace host {

inline constexpr uint32_t kNoTint = 0xFFFFFFFF;

/// The icon drawn in that size, in one colour (0x00BBGGRR) when a tint is given. Empty for an unknown name.
QS_Bitmap DrawSkinImage(std::u16string_view name, int width, int height, uint32_t tint);

}  // namespace host
