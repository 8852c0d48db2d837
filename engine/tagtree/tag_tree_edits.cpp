// Creating, moving and deleting the nodes of a structure tree.
#include <algorithm>
#include <unordered_set>
#include <utility>

#include "engine/content/content_mgr.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/add_tag_node_undo_item.h"
#include "engine/tagtree/delete_tag_node_undo_item.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/empty_elements.h"
#include "engine/tagtree/figure_parts.h"
#include "engine/tagtree/move_tag_node_undo_item.h"
#include "engine/tagtree/structure_root.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/word_blanks.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

// Carries out the edits of the structure tree: making, moving, merging and deleting nodes. Public
// calls open an EditScope and leave the change to a core method, which fires events before and
// after the host does its work. Undo items for moves and deletions are made while the node is
// still at its old place, and recorded only when the edit succeeded. Parents must pass
// CanHoldKids: the root of this tree, or an element that is in it. Edits of several nodes are
// built from the single ones and clear away emptied elements and figures at the end.
bool CTagTree::CanHoldKids(const Node& node) {
  return node && (node == root_ ? node->IsRoot() : node->GetKind() == kStructElement && ContainsNode(node));
}

bool CTagTree::Place(const Node& node, const Node& parent, const Node& anchor) {
  // An anchor that is not a kid of the parent counts as none, so the node goes first. With kids A,
  // B, C, moving A behind C gives 3, then 2 because A itself leaves a place in front. Moving C
  // behind A gives 1 and stays 1.
  int index = anchor && IsSameNode(anchor->GetParentNode(), parent) ? anchor->GetIndex() + 1 : 0;
  // The host counts the places without the node that moves.
  if (IsSameNode(node->GetParentNode(), parent) && node->GetIndex() < index) --index;
  return GetKidsOf(static_cast<CTagTreeNode&>(*parent)).Insert(node->GetHostNode(), index);
}

// Takes only nodes that are not in the tree yet. Those that are in it go through MoveNodeCore,
// which has its own checks and events.
bool CTagTree::InsertChildNode(const Node& node, const Node& parent, const Node& anchor) {
  return node && !ContainsNode(node) && CanHoldKids(parent) && Place(node, parent, anchor);
}

Node CTagTree::WrapAndInsertNode(QPD_StructNode* handle, const Node& parent, const Node& anchor) {
  const Node node = GetNode(handle);
  return InsertChildNode(node, parent, anchor) ? node : nullptr;
}

// Records no undo step, which is left to CreateNode. Title and ID are set before the element gets
// its place, so that handlers of the insertion find it complete.
Node CTagTree::CreateElementFromInfo(const TagNodeCreateInfo& info) {
  if (!CanHoldKids(info.parent) || info.type.empty()) return nullptr;
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  events.Fire(&ITagEventHandler::OnBeforeInsertNode, GetDocument(), info.parent);
  QPD_StructElement* element = StructTreeCreateElement(hostTree_, WideToUtf8(info.type).c_str(), info.page);
  if (!element) return nullptr;
  if (!info.title.empty()) {
    const WideStringHolder title(WideStringNewFromText(info.title.data(), static_cast<int>(info.title.size())));
    StructElementSetText(element, kStructTitle, title);
  }
  if (const std::u16string id = FindMissingId(element); !id.empty())
    StructElementSetId(element, ByteStringHolder(ByteStringNewFromText(EncodeId(id).c_str(), -1)));
  const Node node = WrapAndInsertNode(StructNodeFromElement(element), info.parent, info.anchor);
  if (node) events.Fire(&ITagEventHandler::OnAfterInsertNode, GetDocument(), node);
  return node;
}

Node CTagTree::CreateNode(const TagNodeCreateInfo& info) {
  EditScope edit(GetDocument());
  const Node node = CreateElementFromInfo(info);
  if (node) edit.Record(std::make_unique<CAddTagNodeUndoItem>(*node, GetDocument()));
  return node;
}

bool CTagTree::CreateRootElement() {
  // A root that was reached before means that there is nothing to create, so a second call returns
  // false.
  if (root_ || !hostTree_) return false;
  QPD_Document* document = GetDocument();
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  EditScope edit(document);
  events.Fire(&ITagEventHandler::OnBeforeInsertNode, document, nullptr);
  const Node root = GetRoot();
  SetMarkedAsTagged(document, true);
  events.Fire(&ITagEventHandler::OnAfterInsertNode, document, root);
  edit.Record(std::make_unique<CAddTagNodeUndoItem>(*root, document));
  return true;
}

bool CTagTree::RemoveNodeCore(const Node& node) {
  // The second test can only let the root through, since for other nodes CanHoldKids asks
  // ContainsNode again.
  if (!ContainsNode(node) && !CanHoldKids(node)) return false;
  // The manager lets go of this tree when the root is deleted.
  const std::shared_ptr<CTagTree> self = shared_from_this();
  QPD_Document* document = GetDocument();
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  events.Fire(&ITagEventHandler::OnBeforeDeleteNode, document, node);
  // Keeps the node's former parent and index while the host removes it and the handlers run. They
  // must be read before the removal. The outer record is put back afterwards, so a deletion within
  // another one does not lose it.
  const Leaving outer = std::exchange(leaving_, Leaving{node.get(), node->GetParentNode(), node->GetIndex()});
  if (node->IsRoot()) {
    RemoveStructTreeRoot(document);
    GetTagTreeManager().ReleaseTagTree(document);
    SetMarkedAsTagged(document, false);
  } else {
    StructTreeRemoveNode(hostTree_, node->GetHostNode());
  }
  events.Fire(&ITagEventHandler::OnAfterDeleteNode, document, node);
  leaving_ = outer;
  // The tree is detached only now, because the handlers needed its root.
  if (!hostTree_) Detach();
  return true;
}

// With undo, the deletion also takes care of captions, word blanks and headers, as DeleteNodes
// does. Without it, only the node goes.
bool CTagTree::DeleteNode(const Node& node, bool recordUndo) {
  return recordUndo ? DeleteNodes({node}) : node && hostTree_ && RemoveNodeCore(node);
}

bool CTagTree::DeleteNodes(const Nodes& nodes) {
  QPD_Document* document = GetDocument();
  EditScope edit(document);
  RenamedHeaders headers;
  // Headers are noted while all nodes are still in the tree, and written once after the last
  // deletion.
  for (const Node& node : nodes)
    if (ContainsNode(node)) headers.AddLost(node);
  bool isDeleted = false;
  Nodes figures;
  for (const Node& node : nodes) {
    // Once the root is deleted there is no host tree, and the rest of the list is skipped.
    if (!node || !hostTree_) continue;
    if (ContainsNode(node))
      if (const Node figure = KeepCaptionsWithout(*this, node)) figures.push_back(figure);
    auto undo = std::make_unique<CDeleteTagNodeUndoItem>(*node, document);
    SeparateWordsAround(*this, node);
    // A node that went with an earlier one, such as a cell listed after its table, is refused
    // here, and its undo item is dropped.
    if (!RemoveNodeCore(node)) continue;
    edit.Record(std::move(undo));
    isDeleted = true;
  }
  for (const Node& figure : figures)
    if (ContainsNode(figure)) DeleteFrame(figure);
  headers.Write();
  return isDeleted;
}

bool CTagTree::DeleteNodesNoUndo(const Nodes& nodes) {
  // Counts instead of stopping at the first success, because each node has to be deleted.
  return std::ranges::count_if(nodes, [&](const Node& node) { return DeleteNode(node, /*recordUndo=*/false); }) > 0;
}

bool CTagTree::MoveNodeCore(const Node& node, const Node& parent, const Node& anchor) {
  // A node can go neither behind itself nor into itself or anything below it: a section cannot
  // move into its own paragraph. References to content and objects need an element as parent, so
  // the root is refused for them.
  const bool fits = ContainsNode(node) && CanHoldKids(parent) && !IsSameNode(node, anchor) && !IsWithin(parent, node) &&
                    (node->GetKind() == kStructElement || !parent->IsRoot());
  if (!fits) return false;
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  events.Fire(&ITagEventHandler::OnBeforeMoveNode, GetDocument(), node, nullptr);
  const bool moved = Place(node, parent, anchor);
  events.Fire(&ITagEventHandler::OnAfterMoveNode, GetDocument(), nullptr, node);
  return moved;
}

bool CTagTree::MoveNode(const Node& node, const Node& parent, const Node& anchor) {
  if (!node || !parent) return false;
  EditScope edit(GetDocument());
  auto undo = std::make_unique<CMoveTagNodeUndoItem>(*node, *parent, anchor.get(), GetDocument());
  // Called on both sides of the move: here for the text that the node leaves behind, and below for
  // the text that it comes to.
  SeparateWordsAround(*this, node);
  if (!MoveNodeCore(node, parent, anchor)) return false;
  SeparateWordsAround(*this, node);
  edit.Record(std::move(undo));
  return true;
}

bool CTagTree::MoveNodes(const Nodes& nodes, const Node& parent, const Node& anchor) {
  if (nodes.empty() || !CanHoldKids(parent)) return false;
  // Records nothing itself, but holds the steps of the single moves together as one.
  const EditScope edit(GetDocument());
  RenamedHeaders headers;
  for (const Node& node : nodes)
    if (ContainsNode(node)) headers.AddLost(node);
  Nodes frames;
  // Captions are looked at before any node leaves, because a caption may go with its picture.
  for (const Node& node : nodes)
    if (ContainsNode(node))
      if (const Node figure = KeepCaptionsWithout(*this, node, parent)) frames.push_back(figure);
  // Moving A and B behind X gives X, B, A. A node that cannot go there stays, and the others still
  // move.
  for (const Node& node : nodes) MoveNode(node, parent, anchor);
  for (const Node& frame : frames)
    if (ContainsNode(frame)) DeleteFrame(frame);
  headers.WriteLater(GetDocument());
  return true;
}

Nodes CTagTree::MergeNodesInto(const Node& source, const Node& target, const Node& anchor) {
  const bool isReference = target && !target->IsRoot() && target->GetKind() != kStructElement;
  // A reference cannot hold kids, so its parent takes the content instead.
  const Node element = isReference ? target->GetParentNode() : target;
  if (!source || source->IsRoot() || !CanHoldKids(element)) return {};

  const Nodes content = CollectContentKids(source);
  const auto isRightBelow = [&](const Node& node) { return node->GetParentNode() == element; };
  // Lifting content out of an element is pointless when all of it is already right below.
  if (source == element && std::ranges::all_of(content, isRightBelow)) return {};

  const EditScope edit(GetDocument());
  Nodes placed, formerParents;
  std::unordered_set<Node> known;
  for (const Node& node : content) {
    const Node formerParent = node->GetParentNode();
    // Each node goes behind the one placed before it, which keeps the order of the source.
    const Node previous = placed.empty() ? anchor : placed.back();
    // MoveNode refuses a node that is the anchor itself. It still counts as placed, and the next
    // one goes behind it.
    if (!MoveNode(node, element, previous) && node != previous) continue;
    if (known.insert(formerParent).second) formerParents.push_back(formerParent);
    placed.push_back(node);
  }
  // Parents are looked at only after all moves, since one with three kids is empty only when the
  // third has left.
  for (auto parent = formerParents.rbegin(); parent != formerParents.rend(); ++parent) DeleteWhenEmpty(*parent);
  return placed;
}

void CTagTree::DeleteWhenEmpty(const Node& element) {
  if (element->GetKind() != kStructElement || element->GetChildCount() > 0) return;
  const Node emptied = FindOutermostWrapper(element);
  if (KeepsItsPlace(emptied)) return;
  // Empty rows below, into which only a cell of this row reaches, go with it.
  Nodes reached;
  // The rows are collected before the deletion, because the way to them starts at the element that
  // goes. The search ends at the first row that has content or does not need to keep its place.
  for (Node row = GetNextSibling(emptied); row && KeepsItsPlace(row) && IsEmpty(row); row = GetNextSibling(row))
    reached.push_back(row);
  DeleteNode(emptied, /*recordUndo=*/true);
  for (const Node& row : reached)
    if (!KeepsItsPlace(row)) DeleteNode(row, /*recordUndo=*/true);
}

void CTagTree::DeleteFrame(const Node& figure) {
  Nodes borders;
  for (int i = 0; const Node kid = figure->GetChild(i); ++i) borders.push_back(kid);
  const auto isContent = [](const Node& kid) { return kid->GetKind() == kStructMarkedContent; };
  // A figure without kids goes as an empty element. If only marked content is left, that becomes a
  // layout artifact, and RemoveContentMarks also sees to the emptied figure. With any other kid,
  // such as an element, the figure stays as it is.
  if (borders.empty())
    DeleteWhenEmpty(figure);
  else if (std::ranges::all_of(borders, isContent))
    RemoveContentMarks(borders, kLayoutArtifact, 0);
}

bool CTagTree::DeleteNodesInTreeOrder(Nodes nodes) {
  // Joins all deletions that follow from this call into one undo step.
  const EditScope edit(GetDocument());
  return RemoveEmptyElements(*this, std::move(nodes));
}

void CTagTree::NotifyContentChanged(const Node& node, uint32_t kind) {
  GetTagEventHandlerMgrImpl().Fire(&ITagEventHandler::OnNodeContentChanged, GetDocument(), node, kind);
}

}  // namespace lumarch
