// A node of a document's content tree.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/tagtree/pdf_tree_node.h"
#include "platform/interface/types.h"

namespace lumarch {

enum ContentItemType : uint32_t {
  kContentDocument = 1,
  kContentPage = 2,
  /// A marked-content sequence without any content.
  kContentMarkedObject = 3,
  /// Texts that follow each other in one container.
  kContentTextGroup = 4,
  kContentText = 5,
  kContentPath = 6,
  kContentShading = 7,
  kContentImage = 8,
  /// The annotations of a page; always its first child.
  kContentGroup = 9,
  kContentAnnotation = 10,
  /// A marked-content sequence.
  kContentContainer = 11,
  /// A form XObject, with its content below it.
  kContentForm = 12,
};

/// What can be said about a marked-content sequence.
enum ContentProperty : uint32_t {
  kContentTag = 0,
  /// "E"
  kContentExpansion = 1,
  /// "Lang"
  kContentLanguage = 2,
  /// "ActualText"
  kContentActualText = 3,
};

/// MCIDs by the form XObject whose content they count in; null for the page's own content.
using MCIDsByForm = std::map<QPD_Form*, std::set<int>>;

/// The document, a page, or a piece of page content. Items hold no page and no object: every answer is that of this
/// moment. An item that was taken out of the tree answers neutrally.
class IPDF_ContentItem : public IPDFTreeNode {
 public:
  virtual uint32_t GetType() = 0;
  /// The index that the item's page has now; -1 for the document.
  virtual int GetPageIndex() = 0;
  /// The index that a page had when its item was made. Other items answer as `GetPageIndex` does.
  virtual int GetOriginalPageIndex() = 0;
  /// Empty when out of range. Under the document the child at a page index is that page's item.
  virtual std::shared_ptr<IPDF_ContentItem> GetChild(int index) = 0;
  /// The item's place among its siblings; -1 without a parent.
  virtual int GetIndex() = 0;
  /// What the Content panel shows; empty for document, page and empty sequence.
  virtual std::u16string GetDisplayText() = 0;

  // The page object that the item shows. Texts, paths, shadings, images, forms and empty sequences have one.
  virtual QPD_PageObject* GetPageObject() = 0;
  /// The object's position in the list of the page or of the form around the item; 0 for other items.
  virtual uint64_t GetObjectPosition() = 0;
  /// The form around the item, not its own; null for what stands on the page itself.
  virtual QPD_Form* GetFormContent() = 0;
  /// The dictionary of an annotation; null for other items.
  virtual QPD_Dictionary* GetAnnotDict() = 0;

  /// The item's box in page space; all zero for groups and for what has no extent.
  virtual FloatRect GetBBox() = 0;
  /// Appends the boxes of the objects and annotations in and below the item. A form is one box.
  virtual void CollectBBoxes(std::vector<FloatRect>& boxes) = 0;

  // These ask the innermost marked-content sequence that the item is or lies in. Sequences around a form don't count
  // for its content.
  /// Empty when there is none.
  virtual std::u16string GetProperty(uint32_t property) = 0;
  /// Writes the text in one undo step. An empty text removes the property. When there is only a layer around the item,
  /// the item gets a sequence of its own, and the layer stays as it is. False when nothing changed.
  virtual bool SetProperty(uint32_t property, const std::u16string& text) = 0;
  /// Returns the MCID of the item or of the nearest sequence around it that has one; -1 without any. `form` takes the
  /// form whose content the MCID counts in.
  virtual int GetMCID(QPD_Form** form) = 0;

  /// Adds the MCIDs in the item. What lies below a tagged form or sequence belongs to that one and adds none.
  virtual void CollectMCIDs(MCIDsByForm& mcids) = 0;
  /// Whether the item is an object that has an MCID.
  virtual bool HasMCIDMark() = 0;
  /// The properties of a container; null for other items and when it has none.
  virtual QPD_Dictionary* GetMarkPropertyDict() = 0;
  /// Gives a container a copy of the properties in place of its own, as one undo step. False when its page takes no
  /// edit.
  virtual bool SetMarkProperties(QPD_Dictionary* properties) = 0;
  /// Whether the item is a container that takes its content out of the document's text.
  virtual bool IsArtifact() = 0;
  /// Whether the item is a container that shows or hides its content with a layer of the document.
  virtual bool IsLayer() = 0;
  /// Whether one of the items above this one is an artifact.
  virtual bool IsInArtifact() = 0;

  /// The node that refers to the item's content; null when it is not tagged.
  virtual QPD_StructNode* GetStructNode() = 0;
  /// The type of the structure element that the content belongs to; empty when it is not tagged.
  virtual std::u16string GetTagType() = 0;
};

/// Whether the item is a page object other than a form.
inline bool IsSingleObject(IPDF_ContentItem& item) {
  return item.GetObjectPosition() && item.GetType() != kContentForm;
}

}  // namespace lumarch
