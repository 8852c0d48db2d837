#include "engine/tagtree/modify_tag_node_undo_item.h"

#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// By change kind: the texts in the order of `StructTextKind`, then type and ID.
constexpr const char* kKeys[] = {"T", "Lang", "Alt", "E", "ActualText", "S", "ID"};

}  // namespace

CModifyTagNodeUndoItem::CModifyTagNodeUndoItem(ITagTreeNode& node, QPD_Document* document, uint32_t changeKind)
    : document_(document), node_(node.GetHostNode()), changeKind_(changeKind), value_(CopyPresentValue()) {}

CModifyTagNodeUndoItem::Value CModifyTagNodeUndoItem::CopyPresentValue() const {
  QPD_Object* value = PDFDictionaryGetElementValue(PDFObjectGetDict(StructNodeGetDict(node_)), kKeys[changeKind_]);
  return Value(PDFObjectClone(value, 0));
}

void CModifyTagNodeUndoItem::Exchange() {
  const auto tree = FindTagTree(document_);
  if (!tree) return;
  const std::shared_ptr<CTagTreeNode> node = tree->GetNode(node_);
  Value present = CopyPresentValue();
  if (changeKind_ == kTagTypeChanged) {
    node->SetTypeCore(HostBytes(PDFObjectGetString, value_.Get()));
  } else {
    if (changeKind_ == kTagIdChanged) {
      ByteStringHolder id(ByteStringNew());
      PDFObjectGetString(value_, id.Address());
      StructElementSetId(StructNodeGetElement(node_), id);
    } else if (QPD_Dictionary* element = PDFObjectGetDict(StructNodeGetDict(node_)); value_) {
      PDFDictionarySetAt(element, kKeys[changeKind_], value_.Detach(), document_);
    } else {
      PDFDictionaryRemoveKey(element, kKeys[changeKind_]);
    }
    GetTagEventHandlerMgrImpl().FireAfterModifyNode(document_, node, changeKind_);
  }
  value_ = std::move(present);
}

}  // namespace lumarch
