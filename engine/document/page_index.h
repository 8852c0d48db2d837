// From page dictionaries to page indexes.
#pragma once

#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

/// The index, at this moment, of the page with that dictionary; -1 for null and for one that is no page.
inline int GetIndexOfPage(QPD_Document* document, QPD_Dictionary* page) {
  return page ? PDFDocumentGetPageIndex(document, PDFObjectGetObjNum(AsObject(page))) : -1;
}

}  // namespace lumarch
