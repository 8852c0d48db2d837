// Who is told when a document's structure changes, and how.
#pragma once

#include <cstdint>
#include <memory>

#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// What was modified. For a text it is its `StructTextKind`.
enum TagChangeKind : uint32_t {
  kTagTypeChanged = 5,
  kTagIdChanged = 6,
};

/// How the page content of a node changed: other objects belong to it now, or they look different.
constexpr uint32_t kTagContentChanged = 2;

/// Hears of every change that the engine makes to a structure tree, before and after it, on the user-interface thread.
class ITagEventHandler {
 public:
  using Node = std::shared_ptr<ITagTreeNode>;

  virtual ~ITagEventHandler() = default;

  virtual void OnBeforeDeleteNode(QPD_Document*, const Node&) {}
  virtual void OnAfterDeleteNode(QPD_Document*, const Node&) {}
  /// `other` is empty in every move.
  virtual void OnBeforeMoveNode(QPD_Document*, const Node& /*moving*/, const Node& /*other*/) {}
  /// Mind the order: the node that moved comes last.
  virtual void OnAfterMoveNode(QPD_Document*, const Node& /*other*/, const Node& /*moved*/) {}
  /// The kind is a `TagChangeKind`.
  virtual void OnBeforeModifyNode(QPD_Document*, const Node&, uint32_t /*changeKind*/) {}
  virtual void OnAfterModifyNode(QPD_Document*, const Node&, uint32_t /*changeKind*/) {}
  virtual void OnBeforeInsertNode(QPD_Document*, const Node& /*parent*/) {}
  virtual void OnAfterInsertNode(QPD_Document*, const Node&) {}
  /// The whole structure was replaced.
  virtual void OnTagTreeRebuilt(QPD_Document*) {}
  /// The structure is the same, but nodes from before can no longer be edited.
  virtual void OnTagTreeReleased(QPD_Document*) {}
  virtual void OnNodeContentChanged(QPD_Document*, const Node&, uint32_t /*kind*/) {}

  // Called on a handler directly, never by the dispatcher.
  virtual void BeginBatchUpdate() {}
  virtual void EndBatchUpdate(QPD_Document*) {}
};

/// Tells the registered handlers, in the order in which they were added. Changes made during a delivery take effect
/// after it; a handler removed during one hears nothing more.
class ITagEventHandlerMgr {
 public:
  virtual ~ITagEventHandlerMgr() = default;

  virtual void AddHandler(const std::shared_ptr<ITagEventHandler>& handler) = 0;
  virtual void RemoveHandler(const std::shared_ptr<ITagEventHandler>& handler) = 0;
};

/// Returns the one dispatcher, which is made on first use.
ITagEventHandlerMgr& GetTagEventHandlerMgr();

}  // namespace lumarch
