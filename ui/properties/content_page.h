// The page of the property sheet for marked content.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/content_item.h"
#include "engine/tagtree/tag_tree_node.h"
#include "ui/properties/property_field.h"
#include "ui/properties/property_page.h"

namespace accessibility_plugin {

/// Shows and edits the marked-content sequences that the items are or lie in, also beyond a form. A change of all
/// sequences is one undo step. Nothing can be edited while one of the items lies in none.
class CDlgPropertyContent : public PropertyPage {
 public:
  using Item = std::shared_ptr<lumarch::IPDF_ContentItem>;
  using Items = std::vector<Item>;

  using PropertyPage::PropertyPage;

  void InitDlg();
  /// Shows the selection of the Content panel of the active document.
  void LoadFromContentPanel();
  /// Shows the page content that a reference of the active document stands for. Shows nothing for none.
  void LoadFromTagNode(const std::shared_ptr<lumarch::ITagTreeNode>& reference);
  /// Forgets the items. The controls keep what they show.
  void ClearItems();
  /// Enables the page and its tab. The controls are enabled only as far as the items and the document allow.
  void EnablePage(bool enable);
  /// The tags' references to the items. Items without tags have none.
  std::vector<std::shared_ptr<lumarch::ITagTreeNode>> CollectTagNodes() const;

 private:
  void ShowItems(Items items);
  std::u16string GetLastProperty(uint32_t property) const;
  void UpdateDictionaryButton(bool enable);

  /// Writes the property of all sequences. False when nothing could be changed; the user is told.
  bool WriteProperty(uint32_t property, const std::u16string& text);
  bool ApplyTag(const std::u16string& tag);
  void OnEditDictionary();

  Items heldItems_;
  /// The containers of the items, each once. Empty when one of the items has none.
  Items containers_;
  bool isFromContentPanel_ = false;
  PropertyField tag_;
  PropertyField expansion_;
  PropertyField language_;
};

}  // namespace accessibility_plugin
