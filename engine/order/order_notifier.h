// Keeps the order data in step with the document.
#pragma once

#include "engine/content/content_event_handler.h"
#include "engine/order/order_data.h"
#include "engine/tagtree/tag_event_handler.h"

namespace lumarch {

/// Has the order data forgotten whenever the document's content or structure changes, before anybody hears of it who
/// may then ask for the order. It is found anew page by page, as far as somebody looks at it, so nothing is gained by
/// forgetting less. Edits work on copies and are not disturbed.
class CPDF_DocContentNotify : public IPDF_ContentEventHandler, public ITagEventHandler {
 public:
  explicit CPDF_DocContentNotify(CPDFOrder_DataOper& data) : data_(data) {}

  void OnItemAdded(QPD_Document* document, const Item&) override { Forget(document); }
  void OnBeforeItemsRemoved(QPD_Document*, const Items&) override {}
  void OnItemsRemoved(QPD_Document* document, const Items&) override { Forget(document); }
  void OnBeforeItemReset(QPD_Document*, const Item&) override {}
  void OnItemReset(QPD_Document* document, const Item&) override { Forget(document); }
  void OnPageContentChanged(QPD_Document* document, int) override { Forget(document); }
  void OnItemUpdated(QPD_Document* document, const Item&) override { Forget(document); }
  void OnItemChildrenLoaded(QPD_Document* document, const Item&) override { Forget(document); }

  void OnBeforeDeleteNode(QPD_Document*, const Node&) override {}
  void OnAfterDeleteNode(QPD_Document* document, const Node&) override { Forget(document); }
  void OnBeforeMoveNode(QPD_Document*, const Node&, const Node&) override {}
  void OnAfterMoveNode(QPD_Document* document, const Node&, const Node&) override { Forget(document); }
  void OnBeforeModifyNode(QPD_Document*, const Node&, uint32_t) override {}
  void OnAfterModifyNode(QPD_Document* document, const Node&, uint32_t) override { Forget(document); }
  void OnBeforeInsertNode(QPD_Document*, const Node&) override {}
  void OnAfterInsertNode(QPD_Document* document, const Node&) override { Forget(document); }
  void OnTagTreeRebuilt(QPD_Document* document) override { Forget(document); }
  void OnNodeContentChanged(QPD_Document* document, const Node&, uint32_t) override { Forget(document); }
  void BeginBatchUpdate() override {}
  void EndBatchUpdate(QPD_Document*) override {}

 private:
  void Forget(QPD_Document* document) {
    if (document == data_.GetDocument()) data_.ForgetAll();
  }

  CPDFOrder_DataOper& data_;
};

}  // namespace lumarch
