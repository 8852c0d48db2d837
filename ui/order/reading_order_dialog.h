// The floating dialog of the reading order.
#pragma once

#include <functional>
#include <memory>

#include "common/dialogs/modeless_dialog.h"
#include "engine/order/order.h"
#include "ui/order/reading_order_settings.h"

namespace accessibility_plugin {

/// Offers as buttons what the reading-order tool does with its selection, and the tool's settings; it keeps nothing
/// itself. The application owns one at a time. What the user does to close it only hides it.
class CDlgReadingOrder : public CModelessDialog {
 public:
  explicit CDlgReadingOrder(HWND parent) : CModelessDialog(u"dlg_readingorder.ui.qx", parent) {}

  /// Shows the dialog where it was last and makes the reading-order tool current, or hides it and leaves that tool.
  void ShowDialog(bool show);
  void EnableTagButtons(bool enable);
  void EnableTableEditorButton(bool enable);
  void UpdateDisplayControls();

 private:
  using Color = uint32_t ReadingOrderSettings::*;

  void Fill() override;
  void OnDismissed() override { ShowDialog(false); }
  void OnClosing() override { SaveDialogPosition(); }
  void OnThemeChanged(bool) override { UpdateToolButtonImage(); }

  void OnClick(const char16_t* button, std::function<void()> command);
  void ConnectDisplayControls();
  void UpdateColorButtons();
  void UpdateToolButtonImage();
  void LoadDialogPosition();
  void SaveDialogPosition();

  void TagSelectionAs(lumarch::OrderTagType type);
  void OpenTableEditorForSelection();
  void PickColor(const char16_t* button, Color color);
};

/// The dialog; empty when there is none or it is hidden.
std::shared_ptr<CDlgReadingOrder> GetVisibleReadingOrderDialog();
/// Shows a new dialog unless one is visible, or hides and ends the visible one.
void ShowReadingOrderDialog(bool show);

}  // namespace accessibility_plugin
