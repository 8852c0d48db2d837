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

  /// The document's tree, the same object until it is released. Empty for a restricted document, and for one without
  /// structure unless `create` is set. `option` is handed to `StructTreeOpen`.
  virtual std::shared_ptr<ITagTree> GetTagTree(QPD_Document* document, bool create, bool option) = 0;

  /// Forgets the tree; the next call of `GetTagTree` reads the structure afresh. The old tree and its root refuse
  /// every edit from then on. Its other nodes serve on as long as their structure is the document's.
  virtual void ReleaseTagTree(QPD_Document* document) = 0;

  /// Does nothing: a tree follows every edit by itself.
  virtual void Refresh(QPD_Document* document) = 0;
};

/// The one manager, made on first use.
ITagTreeManager& GetTagTreeManager();

/// The tree that the document has; empty for one without structure, and for a restricted one.
std::shared_ptr<ITagTree> GetExistingTagTree(QPD_Document* document);
/// The same tree, with what only the engine and its tools ask of it.
std::shared_ptr<IInnerTagTree> GetInnerTagTree(QPD_Document* document);
/// Gives a document without structure an empty one.
std::shared_ptr<ITagTree> GetOrCreateTagTree(QPD_Document* document);

}  // namespace lumarch
