// Who is told when a document's content tree changes.
#pragma once

#include <memory>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

class IPDF_ContentItem;

/// Hears of every change of the content model, inside the change, on the user-interface thread.
class IPDF_ContentEventHandler {
 public:
  using Item = std::shared_ptr<IPDF_ContentItem>;
  using Items = std::vector<Item>;

  virtual ~IPDF_ContentEventHandler() = default;

  virtual void OnItemAdded(QPD_Document*, const Item&) {}
  virtual void OnBeforeItemsRemoved(QPD_Document*, const Items&) {}
  virtual void OnItemsRemoved(QPD_Document*, const Items&) {}
  /// All below the item is read anew: items may come and go there without an event of their own.
  virtual void OnBeforeItemReset(QPD_Document*, const Item&) {}
  virtual void OnItemReset(QPD_Document*, const Item&) {}
  virtual void OnPageContentChanged(QPD_Document*, int /*pageIndex*/) {}
  virtual void OnItemUpdated(QPD_Document*, const Item&) {}
  /// The items of a page were read anew.
  virtual void OnItemChildrenLoaded(QPD_Document*, const Item&) {}
};

/// Tells the handlers that the content of a page was written as a whole.
void FireOnPageContentChanged(QPD_Document* document, int pageIndex);

}  // namespace lumarch
