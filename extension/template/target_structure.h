// Makes the elements of a template anew in the target, still without content.
//
// Paragraphs, headings and captions become "Div", and a list gets one around it. The caption of a table stands in front
// of the table. A list item stands for its label, its body and all that is in them.
#pragma once

#include <optional>

#include "extension/template/template_nodes.h"
#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

/// For each node of the template, by its index, the element of the target that takes its content. Empty for leaves and
/// running titles.
using TargetNodeMap = TagNodes;

/// Makes the elements. Nothing when one could not be made. Counts `createdElements`.
std::optional<TargetNodeMap> BuildTargetStructure(const TemplateNodes& nodes, lumarch::ITagTree& target,
                                                  TemplateTagResult& counts);

}  // namespace accessibility_plugin
