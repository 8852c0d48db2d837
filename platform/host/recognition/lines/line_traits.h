// What a line looks like and what it begins with: paragraphs, lists and headings are told by it.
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

  /// For a line whose pieces stand in reading order. May be asked again when it has others.
  void Read(LayoutLine* line) const;

 private:
  double StartOf(const FloatRect& box) const { return isRightToLeft_ ? -box.right : box.left; }
  double EndOf(const FloatRect& box) const { return isRightToLeft_ ? -box.left : box.right; }

  /// How many pieces the first word is made of: some writers place letter by letter.
  int FirstWord(const LayoutLine& line) const;
  /// The text of the first pieces.
  std::u16string Begin(const LayoutLine& line, int pieces) const;
  /// How many pieces a label has that touches the word behind it; 0 without one.
  int TouchingLabel(const LayoutLine& line) const;
  /// Raised, or a number with a wide blank behind it.
  bool IsMarked(const LayoutLine& line) const;

  bool EndsProof(const LayoutLine& line) const;
  std::optional<double> StartOfValue(const LayoutLine& line) const;
  bool IsBelowRule(const LayoutLine& line) const;

  bool IsChoice(const LayoutLine& line) const;

  size_t FaceOf(const LayoutLine& line) const;
  double SizeOfWords(const LayoutLine& line) const;
  void ReadLook(LayoutLine* line) const;
  void ReadRaisedSigns(LayoutLine* line) const;
  void ReadLabel(LayoutLine* line) const;
  /// With a wide blank behind it a bare number is a label, and so is any other sign.
  void ReadHangingLabel(LayoutLine* line) const;
  /// How much room the first word takes.
  double RoomOfFirstWord(const LayoutLine& line) const;

  const PagePieces& page_;
  const bool isRightToLeft_;
  const DrawnBullets bullets_;
  /// Those that can part the notes from the text, from below.
  std::vector<FloatRect> shortRules_;
  float leftOfText_ = std::numeric_limits<float>::max();
  const std::vector<FloatRect> fields_;
};

}  // namespace host
