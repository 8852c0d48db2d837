// Tells how the numbers of headings nest: "1)" counts within "A.", and that within "II."
#pragma once

#include <compare>
#include <map>
#include <set>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// What the numbers of headings on one level have in common.
struct NumberKind {
  bool isRoman = false;
  int style = 0;
  int depth = 0;

  auto operator<=>(const NumberKind&) const = default;
};

/// Returns the kind of the number with which the block begins.
NumberKind KindOfNumber(const TextBlock& block);

class HeadingNumbers {
 public:
  /// Takes note of a heading with a number, in the order of the document.
  void Add(const NumberKind& kind, int value);
  /// To be called when all headings are added.
  void Finish();

  /// Returns within how many other kinds of numbers this kind counts.
  int DepthOf(const NumberKind& kind) const;

 private:
  struct Use {
    int first = 0;  // its place among the kinds, as they first came
    int value = 0;  // the last number of this kind
    /// The kinds of the numbers that came after the last one of this kind.
    std::set<NumberKind> since = {};
    /// Whether it stands between two numbers of another kind that follow each other.
    bool isWithin = false;
    int depth = 0;
  };

  std::map<NumberKind, Use> uses_;
};

}  // namespace host
