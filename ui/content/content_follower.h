// Hears of the changes of a document's content for its Content panel.
#pragma once

#include <functional>
#include <set>

#include "engine/content/content_subscription.h"
#include "ui/content/content_rows.h"

namespace accessibility_plugin {

/// An edit announces its changes item by item, while the model is half done. This notes only where they were, and tells
/// its owner once, when the edit is over: so a page's rows are matched once, however much has changed on it.
class ContentFollower : private lumarch::IPDF_ContentEventHandler {
 public:
  /// Called with the pages whose content has changed, at least one. Called with only the document's item when pages
  /// came, went or moved.
  using Refill = std::function<void(const ContentItems& changed)>;

  ContentFollower(QPD_Document* document, Refill refill) : refill_(std::move(refill)), subscription_(document, *this) {}

 private:
  void OnItemAdded(QPD_Document* document, const Item& item) override { NoteChange(document, GetParentItem(item)); }
  void OnBeforeItemsRemoved(QPD_Document* document, const Items& items) override;
  void OnItemReset(QPD_Document* document, const Item& item) override { NoteChange(document, item); }
  void OnItemUpdated(QPD_Document* document, const Item& item) override { NoteChange(document, GetParentItem(item)); }
  void OnItemChildrenLoaded(QPD_Document* document, const Item& item) override { NoteChange(document, item); }

  /// Notes that something below the item has changed.
  void NoteChange(QPD_Document* document, Item item);
  void Tell();

  Refill refill_;
  /// Shared, so that work which waits for the end of an edit can tell whether the follower is still there.
  std::shared_ptr<std::set<Item>> changed_ = std::make_shared<std::set<Item>>();
  lumarch::ContentSubscription subscription_;
};

}  // namespace accessibility_plugin
