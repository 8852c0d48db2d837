// How the nodes of a structure tree look as rows.
#pragma once

#include <memory>
#include <vector>

#include "common/panels/panel_row.h"
#include "engine/tagtree/tag_tree_node.h"
#include "ui/tags/tag_preferences.h"

namespace accessibility_plugin {

using TagNode = std::shared_ptr<lumarch::ITagTreeNode>;
using TagNodes = std::vector<TagNode>;

bool IsElement(const TagNode& node);
/// True for a reference to marked content or to an object.
bool IsContentReference(const TagNode& node);
bool IsMarkedContent(const TagNode& node);
/// True for the root, also that of a tree that has just been deleted.
bool IsStructureRoot(const TagNode& node);

/// The key of the node's row. It stays the same when the tree is read afresh, which makes new node objects.
inline RowKey GetRowKey(const TagNode& node) { return node->GetHostNode(); }
/// The row at the top, which a document without structure has too.
PanelRow MakeRootRow(const TagNode& root);
/// The row of a node. Only the text of marked content needs its page.
PanelRow MakeTagRow(const TagNode& node, RoleMapping mapping);
Kivra::Image LoadTagIcon(int icon, bool grey);

/// The type that the label of an element names.
std::u16string GetNodeTypeText(const TagNode& node, RoleMapping mapping);

}  // namespace accessibility_plugin
