#include "engine/tagtree/modify_tag_node_undo_item.h"

#include <utility>

#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// The key of each change kind: first the texts in the order of `StructTextKind`, then type and ID.
constexpr const char* kKeys[] = {"T", "Lang", "Alt", "E", "ActualText", "S", "ID"};

}  // namespace

CModifyTagNodeUndoItem::CModifyTagNodeUndoItem(ITagTreeNode& node, QPD_Document* document, uint32_t changeKind)
    : document_(document), node_(node.GetHostNode()), changeKind_(changeKind) {
  entries_.emplace_back(node_, kKeys[changeKind]);
  // A type that is unknown in the element's namespace changes that, too.
  if (changeKind == kTagTypeChanged) entries_.emplace_back(node_, "NS");
}

void CModifyTagNodeUndoItem::Exchange() {
  const auto tree = FindTagTree(document_);
  if (!tree) return;
  const std::shared_ptr<CTagTreeNode> node = tree->GetNode(node_);
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  if (changeKind_ == kTagTypeChanged) events.Fire(&ITagEventHandler::OnBeforeModifyNode, document_, node, changeKind_);
  if (changeKind_ == kTagIdChanged) {
    ExchangeId();
  } else {
    for (KeptEntry& entry : entries_) entry.Exchange(document_);
  }
  events.Fire(&ITagEventHandler::OnAfterModifyNode, document_, node, changeKind_);
}

void CModifyTagNodeUndoItem::ExchangeId() {
  KeptEntry present(node_, "ID");
  ByteStringHolder id(ByteStringNew());
  PDFObjectGetString(entries_[0].GetValue(), id.Address());
  StructElementSetId(StructNodeGetElement(node_), id);
  entries_[0] = std::move(present);
}

}  // namespace lumarch
