// What a person clicks is what the dialog answers.
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/interface/application.h"
#include "platform/kivra/button.h"
#include "tests/support/editor.h"
#include "ui/properties/create_artifact_dialog.h"

namespace accessibility_plugin {
namespace {

// Plays lists of clicks to the dialog and compares its result, type and edges with what they
// should give. Each script is queued before Run, which returns only when the dialog closes.
TEST(CreateArtifact, AnswersWhatWasChosen) {
  test::Editor editor;
  const struct {
    std::vector<std::u16string> clicks;
    bool confirmed;
    uint32_t type;
    // A second click on the left box clears it again, so the other three edges remain: 15 - 1 =
    // 14.
    uint32_t edges;
  } cases[] = {
      {{u"buttonBox:OK"}, true, 0, 0},
      {{u"radioButtonLayout", u"radioButtonPagination", u"buttonBox:OK"}, true, 1, 0},
      {{u"checkBoxLeft", u"checkBoxTop", u"checkBoxRight", u"checkBoxBottom", u"checkBoxLeft", u"buttonBox:OK"},
       true,
       0,
       14},
      {{u"radioButtonLayout", u"buttonBox:Cancel"}, false, 0, 0},
  };
  for (const auto& one : cases) {
    editor.Script().Then([&](Kivra::Person& person) {
      for (const std::u16string& name : one.clicks) person.Click(name);
    });
    CDlg_CreateArtifact dialog(AppGetMainFrame());
    EXPECT_EQ(dialog.Run(), one.confirmed);
    // After Cancel the type is 0 although a radio button had been clicked.
    EXPECT_EQ(dialog.GetType(), one.type);
    EXPECT_EQ(dialog.GetEdges(), one.edges);
  }
}

TEST(ModalDialog, DoesWithoutAControlThatItsLayoutLacks) {
  class Damaged : public CDlg_CreateArtifact {
    using CDlg_CreateArtifact::CDlg_CreateArtifact;
    // Run can be true here only if asking for the absent control yields something that reads as
    // not checked, instead of failing.
    bool Accept() override { return Get<Kivra::Button>(u"no such control").GetCheck() == 0; }
  };
  test::Editor editor;
  editor.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:OK"); });
  EXPECT_TRUE(Damaged(AppGetMainFrame()).Run());
}

}  // namespace
}  // namespace accessibility_plugin
