// The page tool that edits tagged tables.
#pragma once

#include <memory>

#include "common/page_tools/page_tool.h"
#include "engine/table/table_editor.h"

namespace accessibility_plugin {

/// Where the user is taken by a click outside the table.
enum class AfterTableEditing { kStay, kReturnToReadingOrder };

/// The tool "AccessibilityTableEditor".
class CTableEditorToolHandler : public CPageTool {
 public:
  CTableEditorToolHandler() : CPageTool("AccessibilityTableEditor", ToolListing::kUnlisted) {}

  // Open the table and make the tool the active one. False when there is no such table on the page, or the document may
  // not be changed.
  /// The node is the table's element or a reference in it.
  bool EditTableOfElement(QPD_Document* document, QPD_Page* page, const std::shared_ptr<lumarch::ITagTreeNode>& node,
                          AfterTableEditing after);
  bool EditTableAt(QPD_Document* document, QPD_Page* page, const FloatPoint& point);

  /// Ends the editing of the table. False, and nothing done, while its cells are being written.
  bool CloseTable();
  /// Does so when the table belongs to the document, and makes the reading-order tool active again.
  void LeaveOnChange(QPD_Document* document);
};

/// The element of the table at the point; empty when there is none.
std::shared_ptr<lumarch::ITagTreeNode> FindTableElementAt(QPD_Document* document, QPD_Page* page,
                                                          const FloatPoint& point);

}  // namespace accessibility_plugin
