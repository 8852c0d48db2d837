// Something on a page that is heard in one go, wherever that is: the lines of a text that were painted one after the
// other with nothing between them, the label of a field, a table, or pictures with their caption.
#pragma once

#include <vector>

#include "platform/interface/geometry.h"

namespace host {

struct OrderPiece {
  /// The numbers of its tables and pictures on the page. Their caption is heard behind them.
  std::vector<int> objects;
  /// The numbers of its lines, in the order in which they are heard.
  std::vector<int> lines;
  FloatRect box;
  /// The innermost box beside the text that it stands in; -1 for none.
  int frame = -1;
  /// Whether its lines are heard before its objects.
  bool isNamedBefore = false;
  /// Whether it is the label of fields, or a question in front of such labels. Its box holds the fields, too.
  bool hasField = false;
  /// Whether it has a field of its own beside it, and not only that of an answer in its row.
  bool isLabel = false;
  /// Whether it consists of names and values, cells or formulas. Painting knows their order better than their places
  /// do.
  bool isCluster = false;

  bool IsText() const { return objects.empty(); }
  /// Whether it is a picture with its caption, which may stand anywhere beside the text that names it.
  bool IsFloat() const { return !objects.empty() && !lines.empty(); }
};

inline float MiddleOf(const FloatRect& box) { return (box.bottom + box.top) / 2; }
inline float HeightOf(const FloatRect& box) { return box.top - box.bottom; }

}  // namespace host
