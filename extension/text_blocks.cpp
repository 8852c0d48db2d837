/*
 * Tells where a text object stands in terms of numbered blocks: which block, and how many
 * characters into it. A lookup goes from the text to its first reference in the tag tree, up to
 * the nearest block, and then through that block again to count what comes before. The block
 * numbers are kept with the document and shared by successive lookups, while the offset is counted
 * anew each time. A change of tags makes the numbers stale, and the next lookup counts the whole
 * tree again.
 */
#include "extension/text_blocks.h"

#include <unordered_map>

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/text_measures.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_change_listener.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/heading_level.h"
#include "platform/interface/page_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text_object.h"

namespace accessibility_plugin {

namespace {

bool IsBlockType(std::u16string_view type) {
  return HeadingLevel(type) || type == u"P" || type == u"LI" || type == u"TR";
}

int CountCharacters(QPD_PageObject* text) {
  int characters = 0;
  // Kerning entries are listed among the characters of a text object but are no characters, so
  // they add nothing.
  for (int i = 0, count = TextObjectCountChars(text); i < count; ++i) characters += !lumarch::IsKerning(text, i);
  return characters;
}

/// The numbers of a document's blocks, kept in its record. Comments are asked for page by page, and each count takes
/// the whole structure.
class BlockOrdinals {
 public:
  // The callback holds a bare pointer to this object, so the destructor has to take the listener
  // off the list.
  explicit BlockOrdinals(QPD_Document* document)
      : listener_(std::make_shared<lumarch::TagChangeListener>(document, [this] { counted_.reset(); })) {
    lumarch::GetTagEventHandlerMgrImpl().AddHandlerFirst(listener_);
  }
  ~BlockOrdinals() { lumarch::GetTagEventHandlerMgrImpl().RemoveHandler(listener_); }

  int Get(const std::shared_ptr<lumarch::ITagTree>& tree, lumarch::ITagTreeNode& block) {
    // A reset or expired pointer locks to null and so differs from the tree, as does another tree.
    // The tree must not be null here.
    if (counted_.lock() != tree) {
      ordinals_.clear();
      Count(*tree->GetRoot(), 0);
      counted_ = tree;
    }
    return ordinals_[block.GetHostNode()];
  }

 private:
  void Count(lumarch::ITagTreeNode& node, int rowsAround) {
    const std::u16string type = node.GetRoleMappedType();
    // The first paragraph of a row has the number of the row.
    if (IsBlockType(type)) ordinals_.emplace(node.GetHostNode(), static_cast<int>(ordinals_.size()) + 1 - rowsAround);
    for (const TagNode& kid : GetKids(node))
      if (kid->GetKind() == kStructElement) Count(*kid, rowsAround + (type == u"TR"));
  }

  const std::shared_ptr<lumarch::TagChangeListener> listener_;
  /// The tree that the ordinals hold for; empty once it has changed.
  std::weak_ptr<lumarch::ITagTree> counted_;
  std::unordered_map<QPD_StructNode*, int> ordinals_;
};

}  // namespace

TextBlocks::TextBlocks(QPD_Document* document) : document_(document), tree_(lumarch::GetExistingTagTree(document)) {}

std::optional<PlaceInBlocks> TextBlocks::FindPlace(const PageTextEntry& text) {
  // Without a tag tree there are no references, so the lines below can rely on the tree.
  const TagNodes references = tree_ ? tree_->GetNodesOfContentItem({text.location}) : TagNodes();
  if (references.empty()) return {};
  const TagNode block =
      FindAtOrAbove(references.front(), [](auto& node) { return IsBlockType(node.GetRoleMappedType()); });
  if (!block) return {};
  PlaceInBlocks place{lumarch::DocumentRecord::Of(document_).Part<BlockOrdinals>().Get(tree_, *block), 0};
  CountCharsBefore(*block, *references.front(), text.object, place.offset);
  return place;
}

void TextBlocks::ForgetOrdinals() {
  for (int i = 0; i < AppCountDocuments(); ++i) {
    if (auto* record = lumarch::DocumentRecord::Find(DocumentGetPDFDocument(AppGetDocument(i))))
      record->RemovePart<BlockOrdinals>();
  }
}

// Goes through the kids first, in order, and then through the content of the node itself. True
// ends the walk at every level above, so nothing behind the place is counted.
bool TextBlocks::CountCharsBefore(lumarch::ITagTreeNode& node, const lumarch::ITagTreeNode& reference,
                                  QPD_PageObject* text, int& count) const {
  for (const TagNode& kid : GetKids(node))
    if (CountCharsBefore(*kid, reference, text, count)) return true;
  QPD_MarkedContentRef* content = StructNodeGetMCR(node.GetHostNode());
  // A node without marked content of its own, such as a plain element, neither adds characters nor
  // takes one off.
  if (!content) return false;
  const lumarch::CQPD_PageProxy page = lumarch::GetProviderProxy()->GetPageProxy(document_, node.GetPageIndex());
  bool hasText = false;
  for (const lumarch::PlacedObject& placed : lumarch::MarkedObjects(page.GetPage()).FindListed(content)) {
    if (placed.object == text) return true;
    if (PageObjectGetType(placed.object) != kPageObjectText) continue;
    hasText = true;
    count += CountCharacters(placed.object);
  }
  // The walk ends with the reference of the text even if the object was not met in it; the count
  // then includes all text of that reference.
  if (&node == &reference) return true;
  // For example, a reference with 5 characters and then one with only an image give an offset of 5
  // - 1 = 4.
  if (!hasText) --count;
  return false;
}

}  // namespace accessibility_plugin
