// The encodings of simple fonts that have a name: what each one-byte code stands for.
#pragma once

#include <cstdint>
#include <string_view>

namespace host {

class Encoding {
 public:
  static const Encoding standard;
  static const Encoding winAnsi;
  static const Encoding macRoman;
  static const Encoding symbol;
  static const Encoding dingbats;

  /// The encoding of that name, as font dictionaries use it; null for another name.
  static const Encoding* Find(std::string_view name);

  /// The character of the code; 0 when it has none.
  char16_t At(uint8_t code) const;
  /// The code of the character; -1 when the encoding lacks it.
  int CodeOf(char16_t character) const;

 private:
  static constexpr int kFirst = 0x20;
  static constexpr int kCount = 256 - kFirst;
  static constexpr char16_t kNone = 0xFFFD;

  explicit constexpr Encoding(const char16_t (&characters)[kCount + 1]) : characters_(characters) {}

  const char16_t* characters_;
};

}  // namespace host
