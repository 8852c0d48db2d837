// The layout of a document, page by page.
//
// What holds for the whole document is read once from all its pages: the size of running text, the styles of headings,
// the lines that return at the edges. Everybody who needs regions gets them here.
#pragma once

#include <map>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/region.h"

namespace host {

class DocumentLayout {
 public:
  /// Reads the pages. The document must outlive the layout.
  explicit DocumentLayout(QPD_Document* document);

  /// The regions of a page as kids of a `kDocument`. It holds for the content as it is now.
  Region Page(int index) const;

 private:
  void AddBlocks(const PagePieces& page, const std::vector<int>& texts, Region* document) const;

  QPD_Document* document_;
  /// Of running text.
  double bodySize_ = 0;
  /// The sizes of headings, the largest first.
  std::vector<double> headingSizes_;
};

}  // namespace host
