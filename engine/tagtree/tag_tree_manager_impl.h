// The engine's own keeper of structure trees.
#pragma once

#include <memory>

#include "engine/tagtree/tag_tree_manager.h"

namespace lumarch {

class CTagTree;

/// Holds nothing itself: each tree is a part of its document's record.
class CTagTreeManager : public ITagTreeManager {
 public:
  std::shared_ptr<ITagTree> GetTagTree(QPD_Document* document, bool create, bool option) override;
  void ReleaseTagTree(QPD_Document* document) override;
  /// Trees read the host's structure as they are walked; there is nothing to bring up to date.
  void Refresh(QPD_Document*) override {}
};

/// These answer like `GetExistingTagTree` and `GetOrCreateTagTree`.
std::shared_ptr<CTagTree> FindTagTree(QPD_Document* document);
std::shared_ptr<CTagTree> FindOrCreateTagTree(QPD_Document* document);

}  // namespace lumarch
