// The page tool that touches up the reading order.
#pragma once

#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "common/page_tools/page_tool.h"
#include "ui/order/order_items.h"
#include "ui/order/reading_order_settings.h"

namespace accessibility_plugin {

/// The tool "AccessibilityOrderTool", present from initialisation to unload. It keeps the settings of the reading
/// order, and what the user has selected in the active document: either order items, by clicks on their boxes or in the
/// Order panel, or the content in frames on one page. The panel and the floating dialog are told of every change.
class CReadingOrderToolHandler : public CPageTool {
 public:
  CReadingOrderToolHandler();

  // Settings
  const ReadingOrderSettings& GetSettings() const { return settings_; }
  /// The dialog, and the overlays and panels of all documents, follow.
  void SetSettings(const ReadingOrderSettings& settings);
  template <typename Value>
  void SetSetting(Value ReadingOrderSettings::*field, const Value& value) {
    ReadingOrderSettings changed = settings_;
    changed.*field = value;
    SetSettings(changed);
  }
  /// Switches the labelled boxes on as well.
  void ShowContentGroups(OrderShowType type);
  lumarch::OrderDisplayOptions GetDisplayOptions() const;
  /// Writes the settings file when they differ from what was read.
  void SaveChangedSettings();

  // Selection
  /// In the order in which they were added.
  const SelectedItems& GetSelectedItems() const { return selection_; }
  /// What the frames on that page hold; empty when that is nothing.
  lumarch::IPDF_Order::Selection GetRegionItems(int pageIndex) const;
  bool HasSelection() const { return !selection_.empty() || GetRegionItems(regionPage_); }
  /// Of the selected items on the page, in page space.
  std::vector<FloatRect> GetSelectionRects(QN_PageView* pageView) const;
  /// The reference in a table, when the selected items of the first one's page all lie in tables.
  lumarch::IPDF_Order::Node FindSelectionElement() const;
  void SetSelectionFromPanel(SelectedItems items);
  /// Here, in the Order panel and in the dialog.
  void ClearSelection();
  /// Enables those of the dialog's buttons that apply to the selection.
  void RefreshDialogState();

  // Commands
  /// The selection is used up, unless this fails.
  bool TagSelectionAs(lumarch::OrderTagType type);
  void DeleteStructureOfSelection();
  void ClearPageStructure(const std::set<int>& pages, QPD_Document* document);

 private:
  void OnActivate() override;
  void OnDeactivate() override;
  void OnDocumentClosing(QN_Document* document) override;
  bool IsAvailable() override;
  bool OnButtonDown(QN_PageView* pageView, IntPoint point) override;
  bool OnButtonUp(QN_PageView* pageView, IntPoint point) override;
  bool OnClick(QN_PageView* pageView, IntPoint point) override;
  bool OnMouseMove(QN_PageView* pageView, IntPoint point) override;
  bool OnContextMenu(QN_PageView* pageView, IntPoint point) override;
  void OnDraw(const ToolCanvas& canvas) override;

  void SelectItem(const SELECTITEM& item);
  void SelectInFrame(QN_PageView* pageView, const FloatRect& frame);
  /// Whatever was selected before is replaced, and the panel is told.
  void Select(SelectedItems items);
  void ShowSelection();
  HCURSOR ChooseCursor(QN_PageView* pageView, IntPoint point) const;

  ReadingOrderSettings savedSettings_;
  ReadingOrderSettings settings_;
  /// The one that the selection lies in; null without one.
  QN_Document* document_ = nullptr;
  SelectedItems selection_;
  lumarch::IPDF_Order::Selection regionItems_;
  int regionPage_ = -1;
  /// On whose box the button went down last.
  std::optional<int> pressedItem_;
};

}  // namespace accessibility_plugin
