// The Content panel, which shows the marked content of each page.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "common/panels/panel_tool_handler.h"
#include "engine/content/content_item.h"
#include "platform/kivra/tree_view.h"

namespace accessibility_plugin {

/// One document's content tree as the panel shows it. The data of each tree item is the content item that it stands
/// for, a `std::shared_ptr<lumarch::IPDF_ContentItem>`.
class CContentPanelView {
 public:
  using Item = std::shared_ptr<lumarch::IPDF_ContentItem>;

  virtual ~CContentPanelView() = default;

  /// Only a view whose tree was built once follows the changes of the content.
  virtual bool IsTreeBuilt() = 0;
  virtual std::shared_ptr<Kivra::TreeView> GetTreeView() = 0;

  // Null when there is no such item.
  virtual Kivra::TreeItem FindTreeItem(const Item& item) = 0;
  virtual Kivra::TreeItem GetPageItem(int pageIndex) = 0;

  virtual std::u16string FormatItemText(const Item& item) = 0;
  /// Fills the tree item with what lies below the content item.
  virtual void AddItemTree(const Item& item, Kivra::TreeItem treeItem) = 0;
  virtual void DeleteChildItems(Kivra::TreeItem treeItem) = 0;
  /// Labels the item and those that it lies in anew; nothing for null.
  virtual void RefreshItem(Kivra::TreeItem treeItem) = 0;

  // Pages
  /// Makes the items of the page anew from the content model.
  virtual void ReloadPageItems(Kivra::TreeItem pageItem) = 0;
  virtual void MovePageItem(int from, int to) = 0;
  /// Labels the page nodes anew, or makes them, after these pages were removed or moved.
  virtual void UpdatePageItems(const std::vector<int>& pageIndexes) = 0;
  virtual void UpdatePageItemText(Kivra::TreeItem pageItem) = 0;

  // Around a rebuilding of items
  virtual void SetRedraw(bool redraw) = 0;
  virtual void SaveSelection() = 0;
  virtual void RestoreSelection() = 0;
};

class CContentPanelToolHandler : public IPanelToolHandler {
 public:
  bool Register() override;
  uint32_t RefreshDocument(QN_Document* document) override;

  /// Null when there is none and `create` is false.
  CContentPanelView* GetContentPanelView(QPD_Document* document, bool create);
};

}  // namespace accessibility_plugin
