/*
 * Turns text into UTF-8 and appends it to a file stream, with control characters taken out first.
 * The first failure is kept in isComplete_: from then on nothing more is written, and Flush
 * reports it.
 */
#include "engine/export/text_file.h"

#include <algorithm>
#include <string>

#include "engine/export/page_texts.h"
#include "platform/interface/control_characters.h"
#include "platform/interface/file.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

// Each turn takes one gap and the characters up to the next one. A gap with a line end becomes a
// single line end, or nothing at the start of the text; other gaps become one space.
std::u16string NormalizeText(std::u16string_view text) {
  std::u16string result;
  while (!text.empty()) {
    // A gap is all that stands between two characters that can be seen.
    size_t gap = 0;
    bool endsLine = false;
    while (gap < text.size()) {
      const bool isLineEnd = text.substr(gap).starts_with(kLineEnd);
      if (!isLineEnd && text[gap] != u' ') break;
      endsLine = endsLine || isLineEnd;
      gap += isLineEnd ? 2 : 1;
    }
    if (gap > 0 && !endsLine) result += u' ';
    if (endsLine && !result.empty()) result += kLineEnd;
    // Searching from gap + 1 takes at least one character, so a lone \r that is no line end cannot
    // stall the loop.
    const size_t end = std::min(text.find_first_of(u" \r", gap + 1), text.size());
    result += text.substr(gap, end - gap);
    text.remove_prefix(end);
  }
  return result;
}

}  // namespace

TextFile::TextFile(QS_FileAccess* file) : stream_(FileAccessGetWriteStream(file)), isComplete_(stream_ != nullptr) {
  constexpr char kMark[] = "\xEF\xBB\xBF";
  if (isComplete_) isComplete_ = FileWriteStreamWriteBlock(stream_, kMark, 0, 3);
}

void TextFile::Append(std::string_view bytes) {
  if (isComplete_ && !bytes.empty()) isComplete_ = FileWriteStreamAppendBlock(stream_, bytes.data(), bytes.size());
}

void TextFile::Write(std::u16string_view text) { Append(WideToUtf8(NormalizeText(WithoutControls(text)))); }

void TextFile::WriteUnchanged(std::u16string_view text) { Append(WideToUtf8(WithoutControls(text))); }

bool TextFile::Flush() {
  isComplete_ = isComplete_ && FileWriteStreamFlush(stream_);
  return isComplete_;
}

}  // namespace lumarch
