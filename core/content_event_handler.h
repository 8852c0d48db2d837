// Keeps the editor in step with the content model.
#pragma once

#include "engine/content/content_event_handler.h"

namespace accessibility_plugin {

/// Marks the document as changed after each change of its content, and has the page painted anew where that shows.
class CContentEventHandler : public lumarch::IPDF_ContentEventHandler {
 public:
  void OnItemAdded(QPD_Document* document, const Item& item) override;
  void OnItemsRemoved(QPD_Document* document, const Items& items) override;
  void OnItemReset(QPD_Document* document, const Item& item) override;
  void OnPageContentChanged(QPD_Document* document, int pageIndex) override;
  void OnItemUpdated(QPD_Document* document, const Item& item) override;
  void OnItemChildrenLoaded(QPD_Document* document, const Item& item) override;
};

}  // namespace accessibility_plugin
