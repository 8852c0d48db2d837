/*
 * Ties C++ objects to windows and runs modal dialogs. CWnd::Create gives the window a procedure
 * that enters the object in a shared map and passes messages to WindowProc; WM_DESTROY takes it
 * out again. FromHandle and WalkPreTranslateTree find objects through that map. Registered class
 * names serve only as a condition for CreateEx.
 */
#include "platform/windows/mfc.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>

#include "platform/windows/desktop.h"
#include "platform/windows/errors.h"

namespace {

HINSTANCE resources = nullptr;
CWinApp* application = nullptr;

std::set<std::u16string>& Classes() {
  static std::set<std::u16string> classes;
  return classes;
}

/// The objects of the windows that were made by one.
std::map<HWND, CWnd*>& Objects() {
  // Never deleted, so that windows which end while the program exits still find the map.
  static auto* objects = new std::map<HWND, CWnd*>;
  return *objects;
}

CWnd* ObjectOf(HWND window) {
  const auto found = Objects().find(window);
  return found == Objects().end() ? nullptr : found->second;
}

/// An object for a window that somebody else made and ends.
struct ForeignWindow : CWnd {
  explicit ForeignWindow(HWND window) { m_hWnd = window; }
  // With the handle cleared, the base destructor has no window to end, and the foreign one lives
  // on.
  ~ForeignWindow() override { m_hWnd = nullptr; }
};

}  // namespace

HINSTANCE AfxGetResourceHandle() { return resources; }
void AfxSetResourceHandle(HINSTANCE module) { resources = module; }

bool AfxRegisterClass(const WNDCLASSW* windowClass) {
  if (!windowClass || !windowClass->lpszClassName) return false;
  if (Classes().insert(windowClass->lpszClassName).second) return true;
  SetLastError(ERROR_CLASS_ALREADY_EXISTS);
  return false;
}

// The derived part is gone by now, so WM_DESTROY reaches only CWnd's own WindowProc. A class that
// handles it must end its window earlier.
CWnd::~CWnd() { CWnd::DestroyWindow(); }

CWnd* CWnd::FromHandle(HWND window) {
  static auto* foreign = new std::map<HWND, std::unique_ptr<ForeignWindow>>;
  // Drops the objects of dead windows on each call. A pointer to a foreign object therefore must
  // not be kept past the end of its window.
  std::erase_if(*foreign, [](const auto& entry) { return !IsWindow(entry.first); });
  if (!IsWindow(window)) return nullptr;
  if (CWnd* object = ObjectOf(window)) return object;
  std::unique_ptr<ForeignWindow>& object = (*foreign)[window];
  if (!object) object = std::make_unique<ForeignWindow>(window);
  return object.get();
}

bool CWnd::CreateEx(DWORD extendedStyle, const char16_t* className, const char16_t*, DWORD style, const RECT& rect,
                    CWnd* parent, UINT) {
  if (!className || !Classes().count(className)) return false;
  return Create({parent ? parent->m_hWnd : nullptr, rect, style, extendedStyle, {}});
}

bool CWnd::Create(windows::WindowOptions options) {
  // The procedure holds a bare `this`, so the object must stay in place as long as the window
  // lives; the destructor ends the window for that reason.
  options.procedure = [this](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    // Set here, since the first messages come before `CreateWindow` returns.
    m_hWnd = window;
    Objects()[window] = this;
    const LRESULT result = WindowProc(message, wParam, lParam);
    // Comes after WindowProc, so that the handler of WM_DESTROY can still use `m_hWnd`.
    if (message == WM_DESTROY) Objects().erase(std::exchange(m_hWnd, nullptr));
    return result;
  };
  return windows::CreateWindow(std::move(options)) != nullptr;
}

bool CWnd::DestroyWindow() { return ::DestroyWindow(m_hWnd); }

bool CWnd::WalkPreTranslateTree(HWND stop, MSG* message) {
  for (HWND window = message->hwnd; window; window = GetParent(window)) {
    CWnd* object = ObjectOf(window);
    if (object && object->PreTranslateMessage(message)) return true;
    // Tested after the object was asked, so `stop` has its say too. A null `stop` lets the walk go
    // on to the topmost parent.
    if (window == stop) break;
  }
  return false;
}

bool CWnd::PreTranslateMessage(MSG*) { return false; }

LRESULT CWnd::WindowProc(UINT message, WPARAM wParam, LPARAM lParam) {
  return DefWindowProcW(m_hWnd, message, wParam, lParam);
}

int CDialog::DoModal() {
  if (!Create({parent_ ? parent_->m_hWnd : nullptr, {}, WS_POPUP | WS_BORDER | WS_VISIBLE, 0, {}})) return -1;
  const HWND focus = GetFocus();
  isRunning_ = true;
  if (OnInitDialog()) SetFocus(m_hWnd);
  while (isRunning_) {
    MSG message;
    // Messages go first; the user's next step is taken only when none is left, so it meets a
    // dialog that is up to date.
    if (windows::NextMessage(&message)) {
      if (!WalkPreTranslateTree(m_hWnd, &message)) DispatchMessageW(&message);
    } else if (!windows::TakeStep()) {
      windows::TellUnexpectedDialog();
      OnCancel();
      // An override of OnCancel may leave the dialog open. Without a further step the loop would
      // then never end.
      if (isRunning_) EndDialog(IDCANCEL);
    }
    // A handler may have destroyed the window without calling EndDialog.
    isRunning_ &= m_hWnd != nullptr;
  }
  DestroyWindow();
  SetFocus(focus);
  return result_;
}

void CDialog::EndDialog(int result) {
  // Only notes the result; the window stays until DoModal leaves its loop.
  result_ = result;
  isRunning_ = false;
}

bool CDialog::PreTranslateMessage(MSG* message) {
  if (message->message != WM_KEYDOWN) return false;
  if (message->wParam != VK_ESCAPE && message->wParam != VK_RETURN) return false;
  message->wParam == VK_ESCAPE ? OnCancel() : OnOK();
  return true;
}

CWinApp::CWinApp(const char16_t*) { application = this; }

CWinApp::~CWinApp() {
  // An older application that ends must not unseat a newer one.
  if (application == this) application = nullptr;
}

bool CWinApp::PreTranslateMessage(MSG* message) {
  return CWnd::WalkPreTranslateTree(m_pMainWnd ? m_pMainWnd->m_hWnd : nullptr, message);
}

CWnd* AfxGetMainWnd() { return application ? application->m_pMainWnd : nullptr; }

bool CFont::CreatePointFont(int size, const char16_t* face) {
  constexpr int kTenthsPerInch = 720;
  const HDC screen = GetDC(nullptr);
  // An inch has 72 points, and half the divisor is added to round. At 96 pixels per inch, size 80
  // gives (7680 + 360) / 720 = 11 pixels.
  const int pixels = (size * GetDeviceCaps(screen, LOGPIXELSY) + kTenthsPerInch / 2) / kTenthsPerInch;
  ReleaseDC(nullptr, screen);
  // A negative height sets the size of the characters, not that of the whole line cell.
  return Attach(CreateFontW(-pixels, 0, 0, 0, 400, 0, 0, 0, 1, 0, 0, 0, 0, face));
}

bool CFont::Attach(HFONT font) {
  DeleteObject();
  font_ = font;
  return font;
}

bool CFont::DeleteObject() { return ::DeleteObject(std::exchange(font_, nullptr)); }
