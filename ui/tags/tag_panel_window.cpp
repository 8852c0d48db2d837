/*
 * Adds to the general panel a tool bar, a scale for the text of the rows and the opening of whole
 * branches with Control held. The font size and row height are measured once at start, and each
 * scale is applied to these base values rather than to the current ones. A button's condition asks
 * the derived class whether there are tags, and the scale buttons also check the limits, so the
 * tool bar has to be updated after each change of scale.
 */
#include "ui/tags/tag_panel_window.h"

#include <algorithm>

#include "ui/tags/tag_preferences.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

namespace {

constexpr int kOptionsButtonWidth = 36;
constexpr float kScaleStep = 0.1f;
// The difference that counts as none, since steps do not add up exactly.
constexpr float kScaleTolerance = 0.001f;
constexpr double kPointsPerScale = 10;

}  // namespace

CTagPanel::CTagPanel(QPD_Document* document, HWND parent)
    : CGeneralCtrlPanelView(document, parent), textScale_(LoadTextScale()) {}

bool CTagPanel::InitializeControls() {
  CGeneralCtrlPanelView::InitializeControls();
  // Both must be read before the first scaling, or the stored scale would be applied on top of
  // itself.
  baseFontSize_ = GetTree().GetFont().size;
  baseItemHeight_ = GetTree().GetItemHeight();
  ApplyTextScale();
  AddButtons();
  GetTree().expanded.Connect([this](TreeItem item) {
    // A negative key state means that the key is down.
    if (GetKeyState(VK_CONTROL) < 0) ExpandItemTree(item, true);
  });
  return true;
}

void CTagPanel::AddButtons() {
  AddOptionsButton(kOptionsButtonWidth);
  const PanelButton buttons[] = {
      {u"left_panel_tags_expand_all_top_level_tags_16", u"left_panel_tags_expand_all_top_level_tags_gray_16",
       u"IDS_STR_BTN_TIP_EXPAND", [this] { ExpandTwoLevels(); }, [this] { return HasTags(); }},
      {u"left_panel_tags_collapse_all_expanded_tags_to_top_level_16",
       u"left_panel_tags_collapse_all_expanded_tags_to_top_level_gray_16", u"IDS_STR_BTN_TIP_COLLAPSE",
       [this] { CollapseTopLevel(); }, [this] { return HasTags(); }},
      {u"left_panel_bookmarks_enlarge_16", u"left_panel_bookmarks_enlarge_gray_16", u"IDS_TOOLTIP_BTN_ENLARGESIZE",
       [this] { ChangeTextScale(kScaleStep); },
       [this] { return HasTags() && textScale_ < kLargestTextScale - kScaleTolerance; }},
      {u"left_panel_bookmarks_shrink_16", u"left_panel_bookmarks_shrink_gray_16", u"IDS_TOOLTIP_BTN_REDUCESIZE",
       [this] { ChangeTextScale(-kScaleStep); },
       [this] { return HasTags() && textScale_ > kSmallestTextScale + kScaleTolerance; }},
  };
  // The conditions of the two scale buttons are what stops the scale at its limits. Ten steps up
  // from 1.0 may end slightly below 2.0; the tolerance treats that as the limit and prevents a
  // step to 2.1.
  for (const PanelButton& button : buttons) GetToolBar().Add(*this, button);
}

void CTagPanel::ExpandTwoLevels() {
  const UpdateLock lock(*this);
  const TreeItem root = GetTree().GetRootItem();
  ExpandItemTree(root, false);
  for (const TreeItem child : GetRows().GetChildren(root)) {
    ExpandItemTree(child, false);
    // Grandchildren that were opened earlier are closed too, so the result does not depend on what
    // was open before.
    for (const TreeItem grandchild : GetRows().GetChildren(child)) CollapseItemTree(grandchild, false);
  }
}

void CTagPanel::CollapseTopLevel() {
  const TreeItem root = GetTree().GetRootItem();
  if (!GetTree().IsExpanded(root)) return;
  // The root stays open and only its children close. Each collapse would otherwise be reported to
  // the view, which may change the selection in response.
  const Kivra::SignalBlocker quiet(GetTree().collapsed);
  for (const TreeItem child : GetRows().GetChildren(root)) CollapseItemTree(child, false);
}

void CTagPanel::ChangeTextScale(float change) {
  textScale_ += change;
  ApplyTextScale();
  StoreTextScale(textScale_);
  GetToolBar().Update();
}

void CTagPanel::ApplyTextScale() {
  // Rows grow with the text but never get lower than the base height: 20 becomes 30 at a scale of
  // 1.5, and stays 20 at 0.8.
  GetTree().SetItemHeight(static_cast<int>(static_cast<float>(baseItemHeight_) * std::max(textScale_, 1.0f)));
  Kivra::Font font = GetTree().GetFont();
  // A scale of 1.5 adds 5 to the base size, and 0.8 takes 2 off.
  font.size = baseFontSize_ + (textScale_ - 1.0) * kPointsPerScale;
  GetTree().SetFont(font);
}

}  // namespace accessibility_plugin
