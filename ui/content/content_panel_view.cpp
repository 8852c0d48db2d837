#include "ui/content/content_panel_view.h"

#include <optional>

#include "common/document_access.h"
#include "common/panels/kept_selection.h"
#include "common/theme/content_icons.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "ui/content/content_sheet.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

namespace {

constexpr int kOptionsButtonWidth = 24;

/// Leaves the tool that edits page content, since it keeps a selection of its own on the page.
void LeavePageEditor() {
  if (AppGetActiveTool() == AppGetToolByName("PageEditor_SelectTool")) AppSetActiveToolByName("Hand", 0);
}

}  // namespace

CContentPanelView::CContentPanelView(QPD_Document* document, HWND parent)
    : CTreePanelView(document, parent),
      follower_(document, [this](const ContentItems& changed) { FollowChanges(changed); }) {}

bool CContentPanelView::InitializeControls() {
  CTreePanelView::InitializeControls();
  AddOptionsButton(kOptionsButtonWidth);
  return true;
}

bool CContentPanelView::ShowInPanel() {
  if (!GetDocument()) return false;
  if (DocumentIsEditLocked(FindShownDocument(GetDocument()))) interactive_ = false;
  theApp.GetReadingOrderTool()->ClearSelection();
  if (!IsBuilt()) {
    RebuildTree();
    OnSelectionChanged(SelectionCause::kCommand);
  }
  if (!CTreePanelView::ShowInPanel()) return false;
  NotifyContentPage(interactive_ ? PropertySheetRequest::kUpdate : PropertySheetRequest::kReset);
  return true;
}

void CContentPanelView::RebuildTree() {
  if (!GetDocument()) return;
  const UpdateLock lock(*this);
  const bool wasOpen = GetTree().IsExpanded(GetTree().GetRootItem());
  GetRows().Reset(nullptr);
  if (wasOpen) GetRows().Open(GetTree().GetRootItem());
  Select({GetTree().GetRootItem()}, SelectionCause::kRowsGone);
}

std::shared_ptr<lumarch::IPDF_DocContent> CContentPanelView::GetContent() const {
  return lumarch::GetContentMgr().GetDocContent(GetDocument(), true);
}

ContentItems CContentPanelView::GetContentItems(const TreeItems& rows) const {
  ContentItems items;
  for (const TreeItem row : rows) items.push_back(GetContentItem(row));
  return items;
}

void CContentPanelView::OnTreeEvent(const Kivra::Event& event) {
  if (event.type == Kivra::kMousePress) LeavePageEditor();
  if (event.type == Kivra::kContextMenu) HighlightSelection(SelectionCause::kMenu);
  CTreePanelView::OnTreeEvent(event);
}

void CContentPanelView::OnKeyDown(const Kivra::KeyEvent& event) {
  // X without Control cuts whatever is selected: this is how the keyboard moves pages.
  if (event.key == Kivra::kKeyX && !(event.modifier & Kivra::kModifierControl))
    return Cut(GetTree().GetSelectedItems());
  CTreePanelView::OnKeyDown(event);
}

std::vector<PanelRow> CContentPanelView::GetChildRows(TreeItem parent) {
  const auto content = GetContent();
  if (!content) return {};
  if (!parent) return {MakeDocumentRow(content->GetRootItem(), GetDocument())};
  const ContentItem item = GetContentItem(parent);
  content->LoadPageItems(item);
  return MakeChildRows(item);
}

Kivra::Image CContentPanelView::LoadIcon(int icon, bool grey) {
  return CGeneralUtils::GetContentItemIcon(icon, false, grey);
}

void CContentPanelView::FollowChanges(const ContentItems& changed) {
  if (!IsBuilt()) return;
  const UpdateLock lock(*this);
  // Keeps the user's place among the content of a page. Among pages it is not kept, since the page behind a deleted one
  // has nothing to do with it.
  std::optional<KeptSelection> kept;
  if (changed.front()->GetType() == lumarch::kContentPage) kept.emplace(*this);
  for (const ContentItem& item : changed) {
    if (const TreeItem row = GetRows().Find(GetRowKey(item))) GetRows().Refill(row);
  }
  // Selects the same rows again, since they may hold other content now or lie on another page.
  Select(GetTree().GetSelectedItems(), SelectionCause::kRowsGone);
}

}  // namespace accessibility_plugin
