// Keeps the user interface in step with the changes that the engine makes to a document's structure.
#pragma once

#include "engine/document/document_record.h"
#include "engine/tagtree/tag_event_handler.h"

namespace accessibility_plugin {

/// The rows of the Tags panel follow each change at once, and the editing of a table ends. The Order panel follows when
/// the whole edit or undo step has ended: it refreshes each page with content of the changed nodes once. This makes no
/// views.
class CTagEventHandler : public lumarch::ITagEventHandler {
 public:
  void OnBeforeDeleteNode(QPD_Document* document, const Node& node) override;
  void OnAfterDeleteNode(QPD_Document* document, const Node& node) override;
  void OnBeforeMoveNode(QPD_Document* document, const Node& moving, const Node& other) override;
  void OnAfterMoveNode(QPD_Document* document, const Node& other, const Node& moved) override;
  void OnAfterModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind) override;
  void OnAfterInsertNode(QPD_Document* document, const Node& node) override;
  /// Brings the Tags panel up. Called also while the events of the document are suspended.
  void OnTagTreeRebuilt(QPD_Document* document) override;
  void OnTagTreeReleased(QPD_Document* document) override;
  void OnNodeContentChanged(QPD_Document* document, const Node& node, uint32_t kind) override;

  /// Begins a command of several undo steps. The Order panel waits until the batch ends.
  void BeginBatchUpdate() override { isInBatch_ = true; }
  void EndBatchUpdate(QPD_Document* document) override;

 private:
  void RefreshOrderAfterEdit(QPD_Document* document);

  bool isInBatch_ = false;
  /// The parent from which the node is moving.
  std::weak_ptr<lumarch::ITagTreeNode> formerParent_;
};

/// While one lives, the handler ignores the changes of the document's nodes. Several may live at once. Whoever has
/// changed something meanwhile announces afterwards that the tree was rebuilt.
class TagEventSuspension {
 public:
  explicit TagEventSuspension(QPD_Document* document);
  ~TagEventSuspension();
  TagEventSuspension(const TagEventSuspension&) = delete;
  TagEventSuspension& operator=(const TagEventSuspension&) = delete;

 private:
  lumarch::DocumentReference document_;
};

}  // namespace accessibility_plugin
