// The page tool that touches up the reading order.
#pragma once

#include <map>
#include <string>
#include <utility>

#include "common/page_tools/page_tool.h"

namespace accessibility_plugin {

/// What the overlay of the reading order shows, and how. Colours are Windows RGB values.
struct ReadingOrderSettings {
  /// What the boxes are labelled with: 0 numbers of the reading order, 1 structure types.
  uint32_t ShowType = 1;
  bool bShowType = true;
  std::u16string DlgPosition;
  bool bShowTableFigures = true;
  bool bDisplayLikeEles = true;
  bool bShowCells = true;
  bool bShowMsgBox = true;
  uint32_t CellsColor = 0;
  uint32_t ContentColor = 0;
  uint32_t TableFigureColor = 0;

  bool operator==(const ReadingOrderSettings&) const = default;
};

/// The tool "AccessibilityOrderTool", present from initialisation to unload.
class CReadingOrderToolHandler : public CPageTool {
 public:
  /// Device rectangles by the caller's key.
  using Boxes = std::map<int, IntRect>;

  CReadingOrderToolHandler() : CPageTool("AccessibilityOrderTool", ToolListing::kByName) {}

  const ReadingOrderSettings& GetSettings() const { return settings_; }
  void SetSettings(ReadingOrderSettings settings) { settings_ = std::move(settings); }
  /// Writes the settings file when the settings were read from it and differ from it now.
  void SaveChangedSettings();

  /// Drops the selected items and the area rectangle, here and in the Order panel and the dialog.
  void ClearSelection();
  /// Enables the dialog's tag buttons when there is something to tag.
  void RefreshDialogState();

  // Where the items of a page were drawn last, so that a click finds them. Each call replaces what it said before of
  // the page view.
  void SetPageItemBoxes(QN_PageView* pageView, const std::map<int, FloatRect>& pageRects);
  void SetShapeBoxes(QN_PageView* pageView, Boxes boxes);
  void SetLabelBoxes(QN_PageView* pageView, Boxes boxes);

 private:
  ReadingOrderSettings settings_;
};

}  // namespace accessibility_plugin
