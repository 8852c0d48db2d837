// The text of a field as it stands in the box of a widget: one line, paragraphs, a cell for each character, or the
// options of a list.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/host/annotations/font_encoder.h"
#include "platform/host/annotations/form_field.h"

namespace host {

/// What "DA" says: the font, its size (0 stands for a fitting one) and everything else that it sets.
struct DefaultAppearance {
  explicit DefaultAppearance(std::string_view written);

  std::string font = "Helv";
  float size = 0;
  std::string others;
};

class FieldText {
 public:
  FieldText(const QPD_FormField& field, const QPD_Dictionary& widget, DefaultAppearance look, const QPD_Font* font,
            FloatRect box);

  /// The content for the widget's appearance stream.
  std::string Draw();
  /// False when the font lacks a character of the text.
  bool IsComplete() const { return encoder_.IsComplete(); }

 private:
  std::string Line(std::u16string_view text);
  std::string Cells(std::u16string_view text, int count);
  std::string Paragraphs(std::u16string_view text);
  std::string Options();

  float Width() const;
  float Height() const;
  float Ascent(float size) const { return font_->Ascent() * size / 1000; }
  float Descent(float size) const;
  /// The baseline of a single line that stands in the middle of the box.
  float Middle(float size) const { return (box_.bottom + box_.top - Ascent(size) - Descent(size)) / 2; }
  /// The font size for a single line. `width` is in thousandths of it.
  float SizeFor(float width) const;

  std::vector<EncodedText> Wrap(std::u16string_view text, float size);
  std::string Begin(float size) const;
  /// Shows a line with its baseline at `y`, aligned between `left` and `right`.
  std::string Place(const EncodedText& line, float size, float left, float right, float y, int alignment) const;
  std::string Place(const EncodedText& line, float size, float y) const {
    return Place(line, size, box_.left + margin_, box_.right - margin_, y, alignment_);
  }

  const QPD_FormField& field_;
  DefaultAppearance look_;
  const QPD_Font* font_;
  FontEncoder encoder_;
  FloatRect box_;
  float margin_;
  /// The value of "Q": 0 left, 1 centred, 2 right.
  int alignment_;
};

}  // namespace host
