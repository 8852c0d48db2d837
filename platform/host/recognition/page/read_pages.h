// The texts of pages, from when their document is read until each page is needed once more. They hold as long as the
// content of the page stays as it is.
#pragma once

#include <optional>
#include <unordered_map>

#include "platform/host/recognition/page/page_text.h"

namespace host {

class ReadPages {
 public:
  /// Keeps the page in place of what was kept of it before. Does nothing if all pages together would take too much
  /// memory.
  void Keep(const QPD_Dictionary* page, PageText text);
  /// Forgets pages with watermarks that were not known as such when they were read.
  void DropWatermarked(const TextMeasures& measures);
  /// Hands over a page; nothing if it has to be read again.
  std::optional<PageText> Take(const QPD_Dictionary* page);

 private:
  std::unordered_map<const QPD_Dictionary*, PageText> pages_;
  /// How many pieces the kept pages have.
  size_t size_ = 0;
};

}  // namespace host
