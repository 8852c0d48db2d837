// A document's structure.
#pragma once

#include <memory>
#include <vector>

#include "engine/tagtree/tag_node_place.h"
#include "platform/interface/types.h"

namespace lumarch {

class IPDFTreeNode;
class ITagTreeNode;
struct PageObjectLocation;

/// A PDF object that is no page content, such as an annotation, and the page that it belongs to.
struct ObjectOnPage {
  QPD_Dictionary* object;
  QPD_Page* page;
};

/// The structure tree of one document as the system sees it. There is one node object for each node of the document,
/// from the moment when it is first reached until the tree is released, so that callers may compare them.
///
/// Every edit is one undo step, or part of the one that its caller has open, and is announced to the tag event handlers
/// before and after it. New and moved nodes go behind an anchor, or to the first place without one.
class ITagTree {
 public:
  using Node = std::shared_ptr<ITagTreeNode>;
  using Nodes = std::vector<Node>;

  virtual ~ITagTree() = default;

  virtual Node GetRoot() = 0;
  virtual QPD_StructTree* GetStructTreeHandle() = 0;
  /// Reaches all kids of the node at once. False for a node that can have none.
  virtual bool ReloadChildren(const Node& node) = 0;

  /// Makes a new element. Empty without a parent or a type.
  virtual Node CreateNode(const TagNodeCreateInfo& info) = 0;
  /// Marks the document as tagged. False when somebody has asked for the root before.
  virtual bool CreateRootElement() = 0;

  /// Deletes the nodes with all that is below them. With the root goes the document's whole structure. True when a node
  /// was deleted.
  virtual bool DeleteNodes(const Nodes& nodes) = 0;
  virtual bool DeleteNodesNoUndo(const Nodes& nodes) = 0;
  /// Deletes the elements without content in and below the nodes, not the nodes as such. True when there were any.
  virtual bool DeleteNodesInTreeOrder(Nodes nodes) = 0;

  /// Moves each node right behind the same anchor, so that the last one comes first. What cannot go there, the parent
  /// itself or an element above it, stays where it is. False without nodes or parent.
  virtual bool MoveNodes(const Nodes& nodes, const Node& parent, const Node& anchor) = 0;

  /// Gives each object a reference under the parent, in this order; one that it has elsewhere moves there. The answer
  /// has a node for each object, empty for one that cannot be referenced.
  virtual Nodes AddContentItems(const std::vector<ObjectOnPage>& objects, const Node& parent, const Node& anchor) = 0;
  /// Does the same without an undo step.
  virtual Nodes AddContentItemsNoGroup(const std::vector<ObjectOnPage>& objects, const Node& parent,
                                       const Node& anchor) = 0;

  /// Makes page objects part of the document's text: they become marked content, with references under the parent in
  /// this order. Objects that follow each other on a page become one piece, and a sequence with a replacement text is
  /// taken as a whole. Returns the last reference that was made or moved; empty when nothing had to be done, and for
  /// content that cannot be written.
  virtual Node TagPageContent(const std::vector<PageObjectLocation>& objects, const Node& parent,
                              const Node& anchor) = 0;
  /// Tags content items, each by itself, and annotations. For a tag node among them, its content is brought there.
  /// Returns what was made or moved.
  virtual Nodes TagContentItems(const std::vector<std::shared_ptr<IPDFTreeNode>>& items, const Node& parent,
                                const Node& anchor) = 0;
  /// Deletes the nodes and makes their marked content an artifact, see `ArtifactType` and `ArtifactEdge`. True when a
  /// node was deleted.
  virtual bool RemoveContentMarks(const Nodes& nodes, uint32_t artifactType, uint32_t edges) = 0;

  /// Returns the references to page objects, each once. For an object without one it returns those to what is in it, or
  /// else the one around it.
  virtual Nodes GetNodesOfContentItem(const std::vector<PageObjectLocation>& objects) = 0;
  /// Returns the references to content items, one for each that is tagged, and all references below tag nodes.
  virtual Nodes GetNodesOfContentItems(const std::vector<std::shared_ptr<IPDFTreeNode>>& items) = 0;
  /// Returns the references to the objects, as far as they have any, page by page.
  virtual Nodes GetNodesOfObjects(const std::vector<ObjectOnPage>& objects) = 0;
  /// Returns the reference to an object on the page; empty when there is none.
  virtual Node FindObjectRefNode(QPD_Dictionary* page, QPD_Dictionary* object) = 0;
  /// Returns the element, or the reference to the object, that a finding of the validator is about.
  virtual Node GetNodeOfFeedbackItem(int pageIndex, QPD_ValidatorFeedbackItem* item) = 0;
};

/// What only the engine may do with a tree.
class IInnerTagTree : public ITagTree {
 public:
  /// Returns the one node object of a host node; empty for a host node outside the tree.
  virtual Node GetNodeByHandle(QPD_StructNode* handle) = 0;
  virtual bool ContainsNode(const Node& node) = 0;
  /// Does the same as `GetNodeByHandle`, but only for nodes that were reached before, below `start` or in the whole
  /// tree.
  virtual Node FindNodeInSubtree(QPD_StructNode* handle, const Node& start) = 0;
  /// Returns the node object of a host node that may have no place in the tree yet.
  virtual Node CreateNodeWrapper(QPD_StructNode* handle) = 0;

  // These make references to content and objects. A reference that exists elsewhere in the tree moves to the place.
  // They return nothing when the host makes none. The caller must have an undo step open, or the change cannot be
  // undone.
  /// Makes a reference to the marked content that the page object is in. The list is that of a page or a form.
  virtual Node CreateObjectContentRefNode(const TagNodeInsertPos& place, QPD_PageObjectHolder* list,
                                          QPD_PageObject* object) = 0;
  virtual Node CreateMarkedContentNode(const TagNodeInsertPos& place, QPD_PageObjectHolder* list, int mcid) = 0;
  virtual Node CreateAnnotRefNode(const TagNodeInsertPos& place, QPD_Dictionary* annotation) = 0;
  virtual Node CreateObjectRefNode(const TagNodeInsertPos& place, QPD_Dictionary* object) = 0;

  /// Makes an element of the type with the reference to the annotation, near the content that it lies on. Empty when
  /// there is no annotation.
  virtual Node TagAnnotation(QPD_Page* page, QPD_Dictionary* annotation, const std::u16string& type) = 0;
  /// Gives the annotation an element of the type for itself. False when that is not possible.
  virtual bool SetAnnotationTagType(QPD_Page* page, QPD_Dictionary* annotation, const std::u16string& type) = 0;

  /// The caller must have an undo step open when `recordUndo` is set.
  virtual bool DeleteNode(const Node& node, bool recordUndo) = 0;
  /// Moves the node behind the anchor. False, with nothing done, when the node cannot go there.
  virtual bool MoveNode(const Node& node, const Node& parent, const Node& anchor) = 0;
  /// Moves the content of the source under the target, behind the anchor and in its order, and removes what that leaves
  /// empty. When both are the same element, content is lifted out of the elements below it. Returns what was moved.
  virtual Nodes MergeNodesInto(const Node& source, const Node& target, const Node& anchor) = 0;
  /// Tells the handlers that the page content of the node changed; the kind is `kTagContentChanged`.
  virtual void NotifyContentChanged(const Node& node, uint32_t kind) = 0;

  // These find references by content or object. Empty when there is no such reference in the tree.
  virtual Node FindObjectContentRefRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_PageObject* object) = 0;
  virtual Node FindMarkedContentRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid) = 0;
  /// Finds content in an appearance of the annotation.
  virtual Node FindStreamMarkedContentRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_Dictionary* annotation,
                                          int mcid) = 0;
  virtual Node FindAnnotRefRaw(QPD_Dictionary* page, QPD_Dictionary* annotation) = 0;
  // These use the host's other look-ups: `StructTreeGetMCRAlt`, `StructTreeGetObjectRefAlt1` and `...Alt2`.
  virtual Node FindObjectContentRefRawEx(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_Dictionary* annotation,
                                         QPD_PageObject* object) = 0;
  virtual Node FindObjRefRawAlt1(QPD_Dictionary* page, QPD_Object* object) = 0;
  virtual Node FindObjRefRawAlt2(QPD_Dictionary* page, QPD_Object* object) = 0;

  /// Deletes the reference to the marked content with the elements that hold nothing else, up to and without the parent
  /// `stop`, which may be null. False when there is no reference.
  virtual bool DeleteMarkedContentNode(QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid,
                                       QPD_StructNode* stop) = 0;
  /// Returns the elements with content on the page and all above them, in document order.
  virtual Nodes EnumPageNodes(QPD_Page* page) = 0;

  // These return places for new structure that follows the content of the page. Without content it is the end of the
  // tree.
  virtual TagNodeInsertPos FindInsertPosNearRect(QPD_Page* page, const FloatRect& rect) = 0;
  /// Returns the place behind the structure of the object in front of the position. A null list means the page's own.
  virtual TagNodeInsertPos FindInsertPosBeforeObject(QPD_Page* page, QPD_PageObjectHolder* list, uint64_t position) = 0;
  /// Returns the outermost link, contents list or item, table, row, cell or figure that the node is or lies in.
  virtual Node FindTypedAncestor(const Node& node) = 0;
};

}  // namespace lumarch
