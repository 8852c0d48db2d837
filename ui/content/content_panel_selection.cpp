// The selection of the Content panel: how others set and read it, and what it means to the pages and the sheet.
#include <algorithm>

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/panels/selection_highlights.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"
#include "ui/content/content_panel_view.h"
#include "ui/content/content_sheet.h"
#include "ui/content/selected_elsewhere.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

namespace {

constexpr char16_t kShowHighlightKey[] = u"bShowHighlight";

// Adds an item before those below it, which gives the order of the tree. The search goes on below
// an item that was added.
void CollectObjectItems(const ContentItem& item, ContentItems& objects) {
  if (IsSingleObject(*item) || item->GetAnnotDict()) objects.push_back(item);
  for (const ContentItem& child : GetChildItems(item)) CollectObjectItems(child, objects);
}

/// Collects what the item stands for. A page or a group stands for the items in it.
void CollectOutsideGroups(lumarch::IPDF_DocContent& content, const ContentItem& item, ContentItems& found) {
  // Anything but a page or a group is taken whole and not searched further. A page with one
  // container and a group of three annotations thus gives four items: the container and the three
  // annotations.
  if (item->GetType() != lumarch::kContentPage && item->GetType() != lumarch::kContentGroup)
    return found.push_back(item);
  // A page that has not been read yet has to be loaded before its children are asked for.
  content.LoadPageItems(item);
  for (const ContentItem& child : GetChildItems(item)) CollectOutsideGroups(content, child, found);
}

PageBoxes GetBoxes(const ContentItem& item) {
  PageBoxes boxes;
  // The document's item belongs to no single page, so it gives no boxes.
  if (item->GetType() != lumarch::kContentDocument) item->CollectBBoxes(boxes[item->GetPageIndex()]);
  return boxes;
}

void BringIntoView(QPD_Document* document, const ContentItem& item) {
  // A page is reached by its index; other items are reached by scrolling to their boxes.
  if (item->GetType() != lumarch::kContentPage) return ScrollToBoxes(document, GetBoxes(item));
  DocViewGotoPage(DocumentGetCurrentView(FindShownDocument(document)), item->GetPageIndex());
}

bool HasHighlights(QPD_Document* document) { return !GetHighlights(FindShownDocument(document)).empty(); }

}  // namespace

// Runs as the initializer of showHighlight_, while the view is still being constructed, so it must
// not rely on the view's state; being static ensures that.
bool CContentPanelView::LoadShowHighlight() {
  bool show = true;
  Preferences(kContentPanelPreferences).Read(kShowHighlightKey, show);
  return show;
}

ContentItems CContentPanelView::GetObjectItems(const TreeItems& rows) const {
  const auto content = GetContent();
  if (!content) return {};
  ContentItems objects;
  // Only the outermost rows are searched. If a container and a text in it are both selected, the
  // text is found once, through the container.
  for (const ContentItem& item : GetContentItems(GetRows().GetOutermost(rows))) {
    content->LoadPageItems(item);
    CollectObjectItems(item, objects);
  }
  return objects;
}

TreeItem CContentPanelView::RevealItem(const ContentItem& item) {
  std::vector<RowKey> keys;
  // Climbs from the item to the document and so gathers, say, text, container, page, document.
  // Reveal gets the path from the top down, hence the reversal.
  for (ContentItem outer = item; outer; outer = GetParentItem(outer)) keys.push_back(GetRowKey(outer));
  std::ranges::reverse(keys);
  return GetRows().Reveal(keys);
}

bool CContentPanelView::SelectContentItems(const ContentItems& items) {
  const UpdateLock lock(*this);
  // A caller may come before the panel was first shown, when there are no rows to find yet.
  if (!IsBuilt()) RebuildTree();
  TreeItems rows;
  for (const ContentItem& item : items) {
    // Items without a row are skipped and do not stop the others: if two of three are found, those
    // two are selected and the result is true.
    if (const TreeItem row = RevealItem(item)) rows.push_back(row);
  }
  if (rows.empty()) return false;
  Select(rows);
  return true;
}

bool CContentPanelView::ShowCheckResultContent(int pageIndex, QPD_ValidatorFeedbackItem* finding) {
  const auto content = GetContent();
  return content && SelectContentItems(content->FindFeedbackItem(pageIndex, finding));
}

void CContentPanelView::OnSelectionChanged(SelectionCause cause) {
  const bool followsEdit = cause == SelectionCause::kRowsGone;
  // While this panel is hidden, the pages may show the selection of another one.
  const bool isInFront = IsVisible() && GetDocument() == GetActivePdfDocument();
  // After an edit the highlights are renewed only if this panel made them, they are still there,
  // and the view is visible for the active document. Without these conditions an edit could
  // replace the highlights of another panel. Other causes go straight to HighlightSelection.
  if (!followsEdit || (isInFront && isContentHighlighted_ && HasHighlights(GetDocument()))) HighlightSelection(cause);
  NotifyContentPage(PropertySheetRequest::kUpdate);
}

void CContentPanelView::HighlightSelection(SelectionCause cause) {
  const auto content = GetContent();
  if (!content || !showHighlight_) return;
  // A view that is not interactive goes on with an empty list, so it passes no boxes and does not
  // scroll.
  const ContentItems items = interactive_ ? GetSelectedContentItems() : ContentItems();
  PageBoxes boxes;
  for (const ContentItem& item : items) {
    content->LoadPageItems(item);
    AddBoxes(boxes, GetBoxes(item));
  }
  HighlightBoxes(GetDocument(), std::move(boxes), cause);
  isContentHighlighted_ = HasHighlights(GetDocument());
  // An edit must not make the page jump, so only other causes scroll. The test for an empty list
  // protects the call of front.
  if (cause != SelectionCause::kRowsGone && !items.empty()) BringIntoView(GetDocument(), items.front());
}

void CContentPanelView::ToggleHighlight() {
  showHighlight_ = !showHighlight_;
  Preferences(kContentPanelPreferences).Write(kShowHighlightKey, showHighlight_);
  // The flag has to be switched before this call, since HighlightSelection returns at once while
  // it is false.
  if (showHighlight_) return HighlightSelection(SelectionCause::kCommand);
  CGeneralUtils::ClearHighlights();
}

void CContentPanelView::FindSelection() {
  if (SelectContentItems(TakePageSelection(*GetContent()))) return;
  if (HasHighlights(GetDocument())) {
    // The rows are expanded only if the selected tags led to no content. Both steps are skipped
    // when the document has no highlights, and the message appears when nothing could be selected.
    if (SelectContentItems(GetContentOfSelectedTags(GetDocument())) || ExpandSelectedGroups()) return;
  }
  ShowMessage(Translate(u"IDS_STR_FIND_TAG_EMPTY"));
}

bool CContentPanelView::ExpandSelectedGroups() {
  if (!showHighlight_) return false;
  ContentItems found;
  // For a selected page this finds the items on it, while a selected text finds just itself.
  for (const ContentItem& item : GetSelectedContentItems()) CollectOutsideGroups(*GetContent(), item, found);
  return SelectContentItems(found);
}

}  // namespace accessibility_plugin
