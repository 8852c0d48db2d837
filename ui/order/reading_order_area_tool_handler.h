// The page tool that tags a page by areas.
#pragma once

#include "common/page_tools/page_tool.h"

namespace accessibility_plugin {

enum class AreaMode { kSetArea = 0, kSetOrder = 1 };

/// The tool "AccessibilityAreaTool". Its ribbon buttons have the indexes 6 (set areas), 7 (set their order) and 8
/// (apply).
class CReadingOrderAreaToolHandler : public CPageTool {
 public:
  CReadingOrderAreaToolHandler() : CPageTool("AccessibilityAreaTool", ToolListing::kByName) {}

  AreaMode GetMode() const { return mode_; }
  bool AreaCommandEnabled(int button);
  /// Makes the tool active, or changes its mode.
  void RunAreaCommand(int button);
  /// Forgets all that was drawn.
  void ClearAreas();

 private:
  AreaMode mode_ = AreaMode::kSetArea;
};

}  // namespace accessibility_plugin
