// The door to the documents' logical structure.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace lumarch {

class IInnerTagTree;
class ITagTree;

/// Keeps one tag tree for each open document.
class ITagTreeManager {
 public:
  virtual ~ITagTreeManager() = default;

  /// Returns the document's tree, the same object until it is released. Empty for a restricted document, and for one
  /// without structure unless `create` is set. `option` is handed to `StructTreeOpen`.
  virtual std::shared_ptr<ITagTree> GetTagTree(QPD_Document* document, bool create, bool option) = 0;

  /// Forgets the tree; the next call of `GetTagTree` reads the structure afresh. The old tree and its root refuse
  /// every edit from then on. Its other nodes serve on as long as their structure is the document's.
  virtual void ReleaseTagTree(QPD_Document* document) = 0;

  /// Does nothing: a tree follows every edit by itself.
  virtual void Refresh(QPD_Document* document) = 0;
};

/// Returns the one manager, which is made on first use.
ITagTreeManager& GetTagTreeManager();

/// Returns the tree that the document has; empty for one without structure, and for a restricted one.
std::shared_ptr<ITagTree> GetExistingTagTree(QPD_Document* document);
/// Returns the same tree, with what only the engine and its tools ask of it.
std::shared_ptr<IInnerTagTree> GetInnerTagTree(QPD_Document* document);
/// Returns the document's tree. A document without structure gets an empty one.
std::shared_ptr<ITagTree> GetOrCreateTagTree(QPD_Document* document);

}  // namespace lumarch
