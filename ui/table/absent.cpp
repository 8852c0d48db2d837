// The table editor is not part of this build: its tool is registered, but can never be chosen.
#include "ui/table/table_editor_tool_handler.h"

namespace accessibility_plugin {

bool CTableEditorToolHandler::Register() {
  MakeUnavailable("AccessibilityTableEditor");
  return true;
}
void CTableEditorToolHandler::CloseTable() {}
void CTableEditorToolHandler::LeaveOnChange(QPD_Document*) {}

}  // namespace accessibility_plugin
