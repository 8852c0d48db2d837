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
  /// Takes the settings over. The dialog, and the overlays and panels of all documents, follow them.
  void SetSettings(const ReadingOrderSettings& settings);
  template <typename Value>
  void SetSetting(Value ReadingOrderSettings::*field, const Value& value) {
    ReadingOrderSettings changed = settings_;
    changed.*field = value;
    SetSettings(changed);
  }
  /// Chooses the labels of the boxes, and switches the boxes on.
  void ShowContentGroups(OrderShowType type);
  lumarch::OrderDisplayOptions GetDisplayOptions() const;
  /// Writes the settings file when the settings have changed since it was read.
  void SaveChangedSettings();

  // Selection
  /// The selected items, in the order in which they were added.
  const SelectedItems& GetSelectedItems() const { return selection_; }
  /// The content in the frames on that page; empty when there is none.
  lumarch::IPDF_Order::Selection GetRegionItems(int pageIndex) const;
  bool HasSelection() const { return !selection_.empty() || GetRegionItems(regionPage_); }
  /// The boxes of the selected items on the page, in page space.
  std::vector<FloatRect> GetSelectionRects(QN_PageView* pageView) const;
  /// A reference in the table of the selected items. Empty unless those on the page of the first item all lie in
  /// tables.
  lumarch::IPDF_Order::Node FindSelectionElement() const;
  void SetSelectionFromPanel(SelectedItems items);
  /// Ends the selection here, in the Order panel and in the dialog.
  void ClearSelection();
  /// Enables the buttons of the dialog that apply to the selection.
  void RefreshDialogState();

  // Commands
  /// Tags the selected content, and ends the selection unless that fails.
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
  /// Replaces the selection, and tells the panel.
  void Select(SelectedItems items);
  void ShowSelection();
  HCURSOR ChooseCursor(QN_PageView* pageView, IntPoint point) const;

  ReadingOrderSettings savedSettings_;
  ReadingOrderSettings settings_;
  /// The document that the selection lies in; null without a selection.
  QN_Document* document_ = nullptr;
  SelectedItems selection_;
  lumarch::IPDF_Order::Selection regionItems_;
  int regionPage_ = -1;
  /// The item on whose box the button went down last.
  std::optional<int> pressedItem_;
};

}  // namespace accessibility_plugin
