/*
 * Turns content items into the rows of the panel and holds the small helpers for walking the
 * content tree that the panel's commands share. The document's row takes its text from the
 * document's title; rows below it take theirs from the page number or from the content. Nothing
 * here loads a page, so a caller has to do that before it asks for child rows, as
 * CContentPanelView::GetChildRows does.
 */
#include "ui/content/content_rows.h"

#include <algorithm>

#include "common/document_access.h"
#include "common/titles.h"
#include "common/translation.h"
#include "engine/content/marked_content.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

bool HasRow(const ContentItem& item) { return item->GetType() != lumarch::kContentMarkedObject; }

/// The page's number, and for a page that was moved also its former one.
std::u16string FormatPageText(const ContentItem& page) {
  const int index = page->GetPageIndex();
  const int originalIndex = page->GetOriginalPageIndex();
  const std::u16string text = FormatWString(Translate(u"IDS_STR_PAGE").c_str(), index + 1);
  // A page moved from third to first place has index 0 and original index 2, so its number 1 is
  // followed by <3>.
  return index == originalIndex ? text : text + FormatWString(u"<%d>", originalIndex + 1);
}

void AppendObjectTexts(const ContentItem& parent, std::u16string& text) {
  for (const ContentItem& item : GetChildItems(parent)) {
    if (item->GetType() == lumarch::kContentText) {
      // Text is taken untrimmed, so that spaces at the ends of its pieces still separate the words
      // once they are joined.
      text += lumarch::GetUntrimmedText(item->GetPageObject());
    } else if (IsSingleObject(*item)) {
      text += item->GetDisplayText();
    }
    AppendObjectTexts(item, text);
  }
}

std::u16string FormatItemText(const ContentItem& item) {
  if (item->GetType() == lumarch::kContentPage) return FormatPageText(item);
  std::u16string text = item->GetDisplayText();
  AppendObjectTexts(item, text);
  return text;
}

PanelRow MakeRow(const ContentItem& item, std::u16string text) {
  return {.key = GetRowKey(item),
          .text = std::move(text),
          .icon = static_cast<int>(item->GetType()),
          .hasChildren = std::ranges::any_of(GetChildItems(item), HasRow),
          .data = item};
}

}  // namespace

ContentItem GetParentItem(const ContentItem& item) {
  // The cast is unchecked and relies on every parent being an IPDF_ContentItem. A null parent
  // stays null, which ends the climb in RevealItem.
  return std::static_pointer_cast<lumarch::IPDF_ContentItem>(item->GetParent());
}

ContentItems GetChildItems(const ContentItem& item) {
  ContentItems children(item->GetChildCount());
  for (size_t i = 0; i < children.size(); ++i) children[i] = item->GetChild(static_cast<int>(i));
  return children;
}

bool IsPageContent(const ContentItem& item) {
  // A text group has the type kContentTextGroup, not kContentGroup, and so does count as page
  // content.
  const uint32_t type = item->GetType();
  return type != lumarch::kContentDocument && type != lumarch::kContentPage && type != lumarch::kContentGroup &&
         type != lumarch::kContentAnnotation;
}

PanelRow MakeDocumentRow(const ContentItem& root, QPD_Document* document) {
  return MakeRow(root, CGeneralUtils::GetDocumentTitle(FindShownDocument(document)));
}

std::vector<PanelRow> MakeChildRows(const ContentItem& parent) {
  std::vector<PanelRow> rows;
  for (const ContentItem& item : GetChildItems(parent)) {
    if (HasRow(item)) rows.push_back(MakeRow(item, FormatItemText(item)));
  }
  return rows;
}

}  // namespace accessibility_plugin
