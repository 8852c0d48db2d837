// How the numbers of headings nest: "1)" counts within "A.", and that within "II."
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

/// That of the label with which the block begins.
NumberKind KindOfNumber(const TextBlock& block);

class HeadingNumbers {
 public:
  /// Takes note of a heading with a number, in the order of the document.
  void Add(const NumberKind& kind, int value);
  /// To be called when all headings are added.
  void Finish();

  /// Within how many others such a number counts.
  int DepthOf(const NumberKind& kind) const;

 private:
  struct Use {
    int first = 0;  // place of the first one
    int value = 0;  // of the last one
    /// What came behind that.
    std::set<NumberKind> since = {};
    /// It stands between two numbers of another kind that follow each other.
    bool isWithin = false;
    int depth = 0;
  };

  std::map<NumberKind, Use> uses_;
};

}  // namespace host
