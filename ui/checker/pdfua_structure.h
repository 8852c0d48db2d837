// The structure of a document that is about to be converted. One that leads nowhere is taken out, so that the
// conversion makes a new one; when it makes none the old one comes back.
#pragma once

#include "engine/document/document_record.h"

namespace accessibility_plugin {

class PdfUaStructure {
 public:
  explicit PdfUaStructure(QPD_Document* document);
  ~PdfUaStructure();
  PdfUaStructure(const PdfUaStructure&) = delete;
  PdfUaStructure& operator=(const PdfUaStructure&) = delete;

 private:
  lumarch::DocumentReference document_;
  /// Null while the structure is in its place.
  QPD_Dictionary* removed_ = nullptr;
};

}  // namespace accessibility_plugin
