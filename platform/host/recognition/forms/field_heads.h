// The heads over columns of fields, as a questionnaire or a grid has them without being a table.
#pragma once

#include <string>

#include "platform/host/recognition/forms/label_lines.h"

namespace host {

/// Returns the name of a field that has one by its row and one by its column.
std::u16string JoinNames(const std::u16string& row, const std::u16string& column);

class FieldHeads {
 public:
  using Texts = LabelLines::Texts;

  explicit FieldHeads(const FormLayout& form) : form_(form), texts_(form.Texts()), lines_(form) {}

  /// Returns the text over the column of fields, unless it reaches over other columns or is larger than the text of the
  /// row.
  std::u16string HeadOf(const FloatRect& field, const Texts& row) const;
  /// Returns the words of a line that stand over this field, if other fields stand beside it.
  Texts OverField(const Texts& line, const FloatRect& field) const;

 private:
  Texts TextsOver(const FloatRect& field) const;
  const FloatRect* FieldOver(const FloatRect& field) const;

  const FormLayout& form_;
  const std::vector<TextPiece>& texts_;
  const LabelLines lines_;
};

}  // namespace host
