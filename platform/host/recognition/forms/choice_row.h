// On which side of a check box its answer stands: "Yes [ ] No [ ]" or "[ ] Yes [ ] No". All boxes of a question have it
// on the same side, and what stands before the first one and behind the last one tells which.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/forms/label_lines.h"

namespace host {

class ChoiceRow {
 public:
  /// Finds the boxes that answer the same question on the line of this one. Only these texts count.
  ChoiceRow(const FormLayout& form, const FloatRect& box, const std::vector<int>& texts);

  bool HasAnswersBehind() const;

 private:
  /// A word or a box on the line.
  struct Part {
    FloatRect box;
    /// Empty for a field.
    std::optional<int> text;
  };

  /// Whether the part can be about the same question as its neighbour, seen from the box.
  bool GoesOn(size_t part, size_t neighbour) const;
  bool Asks(size_t part) const { return parts_[part].text && host::Asks(form_.Texts()[*parts_[part].text].text); }
  /// Whether the words from this one on ask for another field.
  bool LeadsOn(size_t part) const;
  /// How much further the words between the boxes stand from the next box than from the one before; 0 when that is not
  /// clear.
  double GapsBetween() const;

  const FormLayout& form_;
  std::vector<Part> parts_;
  size_t first_ = 0;
  size_t last_ = 0;
};

}  // namespace host
