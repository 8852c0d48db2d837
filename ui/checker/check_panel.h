// The panel that shows what a check found.
#pragma once

#include "common/panels/panel_tool_handler.h"

namespace accessibility_plugin {

/// The results of one document's check.
class CCheckPanelView {
 public:
  virtual ~CCheckPanelView() = default;

  /// Computes the state of a rule anew and shows it.
  virtual void RefreshRuleState(QN_Document* document, int ruleId) = 0;
};

class CCheckPanelToolHandler : public IPanelToolHandler {
 public:
  bool Register() override;
  /// Null when there is none and `create` is false.
  CCheckPanelView* GetViewOfDocument(QN_Document* document, bool create);
};

}  // namespace accessibility_plugin
