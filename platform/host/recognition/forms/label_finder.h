// Which text tells what a form field is for: the words in its corner, in front of it or above it, those under the line
// for a signature, and those behind a check box. `PlaceAmong` weighs them against each other, and `reading_steps` says
// for each field which of its lines decided.
#pragma once

#include <compare>
#include <optional>
#include <set>
#include <vector>

#include "platform/host/recognition/forms/label_columns.h"

namespace host {

/// Where a field is read: beside the first or the last text of its label.
struct FieldPlace {
  int text;
  bool isBehind;
  auto operator<=>(const FieldPlace&) const = default;
};

class LabelFinder {
 public:
  LabelFinder(const PageText& page, const FormLayout& form);

  /// Returns the text of the label that stands nearest to the field. A field in a table has its label only in its own
  /// cell.
  std::optional<FieldPlace> PlaceOf(const AnnotationPiece& field) const;

  /// Returns the place behind the line or box that is printed for the field; nothing when there is none.
  std::optional<FieldPlace> BehindSigns(const FloatRect& field) const;

 private:
  using Texts = LabelLines::Texts;

  /// The nearest text on one side of a field.
  struct Nearest {
    std::optional<int> text;
    double gap = 0;

    void Offer(int other, double otherGap) {
      if (!text || otherGap <= gap) *this = {other, otherGap};
    }
  };
  struct Around {
    Nearest before;
    Nearest above;
    /// Only a check box can have its label there.
    Nearest behind;
    /// The last text that is printed on the field, as the words of a button are.
    std::optional<int> own;
  };

  std::optional<FieldPlace> BeforeLabelBehind(const FloatRect& field) const;
  bool IsButtonBelow(int text, const AnnotationPiece& field) const;

  std::optional<FieldPlace> PlaceAmong(const Texts& texts, const FloatRect& field) const;
  Around FindAround(const FloatRect& field, const Texts& texts) const;
  bool IsOnOther(int text, const FloatRect& field) const;
  Nearest FindAbove(const FloatRect& field, const Texts& texts, bool isAlone) const;
  Nearest FindBehind(const FloatRect& field, const Texts& texts, bool isAlone) const;

  bool HasFieldBehind(int text) const { return inFront_.contains(text); }
  int EndOfPrint(int text, const FloatRect& field) const;
  bool IsOwnLabel(int text, const FloatRect& field) const;
  std::optional<int> LabelBehind(const FloatRect& field, const Texts& texts) const;
  bool IsUnit(int text, const FloatRect& field) const;
  bool IsHeaded(const FloatRect& field, const Texts& texts, const Nearest& before, int above) const;
  bool BeginsBelowText(const FloatRect& field, const Texts& texts) const;
  int EndOfLabel(int text) const;

  const std::vector<TextPiece>& texts_;
  const FormLayout& form_;
  const LabelLines lines_;
  const LabelColumns columns_;
  /// All texts that are read, those of tables last.
  const Texts all_;
  /// The texts with a field behind them on their line, and nothing between.
  std::set<int> inFront_;
};

}  // namespace host
