// Reads what a line looks like and what it begins with. Paragraphs, lists and headings are told by that.
#pragma once

#include <limits>
#include <optional>
#include <vector>

#include "platform/host/recognition/lines/drawn_bullets.h"
#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class LineTraits {
 public:
  LineTraits(const PagePieces& page, bool isRightToLeft);

  /// Sets what the pieces of the line tell. They have to be in reading order. Can be called again when the line has
  /// other pieces.
  void Read(LayoutLine* line) const;

 private:
  double StartOf(const FloatRect& box) const { return isRightToLeft_ ? -box.right : box.left; }
  double EndOf(const FloatRect& box) const { return isRightToLeft_ ? -box.left : box.right; }

  /// Returns how many pieces the first word is made of: some writers place letter by letter.
  int FirstWord(const LayoutLine& line) const;
  /// Returns the text of the first pieces.
  std::u16string Begin(const LayoutLine& line, int pieces) const;
  /// Returns how many pieces a label has that touches the word behind it; 0 when there is none.
  int TouchingLabel(const LayoutLine& line) const;
  /// Whether the line begins with the mark of a note: a raised sign, or a number with a wide blank behind it.
  bool IsMarked(const LayoutLine& line) const;

  bool EndsProof(const LayoutLine& line) const;
  std::optional<double> StartOfValue(const LayoutLine& line) const;
  bool IsBelowRule(const LayoutLine& line) const;
  /// Whether the rule stands right below words that fill it, such as those of a link.
  bool Underlines(const FloatRect& rule) const;

  size_t FaceOf(const LayoutLine& line) const;
  double SizeOfWords(const LayoutLine& line) const;
  void ReadLook(LayoutLine* line) const;
  void ReadRaisedSigns(LayoutLine* line) const;
  void ReadFields(LayoutLine* line) const;
  void ReadLabel(LayoutLine* line) const;
  size_t TargetOf(const LayoutLine& line) const;
  /// Sets the label of a line that begins with a bare number or another sign, and a wide blank behind that.
  void ReadHangingLabel(LayoutLine* line) const;
  /// Returns how much room the first word takes.
  double RoomOfFirstWord(const LayoutLine& line) const;

  const PagePieces& page_;
  const bool isRightToLeft_;
  const DrawnBullets bullets_;
  /// The rules that are short enough to part the notes from the text, sorted from below.
  std::vector<FloatRect> shortRules_;
  float leftOfText_ = std::numeric_limits<float>::max();
  const std::vector<FloatRect> fields_;
};

}  // namespace host
