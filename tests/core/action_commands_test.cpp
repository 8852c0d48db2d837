// The commands of action sequences. Those that check, tag and convert are tested beside their controllers.

#include <gtest/gtest.h>

#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"

namespace {

TEST(ActionCommands, ReadingOrderStaysUntilTheUserIsDoneWithTheStep) {
  test::TemporaryFolder folder;
  test::Editor editor;
  editor.Open(folder.Write("a.pdf", test::Pages(1)));
  host::Application& application = editor.Application();
  host::ActionStep step{"TouchUpLayoutTool", {}};
  EXPECT_TRUE(application.actions.Edit(step, nullptr)) << "it has no settings to ask for";

  EXPECT_EQ(editor.Run(step), kActionOpened);
  EXPECT_TRUE(editor.IsShown(u"dlg_readingorder"));
  EXPECT_EQ(application.tools.Active()->name, "AccessibilityOrderTool");

  application.actions.Finish(step);
  EXPECT_FALSE(editor.IsShown(u"dlg_readingorder"));
  EXPECT_EQ(application.tools.Active()->name, "Hand");
}

}  // namespace
