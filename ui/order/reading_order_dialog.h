// The floating dialog of the reading order.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Modeless; there is one at a time.
class CDlgReadingOrder {
 public:
  virtual ~CDlgReadingOrder() = default;

  virtual bool IsVisible() = 0;
  /// Shows the dialog at its place and makes the reading-order tool active, or hides it; with `refresh` its controls
  /// are brought up to date.
  virtual void ShowDialog(bool show, bool refresh) = 0;
  virtual void EnableTableEditorButton(bool enable) = 0;
  virtual void Close() = 0;
};

/// Shows a new dialog unless one is visible, or ends the visible one.
void ShowReadingOrderDialog(bool show);

/// False while this build has no such dialog: its command is disabled then.
bool HasReadingOrderDialog();
/// Shows a new dialog.
std::shared_ptr<CDlgReadingOrder> CreateReadingOrderDialog(QN_Window* parent);

}  // namespace accessibility_plugin
