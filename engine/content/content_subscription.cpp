/*
 * Enters a handler in a list in the document's record on construction, takes it out on
 * destruction, and hands out copies of that list. Only the constructor makes a missing list.
 */
#include "engine/content/content_subscription.h"

namespace lumarch {

namespace {

/// The handlers that have subscribed, kept in the document's record.
struct Subscribers {
  std::vector<IPDF_ContentEventHandler*> handlers;
};

}  // namespace

ContentSubscription::ContentSubscription(QPD_Document* document, IPDF_ContentEventHandler& handler)
    : document_(document), handler_(handler) {
  DocumentRecord::Of(document).Part<Subscribers>().handlers.push_back(&handler);
}

ContentSubscription::~ContentSubscription() {
  // Once the record and its list are gone there is nothing left to take out.
  if (Subscribers* subscribers = FindDocumentPart<Subscribers>(document_.Get())) {
    std::erase(subscribers->handlers, &handler_);
  }
}

std::vector<IPDF_ContentEventHandler*> ContentSubscription::GetHandlers(QPD_Document* document) {
  const Subscribers* subscribers = FindDocumentPart<Subscribers>(document);
  return subscribers ? subscribers->handlers : std::vector<IPDF_ContentEventHandler*>();
}

}  // namespace lumarch
