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

/// The matrix from text space with the first character at its origin to text space as the content has it. `start` is
/// how far kerning in front moves that character.
Matrix StartOf(const TextState& state, double start);

struct ShownText {
  /// The entries, from the first character on. The kerning in front of it is `start`.
  std::vector<TextEntry> entries;
  double start = 0;
  /// How far the whole text moves what follows, with the kerning in front.
  double width = 0;
};

/// `operand` is a string, or an array of strings and numbers. Without a font there are no characters.
ShownText ReadShownText(std::string_view operand, const TextState& state);
struct ShownPart {
  std::string operand;
  /// How far the text in front of the part moves it.
  double before = 0;
};

/// An addition behind a character. Its kerning has to leave the following characters where they stand.
struct ShownAddition {
  int entry = 0;
  std::string codes;
  double kerning = 0;
};

/// Cuts the operand into parts that show the same one after the other. A new part begins at each of the entries.
/// Entries and additions ascend.
std::vector<ShownPart> CutShownText(std::string_view operand, const TextState& state, const std::vector<int>& entries,
                                    const std::vector<ShownAddition>& additions);

/// The width of the text alone, which takes less time.
double MeasureShownText(std::string_view operand, const TextState& state);

}  // namespace host
