// The last rows of a table that stand alone on the next page. There they are too few to be known as a table.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/tables/pages/long_tables.h"

namespace host {

/// Texts on one baseline, from left to right. Blanks between words don't part them.
struct TextRow {
  struct Text {
    FloatRect box;
    std::vector<int> pieces;
  };

  double baseline = 0;
  double size = 0;
  std::vector<Text> texts;
};

/// Returns the highest rows of the lines, from the top.
std::vector<TextRow> FirstRows(const PagePieces& page, const std::vector<LayoutLine>& lines);

/// Returns how many of the rows, from the first one on, stand in the columns of the table before.
size_t CountRestRows(const TableOutline& before, const std::vector<TextRow>& rows);

/// The table before, and the highest and the lowest baseline of its rest.
struct RestRows {
  TableOutline before;
  double first;
  double last;
};

FoundTable TakeRestRows(const RestRows& rest, const PagePieces& page, std::vector<LayoutLine>* lines);

}  // namespace host
