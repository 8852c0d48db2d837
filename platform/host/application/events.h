// Everything that plug-ins want to hear of.
#pragma once

#include <memory>
#include <vector>

#include "platform/host/application/listeners.h"
#include "platform/interface/records.h"

// Holds the callback records that plug-ins hand over: one list for each family of events, and
// individually owned callback objects, whose addresses stay the same while the vector around them
// grows.
struct QN_CallbackObject {
  _qn_hostobj_callbacks_ callbacks;
  bool registered = false;
};

namespace host {

struct Events {
  Listeners<_qn_app_event_callbacks_> application;
  Listeners<_qn_doc_event_callbacks_> documents;
  Listeners<_qn_page_event_callbacks_> pages;
  Listeners<_qn_pageview_event_callbacks_> pageViews;
  Listeners<_qn_winmsg_callbacks_> messages;
  std::vector<std::unique_ptr<QN_CallbackObject>> callbackObjects;
};

}  // namespace host
