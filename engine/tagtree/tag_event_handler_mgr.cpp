#include "engine/tagtree/tag_event_handler_mgr.h"

#include <algorithm>
#include <utility>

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
      if (const auto found = std::ranges::find(handlers_, handler); found != handlers_.end()) handlers_.erase(found);
      break;
  }
}

template <typename Notification, typename... Arguments>
void CTagEventHandlerMgr::Deliver(Notification notification, const Arguments&... arguments) {
  const bool outermost = !std::exchange(delivering_, true);
  for (const Handler& handler : handlers_) {
    const auto request = requests_.find(handler);
    if (request != requests_.end() && request->second == Request::kRemove) continue;
    (handler.get()->*notification)(arguments...);
  }
  if (!outermost) return;
  delivering_ = false;
  for (const auto& [handler, request] : std::exchange(requests_, {})) Apply(handler, request);
}

void CTagEventHandlerMgr::FireBeforeDeleteNode(QPD_Document* document, const Node& node) {
  Deliver(&ITagEventHandler::OnBeforeDeleteNode, document, node);
}

void CTagEventHandlerMgr::FireAfterDeleteNode(QPD_Document* document, const Node& node) {
  Deliver(&ITagEventHandler::OnAfterDeleteNode, document, node);
}

void CTagEventHandlerMgr::FireBeforeMoveNode(QPD_Document* document, const Node& moving, const Node& other) {
  Deliver(&ITagEventHandler::OnBeforeMoveNode, document, moving, other);
}

void CTagEventHandlerMgr::FireAfterMoveNode(QPD_Document* document, const Node& other, const Node& moved) {
  Deliver(&ITagEventHandler::OnAfterMoveNode, document, other, moved);
}

void CTagEventHandlerMgr::FireBeforeModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind) {
  Deliver(&ITagEventHandler::OnBeforeModifyNode, document, node, changeKind);
}

void CTagEventHandlerMgr::FireAfterModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind) {
  Deliver(&ITagEventHandler::OnAfterModifyNode, document, node, changeKind);
}

void CTagEventHandlerMgr::FireBeforeInsertNode(QPD_Document* document, const Node& parent) {
  Deliver(&ITagEventHandler::OnBeforeInsertNode, document, parent);
}

void CTagEventHandlerMgr::FireAfterInsertNode(QPD_Document* document, const Node& node) {
  Deliver(&ITagEventHandler::OnAfterInsertNode, document, node);
}

void CTagEventHandlerMgr::FireTagTreeRebuilt(QPD_Document* document) {
  Deliver(&ITagEventHandler::OnTagTreeRebuilt, document);
}

void CTagEventHandlerMgr::FireNodeContentChanged(QPD_Document* document, const Node& node, uint32_t kind) {
  Deliver(&ITagEventHandler::OnNodeContentChanged, document, node, kind);
}

}  // namespace lumarch
