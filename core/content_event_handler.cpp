#include "core/content_event_handler.h"

#include <map>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "common/panels/tree_item_path.h"
#include "common/theme/content_icons.h"
#include "core/application.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/holders.h"
#include "platform/interface/page.h"
#include "platform/interface/view.h"
#include "ui/content/content_panel.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

namespace {

using lumarch::IPDF_ContentItem;
using Item = CContentEventHandler::Item;

void MarkChanged(QPD_Document* document) {
  if (QN_Document* shown = FindShownDocument(document)) DocumentSetChanged(shown);
}

/// Brings the document's panel up to date, then marks the document changed. False when the panel has yet to build its
/// tree.
template <typename Update>
bool Follow(QPD_Document* document, Update update) {
  if (CContentPanelView* view = theApp.GetContentPanel()->GetContentPanelView(document, false)) {
    if (!view->IsTreeBuilt()) return false;
    if (const auto tree = view->GetTreeView()) update(*view, *tree);
  }
  MarkChanged(document);
  return true;
}

Item AsContentItem(const std::shared_ptr<lumarch::IPDFTreeNode>& node) {
  return std::dynamic_pointer_cast<IPDF_ContentItem>(node);
}

void SetIcon(Kivra::TreeView& tree, Kivra::TreeItem treeItem, const Item& item) {
  Kivra::Image icon = CGeneralUtils::GetContentItemIcon(item->GetType(), false, false);
  if (!icon.IsEmpty()) tree.SetItemImage(treeItem, tree.AddImage(std::move(icon)));
}

void InsertTreeItem(CContentPanelView& view, Kivra::TreeView& tree, const Item& parent, const Item& item) {
  const Item previous = parent->GetChild(item->GetIndex() - 1);
  const Kivra::TreeItem after = previous ? view.FindTreeItem(previous) : nullptr;
  const Kivra::TreeItem parentItem = view.FindTreeItem(parent);
  const Kivra::TreeItem treeItem =
      tree.InsertItem(view.FormatItemText(item), parentItem, after ? after : Kivra::kFirstChild, item);
  SetIcon(tree, treeItem, item);
  view.AddItemTree(item, treeItem);
  view.RefreshItem(parentItem);
  view.UpdatePageItemText(treeItem);
}

}  // namespace

void CContentEventHandler::OnItemAdded(QPD_Document* document, const Item& item) {
  Follow(document, [&](CContentPanelView& view, Kivra::TreeView& tree) {
    if (const Item parent = AsContentItem(item->GetParent())) InsertTreeItem(view, tree, parent, item);
  });
}

void CContentEventHandler::OnItemsRemoved(QPD_Document* document, const Items& items) {
  Follow(document, [&](CContentPanelView& view, Kivra::TreeView& tree) {
    // From the last to the first, so that a parent goes after what lies in it.
    std::map<std::string, Kivra::TreeItem, std::greater<>> treeItems;
    for (const Item& item : items) {
      if (const Kivra::TreeItem treeItem = view.FindTreeItem(item)) {
        treeItems[GetViewItemPath(tree, treeItem)] = treeItem;
      }
    }
    for (const auto& [path, treeItem] : treeItems) {
      const Kivra::TreeItem parent = tree.GetParentItem(treeItem);
      tree.DeleteItem(treeItem);
      view.RefreshItem(parent);
    }
  });
}

void CContentEventHandler::OnItemReset(QPD_Document* document, const Item& item) {
  Follow(document, [&](CContentPanelView& view, Kivra::TreeView& tree) {
    const Kivra::TreeItem treeItem = view.FindTreeItem(item);
    while (const Kivra::TreeItem child = treeItem ? tree.GetChildItem(treeItem) : nullptr) tree.DeleteItem(child);
    view.RefreshItem(treeItem);
  });
}

void CContentEventHandler::OnPageContentChanged(QPD_Document* document, int pageIndex) {
  QN_Document* shown = FindShownDocument(document);
  QN_Page* page = DocumentGetPage(shown, pageIndex);
  if (!page) return;
  HostHolder<PtrArrayDestroy> pages(PtrArrayNew());
  PtrArrayAdd(pages, PageGetPDFPage(page));
  PageRefreshContent(page, pages);
  DocumentSetChanged(shown);
  theApp.GetReadingOrderTool()->ClearSelection();
  if (QN_PageView* pageView = FindPageView(shown, pageIndex)) PageViewRedraw(pageView, 0, 0, 0);
}

void CContentEventHandler::OnItemUpdated(QPD_Document* document, const Item& item) {
  const bool followed = Follow(document, [&](CContentPanelView& view, Kivra::TreeView&) {
    if (const Kivra::TreeItem treeItem = view.FindTreeItem(item)) view.RefreshItem(treeItem);
  });
  if (!followed) return;
  QN_DocView* view = DocumentGetCurrentView(FindShownDocument(document));
  if (QN_PageView* pageView = DocViewGetCurrentPageView(view))
    DocViewInvalidateRect(view, PageViewGetPageRect(pageView));
}

void CContentEventHandler::OnItemChildrenLoaded(QPD_Document* document, const Item& item) {
  if (!item || item->GetType() != lumarch::kContentPage) return;
  Follow(document, [&](CContentPanelView& view, Kivra::TreeView&) {
    const Kivra::TreeItem pageItem = view.GetPageItem(item->GetPageIndex(false));
    if (!pageItem) return;
    view.SetRedraw(false);
    view.SaveSelection();
    view.DeleteChildItems(pageItem);
    view.ReloadPageItems(pageItem);
    view.RestoreSelection();
    view.SetRedraw(true);
  });
}

}  // namespace accessibility_plugin
