// What the operand of a show operator says: codes, kerning and how far they move the text.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/host/content/graphics_state.h"
#include "platform/host/content/text_entry.h"

namespace host {

/// How far one character moves the text in text space, spacing included.
double AdvanceOf(const TextState& state, uint32_t code);
/// How far kerning moves the text.
double KerningShift(const TextState& state, double kerning);

/// From text space with the first character at its origin to text space as the content has it. `start` is how far
/// kerning in front moves that character.
Matrix StartOf(const TextState& state, double start);

struct ShownText {
  /// Begins with a character; kerning before it is `start`.
  std::vector<TextEntry> entries;
  double start = 0;
  /// All that moves the text, kerning in front included.
  double width = 0;
};

/// `operand` is a string, or an array of strings and numbers. Without a font there are no characters.
ShownText ReadShownText(std::string_view operand, const TextState& state);
struct ShownPart {
  std::string operand;
  /// How far what stands in front of the part moves the text.
  double before = 0;
};

/// What goes in behind a character. Its kerning has to leave the following characters where they stand.
struct ShownAddition {
  int entry = 0;
  std::string codes;
  double kerning = 0;
};

/// The operand in parts that show the same one after the other. A new one begins at each of the entries. Entries and
/// additions ascend.
std::vector<ShownPart> CutShownText(std::string_view operand, const TextState& state, const std::vector<int>& entries,
                                    const std::vector<ShownAddition>& additions);

/// Only the width.
double MeasureShownText(std::string_view operand, const TextState& state);

}  // namespace host
