// The characters of a line with right-to-left text. Writers paint them in any order: as they are read, or as they stand
// on the page, letter by letter or word by word.
#pragma once

#include <string>
#include <vector>

#include "platform/host/text_page/placed_text.h"

namespace host {

struct LineCharacter {
  std::u16string text;
  /// The text that paints the character; null for a space that only a gap stands for.
  const PlacedText* source;
  int entry;

  double Start() const { return source->StartOf(entry); }
  double End() const { return source->EndOf(entry); }
};

/// True for a vowel sign or an accent that takes no room of its own behind the letter.
bool TakesNoRoom(const LineCharacter& sign, const LineCharacter& letter);

/// Sorts the characters from left to right. All of them have a source.
void SortFromLeft(std::vector<LineCharacter>* line);

/// Puts a line that goes from left to right into reading order. `isFromRight` is true when the page runs from the
/// right.
std::vector<LineCharacter> InReadingOrder(std::vector<LineCharacter> line, bool isFromRight);

}  // namespace host
