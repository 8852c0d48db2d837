// A listener for what is worked out from a document's structure and has to know when that changes.
#pragma once

#include <functional>

#include "engine/tagtree/tag_event_handler.h"

namespace lumarch {

/// Calls back after every change of the document's structure, and of the content that it refers to.
class TagChangeListener : public ITagEventHandler {
 public:
  TagChangeListener(QPD_Document* document, std::function<void()> onChange)
      : document_(document), onChange_(std::move(onChange)) {}

  void OnAfterDeleteNode(QPD_Document* document, const Node&) override { Tell(document); }
  void OnAfterMoveNode(QPD_Document* document, const Node&, const Node&) override { Tell(document); }
  void OnAfterModifyNode(QPD_Document* document, const Node&, uint32_t) override { Tell(document); }
  void OnAfterInsertNode(QPD_Document* document, const Node&) override { Tell(document); }
  void OnTagTreeRebuilt(QPD_Document* document) override { Tell(document); }
  void OnTagTreeReleased(QPD_Document* document) override { Tell(document); }
  void OnNodeContentChanged(QPD_Document* document, const Node&, uint32_t) override { Tell(document); }

 protected:
  void Tell(QPD_Document* document) const {
    if (document == document_) onChange_();
  }

 private:
  QPD_Document* document_;
  const std::function<void()> onChange_;
};

}  // namespace lumarch
