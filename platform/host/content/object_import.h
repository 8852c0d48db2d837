// Copies of resources that came into a document from another one. Each object is copied once, with all that it refers
// to, but without the pages and the structure that it may lead back to.
#pragma once

#include <unordered_map>
#include <vector>

#include "platform/host/pdf/document.h"

namespace host {

class ObjectImport final : public DocumentPart {
 public:
  explicit ObjectImport(QPD_Document* document) : document_(document) {}

  /// The copy in this document, an indirect object; null when there is nothing to copy.
  QPD_Object* Copy(QPD_Object* source);

 private:
  struct Pending {
    QPD_Object* from;
    QPD_Object* to;
  };

  QPD_Object* CopyIndirect(QPD_Object* source);
  QPD_Object* CopyStream(QPD_Stream* source);
  QPD_Object* CopyValue(QPD_Object* source, int depth);
  void Fill(QPD_Array* to, const QPD_Array& from, int depth);
  void Fill(QPD_Dictionary* to, const QPD_Dictionary& from, int depth);

  QPD_Document* document_;
  std::unordered_map<QPD_Object*, QPD_Object*> copies_;
  /// Copies whose content still has to follow.
  std::vector<Pending> pending_;
};

}  // namespace host
