/*
 * Turns each event of a structure tree into calls of plain function pointers that other plug-ins
 * have registered. Every event method names its pointer in `ExtTagEventListener` and leaves the
 * rest to `Forward`, which passes nodes on as path strings. Registrations are shared pointers so
 * that `Forward` can tell, through weak ones, which were removed while the event was under way.
 */
#include "extension/extensions_tag_handler.h"

#include <algorithm>

#include "common/document_access.h"
#include "common/tag_node_path.h"
#include "platform/interface/document_keeper.h"
#include "platform/interface/holders.h"

namespace accessibility_plugin {

void CLumxExtensionsTagHandler::AddListener(const ExtTagEventListener* listener) {
  // Only the pointer is kept, so the listener must outlive its registration. Added twice, it is
  // called twice.
  if (listener) registrations_.push_back(std::make_shared<Registration>(Registration{listener}));
}

void CLumxExtensionsTagHandler::RemoveListener(const ExtTagEventListener* listener) {
  // Takes away one registration, the oldest of this listener. An unknown pointer changes nothing.
  const auto first = std::ranges::find(registrations_, listener, &Registration::listener);
  if (first != registrations_.end()) registrations_.erase(first);
}

template <typename Procedure, typename... Nodes>
void CLumxExtensionsTagHandler::Forward(Procedure ExtTagEventListener::*procedure, QPD_Document* document,
                                        const Nodes&... nodes) {
  if (registrations_.empty()) return;
  const HostHolder<DocumentKeeperRelease> keeper(DocumentKeeperNew(FindShownDocument(document)));
  // A listener may add or remove others while it is called, which would upset a loop over
  // `registrations_` itself. Weak pointers do not keep removed registrations alive, so those are
  // skipped below.
  const std::vector<std::weak_ptr<Registration>> waiting(registrations_.begin(), registrations_.end());
  for (const std::weak_ptr<Registration>& next : waiting) {
    if (next.expired()) continue;
    const ExtTagEventListener* listener = next.lock()->listener;
    // A listener may leave a procedure null to ignore that event. The path strings are temporaries
    // that end with the call, so a listener must copy what it wants to keep.
    if (listener->*procedure) (listener->*procedure)(listener->clientData, document, GetTreeItemPath(nodes).c_str()...);
  }
}

void CLumxExtensionsTagHandler::OnBeforeDeleteNode(QPD_Document* document, const Node& node) {
  Forward(&ExtTagEventListener::OnBeforeDeleteNode, document, node);
}

void CLumxExtensionsTagHandler::OnBeforeMoveNode(QPD_Document* document, const Node& moving, const Node& other) {
  Forward(&ExtTagEventListener::OnBeforeMoveNode, document, moving, other);
}

void CLumxExtensionsTagHandler::OnAfterMoveNode(QPD_Document* document, const Node& other, const Node& moved) {
  Forward(&ExtTagEventListener::OnAfterMoveNode, document, other, moved);
}

// The kind of change is not passed on to listeners.
void CLumxExtensionsTagHandler::OnBeforeModifyNode(QPD_Document* document, const Node& node, uint32_t) {
  Forward(&ExtTagEventListener::OnBeforeModifyNode, document, node);
}

void CLumxExtensionsTagHandler::OnAfterModifyNode(QPD_Document* document, const Node& node, uint32_t) {
  Forward(&ExtTagEventListener::OnAfterModifyNode, document, node);
}

void CLumxExtensionsTagHandler::OnAfterInsertNode(QPD_Document* document, const Node& node) {
  Forward(&ExtTagEventListener::OnAfterInsertNode, document, node);
}

void CLumxExtensionsTagHandler::OnTagTreeRebuilt(QPD_Document* document) {
  // Without nodes, the listener receives just its client data and the document.
  Forward(&ExtTagEventListener::OnTagTreeRebuilt, document);
}

const std::shared_ptr<CLumxExtensionsTagHandler>& GetExtensionsTagHandler() {
  // Made at the first call, whichever that is, so no start-up order has to be kept.
  static const auto handler = std::make_shared<CLumxExtensionsTagHandler>();
  return handler;
}

void ExtAddTagEventListener(ExtTagEventListener* listener) { GetExtensionsTagHandler()->AddListener(listener); }

void ExtRemoveTagEventListener(ExtTagEventListener* listener) { GetExtensionsTagHandler()->RemoveListener(listener); }

}  // namespace accessibility_plugin
