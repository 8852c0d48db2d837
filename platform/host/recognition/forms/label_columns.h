// Which texts of a column are the labels of its fields: those above them, or those below, as under the line for a
// signature. Where texts and fields take turns, the ends of the column tell.
#pragma once

#include <optional>
#include <set>
#include <utility>

#include "platform/host/recognition/forms/label_lines.h"

namespace host {

class LabelColumns {
 public:
  explicit LabelColumns(const FormLayout& form);

  /// Returns the last text of the line right above the field, or of the one right below it. Returns nothing where a
  /// rule parts them.
  std::optional<int> TextNear(const FloatRect& field, bool isAbove) const;
  bool HasLabelAbove(const FloatRect& field) const;
  /// Returns the label below the field. There is none where a text stands closer above, unless the whole column tells.
  std::optional<int> LabelBelow(const FloatRect& field) const;

 private:
  /// The outermost field of a column, and the text beyond it.
  struct End {
    FloatRect field;
    std::optional<int> text;
  };

  /// The size of a text, and whether it is bold.
  using Look = std::pair<double, bool>;

  Look LookOf(int text) const { return {form_.Texts()[text].size, form_.Texts()[text].isBold}; }
  const FloatRect* FieldBehind(int text, bool isAbove) const;
  End EndOf(const FloatRect& field, bool isAbove) const;
  bool EndsInLabel(const FloatRect& field, bool isAbove) const;
  int SurplusBelow(int below, int above) const;
  bool IsBesideOwnField(int text) const;
  float EndOfRoom(const FloatRect& field) const;
  bool IsLabel(int text, const FloatRect& field, bool isAbove) const;

  const FormLayout& form_;
  const LabelLines lines_;
  /// That of most of the words.
  double usualSize_ = 0;
  /// The looks of the texts right above the fields, and those of the labels right below.
  std::multiset<Look> above_;
  std::multiset<Look> below_;
};

}  // namespace host
