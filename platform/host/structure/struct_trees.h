// The structure trees of one document: one for each root that was ever in force, so that nodes last when a root is
// taken out of the catalog and put back.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/structure/struct_tree.h"

namespace host {

class StructTrees final : public DocumentPart {
 public:
  explicit StructTrees(QPD_Document* document) : document_(document) {}

  /// The tree of the root in force; null when there is none and `create` is false.
  QPD_StructTree* Current(bool create);
  /// The tree of the root in force, without a change to the document. Null also when nobody has asked for it yet.
  QPD_StructTree* InForce() const;
  /// True when somebody has asked for a tree.
  bool WereUsed() const { return !trees_.empty(); }
  /// The element that hung in one of the trees and is out of the structure now; null for any other dictionary.
  const QPD_StructElement* FindLost(const QPD_Dictionary* element) const;

  /// Frees the tree of a root to which no undo step leads back.
  void Abandon(const QPD_Dictionary* root);

  void BeforeSave() override;
  void FormReplaced(QPD_Dictionary* page, QPD_Dictionary* before, const QPD_PageObjectHolder& now) override;
  void ObjectChanged(QPD_Object* object) override;

 private:
  QPD_Document* document_;
  std::unordered_map<const QPD_Dictionary*, std::unique_ptr<QPD_StructTree>> trees_;
  /// Trees that are out of use. They are kept, since callers may still have their nodes.
  std::vector<std::unique_ptr<QPD_StructTree>> abandoned_;
  QPD_StructTree* latest_ = nullptr;
};

}  // namespace host
