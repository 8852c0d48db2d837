/*
 * Packs and unpacks colours in one 32-bit word. The top byte holds transparency, so alpha is
 * inverted on the way in and on the way out, and a plain value without a top byte is opaque.
 */
#include "platform/kivra/values/rgb_color.h"

namespace Kivra {

bool SkinManagerColor::operator==(const SkinManagerColor& other) const { return value == other.value; }
bool SkinManagerColor::operator!=(const SkinManagerColor& other) const { return value != other.value; }
bool SkinManagerColor::operator==(uint32_t other) const { return value == other; }
bool SkinManagerColor::operator!=(uint32_t other) const { return value != other; }

RGBColor::RGBColor() = default;
RGBColor::RGBColor(uint32_t value) : color_{value} {}
RGBColor::RGBColor(const SkinManagerColor& color) : color_(color) {}
RGBColor::RGBColor(uint8_t red, uint8_t green, uint8_t blue) : RGBColor(red, green, blue, 255) {}
// Widening to uint32_t comes before the shifts, so that they are done unsigned. Red 255, green
// 128, blue 0 and alpha 255 give 0x000080FF; alpha 0 would give 0xFF0080FF.
RGBColor::RGBColor(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha)
    : color_{red | uint32_t{green} << 8 | uint32_t{blue} << 16 | (uint32_t{255} - alpha) << 24} {}
RGBColor::RGBColor(const RGBColor& other) = default;
RGBColor::RGBColor(RGBColor&& other) = default;
RGBColor& RGBColor::operator=(const RGBColor& other) = default;
RGBColor& RGBColor::operator=(RGBColor&& other) = default;

uint8_t RGBColor::GetR() const { return static_cast<uint8_t>(color_.value); }
uint8_t RGBColor::GetG() const { return static_cast<uint8_t>(color_.value >> 8); }
uint8_t RGBColor::GetB() const { return static_cast<uint8_t>(color_.value >> 16); }
uint8_t RGBColor::GetA() const { return static_cast<uint8_t>(255 - (color_.value >> 24)); }

// The constructor with three components sets alpha to 255. Call SetA last, or the next change of
// red, green or blue discards it.
void RGBColor::SetR(uint8_t red) { *this = RGBColor(red, GetG(), GetB()); }
void RGBColor::SetG(uint8_t green) { *this = RGBColor(GetR(), green, GetB()); }
void RGBColor::SetB(uint8_t blue) { *this = RGBColor(GetR(), GetG(), blue); }
void RGBColor::SetA(uint8_t alpha) { *this = RGBColor(GetR(), GetG(), GetB(), alpha); }

SkinManagerColor RGBColor::GetPlatformColor() const { return color_; }

}  // namespace Kivra
