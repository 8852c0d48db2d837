// The words that somebody means with a frame.
#pragma once

#include <map>
#include <optional>
#include <unordered_map>
#include <utility>

#include "platform/interface/types.h"

namespace lumarch {

/// Nobody draws exactly around letters, whose font is mostly taller than they are. So a word is meant when its middle
/// lies in the frame, however many objects paint it, and so is all that stands between two such words on their line. An
/// edge that runs through a line takes all of it or nothing. An edge that cuts the ends of table cells off takes them,
/// too, when the frame holds several cells. Text that a clip hides goes with the text that is seen beside it, because a
/// cell may be cut off at the edge of its sheet.
class FramedWords {
 public:
  /// The first and the last entry of each text object.
  using Word = std::map<QPD_PageObject*, std::pair<int, int>>;

  FramedWords(QPD_Page* page, const FloatRect& frame);

  /// Returns the first and the last entry of the text that are meant; -1 and -1 when none is. Without a value for a
  /// text that says nothing.
  std::optional<std::pair<int, int>> Find(QPD_PageObject* text) const;

 private:
  void Take(const Word& word);
  /// Takes a hidden word when it stands beside one that is meant.
  void TakeAlong(const Word& hidden);

  std::unordered_map<QPD_PageObject*, std::pair<int, int>> entries_;
};

}  // namespace lumarch
