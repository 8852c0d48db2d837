// Tables as the host recognises them.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

/// What a cell is, apart from its content.
struct CellShape {
  /// "TH" or "TD".
  std::u16string type = u"TD";
  int rowSpan = 1;
  int columnSpan = 1;
};

struct RecognizedCell {
  CellShape shape;
  /// The objects in the cell, for texts with the entries that stand there.
  std::map<QPD_PageObject*, std::set<int>> objects;
  /// The objects that make a picture, for each picture in the cell.
  std::vector<std::set<QPD_PageObject*>> figures;
  std::set<QPD_Dictionary*> annotations;
};

struct RecognizedRow {
  /// "THead", "TBody" or "TFoot"; empty for a row that belongs to the table itself.
  std::u16string group;
  std::vector<RecognizedCell> cells;
};

struct RecognizedTable {
  /// The rows of all tables in that part of the page, in reading order. There are none when there is no table.
  std::vector<RecognizedRow> rows;
  std::set<QPD_PageObject*> captions;
};

/// Recognises the tables in the area. Without a value when the page cannot be recognised.
std::optional<RecognizedTable> RecognizeRegionLayout(QPD_Page* page, const FloatRect& area);

}  // namespace lumarch
