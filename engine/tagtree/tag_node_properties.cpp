// What a structure element says about itself.
#include "engine/content/marked_content.h"
#include "engine/document/edit_scope.h"
#include "engine/document/undo_manager.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/kept_entries_undo_item.h"
#include "engine/tagtree/modify_tag_node_undo_item.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text.h"

namespace lumarch {

namespace {

/// The modes of `StructElementGetMappedTypeEx`.
enum MappingMode : int { kByNamespaces = 0, kByRoleMap = 1 };

}  // namespace

QPD_ObjectRef* CTagTreeNode::GetObjectRef() const { return StructNodeGetObjectRef(hostNode_); }

std::u16string CTagTreeNode::GetType() { return Utf8ToWide(HostBytes(StructElementGetType, GetElement())); }

// Follows the role map, whereas `GetRoleMappedType2` resolves the type by namespaces; the two can
// differ for the same element.
std::u16string CTagTreeNode::GetRoleMappedType() {
  return Utf8ToWide(HostBytes(StructElementGetMappedTypeEx, GetElement(), 1, kByRoleMap));
}

std::u16string CTagTreeNode::GetRoleMappedType2() {
  return Utf8ToWide(HostBytes(StructElementGetMappedTypeEx, GetElement(), 1, kByNamespaces));
}

// Returns true only when another type was written. It opens no edit scope and records no undo
// step, so a caller that wants one has to see to it.
bool CTagTreeNode::SetTypeCore(const std::string& type) {
  QPD_Document* document = GetDocument();
  QPD_StructElement* element = GetElement();
  if (!document || !element) return false;
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  events.Fire(&ITagEventHandler::OnBeforeModifyNode, document, shared_from_this(), kTagTypeChanged);
  // Both sides are compared as wide text, because `GetType` has already converted the stored
  // bytes.
  if (GetType() == Utf8ToWide(type)) return false;
  StructElementSetType(element, type.c_str());
  events.Fire(&ITagEventHandler::OnAfterModifyNode, document, shared_from_this(), kTagTypeChanged);
  return true;
}

std::u16string CTagTreeNode::GetText(uint32_t kind) { return HostText(StructElementGetText, GetElement(), kind); }

void CTagTreeNode::SetText(uint32_t kind, const std::u16string& text) {
  QPD_Document* document = GetDocument();
  QPD_StructElement* element = GetElement();
  if (!document || !element) return;
  // A kind above `kStructActualText` goes to the handlers and to the undo item as `kStructTitle`;
  // the write below still uses the real kind.
  const uint32_t changeKind = kind <= kStructActualText ? kind : kStructTitle;
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  EditScope edit(document);
  // Made while the old text is still in place, and handed over only at the end, once the change is
  // done.
  auto undo = std::make_unique<CModifyTagNodeUndoItem>(*this, document, changeKind);
  events.Fire(&ITagEventHandler::OnBeforeModifyNode, document, shared_from_this(), changeKind);
  const WideStringHolder value(WideStringNewFromText(text.data(), static_cast<int>(text.size())));
  // An empty replacement text would silence the content, and an empty language hide that of the document.
  if (text.empty() && (kind == kStructActualText || kind == kStructLanguage)) {
    // Only these two kinds lose their entry. Other kinds, such as a title, are written even when
    // the text is empty.
    PDFDictionaryRemoveKey(GetNodeDict(), kind == kStructLanguage ? "Lang" : "ActualText");
  } else {
    StructElementSetText(element, kind, value);
  }
  events.Fire(&ITagEventHandler::OnAfterModifyNode, document, shared_from_this(), changeKind);
  edit.Record(std::move(undo));
}

std::u16string CTagTreeNode::GetID() { return GetElementID(GetElement()); }

// Renames the element and then the references to it, all inside one edit scope. Returns false when
// there is no document, for the root, and whenever `SetIDCore` refuses.
bool CTagTreeNode::SetID(const std::u16string& id) {
  QPD_Document* document = GetDocument();
  if (!document || IsRoot()) return false;
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  EditScope edit(document);
  // Has to be read before the write: afterwards `GetID` answers with the new ID, and the
  // references to the old one could not be matched.
  const std::u16string before = GetID();
  auto undo = std::make_unique<CModifyTagNodeUndoItem>(*this, document, kTagIdChanged);
  events.Fire(&ITagEventHandler::OnBeforeModifyNode, document, shared_from_this(), kTagIdChanged);
  // On refusal the undo item is simply destroyed, so no step is recorded for a change that did not
  // happen.
  if (!SetIDCore(id)) return false;
  edit.Record(std::move(undo));
  // The "Headers" of cells must follow: a cell that names an ID that is gone is read without headers.
  RenamedHeaders renamed;
  renamed.Add(shared_from_this(), before, id);
  renamed.Write();
  // Fired after the headers are written, so that a handler that reads the table meets IDs and
  // references that agree. After a change from "h1" to "h2" it finds "h2" in both.
  events.Fire(&ITagEventHandler::OnAfterModifyNode, document, shared_from_this(), kTagIdChanged);
  return true;
}

// Refuses an ID that the element already has or that is in use in the tree, because references by
// ID need it to be unique. It tells no handlers and leaves the "Headers" alone; `SetID` does both.
bool CTagTreeNode::SetIDCore(const std::u16string& id) {
  QPD_StructElement* element = GetElement();
  if (!element || GetID() == id || IsIdUsed(StructNodeGetTree(hostNode_), id)) return false;
  ByteStringHolder bytes(ByteStringNew());
  // The element stores its ID as a byte string, so the text has to be encoded first.
  HostUtilityEncodeTextN(id.data(), static_cast<int>(id.size()), 0, bytes.Address());
  return StructElementSetId(element, bytes);
}

std::u16string CTagTreeNode::GetDictText(const char* key) {
  return HostText(PDFDictionaryGetUnicodeText, GetNodeDict(), key);
}

// Looks straight into the dictionary under "A", whatever owner the attributes have; `GetAttribute`
// is the one that asks for an owner. The answer -1 means a missing entry, but a stored -1 looks
// the same.
int CTagTreeNode::GetAttributeInteger(const char* key) {
  QPD_Object* attributes = PDFDictionaryGetElement(GetNodeDict(), "A");
  QPD_Object* value = PDFDictionaryGetElement(PDFObjectGetDict(attributes), key);
  return value ? PDFObjectGetInteger(value) : -1;
}

QPD_Object* CTagTreeNode::GetAttribute(const char* owner, const char* key) {
  return StructElementGetAttribute(GetElement(), owner, key, 0, 0);
}

void CTagTreeNode::SetAttribute(const char* owner, const char* key, QPD_Object* value) {
  QPD_Document* document = GetDocument();
  if (GetElement()) {
    auto undo = std::make_unique<KeptEntriesUndoItem>(document);
    // Both entries are kept before the write, because an element's attributes may stand in "A" or
    // come from the classes named in "C".
    for (const char* entry : {"A", "C"}) undo->Keep(GetNodeDict(), entry);
    GetUndoManager().AddUndoItem(document, std::move(undo));
  }
  StructElementSetAttribute(GetElement(), owner, key, value, 0);
}

int CTagTreeNode::GetContentItemType() { return ObjectRefGetKind(GetObjectRef()); }

// Answers only for annotations. A reference to another kind of object, such as an image, gives
// null, so test `GetContentItemType` to tell that from no reference.
QPD_Dictionary* CTagTreeNode::GetReferencedObject() {
  QPD_ObjectRef* reference = GetObjectRef();
  return ObjectRefGetKind(reference) == kStructAnnotation ? ObjectRefGetObject(reference) : nullptr;
}

}  // namespace lumarch
