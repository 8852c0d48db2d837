// The table editor is not part of this build: its tool is registered, but can never be chosen.
#include "ui/table/table_editor_tool_handler.h"

namespace accessibility_plugin {

bool CTableEditorToolHandler::EditTableOfElement(QPD_Document*, QPD_Page*,
                                                 const std::shared_ptr<lumarch::ITagTreeNode>&, AfterTableEditing) {
  return false;
}
bool CTableEditorToolHandler::EditTableAt(QPD_Document*, QPD_Page*, const FloatPoint&) { return false; }
bool CTableEditorToolHandler::CloseTable() { return true; }
void CTableEditorToolHandler::LeaveOnChange(QPD_Document*) {}

std::shared_ptr<lumarch::ITagTreeNode> FindTableElementAt(QPD_Document*, QPD_Page*, const FloatPoint&) {
  return nullptr;
}

}  // namespace accessibility_plugin
