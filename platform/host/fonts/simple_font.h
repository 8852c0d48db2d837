// A font whose codes have one byte: Type 1, TrueType and, with widths and boxes of its own, Type 3.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/fonts/dictionary_font.h"
#include "platform/host/fonts/encoding.h"

namespace host {

class SimpleFont : public DictionaryFont {
 public:
  /// Reads the font of a dictionary. Null stands for the empty font.
  SimpleFont(DocumentFonts& fonts, QPD_Dictionary* dictionary);

  bool IsComposite() const override { return false; }
  bool IsVertical() const override { return false; }

  uint32_t NextCode(std::string_view bytes, size_t* at) const override;
  void AppendCode(uint32_t code, std::string* bytes) const override { *bytes += static_cast<char>(code); }
  int CodeLength(uint32_t) const override { return 1; }
  uint32_t Cid(uint32_t code) const override { return code; }

  bool HasText() const override { return dictionary_ != nullptr; }
  std::u16string Unicode(uint32_t code) const override { return Meaning(code).text; }
  TextOrigin OriginOfText(uint32_t code) const override { return Meaning(code).origin; }

  float Width(uint32_t code) const override;
  float VerticalAdvance(uint32_t) const override { return 0; }
  FloatPoint VerticalOrigin(uint32_t) const override { return {}; }

  uint32_t Glyph(uint32_t code) const override;
  /// The glyph that the encoding leads to; 0 when only the font program's own codes lead to one.
  uint32_t EncodedGlyph(uint32_t code) const;
  /// The glyph name that "Differences" gives the code; empty when it gives none.
  std::string_view NameOf(uint8_t code) const;

 private:
  struct CodeMeaning {
    std::u16string text;
    TextOrigin origin = TextOrigin::kGuessed;
  };

  void ReadEncoding();
  void ReadWidths();
  const CodeMeaning& Meaning(uint32_t code) const;
  CodeMeaning FindMeaning(uint8_t code) const;
  CodeMeaning MeaningOfName(std::string_view name) const;
  /// The meaning of the code in the font program's own encoding.
  CodeMeaning MeaningInProgram(uint8_t code) const;

  /// The encoding; null when only the font program knows it.
  const Encoding* encoding_ = nullptr;
  /// How far the encoding can be trusted. When none is named, it is taken for that of a standard font.
  TextOrigin originOfEncoding_ = TextOrigin::kStated;
  std::map<uint8_t, std::string> differences_;
  int firstWidth_ = 0;
  std::vector<float> widths_;
  mutable std::array<std::optional<CodeMeaning>, 256> meanings_;  // as far as they were asked for
  mutable const CMap* mapOfMeanings_ = nullptr;
};

}  // namespace host
