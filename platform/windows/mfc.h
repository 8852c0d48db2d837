// The MFC classes that the plug-in's own windows derive from.
#pragma once

#include <string>
#include <vector>

#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

/// A module's own resources: the ids of its cursors.
struct HINSTANCE__ {
  std::vector<int> cursors;
};
HINSTANCE AfxGetResourceHandle();
void AfxSetResourceHandle(HINSTANCE module);

/// Makes the plug-in's module state current for a scope. It does nothing here, since there is only one state.
class AFX_MAINTAIN_STATE2 {
 public:
  AFX_MAINTAIN_STATE2() {}
  ~AFX_MAINTAIN_STATE2() {}
  AFX_MAINTAIN_STATE2(const AFX_MAINTAIN_STATE2&) = delete;
  AFX_MAINTAIN_STATE2& operator=(const AFX_MAINTAIN_STATE2&) = delete;
};

struct WNDCLASSW {
  UINT style = 0;
  LRESULT (*lpfnWndProc)(HWND, UINT, WPARAM, LPARAM) = DefWindowProcW;
  HINSTANCE hInstance = nullptr;
  HBRUSH hbrBackground = nullptr;
  const char16_t* lpszClassName = nullptr;
};
/// Registers a class of windows. False with ERROR_CLASS_ALREADY_EXISTS when the name is taken.
bool AfxRegisterClass(const WNDCLASSW* windowClass);

/// An object with a window, which ends with the object.
class CWnd {
 public:
  CWnd() = default;
  virtual ~CWnd();
  CWnd(const CWnd&) = delete;
  CWnd& operator=(const CWnd&) = delete;

  /// The object of the window. A window without one gets a plain object, which the library keeps. Null for a dead
  /// handle.
  static CWnd* FromHandle(HWND window);
  HWND GetSafeHwnd() const { return m_hWnd; }

  /// Makes the window of a registered class; false when that fails.
  bool CreateEx(DWORD extendedStyle, const char16_t* className, const char16_t* title, DWORD style, const RECT& rect,
                CWnd* parent, UINT id);
  /// Ends the window; false when there is none.
  virtual bool DestroyWindow();

  /// Sets the title. When a window has no title bar, only a screen reader tells its title.
  void SetWindowTextW(const char16_t* text) { text_ = text; }
  const std::u16string& GetWindowTextW() const { return text_; }

  /// Asks the objects of the message's window and of its parents, `stop` the last, whether one takes the message.
  static bool WalkPreTranslateTree(HWND stop, MSG* message);
  virtual bool PreTranslateMessage(MSG* message);

  HWND m_hWnd = nullptr;

 protected:
  /// Handles a message. Derived classes pass on what they leave to the window's default.
  virtual LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam);

 private:
  bool Create(windows::WindowOptions options);
  friend class CDialog;

  std::u16string text_;
};

inline constexpr int IDOK = 1;
inline constexpr int IDCANCEL = 2;

/// A dialog. While it runs modal, it handles messages and then takes the user's steps (`desktop.h`), which find it
/// through the focus. A user who has no step left cancels.
class CDialog : public CWnd {
 public:
  explicit CDialog(UINT /*templateId*/, CWnd* parent = nullptr) : parent_(parent) {}

  /// Runs the dialog and returns what EndDialog got; -1 when there is no window.
  virtual int DoModal();
  void EndDialog(int result);

  /// Cancels on Escape and confirms on Enter.
  bool PreTranslateMessage(MSG* message) override;

 protected:
  /// Sets the dialog up, whose window exists by now. True lets the dialog take the focus.
  virtual bool OnInitDialog() { return true; }
  virtual void OnOK() { EndDialog(IDOK); }
  virtual void OnCancel() { EndDialog(IDCANCEL); }

 private:
  CWnd* parent_;
  int result_ = 0;
  bool isRunning_ = false;
};

/// The application of a module. When several are made, the latest one counts.
class CWinApp {
 public:
  explicit CWinApp(const char16_t* name = nullptr);
  virtual ~CWinApp();
  CWinApp(const CWinApp&) = delete;
  CWinApp& operator=(const CWinApp&) = delete;

  /// Offers the message to the windows from its own up to the main window.
  virtual bool PreTranslateMessage(MSG* message);

  CWnd* m_pMainWnd = nullptr;
};

/// The main window of the application; null without one.
CWnd* AfxGetMainWnd();

/// A font, deleted with the object.
class CFont {
 public:
  CFont() = default;
  ~CFont() { DeleteObject(); }
  CFont(const CFont&) = delete;
  CFont& operator=(const CFont&) = delete;

  /// Makes the font. `size` is in tenths of a point.
  bool CreatePointFont(int size, const char16_t* face);
  bool Attach(HFONT font);
  bool DeleteObject();
  operator HFONT() const { return font_; }

 private:
  HFONT font_ = nullptr;
};
