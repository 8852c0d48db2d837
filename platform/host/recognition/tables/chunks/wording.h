// What the words of a chunk say, whatever they look like.
#pragma once

#include <string>
#include <vector>

#include "platform/host/recognition/lines/line_label.h"

namespace host {

struct Wording {
  bool hasLongWords = false;
  bool hasFormulaSigns = false;
  /// "2015", "Jan 2021 – today"
  bool hasYear = false;
  /// Dots that lead to what stands behind them.
  bool endsInLeader = false;
  /// Nothing but dots: they may lead there, too, or stand for a value that is missing.
  bool isDots = false;
  /// "12, 45," as behind the entries of an index.
  bool isPageList = false;
  /// A number with its unit.
  bool isMeasure = false;
  /// One that can be added up: no date, no code and no range.
  bool isAmount = false;
  /// Such as "Value" above values of any kind.
  bool namesValues = false;
  /// It begins with a letter that counts, as in "(b) 12".
  bool isLettered = false;
  /// The last sign between two of its digits, as in times, dates and prices. Those that only group thousands are none.
  char16_t separator = 0;
  /// What it begins with, such as the number of a question.
  LineLabel label = {};
};

/// There is one word at least.
Wording WordingOf(const std::vector<std::u16string>& words);

}  // namespace host
