#include "engine/tagtree/kept_entry.h"

#include <utility>

#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

KeptEntry::KeptEntry(QPD_Dictionary* owner, const char* key)
    : owner_(owner), key_(key), value_(PDFObjectClone(PDFDictionaryGetElement(owner, key), 0)) {}

KeptEntry::KeptEntry(QPD_StructNode* element, const char* key)
    : KeptEntry(PDFObjectGetDict(StructNodeGetDict(element)), key) {}

void KeptEntry::Exchange(QPD_Document* document) {
  KeptEntry present(owner_, key_);
  if (value_) {
    PDFDictionarySetAt(owner_, key_, value_.Detach(), document);
  } else {
    PDFDictionaryRemoveKey(owner_, key_);
  }
  *this = std::move(present);
}

}  // namespace lumarch
