// The text of one show operator: character codes and kerning, and where they stand.
//
// Measures are in text space: the font size, spacing and offsets as the content gives them, before horizontal scaling.
// The matrix of the object takes scaling and rise into account.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/host/content/page_object.h"

namespace host {

/// One entry of a text object: a character code, or kerning.
struct TextEntry {
  static constexpr uint32_t kKerning = 0xFFFFFFFF;

  uint32_t code;
  /// For a character its offset from the start of the text along the writing direction; for kerning thousandths of the
  /// font size, as in a TJ array: a positive value moves what follows backwards.
  float position;

  bool IsKerning() const { return code == kKerning; }
};

class TextObject final : public QPD_PageObject {
 public:
  PageObjectType Type() const override { return kPageObjectText; }
  /// The characters that have extent. One lone space has none.
  FloatRect Box() const override;
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  const TextState& State() const { return state->text; }
  /// The first entry is a character.
  const std::vector<TextEntry>& Entries() const;
  /// Text space, with the first character at its origin, to the space of the list.
  FloatMatrix Matrix() const;

  /// How far the character moves the text, spacing included; 0 for kerning.
  float Advance(int entry) const;
  /// The sum of all advances and kerning.
  float Width() const;
  /// The origin of the character or kerning in text space.
  FloatPoint Origin(int entry) const;
  /// Box of one character in the space of the list; all zero for kerning.
  FloatRect CharBox(int entry) const;

  /// Replaces the text. `x` and `y` are where the first character stands in the space of the list.
  void SetEntries(std::vector<TextEntry> entries, double x, double y);
};

}  // namespace host
