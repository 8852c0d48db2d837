// The structure model is not part of this build: documents have no tag tree, and nothing is recorded for undo.
#include "engine/tagtree/tag_event_handler.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/undo_manager.h"

namespace lumarch {

namespace {

class NoTagTrees : public ITagTreeManager {
  std::shared_ptr<ITagTree> GetTagTree(QPD_Document*, bool, bool) override { return nullptr; }
  void ReleaseTagTree(QPD_Document*) override {}
  void Refresh(QPD_Document*) override {}
};

class NoTagEvents : public ITagEventHandlerMgr {
  void AddHandler(const std::shared_ptr<ITagEventHandler>&) override {}
  void RemoveHandler(const std::shared_ptr<ITagEventHandler>&) override {}
};

}  // namespace

ITagTreeManager& GetTagTreeManager() {
  static NoTagTrees manager;
  return manager;
}

ITagEventHandlerMgr& GetTagEventHandlerMgr() {
  static NoTagEvents manager;
  return manager;
}

void CUndoManager::SetUndoEventSink(std::shared_ptr<IUndoEvent>) {}

CUndoManager& GetUndoManager() {
  static CUndoManager manager;
  return manager;
}

}  // namespace lumarch
