/*
 * Checks windows without a real desktop user: tab order, focus, coordinates, locking and cursors
 * first, then the MFC classes built on them. Modal dialogs are driven by steps that are queued
 * before DoModal, since DoModal returns only when the dialog has ended; a dialog that finds no
 * step left is cancelled. Focus, capture, the current cursor, the locked window and the question
 * handler are shared by the whole process, so tests clear or restore what they have set.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/windows/color_dialog.h"
#include "platform/windows/desktop.h"
#include "platform/windows/errors.h"
#include "platform/windows/file_dialog.h"
#include "platform/windows/mfc.h"

namespace {

constexpr DWORD kControl = WS_CHILD | WS_VISIBLE | WS_TABSTOP;

// Children get the same rectangle, so the tab order can follow only from creation and nesting, not
// from position.
HWND Child(HWND parent, DWORD style = kControl, DWORD extendedStyle = 0) {
  return windows::CreateWindow({parent, {5, 5, 25, 25}, style, extendedStyle, {}});
}

TEST(Windows, TabOrderPassesOverWhatCannotTakeTheFocus) {
  const HWND dialog = windows::CreateWindow({nullptr, {0, 0, 100, 100}, WS_VISIBLE, 0, {}});
  const HWND label = Child(dialog, WS_CHILD | WS_VISIBLE);
  const HWND first = Child(dialog);
  // WS_EX_CONTROLPARENT opens the group to the search. The group is no tab stop itself, so the way
  // leads from first to inner and on to last.
  const HWND group = Child(dialog, WS_CHILD | WS_VISIBLE, WS_EX_CONTROLPARENT);
  const HWND inner = Child(group);
  const HWND hidden = Child(dialog, WS_CHILD | WS_TABSTOP);
  const HWND disabled = Child(dialog, kControl | WS_DISABLED);
  const HWND last = Child(dialog);
  // A tab stop, but its parent lacks WS_EX_CONTROLPARENT, so the search never ends here. As a
  // starting point it counts as last, and the next stop is first.
  const HWND partOfLast = Child(last);

  struct Case {
    HWND from;
    bool previous;
    HWND to;
  };
  // Without a starting window the search begins at the first or the last stop. Windows that can't
  // take the focus still mark a place: going back from hidden gives inner, the nearest stop before
  // it.
  for (const Case& step : {Case{nullptr, false, first},  // the ends
                           Case{nullptr, true, last}, Case{first, false, inner}, Case{inner, false, last},
                           Case{last, false, first},  // round the end
                           Case{first, true, last}, Case{label, true, last}, Case{hidden, true, inner},
                           Case{disabled, false, last}, Case{partOfLast, false, first}})
    EXPECT_EQ(GetNextDlgTabItem(dialog, step.from, step.previous), step.to);
  EXPECT_EQ(GetTopWindow(dialog), label);

  EnableWindow(first, false);
  // Hiding the group takes inner out as well. With first disabled, the search from last goes all
  // the way round and comes back to it.
  ShowWindow(group, SW_HIDE);
  EXPECT_EQ(GetNextDlgTabItem(dialog, last, false), last) << "the only one left";
  DestroyWindow(dialog);
}

TEST(Windows, FocusIsToldAndNeverStaysOnADeadOrDisabledWindow) {
  std::vector<std::string> told;
  const HWND frame = windows::CreateWindow({nullptr, {0, 0, 100, 100}, WS_VISIBLE, 0, {}});
  // Makes a control that notes its focus messages. The name is captured by value because the
  // procedure outlives this call; told is captured by reference and must outlive the windows.
  const auto control = [&](std::string name) {
    return windows::CreateWindow({frame, {}, kControl, 0, [&told, name](HWND window, UINT message, WPARAM w, LPARAM l) {
                                    if (message == WM_SETFOCUS) told.push_back(name + " got it");
                                    if (message == WM_KILLFOCUS) told.push_back(name + " lost it");
                                    return DefWindowProcW(window, message, w, l);
                                  }});
  };
  const HWND one = control("one");
  const HWND two = control("two");
  SetFocus(one);
  // SetFocus returns the window that had the focus before, and the loser is told ahead of the
  // winner.
  EXPECT_EQ(SetFocus(two), one);
  EXPECT_EQ(told, (std::vector<std::string>{"one got it", "one lost it", "two got it"}));

  EnableWindow(two, false);
  EXPECT_EQ(GetFocus(), nullptr);
  // Null may mean a refusal or that nothing had the focus, so GetFocus has to be asked as well.
  EXPECT_EQ(SetFocus(two), nullptr);
  EXPECT_EQ(GetFocus(), nullptr) << "a disabled window refuses it";

  SetFocus(one);
  SetCapture(one);
  // Drops the message of the SetFocus above, so that only the effect of hiding is compared.
  told.clear();
  ShowWindow(frame, SW_HIDE);
  EXPECT_EQ(told, (std::vector<std::string>{"one lost it"})) << "hiding the dialog takes the focus from its controls";
  EXPECT_EQ(GetCapture(), nullptr);

  SetFocus(one);
  DestroyWindow(frame);
  EXPECT_EQ(GetFocus(), nullptr);
  EXPECT_FALSE(IsWindow(one)) << "children go with their window";
  // The handle is dead by now; calls that get it must fail and not reach the old window.
  EXPECT_EQ(SetFocus(one), nullptr);
  EXPECT_FALSE(ShowWindow(one, SW_SHOW));
  EXPECT_EQ(GetParent(one), nullptr);
}

TEST(Windows, ChildrenLieInTheirParentsAndPopupsOnTheScreen) {
  const HWND frame = windows::CreateWindow({nullptr, {100, 100, 500, 400}, WS_VISIBLE, 0, {}});
  const HWND panel = windows::CreateWindow({frame, {10, 20, 110, 120}, kControl, 0, {}});
  const HWND popup = windows::CreateWindow({frame, {1, 2, 3, 4}, WS_POPUP, 0, {}});
  POINT point{1, 1};
  ClientToScreen(panel, &point);
  // Offsets add up through the parents: 100 + 10 + 1 = 111 across and 100 + 20 + 1 = 121 down.
  EXPECT_EQ(point.x, 111);
  EXPECT_EQ(point.y, 121);
  RECT rect;
  GetWindowRect(popup, &rect);
  // A popup counts from the screen, so left stays 1 and doesn't become 101.
  EXPECT_EQ(rect.left, 1);
  // For a popup GetParent gives the owner, though IsChild denies the relation. The owner still
  // takes the popup along when it is destroyed.
  EXPECT_EQ(GetParent(popup), frame);
  EXPECT_FALSE(IsChild(frame, popup));
  EXPECT_TRUE(IsChild(frame, panel));
  EXPECT_TRUE(IsWindowVisible(panel));
  ShowWindow(frame, SW_HIDE);
  // The panel keeps its own WS_VISIBLE, but a window is visible only if its parents are.
  EXPECT_FALSE(IsWindowVisible(panel));
  DestroyWindow(frame);
  EXPECT_FALSE(IsWindow(popup));
}

TEST(Windows, OnlyOneWindowIsLocked) {
  const HWND one = windows::CreateWindow({});
  const HWND two = windows::CreateWindow({});
  EXPECT_TRUE(LockWindowUpdate(one));
  EXPECT_FALSE(LockWindowUpdate(two));
  EXPECT_EQ(windows::LockedWindow(), one);
  // Destroying the locked window frees the lock; otherwise the next call would be refused like the
  // one above.
  DestroyWindow(one);
  EXPECT_TRUE(LockWindowUpdate(two));
  LockWindowUpdate(nullptr);
  EXPECT_EQ(windows::LockedWindow(), nullptr);
  DestroyWindow(two);
}

TEST(Windows, CursorsComeFromTheModuleThatHasThem) {
  // This module has the cursors 101 and 103 only, so 102 isn't found.
  HINSTANCE__ module{{101, 103}};
  const HCURSOR arrow = LoadCursorW(nullptr, IDC_ARROW);
  const HCURSOR own = LoadCursorW(&module, 101);
  EXPECT_EQ(windows::CursorId(own), 101);
  EXPECT_EQ(LoadCursorW(&module, 102), nullptr);
  // SetCursor returns the cursor before it. This holds only if the arrow was current at the start,
  // which is why the test ends by setting it again.
  EXPECT_EQ(SetCursor(own), arrow);
  EXPECT_TRUE(DestroyCursor(own));
  // A cursor can be destroyed once, and the shared one of the system not at all.
  EXPECT_FALSE(DestroyCursor(own));
  EXPECT_FALSE(DestroyCursor(arrow));
  SetCursor(arrow);
}

/// Ends with 7 when it is clicked.
class ClickMe : public CDialog {
 public:
  ClickMe() : CDialog(1) {}

 protected:
  // Takes the capture so that the queued steps can find this window with GetCapture.
  bool OnInitDialog() override {
    MoveWindow(m_hWnd, 0, 0, 10, 10, true);
    SetCapture(m_hWnd);
    return true;
  }
  LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override {
    // Coordinates are signed 16-bit halves of lParam: -3 travels as 0xFFFD and would read as 65533
    // without the sign.
    if (message == WM_LBUTTONDOWN && GET_X_LPARAM(lParam) == -3) EndDialog(7);
    return CDialog::WindowProc(message, wParam, lParam);
  }
};

TEST(Mfc, AModalDialogTakesTheUsersSteps) {
  ClickMe dialog;
  // A mere move must leave the dialog open for the second step, whose click ends it.
  windows::QueueStep([] { PostMessageW(GetCapture(), WM_MOUSEMOVE, 0, 0); });
  windows::QueueStep([] { PostMessageW(GetCapture(), WM_LBUTTONDOWN, 0, MAKELPARAM(-3, 5)); });
  EXPECT_EQ(dialog.DoModal(), 7);
  // The handle is cleared at the end, so the same object can be shown again below.
  EXPECT_EQ(dialog.m_hWnd, nullptr);

  windows::QueueStep([] { PostMessageW(GetCapture(), WM_KEYDOWN, VK_RETURN, 0); });
  EXPECT_EQ(dialog.DoModal(), IDOK);
  EXPECT_EQ(dialog.DoModal(), IDCANCEL) << "a user without a further step cancels";
  EXPECT_EQ(GetCapture(), nullptr);
}

/// Takes every message that reaches it.
struct Taker : CWnd {
  // True means that the message is taken and nobody further up is asked.
  bool PreTranslateMessage(MSG*) override { return true; }
};

TEST(Mfc, MessagesAreOfferedToTheWindowAndItsParents) {
  WNDCLASSW windowClass;
  windowClass.lpszClassName = u"Panel";
  EXPECT_TRUE(AfxRegisterClass(&windowClass));
  EXPECT_FALSE(AfxRegisterClass(&windowClass));
  EXPECT_EQ(GetLastError(), ERROR_CLASS_ALREADY_EXISTS);

  CWinApp app;
  Taker outer;
  CWnd inner;
  ASSERT_TRUE(outer.CreateEx(0, u"Panel", nullptr, WS_VISIBLE, {0, 0, 10, 10}, nullptr, 0));
  ASSERT_TRUE(inner.CreateEx(0, u"Panel", nullptr, WS_CHILD, {0, 0, 10, 10}, &outer, 0));
  EXPECT_FALSE(CWnd().CreateEx(0, u"Unknown", nullptr, 0, {}, nullptr, 0));
  const HWND control = Child(inner.m_hWnd);
  MSG message;
  message.hwnd = control;
  message.message = WM_KEYDOWN;
  // The control has no object of its own, so the way goes from inner, which declines, to outer,
  // which takes the message. With inner as the main window it stops before outer.
  EXPECT_TRUE(app.PreTranslateMessage(&message));
  app.m_pMainWnd = &inner;
  EXPECT_FALSE(app.PreTranslateMessage(&message)) << "the main window is the last one asked";

  EXPECT_EQ(CWnd::FromHandle(inner.m_hWnd), &inner);
  // Also a window made without a CWnd gets an object that carries its handle.
  EXPECT_EQ(CWnd::FromHandle(control)->m_hWnd, control);
  outer.DestroyWindow();
  // Destroying outer destroys inner too, and the object of inner must not keep a dead handle.
  EXPECT_EQ(inner.m_hWnd, nullptr);
  EXPECT_EQ(CWnd::FromHandle(control), nullptr);
}

// Finds the dialog that is open through the focus, so it works only in a step while that dialog
// runs. Another type of dialog throws std::bad_cast.
template <typename Dialog>
Dialog& Shown() {
  return dynamic_cast<Dialog&>(*CWnd::FromHandle(GetFocus()));
}

TEST(Mfc, TheUserChoosesAFile) {
  CFileDialog dialog(false);
  dialog.m_ofn.lpstrInitialDir = u"Z:\\docs";
  dialog.m_ofn.lpstrDefExt = u"xml";
  // Copy writes no terminator, so the rest of the buffer must already be zero.
  std::u16string(u"report").copy(dialog.m_ofn.lpstrFile, dialog.m_ofn.nMaxFile);
  // Return accepts the proposal: folder "Z:\docs", name "report" and the default extension give
  // "Z:\docs\report.xml".
  windows::QueueStep([] { PostMessageW(GetFocus(), WM_KEYDOWN, VK_RETURN, 0); });
  EXPECT_EQ(dialog.DoModal(), IDOK);
  EXPECT_EQ(dialog.GetPathName(), u"Z:\\docs\\report.xml");

  // A full path replaces folder and name, and an extension that is there is kept.
  windows::QueueStep([] { Shown<CFileDialog>().Choose(u"Z:\\tmp\\other.txt"); });
  EXPECT_EQ(dialog.DoModal(), IDOK);
  EXPECT_EQ(dialog.GetPathName(), u"Z:\\tmp\\other.txt");
  EXPECT_EQ(dialog.DoModal(), IDCANCEL);

  dialog.m_ofn.Flags = OFN_OVERWRITEPROMPT;
  // Without a default extension the chosen path stays "Z:\tmp". It has to exist, or no question
  // would be asked.
  dialog.m_ofn.lpstrDefExt = nullptr;
  for (const bool replaces : {false, true}) {
    windows::OnQuestion([=](const std::u16string&) { return replaces; });
    windows::QueueStep([] { Shown<CFileDialog>().Choose(u"Z:\\tmp"); });
    // After a no the dialog stays open, finds no further step and is cancelled.
    EXPECT_EQ(dialog.DoModal(), replaces ? IDOK : IDCANCEL);
  }
  windows::OnQuestion(nullptr);
}

TEST(Mfc, TheUserChoosesAColour) {
  COLORREF custom[16] = {};
  CColorDialog dialog(RGB(1, 2, 3));
  dialog.m_cc.lpCustColors = custom;
  windows::QueueStep([] {
    auto& shown = Shown<CColorDialog>();
    // The dialog works on the array of the caller, so the change shows up in custom, which must
    // outlive the dialog.
    shown.m_cc.lpCustColors[3] = RGB(9, 9, 9);
    shown.SetCurrentColor(RGB(4, 5, 6));
    shown.EndDialog(IDOK);
  });
  EXPECT_EQ(dialog.DoModal(), IDOK);
  EXPECT_EQ(dialog.GetColor(), RGB(4, 5, 6));
  EXPECT_EQ(custom[3], RGB(9, 9, 9));
}

}  // namespace
