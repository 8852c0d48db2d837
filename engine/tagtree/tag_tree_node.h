// A node of a document's structure tree.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/tagtree/pdf_tree_node.h"
#include "platform/interface/types.h"

namespace lumarch {

class IPDF_ContentItem;
class ITagAFMgr;

/// A structure element, or a reference to content or to an object. The root stands for the structure tree itself and
/// has no host node. A node keeps no copy of what the document says: every answer is that of this moment.
///
/// Only elements have types, texts, an ID and attributes; other nodes answer with empty values and refuse to be
/// changed, and so does a node that was taken out of its tree. Every change is one undo step, or part of the one that
/// its caller has open, and is announced to the tag event handlers.
class ITagTreeNode : public IPDFTreeNode {
 public:
  /// A `StructNodeKind`; -1 for the root.
  virtual int GetKind() = 0;
  /// False for a node that a released tree has left behind.
  virtual bool IsRoot() = 0;
  /// Null for the root.
  virtual QPD_StructNode* GetHostNode() = 0;
  /// The node's own dictionary; null for the root and for a reference that is a plain number.
  virtual QPD_Dictionary* GetNodeDict() = 0;

  // The neighbours of the node. Finding one takes the same time, however many there are.
  std::shared_ptr<ITagTreeNode> GetParentNode() { return std::static_pointer_cast<ITagTreeNode>(GetParent()); }
  virtual std::shared_ptr<ITagTreeNode> GetPrevSibling() = 0;
  virtual std::shared_ptr<ITagTreeNode> GetLastChild() = 0;
  /// Empty when out of range.
  virtual std::shared_ptr<ITagTreeNode> GetChild(int index) = 0;
  /// The node's place among its siblings; -1 for the root and for a node that is not in the tree. A node that is just
  /// being deleted has its old place until all handlers were told.
  virtual int GetIndex() = 0;

  // The structure type as it is written, and after the role map. The second mapping also follows the role maps of
  // namespaces.
  virtual std::u16string GetType() = 0;
  virtual std::u16string GetRoleMappedType() = 0;
  virtual std::u16string GetRoleMappedType2() = 0;
  /// Changes the type, and the tags of the element's own marked content with it. False when it has this type already.
  virtual bool SetType(const std::u16string& type) = 0;
  // The same line as `GetDisplayText`, but with the type after the role map.
  virtual std::u16string GetDisplayTextRoleMapped() = 0;
  virtual std::u16string GetDisplayTextRoleMapped2() = 0;

  /// The text of a `StructTextKind`.
  virtual std::u16string GetText(uint32_t kind) = 0;
  /// An empty language or replacement text removes its entry; other texts are written also when they are empty.
  virtual void SetText(uint32_t kind, const std::u16string& text) = 0;

  virtual std::u16string GetID() = 0;
  /// Writes the ID, and makes the "Headers" of table cells follow. False when the element has this ID already or
  /// another one has it.
  virtual bool SetID(const std::u16string& id) = 0;

  /// The text of an entry in the node's own dictionary, such as "E".
  virtual std::u16string GetDictText(const char* key) = 0;
  /// A number in the element's only attribute object; -1 when there is none, or several objects.
  virtual int GetAttributeInteger(const char* key) = 0;
  /// The value of an attribute of that owner, such as "Table"; null when there is none.
  virtual QPD_Object* GetAttribute(const char* owner, const char* key) = 0;
  /// The element takes the value over; null removes the attribute. Goes into the undo step that the caller has open.
  virtual void SetAttribute(const char* owner, const char* key, QPD_Object* value) = 0;

  /// The files that belong to the element, read afresh; always the same object. Empty for a node that is not in the
  /// tree.
  virtual std::shared_ptr<ITagAFMgr> CreateAFMgr() = 0;
  /// Description and MathML of the first supplementary file, each empty when there is none. Nothing for an element
  /// without files, and for a formula that is spelled out in MathML elements.
  virtual std::vector<std::u16string> GetAssociatedFiles() = 0;

  // Object references.
  /// A `StructObjectKind`; 0 for other nodes.
  virtual int GetContentItemType() = 0;
  /// The dictionary of an annotation; null for everything else.
  virtual QPD_Dictionary* GetReferencedObject() = 0;

  // Content.
  /// Returns where the content of the node and all below it lies, by page index.
  virtual std::map<int, std::vector<FloatRect>> GetPageIndexes() = 0;
  virtual std::vector<std::shared_ptr<IPDF_ContentItem>> GetContentItems() = 0;
  // Characters of a marked-content reference; a count of -1 means all that follow. Without a value for other nodes.
  /// Returns the texts of the content one after the other.
  virtual std::optional<std::u16string> GetContentText(int start, int count) = 0;
  /// Returns the texts with the blanks and line ends between them. Without a value also when the text ends before
  /// `start`.
  virtual std::optional<std::u16string> GetContentTextFromTextPage(int start, int count) = 0;
  /// Returns the box around characters of `GetContentText`; all zero when there are none. The count cannot be -1 here.
  virtual std::optional<FloatRect> GetContentBBox(int start, int count) = 0;

  // Pages, as indexes.
  /// The page that the node names, else the one that all its kids lie on; -1 when there is no such page.
  virtual int GetPageIndex() = 0;
  /// Returns a page to show for the node: that of a referenced object in it, before it or behind it. Negative when
  /// there is none.
  virtual int GetEffectivePageIndex() = 0;
  /// Makes the node name this page. False for the root.
  virtual bool SetPage(QPD_Page* page) = 0;
};

}  // namespace lumarch
