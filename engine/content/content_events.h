// Telling the handlers what happens to a content tree.
#pragma once

#include <type_traits>

#include "engine/content/content_event_handler.h"

namespace lumarch {

/// Returns the handlers that hear of a document's changes, in this order: the document's own one, those that have
/// subscribed, the application's.
std::vector<IPDF_ContentEventHandler*> GetContentEventHandlers(QPD_Document* document);

/// FireContentEvent(document, &IPDF_ContentEventHandler::OnItemAdded, item);
template <typename Parameter>
void FireContentEvent(QPD_Document* document, void (IPDF_ContentEventHandler::*event)(QPD_Document*, Parameter),
                      const std::type_identity_t<std::remove_cvref_t<Parameter>>& what) {
  for (IPDF_ContentEventHandler* handler : GetContentEventHandlers(document)) (handler->*event)(document, what);
}

}  // namespace lumarch
