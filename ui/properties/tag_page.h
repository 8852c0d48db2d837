// The page of the property sheet for structure elements.
#pragma once

#include <memory>
#include <vector>

#include "engine/tagtree/tag_tree_node.h"
#include "ui/properties/property_field.h"
#include "ui/properties/property_page.h"

namespace accessibility_plugin {

/// Shows the properties that the elements have in common, and writes a change to each element as an undo step of its
/// own. A reference to content stands for the element that it lies in.
class CDlgPropertyTag : public PropertyPage {
 public:
  using Node = std::shared_ptr<lumarch::ITagTreeNode>;
  using Nodes = std::vector<Node>;

  using PropertyPage::PropertyPage;

  void InitDlg();
  /// Shows nodes of the active document. Without an element the page is blank and disabled.
  void SetNodes(Nodes nodes);
  /// Forgets the nodes. The controls keep what they show.
  void ClearNodes();
  /// Enables the controls, as far as the nodes and the document allow.
  void EnableControls(bool enable);
  /// The node itself when it is a reference, else its first kid that is one. Empty for several nodes.
  Node GetContentReferenceNode() const;

 private:
  enum class Editor { kTag, kAttributeObjects, kAttributeClasses, kAssociatedFiles };

  void ResolveElements();
  void UpdateEditorButtons(bool enable);

  /// Calls `write` for each element, which answers whether it has changed that one. False when the document may not be
  /// edited.
  bool WriteElements(const std::function<bool(const Node& element)>& write);
  bool ApplyType(const std::u16string& type);
  bool ApplyText(uint32_t kind, const std::u16string& text);
  bool ApplyID(const std::u16string& id);
  void OpenEditor(Editor editor);

  Nodes nodes_;
  /// The elements that the nodes stand for, each once.
  Nodes elements_;
  PropertyField type_;
  PropertyField title_;
  PropertyField actualText_;
  PropertyField alternateText_;
  PropertyField id_;
  PropertyField language_;
};

}  // namespace accessibility_plugin
