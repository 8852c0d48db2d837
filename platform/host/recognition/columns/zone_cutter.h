// Cuts a page into parts that are read one after the other, where columns stand side by side that were not painted so.
#pragma once

#include <vector>

#include "platform/host/recognition/sentence_judge.h"
#include "platform/interface/geometry.h"

namespace host {

/// A line, a picture, a table or a rule.
struct ZoneItem {
  FloatRect box;
  /// The index of its first text, in the order of painting.
  int first;
  /// Whether it is a part of the running text of a column.
  bool isRunning;
  HeardText text = {};
};

/// Returns zones in reading order that cover the page. The items go in the order of painting, which says nothing if
/// `isShuffled` is true. `panel` is read first; it may be empty.
std::vector<FloatRect> CutZones(std::vector<ZoneItem> items, const FloatRect& panel, bool isShuffled,
                                bool isRightToLeft);

}  // namespace host
