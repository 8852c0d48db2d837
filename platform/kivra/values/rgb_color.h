// Colours of the user interface.
#pragma once

#include <cstdint>

#include "platform/kivra/values/api.h"

namespace Kivra {

/// Red in bits 0-7, green in 8-15, blue in 16-23, transparency (255 less the alpha) in 24-31.
struct KIVRA_API SkinManagerColor {
  uint32_t value = 0;

  // These also take a plain value.
  bool operator==(const SkinManagerColor& other) const;
  bool operator!=(const SkinManagerColor& other) const;
  bool operator==(uint32_t other) const;
  bool operator!=(uint32_t other) const;
};

class KIVRA_API RGBColor {
 public:
  /// Makes an opaque black.
  RGBColor();
  /// Makes the colour of a value in the form of SkinManagerColor.
  RGBColor(uint32_t value);
  RGBColor(const SkinManagerColor& color);
  RGBColor(uint8_t red, uint8_t green, uint8_t blue);
  RGBColor(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha);
  RGBColor(const RGBColor& other);
  RGBColor(RGBColor&& other);
  RGBColor& operator=(const RGBColor& other);
  RGBColor& operator=(RGBColor&& other);

  uint8_t GetR() const;
  uint8_t GetG() const;
  uint8_t GetB() const;
  uint8_t GetA() const;

  // These change one component and make the colour opaque.
  void SetR(uint8_t red);
  void SetG(uint8_t green);
  void SetB(uint8_t blue);
  void SetA(uint8_t alpha);

  SkinManagerColor GetPlatformColor() const;

 private:
  SkinManagerColor color_;
};

}  // namespace Kivra
