// A page that an export reads.
#pragma once

#include "platform/interface/holders.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

/// The page with its content, for the length of one step.
class LoadedPage {
 public:
  LoadedPage(QPD_Document* document, int index) {
    QPD_Dictionary* dictionary = PDFDocumentGetPage(document, index);
    if (!dictionary) return;
    page_.Reset(PDFPageCreate());
    PDFPageLoad(page_, document, dictionary, 1);
    PDFPageParseContent(page_, nullptr);
  }

  /// Null when the document has no such page.
  QPD_Page* Get() const { return page_; }

 private:
  HostHolder<PDFPageDestroy> page_;
};

}  // namespace lumarch
