// The page tool that orders a page by areas.
#pragma once

#include <optional>

#include "common/page_tools/page_tool.h"
#include "ui/order/page_areas.h"

namespace accessibility_plugin {

/// The three steps, each with its button in the ribbon.
enum class AreaMode { kSetArea, kSetOrder, kApply };

/// The tool "AccessibilityAreaTool": the user draws areas, clicks them in the order in which they are to be read, and
/// applies that order. All areas lie on one page of the active document, and there are none while another tool is
/// current.
class CReadingOrderAreaToolHandler : public CPageTool {
 public:
  CReadingOrderAreaToolHandler() : CPageTool("AccessibilityAreaTool", ToolListing::kByName) {}

  AreaMode GetMode() const { return areas_.IsOrdering() ? AreaMode::kSetOrder : AreaMode::kSetArea; }
  bool AreaCommandEnabled(AreaMode mode) const;
  /// Runs that step; the first one when the tool is not current yet.
  void RunAreaCommand(AreaMode mode);
  /// Forgets all that was drawn, and begins with the first step again.
  void ClearAreas();

 private:
  void OnActivate() override;
  void OnDeactivate() override { ClearAreas(); }
  void OnDocumentClosing(QN_Document* document) override;
  /// False, since the tool is only reached by its buttons in the ribbon.
  bool IsAvailable() override { return false; }
  bool OnButtonDown(QN_PageView* pageView, IntPoint point) override;
  bool OnButtonUp(QN_PageView* pageView, IntPoint point) override;
  bool OnMouseMove(QN_PageView* pageView, IntPoint point) override;
  bool OnContextMenu(QN_PageView*, IntPoint) override { return true; }
  bool OnKeyDown(int virtualKey) override;
  void OnDraw(const ToolCanvas& canvas) override;

  void BeginOrdering();
  void ApplyOrder();
  void AddDraggedArea();
  /// The corner that stays when the user drags the handle at the point. Empty when no handle of the selected area is
  /// there.
  std::optional<IntPoint> FindOppositeCorner(IntPoint point) const;
  HCURSOR ChooseCursor(IntPoint point) const;

  PageAreas areas_;
  /// The page view with the areas; null until the first press.
  QN_PageView* areaPageView_ = nullptr;
  /// True when the dragged rectangle replaces the selected area.
  bool isResizing_ = false;
};

}  // namespace accessibility_plugin
