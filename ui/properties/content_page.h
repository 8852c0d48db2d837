// The page of the property sheet for marked content.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/content_item.h"
#include "engine/tagtree/tag_tree_node.h"
#include "ui/properties/property_field.h"
#include "ui/properties/property_page.h"

namespace accessibility_plugin {

/// Shows and edits the marked-content sequences that the items are or lie in, also beyond a form. A change of all of
/// them is one undo step. Nothing can be edited while one of the items lies in none.
class CDlgPropertyContent : public PropertyPage {
 public:
  using Item = std::shared_ptr<lumarch::IPDF_ContentItem>;
  using Items = std::vector<Item>;

  using PropertyPage::PropertyPage;

  void InitDlg();
  /// The selection of the active document's view.
  void LoadFromContentPanel();
  /// The page content that a reference of the active document stands for; nothing for none.
  void LoadFromTagNode(const std::shared_ptr<lumarch::ITagTreeNode>& reference);
  /// The controls keep what they show.
  void ClearItems();
  /// With its tab. The controls are enabled only as far as the items and the document allow.
  void EnablePage(bool enable);
  /// The references to the items, as far as they are tagged.
  std::vector<std::shared_ptr<lumarch::ITagTreeNode>> CollectTagNodes() const;

 private:
  void ShowItems(Items items);
  std::u16string GetLastProperty(uint32_t property) const;
  void UpdateDictionaryButton(bool enable);

  /// False when nothing could be changed, which the user is told.
  bool WriteProperty(uint32_t property, const std::u16string& text);
  bool ApplyTag(const std::u16string& tag);
  void OnEditDictionary();

  Items heldItems_;
  /// Each once; none while an item has none.
  Items containers_;
  bool isFromContentPanel_ = false;
  PropertyField tag_;
  PropertyField expansion_;
  PropertyField language_;
};

}  // namespace accessibility_plugin
