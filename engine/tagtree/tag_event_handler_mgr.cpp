/*
 * Keeps the list of handlers that `Fire` walks through. Adding and removing both go through `Ask`,
 * which applies a request at once or, while a delivery is running, parks it until the outermost
 * `Fire` ends. Changing the vector in the middle of that loop would invalidate its iterators.
 */
#include "engine/tagtree/tag_event_handler_mgr.h"

#include <algorithm>

namespace lumarch {

CTagEventHandlerMgr& GetTagEventHandlerMgrImpl() {
  static CTagEventHandlerMgr manager;
  return manager;
}

ITagEventHandlerMgr& GetTagEventHandlerMgr() { return GetTagEventHandlerMgrImpl(); }

void CTagEventHandlerMgr::AddHandler(const Handler& handler) { Ask(handler, Request::kAppend); }

void CTagEventHandlerMgr::AddHandlerFirst(const Handler& handler) { Ask(handler, Request::kPutFirst); }

void CTagEventHandlerMgr::RemoveHandler(const Handler& handler) { Ask(handler, Request::kRemove); }

void CTagEventHandlerMgr::Ask(const Handler& handler, Request request) {
  if (delivering_) {
    requests_[handler] = request;
  } else {
    Apply(handler, request);
  }
}

void CTagEventHandlerMgr::Apply(const Handler& handler, Request request) {
  switch (request) {
    case Request::kAppend:
      handlers_.push_back(handler);
      break;
    case Request::kPutFirst:
      handlers_.insert(handlers_.begin(), handler);
      break;
    case Request::kRemove:
      // Takes out the first match only, so a handler that was added twice stays once; an unknown
      // handler is ignored.
      if (const auto found = std::ranges::find(handlers_, handler); found != handlers_.end()) handlers_.erase(found);
      break;
  }
}

}  // namespace lumarch
