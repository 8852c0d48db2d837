// Something on a page that is heard in one go, wherever that is: the lines of a text that were painted one after the
// other with nothing between them, the label of a field, a table, or pictures with their caption.
#pragma once

#include <vector>

#include "platform/interface/geometry.h"

namespace host {

struct OrderPiece {
  /// Tables and pictures, as numbered on the page. Their caption is heard behind them.
  std::vector<int> objects;
  /// In the order in which they are heard.
  std::vector<int> lines;
  FloatRect box;
  /// The innermost box beside the text; -1 for what stands in none.
  int frame = -1;
  /// The lines are heard before the objects.
  bool isNamedBefore = false;
  /// It is the label of fields, and the box holds them, too.
  bool hasField = false;
  /// One of its fields, and not only that of an answer in its row, is beside it.
  bool isLabel = false;
  /// Names and values, cells, formulas: painting knows more than places do what is heard behind what.
  bool isCluster = false;

  bool IsText() const { return objects.empty(); }
  /// A picture with its caption stands anywhere beside the text that names it.
  bool IsFloat() const { return !objects.empty() && !lines.empty(); }
};

inline float MiddleOf(const FloatRect& box) { return (box.bottom + box.top) / 2; }
inline float HeightOf(const FloatRect& box) { return box.top - box.bottom; }

}  // namespace host
