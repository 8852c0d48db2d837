// Widths and measures of the fourteen fonts that every reader knows. They also stand in for fonts whose dictionary
// leaves its widths out.
#pragma once

#include <cstdint>
#include <string_view>

#include "platform/host/fonts/encoding.h"
#include "platform/interface/types.h"

namespace host {

/// The bits of "Flags" in a font descriptor.
enum FontFlags : int {
  kFontFixedPitch = 1 << 0,
  kFontSerif = 1 << 1,
  kFontSymbolic = 1 << 2,
  kFontNonsymbolic = 1 << 5,
  kFontItalic = 1 << 6,
  kFontBold = 1 << 18,
};

/// True when the name of a font says that it is bold: "Arial,Bold", "SegoeUI-Semibold", "CMBX12".
bool HasBoldName(std::string_view name);

class StandardFont {
 public:
  /// The font of that name, the usual other names included ("ArialMT", "TimesNewRoman,Bold"), or the most alike one.
  static const StandardFont& Find(std::string_view name, int flags);

  /// True when the name is that of a standard font; `Find` guesses for all others.
  static bool IsKnown(std::string_view name);

  /// The file of a free font with the same glyph names and widths, which documents may carry.
  std::string InstalledFile() const;
  /// The encoding built into the font.
  const Encoding& BuiltIn() const;
  /// The advance of a character in thousandths of the font size.
  float Width(char16_t character) const;

  FloatRect box;
  float ascent;
  float descent;

 private:
  enum Widths { kSans, kSansBold, kSerif, kSerifBold, kSerifItalic, kSerifBoldItalic, kCourier, kSymbol, kDingbats };

  constexpr StandardFont(Widths widths, FloatRect box, float ascent, float descent)
      : box(box), ascent(ascent), descent(descent), widths_(widths) {}

  static const StandardFont kFonts[];
  Widths widths_;
};

}  // namespace host
