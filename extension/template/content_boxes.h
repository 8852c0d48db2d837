// Where the elements of a template have their content, and where that is in the target.
#pragma once

#include "extension/template/template_nodes.h"
#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

/// What one element has of its own on one page.
struct TemplateContentBox {
  /// The element's index among the template's nodes.
  int node;
  int pageIndex;
  FloatRect box;
  /// Only text is looked for in the target. A figure need not have any, and what is only drawn has none, as a bullet.
  bool needsText;
};
/// In document order.
using TemplateContentBoxes = std::vector<TemplateContentBox>;

/// Counts `boxCount`, `droppedBoxes` and `nodesWithoutPage`.
TemplateContentBoxes CollectTemplateContentBoxes(const TemplateNodes& nodes, TemplateTagResult& counts);

/// Carries each box onto the target's page of the same index. Those that have no place there go, as `droppedBoxes`.
void MapContentBoxesToTarget(QPD_Document* templateDocument, QPD_Document* target, TemplateContentBoxes& boxes,
                             TemplateTagResult& counts);

}  // namespace accessibility_plugin
