#include "platform/host/annotations/font_encoder.h"

#include "platform/host/content/content_syntax.h"
#include "platform/text/text.h"

namespace host {

FontEncoder::FontEncoder(const QPD_Font* font) : font_(font) {
  const uint32_t count = font->IsComposite() ? 0x10000 : 0x100;
  for (uint32_t code = 0; code < count; ++code)
    if (std::u16string text = font->Unicode(code); !text.empty()) codes_.emplace(std::move(text), code);
}

EncodedText FontEncoder::Encode(std::u16string_view text) {
  EncodedText result;
  while (!text.empty()) {
    const bool isPair = text::IsHighSurrogate(text[0]) && text.size() > 1;
    const auto found = codes_.find(text.substr(0, isPair ? 2 : 1));
    text.remove_prefix(isPair ? 2 : 1);
    if (found == codes_.end()) {
      complete_ = false;
      continue;
    }
    result.codes.push_back(found->second);
    result.width += font_->Width(found->second);
  }
  return result;
}

std::string FontEncoder::Written(const std::vector<uint32_t>& codes) const {
  std::string bytes;
  for (const uint32_t code : codes) font_->AppendCode(code, &bytes);
  std::string written;
  AppendHexString(&written, bytes);
  return written;
}

}  // namespace host
