// The structure of a template, read once into a list from which all stages of the tagging work.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "extension/elements.h"

namespace accessibility_plugin {

struct TemplateNodeInfo {
  static constexpr int kRoot = -1;

  TagNode node;
  /// The index of the parent in the list, or `kRoot`.
  int parent;
  /// The type as it is written.
  std::u16string type;
  /// Whether the node is a reference, or an element without kids.
  bool isLeaf;
  /// Whether the element holds a leaf, and so may have content of its own.
  bool isP1 = false;
  /// Whether the element is a running title. Nothing below it is in the list.
  bool inRunningTitle;
};
/// In document order, without the root.
using TemplateNodes = std::vector<TemplateNodeInfo>;

TemplateNodes CollectTemplateNodes(lumarch::ITagTreeNode& root);

/// Returns the type after the role map, in lower case.
std::u16string GetNormalizedStructType(lumarch::ITagTreeNode& node);
/// Returns the `OrderTagType` of what the element stands for: a figure, a table or a part of one, or else a paragraph.
uint32_t TemplateTypeToOrderCode(lumarch::ITagTreeNode& node);

/// Returns the box around the marked content that the element refers to itself, by page index.
std::map<int, FloatRect> UniteOwnContentBoxes(lumarch::ITagTreeNode& element);

}  // namespace accessibility_plugin
