// The links on the texts of a page.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

class TextLinks {
 public:
  explicit TextLinks(const PagePieces& page);

  /// Returns the index of the link that the text stands in, or -1 when there is none.
  int Of(int text) const { return linkOf_[text]; }
  /// Whether the link of the text goes on with `next`, the text behind. A link over several lines has an annotation on
  /// each, and is one all the same.
  bool GoesOn(int text, int next) const;

 private:
  const PagePieces& page_;
  std::vector<int> linkOf_;
};

}  // namespace host
