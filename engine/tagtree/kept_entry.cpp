#include "engine/tagtree/kept_entry.h"

#include <utility>

#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

KeptEntry::KeptEntry(QPD_StructNode* element, const char* key)
    : element_(element), key_(key), value_(PDFObjectClone(PDFDictionaryGetElement(GetOwner(), key), 0)) {}

QPD_Dictionary* KeptEntry::GetOwner() const { return PDFObjectGetDict(StructNodeGetDict(element_)); }

void KeptEntry::Exchange(QPD_Document* document) {
  KeptEntry present(element_, key_);
  if (value_) {
    PDFDictionarySetAt(GetOwner(), key_, value_.Detach(), document);
  } else {
    PDFDictionaryRemoveKey(GetOwner(), key_);
  }
  *this = std::move(present);
}

}  // namespace lumarch
