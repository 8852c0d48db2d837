// Puts the texts of a page together to lines.
//
// The order of the content is the reading order, as far as it can be: a text continues the line before it or begins a
// new one. Within a line texts are ordered by place, because writers often draw one font after the other, or a
// right-to-left line word by word.
#pragma once

#include <vector>

#include "platform/host/text_page/placed_text.h"

namespace host {

/// Texts on one baseline, ordered along it. Never empty.
using TextLine = std::vector<const PlacedText*>;

class TextLines {
 public:
  /// The text must outlive the lines.
  void Add(const PlacedText& text);

  const std::vector<TextLine>& Lines() const { return lines_; }

 private:
  std::vector<TextLine> lines_;
};

}  // namespace host
