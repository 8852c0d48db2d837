// How the items of a content tree look as rows.
#pragma once

#include <memory>
#include <vector>

#include "common/panels/panel_row.h"
#include "engine/content/content_item.h"

namespace accessibility_plugin {

using ContentItem = std::shared_ptr<lumarch::IPDF_ContentItem>;
using ContentItems = std::vector<ContentItem>;

/// Empty for the document, and for an item that was removed.
ContentItem GetParentItem(const ContentItem& item);
ContentItems GetChildItems(const ContentItem& item);
/// The document, a page, an annotation and the group of a page's annotations are not.
bool IsPageContent(const ContentItem& item);

/// The row keeps its item, so the address is no other item's for as long as the row is there.
inline RowKey GetRowKey(const ContentItem& item) { return item.get(); }
/// The row at the top. Its icon, like that of all rows, is the type of its item.
PanelRow MakeDocumentRow(const ContentItem& root, QPD_Document* document);
/// The object that keeps an empty container in being has no row.
std::vector<PanelRow> MakeChildRows(const ContentItem& parent);

}  // namespace accessibility_plugin
