// Tells everybody who follows a structure tree what the engine does to it.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/tagtree/tag_event_handler.h"

namespace lumarch {

/// The one dispatcher of tag events. The engine announces each change through the `Fire...` operations, once before and
/// once after it. Handlers may fire further events and may add or remove handlers while they are told: such changes
/// wait until the outermost delivery has ended, but a removed handler is silent at once.
class CTagEventHandlerMgr : public ITagEventHandlerMgr {
 public:
  using Handler = std::shared_ptr<ITagEventHandler>;
  using Node = ITagEventHandler::Node;

  void AddHandler(const Handler& handler) override;
  void RemoveHandler(const Handler& handler) override;
  /// Such a handler is told before all others: it brings up to date what they ask for.
  void AddHandlerFirst(const Handler& handler);

  void FireBeforeDeleteNode(QPD_Document* document, const Node& node);
  void FireAfterDeleteNode(QPD_Document* document, const Node& node);
  void FireBeforeMoveNode(QPD_Document* document, const Node& moving, const Node& other);
  void FireAfterMoveNode(QPD_Document* document, const Node& other, const Node& moved);
  void FireBeforeModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind);
  void FireAfterModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind);
  void FireBeforeInsertNode(QPD_Document* document, const Node& parent);
  void FireAfterInsertNode(QPD_Document* document, const Node& node);
  void FireTagTreeRebuilt(QPD_Document* document);
  void FireNodeContentChanged(QPD_Document* document, const Node& node, uint32_t kind);

 private:
  enum class Request { kAppend, kPutFirst, kRemove };

  template <typename Notification, typename... Arguments>
  void Deliver(Notification notification, const Arguments&... arguments);
  void Ask(const Handler& handler, Request request);
  void Apply(const Handler& handler, Request request);

  std::vector<Handler> handlers_;
  bool delivering_ = false;
  // What to do after the delivery; the last request for a handler counts.
  std::map<Handler, Request> requests_;
};

CTagEventHandlerMgr& GetTagEventHandlerMgrImpl();

}  // namespace lumarch
