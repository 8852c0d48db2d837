// The engine's own items of a content tree.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/content_item.h"
#include "engine/content/content_marks.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/page_object_location.h"

namespace lumarch {

class CPDF_ContainerContentItem;
class CPDF_ContentItem;

using ContentItem = std::shared_ptr<CPDF_ContentItem>;
using ContentItems = std::vector<ContentItem>;

/// What all items have in common, and the whole of text groups and annotation groups. An item owns its children and
/// knows its parent weakly. It always knows its place among its siblings, so going from one to the next takes no
/// search.
class CPDF_ContentItem : public IPDF_ContentItem, public std::enable_shared_from_this<CPDF_ContentItem> {
 public:
  explicit CPDF_ContentItem(ContentItemType type) : type_(type) {}

  std::shared_ptr<IPDFTreeNode> GetParent() override { return parent_.lock(); }
  std::shared_ptr<IPDFTreeNode> GetNextSibling() override;
  std::shared_ptr<IPDFTreeNode> GetFirstChild() override { return GetChild(0); }
  uint32_t GetChildCount() override { return static_cast<uint32_t>(children_.size()); }
  bool IsContentItem() override { return true; }

  uint32_t GetType() override { return type_; }
  int GetPageIndex() override;
  int GetOriginalPageIndex() override { return GetPageIndex(); }
  std::shared_ptr<IPDF_ContentItem> GetChild(int index) override;
  int GetIndex() override { return parent_.expired() ? -1 : index_; }
  std::u16string GetDisplayText() override;

  QPD_PageObject* GetPageObject() override { return nullptr; }
  uint64_t GetObjectPosition() override { return 0; }
  QPD_Form* GetFormContent() override;
  QPD_Dictionary* GetAnnotDict() override { return nullptr; }
  FloatRect GetBBox() override { return {}; }
  void CollectBBoxes(std::vector<FloatRect>& boxes) override;

  std::u16string GetProperty(uint32_t property) override;
  bool SetProperty(uint32_t property, const std::u16string& text) override;
  int GetMCID(QPD_Form** form) override;
  void CollectMCIDs(MCIDsByForm& mcids) override;
  bool HasMCIDMark() override { return false; }
  QPD_Dictionary* GetMarkPropertyDict() override { return nullptr; }
  bool SetMarkProperties(QPD_Dictionary* properties) override;
  bool IsArtifact() override { return false; }
  bool IsLayer() override { return false; }
  bool IsInArtifact() override;
  QPD_StructNode* GetStructNode() override;
  std::u16string GetTagType() override;

  const ContentItems& GetChildren() const { return children_; }
  void SetChildren(ContentItems children);
  void InsertChild(ContentItem child, int index);
  void AppendChild(ContentItem child) { InsertChild(std::move(child), static_cast<int>(children_.size())); }
  /// Takes the child out. It still knows its parent, until it gets another one or is told to `Remove` itself.
  void TakeOutChild(int index);
  ContentItem GetParentItem() const { return parent_.lock(); }

  /// Marks the item and all that is still below it as removed for good. They then stand for nothing.
  void Remove();
  bool IsRemoved() const { return isRemoved_; }

  /// Null for an item that is in no document's tree.
  QPD_Document* GetDocument() const;
  /// Returns the item's page, which is loaded for the length of an operation.
  CQPD_PageProxy GetPage();
  /// Returns the list of page objects that holds what the item shows: that of the page, or of the form around it.
  QPD_PageObjectHolder* GetList(QPD_Page* page) const;
  /// Returns the matrix from that list's space to the page.
  FloatMatrix GetMatrixToPage(QPD_Page* page) const;
  PageObjectLocation GetLocation(QPD_Page* page) { return {page, GetList(page), GetObjectPosition()}; }

  /// Returns the nearest form item around the item; empty on the page itself.
  ContentItem GetEnclosingForm() const;
  /// Returns the innermost container around the item, or the item itself when it is one. The search ends at a form,
  /// whose content doesn't know the sequences around it.
  std::shared_ptr<CPDF_ContainerContentItem> GetContainer();
  /// Returns the innermost container around the item, not the item itself.
  std::shared_ptr<CPDF_ContainerContentItem> GetOuterContainer() const;
  /// Returns the sequences for content that is put into the item, outermost first.
  MarkItems GetInnerMarks();

 private:
  /// Returns the container whose properties describe the item: the innermost one around it. A layer only shows or hides
  /// its content, so a container in it that holds all of the rest counts in its place; empty when there is none.
  std::shared_ptr<CPDF_ContainerContentItem> GetDescription();
  /// Puts the item into a new sequence right inside the innermost container around it. False when the page takes no
  /// edit.
  bool Enclose(const std::string& tag, const std::function<void(const MarkItem&)>& change);
  void Renumber(int firstChild);

  const ContentItemType type_;
  std::weak_ptr<CPDF_ContentItem> parent_;
  int index_ = 0;
  bool isRemoved_ = false;
  ContentItems children_;
};

/// The root of the tree, which stands for the document.
class CPDF_DocContentItem : public CPDF_ContentItem {
 public:
  explicit CPDF_DocContentItem(QPD_Document* document) : CPDF_ContentItem(kContentDocument), document_(document) {}

  QPD_Document* Document() const { return document_; }

 private:
  QPD_Document* document_;
};

/// A page. Its index is its place below the document. Its first child holds the annotations, the others hold what the
/// page paints. Until the page is read there is only the first one, and it is empty.
class CPDF_PageContentItem : public CPDF_ContentItem {
 public:
  explicit CPDF_PageContentItem(int pageIndex) : CPDF_ContentItem(kContentPage), originalIndex_(pageIndex) {}

  int GetPageIndex() override { return GetIndex(); }
  int GetOriginalPageIndex() override { return IsRemoved() ? GetIndex() : originalIndex_; }

  bool IsLoaded() const { return loaded_; }
  void SetLoaded(bool loaded) { loaded_ = loaded; }

 private:
  const int originalIndex_;
  bool loaded_ = false;
};

/// A marked-content sequence with the objects in it.
class CPDF_ContainerContentItem : public CPDF_ContentItem {
 public:
  explicit CPDF_ContainerContentItem(MarkItem sequence);

  QPD_Dictionary* GetMarkPropertyDict() override { return IsRemoved() ? nullptr : sequence_.GetProperties(); }
  bool IsArtifact() override { return !IsRemoved() && mcid_ < 0 && tag_ == "Artifact"; }
  bool IsLayer() override { return !IsRemoved() && sequence_.IsLayer(); }

  const MarkItem& GetSequence() const { return sequence_; }
  /// Changes the sequence for all objects in it. False when the page takes no edit.
  bool ChangeSequence(const std::function<void(const MarkItem&)>& change);
  const std::string& GetTag() const { return tag_; }
  int GetOwnMCID() const { return mcid_; }
  /// Takes over what the sequence says now. True when that changed.
  bool Refresh();

 private:
  const MarkItem sequence_;
  std::string tag_;
  int mcid_;
};

/// A page object: a text, path, shading, image, empty sequence, or a form with the items of its content.
class CPDF_ObjContentItem : public CPDF_ContentItem {
 public:
  CPDF_ObjContentItem(ContentItemType type, uint64_t position) : CPDF_ContentItem(type), position_(position) {}

  QPD_PageObject* GetPageObject() override;
  uint64_t GetObjectPosition() override { return IsRemoved() ? 0 : position_; }
  FloatRect GetBBox() override;
  bool HasMCIDMark() override { return GetMCID(nullptr) >= 0; }

  void SetObjectPosition(uint64_t position) { position_ = position; }

 private:
  uint64_t position_;
};

/// An annotation, known by its dictionary.
class CPDF_AnnotContentItem : public CPDF_ContentItem {
 public:
  explicit CPDF_AnnotContentItem(QPD_Dictionary* annotation)
      : CPDF_ContentItem(kContentAnnotation), annotation_(annotation) {}

  QPD_Dictionary* GetAnnotDict() override { return IsRemoved() ? nullptr : annotation_; }
  FloatRect GetBBox() override;

 private:
  QPD_Dictionary* annotation_;
};

inline ContentItem ToContentItem(const std::shared_ptr<IPDF_ContentItem>& item) {
  return std::static_pointer_cast<CPDF_ContentItem>(item);
}

}  // namespace lumarch
