// The links on the texts of a page.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

class TextLinks {
 public:
  explicit TextLinks(const PagePieces& page);

  /// The index of the annotation that the text stands in, -1 without one.
  int Of(int text) const { return linkOf_[text]; }
  /// A link over several lines has an annotation on each, and is one all the same. True where it goes on with `next`,
  /// the text behind.
  bool GoesOn(int text, int next) const;

 private:
  const PagePieces& page_;
  std::vector<int> linkOf_;
};

}  // namespace host
