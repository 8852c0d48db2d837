// The words that somebody means with a frame.
#pragma once

#include <map>
#include <optional>
#include <unordered_map>
#include <utility>

#include "platform/interface/types.h"

namespace lumarch {

/// Nobody draws exactly around letters, whose font is mostly taller than they are. So a word is meant when its middle
/// lies in the frame, however many objects paint it, and all that stands between two such words on their line. An edge
/// that runs through a line takes all of it or nothing, and one that cuts the ends of table cells off takes them, too,
/// when the frame holds several cells. What a clip hides of a text goes with what is seen of it: a
/// cell may be cut off at the edge of its sheet.
class FramedWords {
 public:
  /// First and last entry by text object.
  using Word = std::map<QPD_PageObject*, std::pair<int, int>>;

  FramedWords(QPD_Page* page, const FloatRect& frame);

  /// The first and the last entry of the text that are meant; -1 and -1 when none is. Without a value for a text that
  /// says nothing.
  std::optional<std::pair<int, int>> Find(QPD_PageObject* text) const;

 private:
  void Take(const Word& word);
  /// Leaves a word where it is that does not stand beside one that is meant.
  void TakeAlong(const Word& hidden);

  std::unordered_map<QPD_PageObject*, std::pair<int, int>> entries_;
};

}  // namespace lumarch
