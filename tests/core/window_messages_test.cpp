// The plug-in's own windows get their keys before the editor takes them.

#include <gtest/gtest.h>

#include "platform/windows/desktop.h"
#include "platform/windows/mfc.h"
#include "tests/support/editor.h"

namespace {

class KeyWindow : public CWnd {
 public:
  bool PreTranslateMessage(MSG* message) override {
    keys.push_back(message->wParam);
    return true;
  }
  std::vector<WPARAM> keys;
};

TEST(WindowMessages, OnlySavingIsLeftToTheEditor) {
  test::Editor editor;
  const WNDCLASSW windowClass{.lpszClassName = u"KeyWindow"};
  AfxRegisterClass(&windowClass);
  KeyWindow window;
  ASSERT_TRUE(window.CreateEx(0, u"KeyWindow", u"", WS_POPUP | WS_VISIBLE, {0, 0, 10, 10}, nullptr, 0));

  const struct {
    std::vector<int> held;
    WPARAM key;
    bool taken;
  } cases[] = {{{VK_CONTROL}, 'S', false},
               {{VK_CONTROL, VK_SHIFT}, 'S', true},
               {{VK_CONTROL, VK_MENU}, 'S', true},
               {{}, 'S', true},
               {{}, VK_TAB, true}};
  for (const auto& one : cases) {
    window.keys.clear();
    for (const int key : one.held) windows::SetKeyDown(key, true);
    editor.Application().Send({.hwnd = window.GetSafeHwnd(), .message = WM_KEYDOWN, .wParam = one.key, .pt = {}});
    for (const int key : one.held) windows::SetKeyDown(key, false);
    EXPECT_EQ(!window.keys.empty(), one.taken) << one.key << " with " << one.held.size() << " keys held";
  }
}

}  // namespace
