// The MFC classes that the plug-in's own windows derive from.
#pragma once

#include <vector>

#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

/// Where LoadCursorW finds the cursors of a module.
struct HINSTANCE__ {
  std::vector<int> cursors;
};
HINSTANCE AfxGetResourceHandle();
void AfxSetResourceHandle(HINSTANCE module);

/// Makes the plug-in's module state current for a scope. There is one state here, so it does nothing.
class AFX_MAINTAIN_STATE2 {
 public:
  AFX_MAINTAIN_STATE2() {}
  ~AFX_MAINTAIN_STATE2() {}
  AFX_MAINTAIN_STATE2(const AFX_MAINTAIN_STATE2&) = delete;
  AFX_MAINTAIN_STATE2& operator=(const AFX_MAINTAIN_STATE2&) = delete;
};

/// A window as an object. The object does not end the window of a handle that it merely found.
class CWnd {
 public:
  CWnd() = default;
  virtual ~CWnd();
  CWnd(const CWnd&) = delete;
  CWnd& operator=(const CWnd&) = delete;

  /// The object of the handle; one without behaviour of its own when the window was not made by MFC. Null for null.
  static CWnd* FromHandle(HWND window);
  HWND GetSafeHwnd() const { return m_hWnd; }

  /// Asks the objects of the message's window and its parents, up to `stop`, whether one of them takes the message.
  static bool WalkPreTranslateTree(HWND stop, MSG* message);
  virtual bool PreTranslateMessage(MSG* message);

  HWND m_hWnd = nullptr;
};

/// The application of a module. The latest one made is AfxGetApp.
class CWinApp {
 public:
  explicit CWinApp(const char16_t* name = nullptr);
  virtual ~CWinApp();
  CWinApp(const CWinApp&) = delete;
  CWinApp& operator=(const CWinApp&) = delete;

  /// Walks from the message's window up to the main window.
  virtual bool PreTranslateMessage(MSG* message);

  CWnd* m_pMainWnd = nullptr;
};

CWinApp* AfxGetApp();
/// The main window of the application; null without one.
CWnd* AfxGetMainWnd();

/// A font; deleted with the object.
class CFont {
 public:
  CFont() = default;
  ~CFont();
  CFont(const CFont&) = delete;
  CFont& operator=(const CFont&) = delete;

  /// `size` in tenths of a point.
  bool CreatePointFont(int size, const char16_t* face);
  bool Attach(HFONT font);
  bool DeleteObject();
  operator HFONT() const { return font_; }

 private:
  HFONT font_ = nullptr;
};
