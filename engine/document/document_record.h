// What the plug-in knows of an open document, in one place.
//
//   FreeMCIDs& mcids = DocumentRecord::Of(document).Part<FreeMCIDs>();
//
// Trees, page content, results, views: each is a part of the record. When the document closes the record is dropped, so
// nobody has a map to clean up. Pages are known by object number in whatever lives longer than a call.
#pragma once

#include <memory>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

class DocumentRecord {
 public:
  /// Returns the document's record, which is made on first use. Whoever opens a document that the editor does not show
  /// has to drop its record.
  static DocumentRecord& Of(QPD_Document* document);
  /// Null when nothing is known of the document.
  static DocumentRecord* Find(QPD_Document* document);
  /// Forgets a document that is closing. Its handles must still answer, since parts may let go of them.
  static void Drop(QPD_Document* document);
  static void DropAll();

  explicit DocumentRecord(QPD_Document* document) : document_(document) {}
  /// Destroys the latest part first, because it may stand on earlier ones.
  ~DocumentRecord();
  DocumentRecord(const DocumentRecord&) = delete;
  DocumentRecord& operator=(const DocumentRecord&) = delete;

  /// Returns the part of that type. It is made on first use, with the document where its type wants one, and stays
  /// where it is until it is removed. Parts are known by their type: give each a struct of its own, never an alias.
  template <typename PartType>
  PartType& Part() {
    if (PartType* known = FindPart<PartType>()) return *known;
    std::shared_ptr<PartType> part;
    if constexpr (std::is_constructible_v<PartType, QPD_Document*>) {
      part = std::make_shared<PartType>(document_);
    } else {
      part = std::make_shared<PartType>();
    }
    parts_.push_back({typeid(PartType), part});
    return *part;
  }
  /// Null when there is none.
  template <typename PartType>
  PartType* FindPart() const {
    return static_cast<PartType*>(Find(typeid(PartType)));
  }
  template <typename PartType>
  void RemovePart() {
    Remove(typeid(PartType));
  }

 private:
  friend class DocumentReference;

  struct Slot {
    std::type_index type;
    std::shared_ptr<void> part;
  };

  void* Find(std::type_index type) const;
  void Remove(std::type_index type);

  QPD_Document* document_;
  std::vector<Slot> parts_;
  // Every `DocumentReference` watches this: it goes with the record.
  std::shared_ptr<const bool> isOpen_ = std::make_shared<const bool>(true);
};

/// The document's part when there is one; null for an unknown document too.
template <typename PartType>
PartType* FindDocumentPart(QPD_Document* document) {
  const DocumentRecord* record = DocumentRecord::Find(document);
  return record ? record->FindPart<PartType>() : nullptr;
}

/// An open document that may close while somebody works on it. Whoever lets the user act meanwhile (a progress bar, a
/// dialog) holds one and looks at it before going on. Another document at the same address is not the same document.
/// Make it before the user can act: one that is made after the closing takes the document for open.
class DocumentReference {
 public:
  explicit DocumentReference(QPD_Document* document);

  /// Null once the document has closed.
  QPD_Document* Get() const { return isOpen_.expired() ? nullptr : document_; }
  explicit operator bool() const { return Get(); }

 private:
  QPD_Document* document_;
  std::weak_ptr<const bool> isOpen_;
};

}  // namespace lumarch
