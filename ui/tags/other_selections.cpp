/*
 * Reads and ends what is selected outside the Tags panel: the matches of the element finder, the
 * selected text and the rows of the Content panel. Asking for Content panel rows and taking them
 * go through one filter, so both agree on what counts.
 */
#include "ui/tags/other_selections.h"

#include "common/document_access.h"
#include "core/application.h"
#include "platform/interface/document.h"
#include "platform/interface/selection.h"
#include "ui/content/content_panel.h"
#include "ui/content/element_finder.h"

namespace accessibility_plugin {

namespace {

TreeItems GetSelectedRows(const CContentPanelView& view, SelectedPages pages) {
  TreeItems rows = view.GetTree().GetSelectedItems();
  // The document's row is dropped in either mode, a page's row only with kAreIgnored. With a page
  // and one object on it selected, that mode leaves just the object.
  std::erase_if(rows, [&](Kivra::TreeItem row) {
    const int type = view.GetContentItem(row)->GetType();
    return type == lumarch::kContentDocument || (type == lumarch::kContentPage && pages == SelectedPages::kAreIgnored);
  });
  return rows;
}

}  // namespace

std::vector<lumarch::FindInfo> GetFinderMatches(QPD_Document* document) {
  const auto finder = theApp.GetElementFinder();
  // The finder hangs on the application and not on a document, so its matches count only for the
  // active one.
  if (!finder || document != GetActivePdfDocument()) return {};
  return finder->GetMatches();
}

bool HasSelectedText(QPD_Document* document) {
  return TextSelectionHasSelection(DocumentGetTextSelection(FindShownDocument(document)));
}

bool HasContentPanelItems(QPD_Document* document, SelectedPages pages) {
  const auto view = theApp.GetContentPanel()->FindView(document);
  return view && !GetSelectedRows(*view, pages).empty();
}

TreeNodes TakeContentPanelSelection(QPD_Document* document, SelectedPages pages) {
  if (!HasContentPanelItems(document, pages)) return {};
  const auto view = theApp.GetContentPanel()->FindView(document);
  const auto items = view->GetObjectItems(GetSelectedRows(*view, pages));
  // Clearing comes last, because the items are read from the selected rows.
  view->ClearSelection();
  return {items.begin(), items.end()};
}

void DropOtherSelections(QPD_Document* document) {
  if (const auto finder = theApp.GetElementFinder()) finder->ClearResult();
  if (HasContentPanelItems(document, SelectedPages::kCount))
    theApp.GetContentPanel()->FindView(document)->ClearSelection();
}

}  // namespace accessibility_plugin
