// The system's colour dialog.
#pragma once

#include "platform/windows/mfc.h"

inline constexpr DWORD CC_FULLOPEN = 2;

/// A test finds it through the focus, changes the colours and ends it as a user would.
class CColorDialog : public CDialog {
 public:
  struct CHOOSECOLOR {
    COLORREF rgbResult = 0;
    /// The caller's 16 custom colours. The user can change them whether he confirms or not.
    COLORREF* lpCustColors = nullptr;
  };

  explicit CColorDialog(COLORREF initial = 0, DWORD /*flags*/ = 0, CWnd* parent = nullptr) : CDialog(0, parent) {
    m_cc.rgbResult = initial;
  }

  COLORREF GetColor() const { return m_cc.rgbResult; }
  void SetCurrentColor(COLORREF color) { m_cc.rgbResult = color; }

  CHOOSECOLOR m_cc;
};
