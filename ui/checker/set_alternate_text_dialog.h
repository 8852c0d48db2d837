// Goes through figures one by one: each is highlighted on its page and gets a text, or is declared decoration.
#pragma once

#include <optional>
#include <string>

#include "common/dialogs/modal_dialog.h"
#include "engine/check/alternate_text.h"

namespace accessibility_plugin {

/// Writes all figures as one undo step when the user saves, and nothing otherwise.
class CKivDlgSetAlternateText : public CModalDialog {
 public:
  /// Begins with the current one of the figures, which must outlive the dialog. With `startText` each figure shows that
  /// text instead of its own when the user first comes to it.
  CKivDlgSetAlternateText(lumarch::CAlternateText& figures, std::optional<std::u16string> startText, HWND parent);

 private:
  void Fill() override;
  bool Accept() override;

  void StoreCurrentFigure();
  /// Shows the figure and its text. Does nothing for null.
  void ShowFigure(const lumarch::FigureRecord* figure);
  void EnableText();
  void UpdateNavigation();
  void ShowArrow(const char16_t* button, const char16_t* icon, const char16_t* disabledIcon, bool isEnabled);

  lumarch::CAlternateText& figures_;
  std::optional<std::u16string> startText_;
  int farthestIndex_ = -1;
};

}  // namespace accessibility_plugin
