// Finds tables of contents: lines of titles, each with the page that it stands on. Dots or links lead to the pages.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct FoundContents {
  /// One line of the contents: a title and its page. The numbers are indexes into `PagePieces::texts`, in reading
  /// order.
  struct Entry {
    /// The number of the chapter.
    std::vector<int> label;
    /// The title and the page.
    std::vector<int> texts;
  };

  FloatRect box;
  std::vector<Entry> entries;
  /// The dots between titles and pages.
  std::vector<int> leaders;

  /// Sets the mark of each of its texts.
  void MarkTexts(std::vector<bool>* marks) const;
};

std::vector<FoundContents> FindContents(const PagePieces& page, bool isRightToLeft);

}  // namespace host
