// Whatever the plug-in registers is disabled or refuses while it has no document to work on. The walk names nothing, so
// that it also meets what is added later; a dialog or a question that comes up fails the test by itself.

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/text/paths.h"
#include "platform/windows/user.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"

namespace {

class WithoutADocument : public testing::Test {
 protected:
  void TryButton(QN_RibbonElement& button) {
    for (const auto& item : button.items) TryButton(*item);
    if (!button.click) return;
    ++tried_;
    EXPECT_FALSE(button.IsEnabled() || button.IsChecked()) << button.name;
    // A key may still reach it.
    const auto isEnabled = std::exchange(button.isEnabled, nullptr);
    button.Click();
    button.isEnabled = isEnabled;
  }

  void TryButtons() {
    for (const auto& category : application_.ribbon.categories)
      for (const auto& panel : category->panels)
        for (const auto& button : panel->elements) TryButton(*button);
  }

  void TryCommands() {
    for (const auto& command : application_.actions.Commands()) {
      ++tried_;
      host::ActionStep step{command->name, {}};
      for (const bool interactive : {true, false})
        EXPECT_EQ(application_.actions.Run(step, interactive).value_or(kActionFailed), kActionFailed) << command->name;
    }
  }

  void TryExports() {
    EXPECT_TRUE(application_.saveAsTypes.Offer(application_.ActiveDocument()).empty());
    for (const host::SaveAsTypes::Type& type : application_.saveAsTypes.All()) {
      ++tried_;
      for (const bool quiet : {true, false})
        application_.saveAsTypes.Export(type.key, text::WindowsPath(folder_.Path("export")), quiet);
      EXPECT_FALSE(std::filesystem::exists(folder_.Path("export"))) << type.key;
    }
  }

  void TryPanels() {
    for (const auto& panel : application_.Panels()) {
      ++tried_;
      const _qn_panel_callbacks_& callbacks = panel->callbacks;
      EXPECT_FALSE(callbacks.viewWindow(callbacks.clientData, nullptr)) << panel->name;
      EXPECT_FALSE(callbacks.showView(callbacks.clientData, nullptr)) << panel->name;
      EXPECT_FALSE(callbacks.tabKey(callbacks.clientData, 0)) << panel->name;
    }
  }

  void TryTools() {
    for (const auto& tool : application_.tools.All()) {
      const _qn_tool_callbacks_& callbacks = tool->callbacks;
      if (!callbacks.clientData) continue;  // the editor's own
      ++tried_;
      application_.tools.Activate(tool.get());
      for (const int key : {VK_DELETE, VK_RETURN, VK_ESCAPE}) callbacks.keyDown(callbacks.clientData, key);
      for (const auto mouse :
           {callbacks.buttonDown, callbacks.mouseMove, callbacks.buttonUp, callbacks.click, callbacks.contextMenu})
        EXPECT_FALSE(mouse(callbacks.clientData, nullptr, 0, {})) << tool->name;
    }
  }

  void TryEverything() {
    TryButtons();
    TryCommands();
    TryExports();
    TryPanels();
    TryTools();
    EXPECT_TRUE(editor_.ShownDialogs().empty());
    EXPECT_GE(tried_, 28) << "the walk has missed something";
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  host::Application& application_ = editor_.Application();
  int tried_ = 0;
};

TEST_F(WithoutADocument, NothingWorksAtTheStart) { TryEverything(); }

TEST_F(WithoutADocument, NothingWorksAfterTheLastOneHasClosed) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", test::Pages(1)));
  for (const auto& panel : application_.Panels()) document->Panels().Show(panel->name, true);
  ASSERT_TRUE(editor_.Press("Accessibility_Setup_ReadOrder"));
  document->Close();
  TryEverything();
}

TEST_F(WithoutADocument, NothingWorksOnOneThatMayNotBeRead) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", test::Pages(1)));
  document->restrictionState = 1;
  TryButtons();
  TryCommands();
  EXPECT_TRUE(application_.saveAsTypes.Offer(document).empty());
  EXPECT_TRUE(editor_.ShownDialogs().empty());
  EXPECT_FALSE(document->IsChanged());
}

}  // namespace
