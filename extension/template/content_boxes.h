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
  /// Whether there must be text in the target. A figure may have none, and what is only drawn has none, such as a
  /// bullet.
  bool needsText;
};
/// In document order.
using TemplateContentBoxes = std::vector<TemplateContentBox>;

/// Returns the places of all content. Counts `boxCount`, `droppedBoxes` and `nodesWithoutPage`.
TemplateContentBoxes CollectTemplateContentBoxes(const TemplateNodes& nodes, TemplateTagResult& counts);

/// Moves each box to its place on the target's page of the same index. Boxes without a place there are dropped and
/// counted as `droppedBoxes`.
void MapContentBoxesToTarget(QPD_Document* templateDocument, QPD_Document* target, TemplateContentBoxes& boxes,
                             TemplateTagResult& counts);

}  // namespace accessibility_plugin
