/*
 * Flattens the structure tree of a template into a list, parents before their kids, and answers
 * questions about single elements of a tree. The walk appends a node before it goes below it, so a
 * parent index points to an earlier entry. Separate helpers read the type after the role map and
 * sort it into figure, table or paragraph, or unite the boxes of marked content by page.
 */
#include "extension/template/template_nodes.h"

#include <algorithm>

#include "engine/content/rects.h"
#include "engine/order/order.h"
#include "platform/interface/geometry.h"
#include "platform/windows/characters.h"

namespace accessibility_plugin {

namespace {

/// Returns the type in lower case, without the slash that some producers write into the name.
std::u16string Normalize(std::u16string type) {
  std::ranges::transform(type, type.begin(), windows::ToLower);
  return type.starts_with(u'/') ? type.substr(1) : type;
}

// Looks at whatever type the caller passes; the walk passes the type as written, before the role
// map. "/RunningTitle" and "RunningTitle" both match.
bool IsRunningTitle(const std::u16string& type) { return Normalize(type) == u"runningtitle"; }

void VisitTemplateNode(const TagNode& node, int parent, TemplateNodes& nodes) {
  const std::u16string type = node->GetType();
  const TemplateNodeInfo info{.node = node,
                              .parent = parent,
                              .type = type,
                              .isLeaf = node->GetChildCount() == 0,
                              .inRunningTitle = IsRunningTitle(type)};
  const int index = static_cast<int>(nodes.size());
  nodes.push_back(info);
  // The title itself stays in the list, so that later stages can find it, but its kids are never
  // visited.
  if (info.inRunningTitle) return;
  // The parent was appended before its kids, so its entry exists. A leaf right below the root has
  // no entry to mark.
  if (info.isLeaf && parent != TemplateNodeInfo::kRoot) nodes[parent].isP1 = true;
  for (const TagNode& kid : GetKids(*node)) VisitTemplateNode(kid, index, nodes);
}

}  // namespace

TemplateNodes CollectTemplateNodes(lumarch::ITagTreeNode& root) {
  TemplateNodes nodes;
  for (const TagNode& kid : GetKids(root)) VisitTemplateNode(kid, TemplateNodeInfo::kRoot, nodes);
  return nodes;
}

std::u16string GetNormalizedStructType(lumarch::ITagTreeNode& node) { return Normalize(node.GetRoleMappedType()); }

uint32_t TemplateTypeToOrderCode(lumarch::ITagTreeNode& node) {
  const std::u16string type = GetNormalizedStructType(node);
  if (type == u"figure" || type == u"fig") return lumarch::kTagAsFigure;
  const bool isOfTable = type == u"table" || type == u"tr" || type == u"td" || type == u"th";
  return isOfTable ? lumarch::kTagAsTable : lumarch::kTagAsParagraph;
}

std::map<int, FloatRect> UniteOwnContentBoxes(lumarch::ITagTreeNode& element) {
  std::map<int, FloatRect> boxes;
  for (const TagNode& kid : GetKids(element)) {
    if (kid->GetKind() != kStructMarkedContent) continue;
    for (const auto& [page, rects] : kid->GetPageIndexes())
      boxes[page] = FloatRectUnion(boxes[page], lumarch::Unite(rects));
  }
  return boxes;
}

}  // namespace accessibility_plugin
