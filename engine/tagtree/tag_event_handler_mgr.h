// Tells everybody who follows a structure tree what the engine does to it.
#pragma once

#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "engine/tagtree/tag_event_handler.h"

namespace lumarch {

/// The one dispatcher of tag events. The engine announces each change through `Fire`, once before and once after it.
/// Handlers may fire further events and may add or remove handlers while they are told: such changes wait until the
/// outermost delivery has ended, but a removed handler is silent at once.
class CTagEventHandlerMgr : public ITagEventHandlerMgr {
 public:
  using Handler = std::shared_ptr<ITagEventHandler>;
  using Node = ITagEventHandler::Node;

  void AddHandler(const Handler& handler) override;
  void RemoveHandler(const Handler& handler) override;
  /// Adds a handler that is told before all others, because it brings up to date what they ask for.
  void AddHandlerFirst(const Handler& handler);

  /// Fire(&ITagEventHandler::OnAfterInsertNode, document, node);
  template <typename Event, typename... Arguments>
  void Fire(Event event, const Arguments&... arguments);

 private:
  enum class Request { kAppend, kPutFirst, kRemove };

  void Ask(const Handler& handler, Request request);
  void Apply(const Handler& handler, Request request);

  std::vector<Handler> handlers_;
  bool delivering_ = false;
  // What to do after the delivery; the last request for a handler counts.
  std::map<Handler, Request> requests_;
};

CTagEventHandlerMgr& GetTagEventHandlerMgrImpl();

template <typename Event, typename... Arguments>
void CTagEventHandlerMgr::Fire(Event event, const Arguments&... arguments) {
  const bool outermost = !std::exchange(delivering_, true);
  for (const Handler& handler : handlers_) {
    const auto request = requests_.find(handler);
    if (request != requests_.end() && request->second == Request::kRemove) continue;
    (handler.get()->*event)(arguments...);
  }
  if (!outermost) return;
  delivering_ = false;
  for (const auto& [handler, request] : std::exchange(requests_, {})) Apply(handler, request);
}

}  // namespace lumarch
