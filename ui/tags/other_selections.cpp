#include "ui/tags/other_selections.h"

#include "common/document_access.h"
#include "core/application.h"
#include "platform/interface/document.h"
#include "platform/interface/selection.h"
#include "ui/content/content_panel.h"
#include "ui/content/element_finder.h"

namespace accessibility_plugin {

std::vector<lumarch::FindInfo> GetFinderMatches(QPD_Document* document) {
  const auto finder = theApp.GetElementFinder();
  if (!finder || document != GetActivePdfDocument()) return {};
  return finder->GetMatches();
}

bool HasSelectedText(QPD_Document* document) {
  return TextSelectionHasSelection(DocumentGetTextSelection(FindShownDocument(document)));
}

bool HasContentPanelItems(QPD_Document* document) {
  const auto view = theApp.GetContentPanel()->FindView(document);
  return view && view->GetSelectedContentItems().size() > (view->IsRootSelected() ? 1u : 0u);
}

TreeNodes TakeContentPanelSelection(QPD_Document* document) {
  if (!HasContentPanelItems(document)) return {};
  const auto view = theApp.GetContentPanel()->FindView(document);
  const auto items = view->GetSelectedObjectItems();
  view->ClearSelection();
  return {items.begin(), items.end()};
}

}  // namespace accessibility_plugin
