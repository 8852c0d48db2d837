/*
 * Finds the content items for a selection made elsewhere in the editor. A selection on the pages
 * is first reduced to sets of page objects, and the item tree of each page concerned is then
 * searched for the items of these objects. Selected tags need no search, since their nodes hand
 * out their content items themselves.
 */
#include "ui/content/selected_elsewhere.h"

#include <map>
#include <set>

#include "common/document_access.h"
#include "common/text_selection.h"
#include "core/application.h"
#include "engine/content/object_container.h"
#include "platform/interface/document.h"
#include "platform/interface/selection.h"
#include "platform/interface/view.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

using PageObjects = std::set<QPD_PageObject*>;

/// The page objects of the selected text, by page index. Without selected text, the selected page object.
std::map<int, PageObjects> CollectSelectedPageObjects(QN_Document* document) {
  std::map<int, PageObjects> objects;
  for (const auto& [pageIndex, texts] : CTextObjMgr::CollectSelectedTextObjects(document)) {
    // The set keeps an object once, however many of the selected texts lead to it.
    for (const lumarch::PageObjectLocation& text : texts) objects[pageIndex].insert(lumarch::GetObjectAtLocation(text));
  }
  if (!objects.empty()) return objects;
  QN_PageView* pageView = nullptr;
  QN_PageTextSource* selection = DocumentGetPageObjectSelection(document, &pageView);
  QPD_PageObject* object = PageTextSourceGetObject(selection, PageViewGetPDFPage(pageView));
  // The entry is made only for an object that exists. A page with an empty set would be loaded and
  // searched for nothing.
  if (object) objects[PageViewGetPageIndex(pageView)] = {object};
  return objects;
}

void CollectItemsOfObjects(const ContentItem& item, const PageObjects& objects, ContentItems& found) {
  // A hit ends the descent, so items below a found one are not collected too. The others follow in
  // the order of the tree.
  if (objects.contains(item->GetPageObject())) return found.push_back(item);
  for (const ContentItem& child : GetChildItems(item)) CollectItemsOfObjects(child, objects, found);
}

}  // namespace

ContentItems TakePageSelection(lumarch::IPDF_DocContent& content) {
  QN_Document* document = FindShownDocument(content.GetDocument());
  ContentItems found;
  for (const auto& [pageIndex, objects] : CollectSelectedPageObjects(document)) {
    const ContentItem page = content.GetRootItem()->GetChild(pageIndex);
    // The items of the page are loaded before the walk, which goes through its children.
    content.LoadPageItems(page);
    if (page) CollectItemsOfObjects(page, objects, found);
  }
  // The selection is cleared last, since the objects were read from it. This happens even when no
  // item was found.
  TextSelectionClear(DocumentGetTextSelection(document));
  return found;
}

ContentItems GetContentOfSelectedTags(QPD_Document* document) {
  const auto tags = theApp.GetTagPanel()->FindView(document);
  if (!tags) return {};
  ContentItems items;
  for (const TagNode& node : tags->GetSelectedTagNodes()) {
    const ContentItems own = node->GetContentItems();
    // Repeats are not filtered out: an item that two selected nodes return is in the result twice.
    items.insert(items.end(), own.begin(), own.end());
  }
  return items;
}

}  // namespace accessibility_plugin
