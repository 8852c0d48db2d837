// The engine's own structure tree of one document.
#pragma once

#include <array>
#include <memory>
#include <unordered_map>

#include "engine/tagtree/host_kids.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/holders.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

class ContentTagger;

/// Owns the host's tree handle and the node objects, one for each host node that was ever reached. Order and kinship
/// are the host's alone.
class CTagTree : public IInnerTagTree, public std::enable_shared_from_this<CTagTree> {
 public:
  explicit CTagTree(HostHolder<StructTreeRelease> hostTree) : hostTree_(std::move(hostTree)) {}

  /// Takes the tree from its document. It and its root then have no document, hold nothing and refuse every edit.
  void Detach();

  Node GetRoot() override;
  QPD_StructTree* GetStructTreeHandle() override { return hostTree_; }
  bool ReloadChildren(const Node& node) override;

  Node CreateNode(const TagNodeCreateInfo& info) override;
  bool CreateRootElement() override;
  bool DeleteNodes(const Nodes& nodes) override;
  bool DeleteNodesNoUndo(const Nodes& nodes) override;
  bool DeleteNodesInTreeOrder(Nodes nodes) override;
  bool MoveNodes(const Nodes& nodes, const Node& parent, const Node& anchor) override;
  Nodes AddContentItems(const std::vector<ObjectOnPage>& objects, const Node& parent, const Node& anchor) override;
  Nodes AddContentItemsNoGroup(const std::vector<ObjectOnPage>& objects, const Node& parent,
                               const Node& anchor) override;
  Node TagPageContent(const std::vector<PageObjectLocation>& objects, const Node& parent, const Node& anchor) override;
  /// Tags as a part of a larger edit. The tagger puts together what all calls have tagged, and tidies up at its end.
  Node TagPageContent(ContentTagger& tagger, const std::vector<PageObjectLocation>& objects, const Node& parent,
                      const Node& anchor);
  Nodes TagContentItems(const std::vector<std::shared_ptr<IPDFTreeNode>>& items, const Node& parent,
                        const Node& anchor) override;
  bool RemoveContentMarks(const Nodes& nodes, uint32_t artifactType, uint32_t edges) override;
  Nodes GetNodesOfContentItem(const std::vector<PageObjectLocation>& objects) override;
  Nodes GetNodesOfContentItems(const std::vector<std::shared_ptr<IPDFTreeNode>>& items) override;
  Nodes GetNodesOfObjects(const std::vector<ObjectOnPage>& objects) override;
  Node FindObjectRefNode(QPD_Dictionary* page, QPD_Dictionary* object) override;
  Node GetNodeOfFeedbackItem(int pageIndex, QPD_ValidatorFeedbackItem* item) override;

  Node GetNodeByHandle(QPD_StructNode* handle) override;
  bool ContainsNode(const Node& node) override;
  Node FindNodeInSubtree(QPD_StructNode* handle, const Node& start) override;
  Node CreateNodeWrapper(QPD_StructNode* handle) override { return GetNode(handle); }
  Node CreateObjectContentRefNode(const TagNodeInsertPos& place, QPD_PageObjectHolder* list,
                                  QPD_PageObject* object) override;
  Node CreateMarkedContentNode(const TagNodeInsertPos& place, QPD_PageObjectHolder* list, int mcid) override;
  Node CreateAnnotRefNode(const TagNodeInsertPos& place, QPD_Dictionary* annotation) override;
  Node CreateObjectRefNode(const TagNodeInsertPos& place, QPD_Dictionary* object) override;
  Node TagAnnotation(QPD_Page* page, QPD_Dictionary* annotation, const std::u16string& type) override;
  bool SetAnnotationTagType(QPD_Page* page, QPD_Dictionary* annotation, const std::u16string& type) override;
  bool DeleteNode(const Node& node, bool recordUndo) override;
  bool MoveNode(const Node& node, const Node& parent, const Node& anchor) override;
  Nodes MergeNodesInto(const Node& source, const Node& target, const Node& anchor) override;
  void NotifyContentChanged(const Node& node, uint32_t kind) override;
  Node FindObjectContentRefRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_PageObject* object) override;
  Node FindMarkedContentRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid) override;
  Node FindStreamMarkedContentRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_Dictionary* annotation,
                                  int mcid) override;
  Node FindAnnotRefRaw(QPD_Dictionary* page, QPD_Dictionary* annotation) override;
  Node FindObjectContentRefRawEx(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_Dictionary* annotation,
                                 QPD_PageObject* object) override;
  Node FindObjRefRawAlt1(QPD_Dictionary* page, QPD_Object* object) override;
  Node FindObjRefRawAlt2(QPD_Dictionary* page, QPD_Object* object) override;
  bool DeleteMarkedContentNode(QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid,
                               QPD_StructNode* stop) override;
  Nodes EnumPageNodes(QPD_Page* page) override;
  TagNodeInsertPos FindInsertPosNearRect(QPD_Page* page, const FloatRect& rect) override;
  TagNodeInsertPos FindInsertPosBeforeObject(QPD_Page* page, QPD_PageObjectHolder* list, uint64_t position) override;
  Node FindTypedAncestor(const Node& node) override;

  QPD_Document* GetDocument() const { return StructTreeGetDocument(hostTree_); }
  /// Returns the one node object of a host node, whether it is in the tree or not; empty for null.
  std::shared_ptr<CTagTreeNode> GetNode(QPD_StructNode* handle);
  /// Returns the node object of a host node, or the root for null.
  Node GetNodeOrRoot(QPD_StructNode* handle) { return handle ? GetNode(handle) : GetRoot(); }

  // The nodes ask these for their neighbours.
  HostKids GetKidsOf(const CTagTreeNode& node);
  Node GetKid(const HostKids& kids, int index);
  /// Empty for the root and for a node that has no place.
  Node GetParentOf(const CTagTreeNode& node);
  /// -1 for a node that has no place.
  int FindIndex(CTagTreeNode& node);
  /// Returns the index of the node. A node that is just leaving the tree has its old place.
  int GetIndexOf(CTagTreeNode& node);

  /// Whether the node is the root, or an element that is in the tree.
  bool CanHoldKids(const Node& node);
  /// Deletes an element without kids, and the elements above it that held nothing else. Elements that keep their place
  /// stay.
  void DeleteWhenEmpty(const Node& element);
  /// Deletes a figure whose pictures and captions have gone. A border that is left in it becomes an artifact.
  void DeleteFrame(const Node& figure);

  // These edits are announced but leave the undo step to the caller. A node that cannot go to its place stays as it is.
  /// Makes a new element. Empty without a parent or a type.
  Node CreateElementFromInfo(const TagNodeCreateInfo& info);
  bool MoveNodeCore(const Node& node, const Node& parent, const Node& anchor);
  bool RemoveNodeCore(const Node& node);

  // These edits are not announced either.
  Node WrapAndInsertNode(QPD_StructNode* handle, const Node& parent, const Node& anchor);
  /// Links a node that has no place in the tree yet. True when it then has one.
  bool InsertChildNode(const Node& node, const Node& parent, const Node& anchor);

 private:
  /// Puts the node behind the anchor or first, wherever it was. False when it stays where it was.
  bool Place(const Node& node, const Node& parent, const Node& anchor);
  /// Returns the node of the reference. Empty when it is not in the tree, or belongs to another page that paints the
  /// same form.
  Node GetReferenceOfPage(QPD_MarkedContentRef* reference, QPD_Dictionary* page, QPD_PageObjectHolder* list);
  /// Gives a new reference its place, or moves one that is in the tree already; records either.
  Node InsertReference(QPD_StructNode* handle, const Node& parent, const Node& anchor, bool recordUndo);
  Nodes AttachObjects(const std::vector<ObjectOnPage>& objects, const Node& parent, Node anchor, bool recordUndo);

  HostHolder<StructTreeRelease> hostTree_;
  std::shared_ptr<CTagTreeNode> root_;
  std::unordered_map<QPD_StructNode*, std::shared_ptr<CTagTreeNode>> nodes_;
  /// The node that is being deleted, until all handlers were told.
  struct Leaving {
    const ITagTreeNode* node = nullptr;
    Node parent;
    int index = -1;
  } leaving_;
  /// Places that were found lately, the latest first. They may be those of any nodes and lie far from each other.
  std::array<int, 4> recentIndexes_ = {};
};

}  // namespace lumarch
