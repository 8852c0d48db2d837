// The page tool that is current while the element finder shows something.
#pragma once

#include "common/page_tools/page_tool.h"

namespace accessibility_plugin {

/// The tool "FinderEle". It gives way to the user's own tool as soon as the pointer moves over a page.
class CElementFinderTool : public CPageTool {
 public:
  static constexpr char kName[] = "FinderEle";

  CElementFinderTool() : CPageTool(kName, ToolListing::kByName) {}

 private:
  bool OnMouseMove(QN_PageView* pageView, IntPoint point) override;
  void OnRegister(_qn_tool_callbacks_& record) override;
};

}  // namespace accessibility_plugin
