// Writes text as the codes of one font.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/fonts/font.h"

namespace host {

struct EncodedText {
  std::vector<uint32_t> codes;
  /// The width in thousandths of the font size.
  float width = 0;
};

class FontEncoder {
 public:
  explicit FontEncoder(const QPD_Font* font);

  /// Turns the text into codes. Characters that the font lacks are left out.
  EncodedText Encode(std::u16string_view text);
  /// False once a character was left out.
  bool IsComplete() const { return complete_; }

  /// The codes as a string of a content stream.
  std::string Written(const std::vector<uint32_t>& codes) const;

 private:
  const QPD_Font* font_;
  std::map<std::u16string, uint32_t, std::less<>> codes_;
  bool complete_ = true;
};

}  // namespace host
