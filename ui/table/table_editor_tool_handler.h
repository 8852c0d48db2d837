// The page tool that edits tagged tables.
#pragma once

#include "common/page_tools/tool_handler.h"

namespace accessibility_plugin {

/// The tool "AccessibilityTableEditor".
class CTableEditorToolHandler : public IToolHandler {
 public:
  bool Register() override;

  /// Ends the editing of the table.
  void CloseTable();
  /// Does so when the table belongs to the document, and makes the reading-order tool active again.
  void LeaveOnChange(QPD_Document* document);
};

}  // namespace accessibility_plugin
