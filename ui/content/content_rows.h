// How the items of a content tree look as rows.
#pragma once

#include <memory>
#include <vector>

#include "common/panels/panel_row.h"
#include "engine/content/content_item.h"

namespace accessibility_plugin {

using ContentItem = std::shared_ptr<lumarch::IPDF_ContentItem>;
using ContentItems = std::vector<ContentItem>;

/// The item above; empty for the document, and for an item that was removed.
ContentItem GetParentItem(const ContentItem& item);
ContentItems GetChildItems(const ContentItem& item);
/// False for the document, a page, an annotation and the group of a page's annotations.
bool IsPageContent(const ContentItem& item);

/// The address of the item. No other item gets it while the row is there, since the row keeps the item.
inline RowKey GetRowKey(const ContentItem& item) { return item.get(); }
/// The row at the top. Its icon, like that of all rows, is the type of its item.
PanelRow MakeDocumentRow(const ContentItem& root, QPD_Document* document);
/// The rows right below the item. The object that keeps an empty container in being gets none.
std::vector<PanelRow> MakeChildRows(const ContentItem& parent);

}  // namespace accessibility_plugin
