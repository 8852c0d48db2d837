// An entry of a structure element or another dictionary as it was, for undo.
#pragma once

#include "platform/interface/holders.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

class KeptEntry {
 public:
  /// Keeps the present value of the entry. The key must last.
  KeptEntry(QPD_Dictionary* owner, const char* key);
  KeptEntry(QPD_StructNode* element, const char* key);

  /// The value as it was stored; null when there was none.
  QPD_Object* GetValue() const { return value_; }
  /// Writes the kept value and keeps the present one.
  void Exchange(QPD_Document* document);

 private:
  QPD_Dictionary* owner_;
  const char* key_;
  HostHolder<PDFObjectRelease> value_;
};

}  // namespace lumarch
