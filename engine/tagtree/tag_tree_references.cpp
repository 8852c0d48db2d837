// References from the structure to page content and to objects.
#include "engine/document/edit_scope.h"
#include "engine/document/undo_manager.h"
#include "engine/tagtree/add_tag_node_undo_item.h"
#include "engine/tagtree/move_tag_node_undo_item.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/word_blanks.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// The last argument of the host's look-ups: a reference is made where there is none, without a place in the tree.
constexpr int kCreate = 1;

}  // namespace

// Puts a reference below the parent, behind the anchor. The host's look-up may have returned one
// that already stands in the tree, which is then moved instead of added.
Node CTagTree::InsertReference(QPD_StructNode* handle, const Node& parent, const Node& anchor, bool recordUndo) {
  // Only elements can stand at the top level.
  if (!handle || !CanHoldKids(parent) || parent->IsRoot()) return nullptr;
  QPD_Document* document = GetDocument();
  const Node node = GetNode(handle);
  std::unique_ptr<IUndoItem> undo;
  if (ContainsNode(node)) {
    // The undo item of a move is made while the node is still at its old place, that of an
    // addition once the node has its place.
    undo = std::make_unique<CMoveTagNodeUndoItem>(*node, *parent, anchor.get(), document);
    // Notes the old surroundings, which cannot be reached from the node after the move. The call
    // at the end notes the new ones; the blanks themselves are put in when the edit ends.
    if (recordUndo) SeparateWordsAround(*this, node);
    // A failed move still returns the node, but its undo item is dropped.
    if (!MoveNodeCore(node, parent, anchor)) return node;
  } else {
    CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
    events.Fire(&ITagEventHandler::OnBeforeInsertNode, document, parent);
    InsertChildNode(node, parent, anchor);
    events.Fire(&ITagEventHandler::OnAfterInsertNode, document, node);
    undo = std::make_unique<CAddTagNodeUndoItem>(*node, document);
  }
  // Without undo the words around the new place are not separated either, since that would change
  // the page content.
  if (!recordUndo) return node;
  GetUndoManager().AddUndoItem(document, std::move(undo));
  SeparateWordsAround(*this, node);
  return node;
}

// An object that has a reference gets no second one: the look-up returns the existing one, and
// InsertReference moves it here. The three methods below work the same way.
Node CTagTree::CreateObjectContentRefNode(const TagNodeInsertPos& place, QPD_PageObjectHolder* list,
                                          QPD_PageObject* object) {
  QPD_MarkedContentRef* reference = StructTreeGetMCRForObject(hostTree_, place.page, list, object, kCreate);
  return InsertReference(StructNodeFromMCR(reference), place.parent, place.anchor, /*recordUndo=*/true);
}

Node CTagTree::CreateMarkedContentNode(const TagNodeInsertPos& place, QPD_PageObjectHolder* list, int mcid) {
  QPD_MarkedContentRef* reference = StructTreeGetMCR(hostTree_, place.page, list, mcid, kCreate);
  return InsertReference(StructNodeFromMCR(reference), place.parent, place.anchor, /*recordUndo=*/true);
}

Node CTagTree::CreateAnnotRefNode(const TagNodeInsertPos& place, QPD_Dictionary* annotation) {
  QPD_ObjectRef* reference = StructTreeGetAnnotRef(hostTree_, place.page, annotation, kCreate);
  return InsertReference(StructNodeFromObjectRef(reference), place.parent, place.anchor, /*recordUndo=*/true);
}

Node CTagTree::CreateObjectRefNode(const TagNodeInsertPos& place, QPD_Dictionary* object) {
  QPD_ObjectRef* reference = StructTreeGetObjectRef(hostTree_, place.page, AsObject(object), kCreate);
  return InsertReference(StructNodeFromObjectRef(reference), place.parent, place.anchor, /*recordUndo=*/true);
}

// The result has one entry for each object, in the same order, with null where no reference could
// be made or inserted. Only a missing parent gives an empty list.
Nodes CTagTree::AttachObjects(const std::vector<ObjectOnPage>& objects, const Node& parent, Node anchor,
                              bool recordUndo) {
  Nodes nodes;
  if (!parent) return nodes;
  for (const auto& [object, page] : objects) {
    QPD_Dictionary* pageDictionary = PDFPageGetDict(page);
    QPD_ObjectRef* reference =
        pageDictionary ? StructTreeGetObjectRef(hostTree_, pageDictionary, AsObject(object), kCreate) : nullptr;
    nodes.push_back(InsertReference(StructNodeFromObjectRef(reference), parent, anchor, recordUndo));
    // Moving the anchor along keeps the order: A, B and C behind X become X, A, B, C, where a
    // fixed anchor would give X, C, B, A. If B fails, C goes behind A.
    if (nodes.back()) anchor = nodes.back();
  }
  return nodes;
}

Nodes CTagTree::AddContentItems(const std::vector<ObjectOnPage>& objects, const Node& parent, const Node& anchor) {
  const EditScope edit(GetDocument());
  return AttachObjects(objects, parent, anchor, /*recordUndo=*/true);
}

// Opens no edit scope and records no undo step, so the caller has to take care of both.
Nodes CTagTree::AddContentItemsNoGroup(const std::vector<ObjectOnPage>& objects, const Node& parent,
                                       const Node& anchor) {
  return AttachObjects(objects, parent, anchor, /*recordUndo=*/false);
}

}  // namespace lumarch
