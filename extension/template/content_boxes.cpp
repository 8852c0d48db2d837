/*
 * Collects the rectangles that template elements fill with their own content, page by page, and
 * then carries them over to the pages of the target. Collecting comes first, because mapping
 * rewrites that same list. Both steps add to `droppedBoxes`: the first for elements that have a
 * page but no box, the second for boxes that have no place in the target.
 */
#include "extension/template/content_boxes.h"

#include <algorithm>

#include "engine/order/order.h"
#include "extension/page_geometry.h"
#include "platform/interface/blank_text.h"

namespace accessibility_plugin {

namespace {

// Looks only at the direct marked content on this page. Text of child elements does not count, and
// neither does blank text.
bool HasOwnText(lumarch::ITagTreeNode& element, int pageIndex) {
  return std::ranges::any_of(GetKids(element), [&](const TagNode& kid) {
    return kid->GetKind() == kStructMarkedContent && kid->GetPageIndex() == pageIndex &&
           !IsBlank(kid->GetContentText(0, -1).value_or(u""));
  });
}

}  // namespace

TemplateContentBoxes CollectTemplateContentBoxes(const TemplateNodes& nodes, TemplateTagResult& counts) {
  TemplateContentBoxes boxes;
  for (int i = 0; i < static_cast<int>(nodes.size()); ++i) {
    if (!nodes[i].isP1) continue;
    lumarch::ITagTreeNode& element = *nodes[i].node;
    const std::map<int, FloatRect> own = UniteOwnContentBoxes(element);
    if (own.empty()) ++(element.GetPageIndex() < 0 ? counts.nodesWithoutPage : counts.droppedBoxes);
    const bool isFigure = TemplateTypeToOrderCode(element) == lumarch::kTagAsFigure;
    // An element that goes on over a page break gets one entry for each page, all with the same
    // node index.
    for (const auto& [page, box] : own) boxes.push_back({i, page, box, !isFigure && HasOwnText(element, page)});
  }
  counts.boxCount = static_cast<int>(boxes.size());
  return boxes;
}

void MapContentBoxesToTarget(QPD_Document* templateDocument, QPD_Document* target, TemplateContentBoxes& boxes,
                             TemplateTagResult& counts) {
  std::map<int, std::pair<PageGeometry, PageGeometry>> pages;
  TemplateContentBoxes mapped;
  for (TemplateContentBox box : boxes) {
    const int page = box.pageIndex;
    // Geometry is built once per page and used again for the other boxes on it.
    if (!pages.contains(page))
      pages.emplace(page, std::pair(PageGeometry(templateDocument, page), PageGeometry(target, page)));
    const auto& [from, to] = pages.at(page);
    const std::optional<FloatRect> inTarget = from.MapRectToTargetPage(box.box, to);
    if (!inTarget) continue;
    box.box = *inTarget;
    mapped.push_back(box);
  }
  counts.droppedBoxes += static_cast<int>(boxes.size() - mapped.size());
  boxes = std::move(mapped);
}

}  // namespace accessibility_plugin
