// Lines that belong together: a paragraph, a heading, a list item, a piece of program text.
#pragma once

#include <vector>

#include "platform/host/recognition/layout_line.h"

namespace host {

class TextMeasures;

struct TextBlock {
  /// Indexes into the lines of the page. A block may go on in the next column.
  std::vector<int> lines;
  TextLook look;
  LineLabel label;
  /// Where most of its lines begin, and where the text behind the label does, from the start of the column.
  double start = 0;
  double bodyStart = 0;
  bool isCode = false;
  std::u16string text;
};

/// The blocks of a page in the order of its lines.
std::vector<TextBlock> MakeBlocks(const std::vector<LayoutLine>& lines, const TextMeasures& measures);

/// How far the column reaches beyond the end of the line, judged by the lines around it.
double RoomBehind(const std::vector<LayoutLine>& lines, int index);

/// `room` is what RoomBehind says of the last line. True when the first line of a page or column can be the next one of
/// a paragraph that ends the one before.
bool GoesOnAcross(const TextBlock& block, const LayoutLine& last, double room, const LayoutLine& next);

}  // namespace host
