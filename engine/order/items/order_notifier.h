// Keeps the order data in step with the document.
#pragma once

#include "engine/content/content_event_handler.h"
#include "engine/order/items/order_data.h"
#include "engine/tagtree/tag_change_listener.h"

namespace lumarch {

/// Makes the order data forget its pages whenever the document's content or structure changes, before anybody hears of
/// the change who may then ask for the order. The order is worked out anew page by page, as far as somebody looks at
/// it, so nothing is gained by forgetting less. Edits work on copies and are not disturbed.
class CPDF_DocContentNotify : public IPDF_ContentEventHandler, public TagChangeListener {
 public:
  explicit CPDF_DocContentNotify(CPDFOrder_DataOper& data)
      : TagChangeListener(data.GetDocument(), [&data] { data.ForgetAll(); }) {}

  void OnItemAdded(QPD_Document* document, const Item&) override { Tell(document); }
  void OnItemsRemoved(QPD_Document* document, const Items&) override { Tell(document); }
  void OnItemReset(QPD_Document* document, const Item&) override { Tell(document); }
  void OnPageContentChanged(QPD_Document* document, int) override { Tell(document); }
  void OnItemUpdated(QPD_Document* document, const Item&) override { Tell(document); }
  void OnItemChildrenLoaded(QPD_Document* document, const Item&) override { Tell(document); }
};

}  // namespace lumarch
