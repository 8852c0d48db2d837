// Lets a view hear of the changes of one document's content.
#pragma once

#include <vector>

#include "engine/content/content_event_handler.h"
#include "engine/document/document_record.h"

namespace lumarch {

/// The handler is told, before the application's, for as long as this lives and the document is open. While a
/// `RunningEdit` goes on the model may be half done, even when the editor has made the change.
class ContentSubscription {
 public:
  ContentSubscription(QPD_Document* document, IPDF_ContentEventHandler& handler);
  ~ContentSubscription();
  ContentSubscription(const ContentSubscription&) = delete;
  ContentSubscription& operator=(const ContentSubscription&) = delete;

  static std::vector<IPDF_ContentEventHandler*> GetHandlers(QPD_Document* document);

 private:
  DocumentReference document_;
  IPDF_ContentEventHandler& handler_;
};

}  // namespace lumarch
