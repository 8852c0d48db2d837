/*
 * Finds the tree items that refer to what is selected and selects them. The sources are tried in a
 * fixed order, and the first that yields something decides the result, even when the tree has no
 * reference to it. Page objects are handed over as page, object list and position, for which the
 * tree returns nodes, and these are then revealed as items.
 */
#include "ui/tags/tag_search.h"

#include <algorithm>
#include <iterator>

#include "common/dialogs/messages.h"
#include "common/dialogs/wait_cursor.h"
#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/text_selection.h"
#include "common/translation.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/selection.h"
#include "platform/interface/view.h"
#include "ui/tags/other_selections.h"

namespace accessibility_plugin {

namespace {

using Locations = std::vector<lumarch::PageObjectLocation>;

Locations LocateSelectedObject(QN_Document* document) {
  QN_PageView* pageView = nullptr;
  QN_PageTextSource* selection = DocumentGetPageObjectSelection(document, &pageView);
  QPD_Page* page = PageViewGetPDFPage(pageView);
  if (!selection || !page) return {};
  QPD_Form* form = PageTextSourceGetForm(selection);
  // The position counts within one list, so an object inside a form has to be looked up in the
  // list of that form and not in that of the page.
  QPD_PageObjectHolder* list = form ? PDFFormGetObjectHolder(form) : PDFPageGetObjectHolder(page);
  QPD_PageObject* object = PageTextSourceGetObject(selection, page);
  for (const lumarch::ListedObject& listed : lumarch::ListObjects(list)) {
    if (listed.object == object) return {{page, list, listed.position}};
  }
  return {};
}

Locations TakeSelectedPageObjects(QN_Document* document) {
  const auto texts = CTextObjMgr::CollectSelectedTextObjects(document);
  const Locations objects = texts.empty() ? LocateSelectedObject(document) : texts.begin()->second;
  // When nothing was found, both selections stay as they are. Otherwise the locations are already
  // copied when the selections are cleared.
  if (objects.empty()) return objects;
  DocumentClearPageObjectSelection(document);
  TextSelectionClear(DocumentGetTextSelection(document));
  return objects;
}

TagNodes FindReferences(CTagPanelView& view) {
  const auto tree = view.GetTagTree();
  const Locations objects = TakeSelectedPageObjects(FindShownDocument(view.GetDocument()));
  if (!objects.empty()) return tree->GetNodesOfContentItem(objects);
  const TreeNodes items = TakeContentPanelSelection(view.GetDocument(), SelectedPages::kCount);
  if (!items.empty()) return tree->GetNodesOfContentItems(items);
  TagNodes references;
  // Reducing the selection to its outermost rows keeps a tag below another selected tag from being
  // collected on its own as well.
  for (const TagNode& node : view.GetItemNodes(view.GetRows().GetOutermost(view.GetTree().GetSelectedItems()))) {
    std::ranges::copy(lumarch::CollectContentKids(node), std::back_inserter(references));
  }
  return references;
}

/// Selects the references. False when there is none.
bool SelectReferences(CTagPanelView& view) {
  const WaitCursor wait;
  TreeItems found;
  for (const TagNode& reference : FindReferences(view)) {
    // A reference without an item is left out, so the result can be false although nodes were
    // found.
    if (const Kivra::TreeItem item = view.RevealNode(reference)) found.push_back(item);
  }
  if (!found.empty()) view.SelectFoundItems(found);
  return !found.empty();
}

}  // namespace

bool HasSelectionToFind(const CTagPanelView& view) {
  QPD_Document* document = view.GetDocument();
  if (HasSelectedText(document) || HasContentPanelItems(document, SelectedPages::kCount)) return true;
  if (!LocateSelectedObject(FindShownDocument(document)).empty()) return true;
  const TagNodes nodes = view.GetSelectedTagNodes();
  // The root on its own does not count, whatever content it has. Selected together with other
  // tags, it is tested like them.
  if (nodes.size() == 1 && IsStructureRoot(nodes.front())) return false;
  return std::ranges::any_of(nodes, lumarch::HasContent);
}

void OnFindTagFromSelection(CTagPanelView& view) {
  view.ClearCut();
  // The wait cursor ends with this call, before the message opens.
  if (SelectReferences(view)) return;
  CGeneralUtils::ClearHighlightsAndSearch();
  ShowMessage({Translate(u"IDS_STR_FIND_TAG_EMPTY")});
}

}  // namespace accessibility_plugin
