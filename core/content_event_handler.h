// Keeps the Content panel and the editor in step with the content model.
#pragma once

#include "engine/content/content_event_handler.h"

namespace accessibility_plugin {

/// The plug-in's one listener to content changes. Each change marks its document changed, unless the Content panel is
/// open and its tree not built yet: then the items were only being loaded.
class CContentEventHandler : public lumarch::IPDF_ContentEventHandler {
 public:
  void OnItemAdded(QPD_Document* document, const Item& item) override;
  void OnBeforeItemsRemoved(QPD_Document*, const Items&) override {}
  void OnItemsRemoved(QPD_Document* document, const Items& items) override;
  void OnBeforeItemReset(QPD_Document*, const Item&) override {}
  void OnItemReset(QPD_Document* document, const Item& item) override;
  void OnPageContentChanged(QPD_Document* document, int pageIndex) override;
  void OnItemUpdated(QPD_Document* document, const Item& item) override;
  void OnItemChildrenLoaded(QPD_Document* document, const Item& item) override;
};

}  // namespace accessibility_plugin
