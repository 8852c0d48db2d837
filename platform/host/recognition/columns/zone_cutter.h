// Cuts a page into parts that are read one after the other, where columns stand side by side that were not painted so.
#pragma once

#include <vector>

#include "platform/host/recognition/sentence_judge.h"
#include "platform/interface/geometry.h"

namespace host {

/// A line, a picture, a table or a rule.
struct ZoneItem {
  FloatRect box;
  /// The first of its texts, by the order of painting.
  int first;
  /// Part of the running text of a column.
  bool isRunning;
  HeardText text = {};
};

/// They cover the page, in reading order. The items go in the order of painting, which says nothing when the page is
/// shuffled. `panel` is read first; empty for none.
std::vector<FloatRect> CutZones(std::vector<ZoneItem> items, const FloatRect& panel, bool isShuffled,
                                bool isRightToLeft);

}  // namespace host
