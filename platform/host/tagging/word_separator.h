// Gives texts that somebody has tagged by hand the blanks that they would get from automatic tagging.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/tagging/word_blanks.h"
#include "platform/host/text_page/placed_text.h"

namespace host {

/// Finds the missing blanks. It is a part of its document, so that all edits share one font of blanks. It changes no
/// list: the caller puts the new texts in and keeps the undo step.
class WordSeparator final : public DocumentPart {
 public:
  explicit WordSeparator(QPD_Document* document) : blanks_(document, nullptr) {}

  using Parts = std::vector<std::unique_ptr<TextObject>>;
  /// Takes texts of one page in reading order. Returns the parts that take the place of each, or nothing for a text
  /// that has all its blanks. `goesOn` says that the last one is continued on another page.
  std::vector<Parts> Separate(std::span<const PlacedText> texts, bool goesOn);

 private:
  WordBlanks blanks_;
};

}  // namespace host
