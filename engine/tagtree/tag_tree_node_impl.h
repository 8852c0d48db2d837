// The engine's own node of a structure tree.
#pragma once

#include <memory>

#include "engine/content/marked_content.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

class CTagTree;

/// Stands for one host node, or for the root. Neighbours are always those that the host names at this moment, so no
/// edit can leave a node in a wrong place; what the node remembers of its own place only spares a search.
class CTagTreeNode : public ITagTreeNode, public std::enable_shared_from_this<CTagTreeNode> {
 public:
  explicit CTagTreeNode(QPD_StructNode* hostNode) : hostNode_(hostNode) {}
  /// The root of a document's tree.
  explicit CTagTreeNode(QPD_Document* document) : document_(document) {}

  std::shared_ptr<IPDFTreeNode> GetParent() override;
  std::shared_ptr<IPDFTreeNode> GetNextSibling() override { return GetSibling(1); }
  std::shared_ptr<IPDFTreeNode> GetFirstChild() override { return GetChild(0); }
  uint32_t GetChildCount() override;
  bool IsContentItem() override { return false; }

  int GetKind() override;
  bool IsRoot() override { return document_ != nullptr; }
  QPD_StructNode* GetHostNode() override { return hostNode_; }
  QPD_Dictionary* GetNodeDict() override;
  std::shared_ptr<ITagTreeNode> GetPrevSibling() override { return GetSibling(-1); }
  std::shared_ptr<ITagTreeNode> GetLastChild() override;
  std::shared_ptr<ITagTreeNode> GetChild(int index) override;
  int GetIndex() override;

  std::u16string GetType() override;
  std::u16string GetRoleMappedType() override;
  std::u16string GetRoleMappedType2() override;
  bool SetType(const std::u16string& type) override;
  std::u16string GetDisplayText() override { return GetDisplayText(GetType()); }
  std::u16string GetDisplayTextRoleMapped() override { return GetDisplayText(GetRoleMappedType()); }
  std::u16string GetDisplayTextRoleMapped2() override { return GetDisplayText(GetRoleMappedType2()); }
  std::u16string GetText(uint32_t kind) override;
  void SetText(uint32_t kind, const std::u16string& text) override;
  std::u16string GetID() override;
  bool SetID(const std::u16string& id) override;
  std::u16string GetDictText(const char* key) override;
  int GetAttributeInteger(const char* key) override;
  QPD_Object* GetAttribute(const char* owner, const char* key) override;
  void SetAttribute(const char* owner, const char* key, QPD_Object* value) override;
  std::shared_ptr<ITagAFMgr> CreateAFMgr() override;
  std::vector<std::u16string> GetAssociatedFiles() override;
  int GetContentItemType() override;
  QPD_Dictionary* GetReferencedObject() override;

  std::map<int, std::vector<FloatRect>> GetPageIndexes() override;
  std::vector<std::shared_ptr<IPDF_ContentItem>> GetContentItems() override;
  std::optional<std::u16string> GetContentText(int start, int count) override;
  std::optional<std::u16string> GetContentTextFromTextPage(int start, int count) override;
  std::optional<FloatRect> GetContentBBox(int start, int count) override;

  int GetPageIndex() override;
  int GetEffectivePageIndex() override;
  bool SetPage(QPD_Page* page) override;

  /// Writes and announces the type, given as the bytes of its name, but records nothing.
  bool SetTypeCore(const std::string& type);

 private:
  friend class CTagTree;

  /// Null for a node that is not in the tree, which is how it refuses edits.
  QPD_Document* GetDocument() const;
  /// The tree that now belongs to the node's document; empty for a node that has none any more.
  std::shared_ptr<CTagTree> GetTree() const;
  /// Null for the root and for references.
  QPD_StructElement* GetElement() const;
  QPD_ObjectRef* GetObjectRef() const;
  std::shared_ptr<ITagTreeNode> GetSibling(int distance);

  /// Opens the page that the node names. The proxy has no page when the node names none.
  CQPD_PageProxy OpenPage();
  /// Returns the page objects that a marked-content reference leads to.
  std::vector<PlacedObject> CollectObjects(QPD_Page* page) const;

  std::u16string GetDisplayText(const std::u16string& type);
  bool SetIDCore(const std::u16string& id);

  QPD_StructNode* hostNode_ = nullptr;
  QPD_Document* document_ = nullptr;
  // The index that was found last. Edits make it wrong, so it always has to be checked.
  int lastIndex_ = -1;
  /// Made when somebody first asks for them.
  std::shared_ptr<ITagAFMgr> files_;
};

}  // namespace lumarch
