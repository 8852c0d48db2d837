// Panels and dialogs follow the theme.

#include <gtest/gtest.h>

#include "common/theme/theme_listeners.h"
#include "common/theme/themed_bitmap.h"
#include "engine/document/document_record.h"
#include "platform/interface/bitmap.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"
#include "tests/support/host_calls.h"

namespace {

using namespace accessibility_plugin;
using Calls = std::vector<std::string>;
using namespace std::string_literals;

TEST(Theme, TellsListenersWhatTheyDoNotKnowYet) {
  test::Editor editor;
  test::TemporaryFolder folder;
  QN_Document* document = editor.Open(folder.Write("a.pdf", test::Pages(1)));
  // Panels listen through the record of their document, dialogs through a list that belongs to no
  // document.
  ThemeListeners& panels = lumarch::DocumentRecord::Of(document->Pdf()).Part<ThemeListeners>();
  Calls calls;
  const auto note = [&](const char* who) {
    // who is copied because it is a parameter of note, which has returned by the time the listener
    // is called.
    return [&, who](bool dark) { calls.push_back(who + (dark ? " dark"s : " light"s)); };
  };
  // Only the addresses matter, as keys of the subscriptions.
  const int first = 0, second = 0;

  editor.Application().SetTheme(QN_Theme::kDark);
  EXPECT_TRUE(panels.Subscribe(&first, note("first")));
  // A second subscription under the same key is refused for panels, so "first" stays, while the
  // dialogs take it and "dialog" replaces "old dialog". The calls after the next change of theme
  // show which one was kept.
  EXPECT_FALSE(panels.Subscribe(&first, note("replaced")));
  EXPECT_TRUE(dialogThemeListeners.Subscribe(&second, note("old dialog")));
  EXPECT_TRUE(dialogThemeListeners.Subscribe(&second, note("dialog")));
  EXPECT_EQ(calls, Calls());

  editor.Application().SetTheme(QN_Theme::kLight);
  EXPECT_EQ(calls, (Calls{"dialog light", "first light"}));
  // The listener already knows the light theme, so it is not called again.
  EXPECT_FALSE(panels.Notify(&first));
  EXPECT_EQ(calls.size(), 2u);

  // A panel whose document was in the background hears of it when it comes to the front.
  editor.Open(folder.Write("b.pdf", test::Pages(1)));
  editor.Application().SetTheme(QN_Theme::kDark);
  EXPECT_EQ(calls.back(), "dialog dark");
  editor.Application().Activate(document);
  EXPECT_EQ(calls.back(), "first dark");

  // The dialog list outlives this test, and the listener refers to the local calls.
  dialogThemeListeners.Unsubscribe(&second);
}

// Written by the replaced image loader, whose lambda captures nothing.
uint32_t tint;

TEST(Theme, TintsIcons) {
  test::Editor editor;
  editor.Application().theme.highlightTextColor = 0xFF123456;
  test::HostCalls calls;
  calls.Answer(ImageLoaderLoad, [](const char16_t*, int, int, uint32_t color) -> QS_Bitmap* {
    tint = color;
    return nullptr;
  });
  // Disabled wins over highlighted: that icon gets the normal colour. Without tinting the colour
  // stays 0xFFFFFFFF, even in high contrast.
  const struct {
    ThemedBitmapOptions options;
    uint32_t normal;
    uint32_t highContrast;
  } cases[] = {
      {{.highlighted = false, .disabled = false, .tinted = true}, 0xFFFFFFFF, GetSysColor(COLOR_WINDOWTEXT)},
      {{.highlighted = true, .disabled = false, .tinted = true}, 0xFF123456, GetSysColor(COLOR_HIGHLIGHTTEXT)},
      {{.highlighted = true, .disabled = true, .tinted = true}, 0xFFFFFFFF, GetSysColor(COLOR_WINDOWTEXT)},
      {{.highlighted = true, .disabled = false, .tinted = false}, 0xFFFFFFFF, 0xFFFFFFFF},
  };
  for (const auto& one : cases) {
    for (const bool highContrast : {false, true}) {
      editor.Application().highContrast = highContrast;
      uint32_t extra = 0;
      // The replaced loader returns no bitmap, so the result is null and only the colour it was
      // asked for counts.
      EXPECT_FALSE(LoadThemedBitmap(u"icon", 16, 16, &extra, one.options));
      EXPECT_EQ(tint, highContrast ? one.highContrast : one.normal);
    }
  }
}

}  // namespace
