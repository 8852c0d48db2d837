// Lines that belong together: a paragraph, a heading, a list item, a piece of program text.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class LineBreaking;
class TextMeasures;

/// How far a line stands in at least when it is meant to, in sizes of its letters.
constexpr double kIndent = 0.7;

struct TextBlock {
  /// All lines of its page, in reading order.
  std::span<const LayoutLine> pageLines;
  /// The indexes of its lines among these. A block may go on in the next column.
  std::vector<int> lines;
  /// How many of its lines stand before something that parts the block, such as a picture; 0 for all.
  size_t unparted = 0;

  // What its lines tell of the block.
  std::u16string text;
  TextLook look;
  LineLabel label;
  /// Where most of its lines begin, and where the text behind the label does, from the start of the column.
  double start = 0;
  double bodyStart = 0;
  /// Where its last line ends.
  double end = 0;
  /// Where its column begins on the page.
  double column = 0;
  int markedNames = 0;
  bool isCode = false;
  /// One of several links right below each other.
  bool isInMenu = false;
  /// Whether it is the date of what stands before it in the line.
  bool isDate = false;

  // What the other blocks of the page tell of the block.
  /// One of several numbered lines right below each other, not all of them bold, as in program text.
  bool isListed = false;
  bool isNote = false;
  /// Smaller than the text above it or in other letters, at the foot of a column or below a table or a picture, or a
  /// small line at the head of the page.
  bool isSmallPrint = false;
  /// A box beside the text or a pulled quote.
  bool isAside = false;
  /// A table or a picture stands between it and the text above, or begins there beside it.
  bool isBehindObject = false;

  // What all pages tell of the block.
  /// The title of a slide.
  bool isPageTitle = false;
  /// Only its number and its letters set it off from running text.
  bool isNumberedTitle = false;

  const LayoutLine& Line(size_t number) const { return pageLines[lines[number]]; }
  const LayoutLine& FirstLine() const { return pageLines[lines.front()]; }
  const LayoutLine& LastLine() const { return pageLines[lines.back()]; }
  double Baseline() const { return FirstLine().baseline; }
  bool IsOnPageOf(const TextBlock& other) const { return pageLines.data() == other.pageLines.data(); }
  /// Whether it is a displayed formula, or goes on behind one: "where".
  bool IsInFormula() const;
  /// Whether running text goes on around the block.
  bool IsBesideText() const { return isNote || isSmallPrint || isAside; }
};

/// Returns the blocks of a page in the order of its lines, which must outlive them.
std::vector<TextBlock> MakeBlocks(const std::vector<LayoutLine>& lines, const TextMeasures& measures,
                                  const LineBreaking& breaking);

}  // namespace host
