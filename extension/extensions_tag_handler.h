// Passes the changes of structure trees on to the listeners of other plug-ins.
#pragma once

#include <memory>
#include <vector>

#include "engine/tagtree/tag_event_handler.h"
#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

/// Tells the listeners in the order in which they were added, and keeps the document open meanwhile: the edit that
/// raised the event is not over. One that is added during an event hears the next; one that is removed, none.
class CLumxExtensionsTagHandler : public lumarch::ITagEventHandler {
 public:
  void AddListener(const ExtTagEventListener* listener);
  void RemoveListener(const ExtTagEventListener* listener);
  void RemoveAllListeners() { registrations_.clear(); }

  void OnBeforeDeleteNode(QPD_Document* document, const Node& node) override;
  void OnBeforeMoveNode(QPD_Document* document, const Node& moving, const Node& other) override;
  void OnAfterMoveNode(QPD_Document* document, const Node& other, const Node& moved) override;
  void OnBeforeModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind) override;
  void OnAfterModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind) override;
  void OnAfterInsertNode(QPD_Document* document, const Node& node) override;
  void OnTagTreeRebuilt(QPD_Document* document) override;

 private:
  struct Registration {
    const ExtTagEventListener* listener;
  };

  template <typename Procedure, typename... Nodes>
  void Forward(Procedure ExtTagEventListener::*procedure, QPD_Document* document, const Nodes&... nodes);

  std::vector<std::shared_ptr<Registration>> registrations_;
};

/// The one handler. It is there before the application object is initialised, since the function table is.
const std::shared_ptr<CLumxExtensionsTagHandler>& GetExtensionsTagHandler();

void ExtAddTagEventListener(ExtTagEventListener* listener);
void ExtRemoveTagEventListener(ExtTagEventListener* listener);

}  // namespace accessibility_plugin
