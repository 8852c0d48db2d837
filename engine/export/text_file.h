// The file of an export to accessible text: UTF-8 with its mark, written chunk by chunk.
#pragma once

#include <string_view>

#include "platform/interface/types.h"

namespace lumarch {

class TextFile {
 public:
  /// Begins a new file.
  explicit TextFile(QS_FileAccess* file);

  /// Writes the text without empty lines, without spaces around the ends of lines and without double ones.
  void Write(std::u16string_view text);
  void WriteUnchanged(std::u16string_view text);
  /// False when not all that was written so far has reached the file.
  bool Flush();

 private:
  void Append(std::string_view bytes);

  QS_FileWriteStream* stream_;
  bool isComplete_;
};

}  // namespace lumarch
