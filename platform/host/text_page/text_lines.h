// Puts the texts of a page together to lines.
//
// Lines follow each other as the content does, which keeps columns and table cells apart. Within a line texts are
// ordered by place, because writers may draw one font after the other, or a right-to-left line word by word.
#pragma once

#include <vector>

#include "platform/host/text_page/placed_text.h"

namespace host {

/// Texts on one baseline, ordered along it. Never empty.
using TextLine = std::vector<const PlacedText*>;

class TextLines {
 public:
  /// Adds a text, which must outlive the lines.
  void Add(const PlacedText& text);

  const std::vector<TextLine>& Lines() const { return lines_; }

 private:
  /// Returns the first of the lines beside an initial that is painted behind them; null when the text is no such
  /// initial.
  TextLine* FirstBesideInitial(const PlacedText& text, size_t oldest);

  std::vector<TextLine> lines_;
};

}  // namespace host
