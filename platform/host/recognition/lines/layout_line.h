// Pieces that stand on one baseline, close enough to be read in one go, and what paragraphs and headings are told by.
#pragma once

#include <limits>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

/// How most letters of a line look.
struct TextLook {
  double size = 0;
  bool isBold = false;
  bool isItalic = false;
  /// Of a font whose letters are equally wide.
  bool isFixed = false;
  /// The typeface of all letters, but for those of commands in a text; 0 when there are several.
  size_t face = 0;
  uint64_t color = 0;
  bool isInCapitals = false;
};

struct LayoutLine {
  /// Indexes into `PagePieces::texts`, in reading order.
  std::vector<int> pieces;
  FloatRect box;
  double baseline = 0;

  // What its pieces tell, and what is drawn beside them. See `LineTraits`.
  std::u16string text;
  TextLook look;
  /// Along the way that the text is read, so that they grow in right-to-left text too.
  double start = 0;
  double end = 0;
  /// How much room the first word takes: with less, it could not have stood in the line above.
  double firstWord = 0;
  bool isAllBold = false;
  bool isAllPlain = false;
  LineLabel label;
  /// How many of the pieces are the label: none when the bullet is drawn.
  int labelPieces = 0;
  /// Where the text behind the label begins.
  double bodyStart = 0;
  /// Where the text behind the first wide blank begins, such as what a programme says of a name.
  std::optional<double> valueStart;
  /// How far raised signs stand out above its letters.
  double raised = 0;
  /// How many of its words are names with a raised mark behind, as those of authors.
  int markedNames = 0;
  /// It begins with a sign or a number as footnotes do.
  bool isMarked = false;
  /// It begins below a short line, as footnotes do.
  bool isBelowRule = false;
  /// A check box stands in front of it.
  bool isChoice = false;
  /// The sign behind a proof stands at the edge of the column, however short its last line is.
  bool endsProof = false;

  // What the other lines and the frames of the page tell. See `PageText`.
  /// All parts of a displayed formula. It is no line of the text around it.
  bool isFormula = false;
  /// A term, or the first line of the text beside it.
  bool isPaired = false;
  /// In a frame that most text of the page isn't in, such as a box beside the text.
  bool isFramed = false;
  /// One of several answers to choose from, with the one before it, or the question, on its left.
  bool isBehindAnswer = false;
  /// How many of the pieces, the last ones, tell what the question is worth. They stand apart at the edge of the page.
  int points = 0;
  /// Where something else begins beside it: the line has no more room than that.
  double beside = std::numeric_limits<double>::max();

  double Width() const { return end - start; }
  /// Texts far apart, such as the buttons of a page: no line of running text.
  bool IsRow() const { return valueStart.has_value(); }
};

/// Makes lines of the pieces with the given indexes, in the order of the content. `tables` and `pictures` are the
/// places of those that they stand around.
std::vector<LayoutLine> MakeLines(const PagePieces& page, const std::vector<int>& texts, bool isRightToLeft,
                                  std::span<const FloatRect> tables = {}, std::span<const FloatRect> pictures = {});

}  // namespace host
