// What the words of a chunk say, whatever they look like.
#pragma once

#include <string>
#include <vector>

#include "platform/host/recognition/lines/line_label.h"

namespace host {

struct Wording {
  bool hasLongWords = false;
  bool hasFormulaSigns = false;
  /// Whether it names a year, as in "2015" or "Jan 2021 – today".
  bool hasYear = false;
  /// Whether it ends in dots that lead to what stands behind them.
  bool endsInLeader = false;
  /// Whether it is nothing but dots. They may lead to the next column, too, or stand for a value that is missing.
  bool isDots = false;
  /// Whether it is a list of pages, such as "12, 45," behind the entries of an index.
  bool isPageList = false;
  /// Whether it is a number with its unit.
  bool isMeasure = false;
  /// Whether it is an amount that can be added up: no date, no code and no range.
  bool isAmount = false;
  /// Whether it begins with a day of the week, as in "Mo–Fr".
  bool namesDay = false;
  /// Whether it is a word such as "Value", which heads values of any kind.
  bool namesValues = false;
  /// Whether it begins with a letter that counts, as in "(b) 12".
  bool isLettered = false;
  /// The last sign between two of its digits, as in times, dates and prices; 0 where it only groups thousands.
  char16_t separator = 0;
  /// The label that it begins with, such as the number of a question.
  LineLabel label = {};
};

/// Says what the words tell. There must be at least one.
Wording WordingOf(const std::vector<std::u16string>& words);

}  // namespace host
