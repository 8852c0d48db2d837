// A line: pieces that stand on one baseline, close enough to be read in one go, and what they tell about paragraphs and
// headings.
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
  /// Whether its letters are equally wide.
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
  /// Where the line begins and ends along the way that it is read. Both grow in right-to-left text, too.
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
  /// It is an answer: a check box stands in front of it.
  bool isChoice = false;
  /// It is a question: it ends in front of a field that is written in, or check boxes stand between its words.
  bool isQuestion = false;
  /// A field begins right below it, or around it where the field fills the cell.
  bool isAboveField = false;
  /// The same for a check box.
  bool isAboveBox = false;
  /// Tells the place that the line leads to from others, if all of it is one link; 0 if it isn't.
  size_t target = 0;
  /// It ends with the sign behind a proof, which stands at the edge of the column, however short the last line is.
  bool endsProof = false;

  // What the other lines and the frames of the page tell. See `PageText`.
  /// It holds all parts of a displayed formula, and is no line of the text around that.
  bool isFormula = false;
  /// It is a term, or the first line of the text beside one.
  bool isPaired = false;
  /// It stands in a frame that most text of the page isn't in, such as a box beside the text.
  bool isFramed = false;
  /// It is one of several answers to choose from, with the one before it, or the question, on its left.
  bool isBehindAnswer = false;
  /// How many pieces at its end tell what the question is worth. They stand apart at the edge of the page.
  int points = 0;
  /// Where something else begins beside it: the line has no more room than that.
  double beside = std::numeric_limits<double>::max();

  double Width() const { return end - start; }
  /// Whether its texts stand far apart, as the buttons of a page do. Then it is no line of running text.
  bool IsRow() const { return valueStart.has_value(); }
};

/// Makes lines of the pieces with the given indexes, in the order of the content. `tables` and `pictures` are the
/// places of the tables and pictures that the lines stand around.
std::vector<LayoutLine> MakeLines(const PagePieces& page, const std::vector<int>& texts, bool isRightToLeft,
                                  std::span<const FloatRect> tables = {}, std::span<const FloatRect> pictures = {});

}  // namespace host
