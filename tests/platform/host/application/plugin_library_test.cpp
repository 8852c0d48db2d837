// A plug-in joins the editor and leaves it again.

#include "platform/host/application/plugin_library.h"

#include <gtest/gtest.h>

#include "tests/platform/host/application/recording_plugin.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

// The plug-in is loaded from a real library file. Whatever it registered under a name must be
// found while it is loaded and be gone after the reset.
TEST(PluginLibrary, LeavesNothingBehind) {
  test::Editor editor(nullptr);
  host::Application& application = editor.Application();
  std::string message;
  // The second time is as good as the first.
  for (int i = 0; i < 2; ++i) {
    // On the second pass the same names are registered again, which works only if the first unload
    // has freed them.
    std::unique_ptr<host::PluginLibrary> plugin = host::PluginLibrary::Load(RECORDING_PLUGIN, &message);
    ASSERT_TRUE(plugin) << message;
    EXPECT_EQ(plugin->Name(), "RecordingPlugin");
    EXPECT_EQ(plugin->DisplayName(), u"Recorder");
    EXPECT_TRUE(application.ribbon.Find("RecorderButton"));
    EXPECT_TRUE(application.tables.Find("Recorder HFT", 1));
    // The plug-in is unloaded while its own tool is in use, so the editor has to fall back to the
    // Hand tool, as checked below.
    application.tools.Activate(application.tools.Find("Recorder"));

    plugin.reset();
    EXPECT_FALSE(application.ribbon.Find("RecorderButton"));
    EXPECT_FALSE(application.tables.Find("Recorder HFT", 1));
    EXPECT_FALSE(application.tools.Find("Recorder"));
    EXPECT_EQ(application.tools.Active(), application.tools.Find("Hand"));
    EXPECT_TRUE(application.Panels().empty());
    EXPECT_TRUE(application.actions.Commands().empty());
    application.SetTheme(QN_Theme::kDark);  // nobody is left to hear of it
  }
}

// Here the plug-in is linked into the test and started by its main procedure, so Take() reads the
// same list that its callbacks fill.
TEST(PluginLibrary, HearsNothingAfterItsUnload) {
  test::Editor editor(nullptr);
  std::string message;
  auto plugin = host::PluginLibrary::Start(recording_plugin::PlugInMain, &message);
  ASSERT_TRUE(plugin) << message;
  // This drops what was heard while starting, so that the next Take() holds the unload alone.
  recording_plugin::Take();
  plugin.reset();
  // The button's client data is released before the unload procedure runs, so the plug-in can
  // still use that data in the release.
  EXPECT_EQ(recording_plugin::Take(), (std::vector<std::string>{"button released", "unload"}));
  editor.Application().SetInFront(false);
  editor.Application().SetTheme(QN_Theme::kDark);
  EXPECT_TRUE(recording_plugin::Take().empty());
}

TEST(PluginLibrary, SaysWhyAPluginDoesNotJoin) {
  test::Editor editor(nullptr);
  test::TemporaryFolder folder;
  // This file exists but holds plain text, so it fails in another way than the absent one; both
  // messages must name the file.
  const std::string noLibrary = folder.Write("plugin.so", "text");
  std::string message;
  EXPECT_FALSE(host::PluginLibrary::Load(folder.Path("absent.so"), &message));
  EXPECT_NE(message.find("absent.so"), std::string::npos) << message;
  EXPECT_FALSE(host::PluginLibrary::Load(noLibrary, &message));
  EXPECT_NE(message.find("plugin.so"), std::string::npos) << message;

  // The plug-ins refuse at three stages: the main procedure answers 0, the version is one higher
  // than the host's, and the handshake answers 0.
  const PlugInMainProcedure refusing[] = {
      [](uint32_t*, HandshakeProcedure*) { return 0; },
      [](uint32_t* version, HandshakeProcedure* handshake) {
        // The real main procedure supplies a working handshake, so the version remains the only
        // reason to refuse.
        recording_plugin::PlugInMain(version, handshake);
        *version = kInterfaceVersion + 1;
        return 1;
      },
      [](uint32_t* version, HandshakeProcedure* handshake) {
        *version = kInterfaceVersion;
        *handshake = [](uint32_t, HandshakeRecord*) { return 0; };
        return 1;
      },
  };
  for (const PlugInMainProcedure plugInMain : refusing) {
    // Without this, the message of the previous refusal would satisfy the check below.
    message.clear();
    EXPECT_FALSE(host::PluginLibrary::Start(plugInMain, &message));
    EXPECT_FALSE(message.empty());
  }
}

}  // namespace
