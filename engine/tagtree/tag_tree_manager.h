// The door to the documents' logical structure.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace lumarch {

class ITagTree;

/// Keeps one tag tree for each open document.
class ITagTreeManager {
 public:
  virtual ~ITagTreeManager() = default;

  /// The document's tree, the same object until it is released. Empty for a restricted document, and for one without
  /// structure unless `create` is set. Readers pass `create` 0 and `option` 1.
  virtual std::shared_ptr<ITagTree> GetTagTree(QPD_Document* document, bool create, bool option) = 0;

  /// Forgets the tree; the next call of `GetTagTree` reads the structure afresh.
  virtual void ReleaseTagTree(QPD_Document* document) = 0;

  virtual void Refresh(QPD_Document* document) = 0;
};

/// The one manager, made on first use.
ITagTreeManager& GetTagTreeManager();

}  // namespace lumarch
