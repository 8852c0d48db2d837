// The editor with the plug-in in it, and a person in front of it.
//
//   test::Editor editor;                       // the plug-in that is linked into this program
//   QN_Document* document = editor.Open(path);
//   editor.Expect(u"overwrite", 6);            // the next question, by a part of its text
//   editor.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:OK"); });
//   editor.Press("Accessibility_Check_FullCheck");
//   document->Undo().Undo();
//   document->Save();
//
// The test may call the operations of `platform/interface` itself, also without a plug-in.
//
// A question, dialog or file dialog that nobody expected fails the test with its text, and so does a step or an answer
// that was left over.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/host/application/application.h"
#include "platform/host/application/moves.h"
#include "platform/host/application/plugin_library.h"
#include "platform/kivra/person.h"
#include "platform/kivra/script.h"
#include "platform/kivra/tree_text.h"

extern "C" int PlugInMain(uint32_t* version, HandshakeProcedure* handshake);

namespace test {

class Editor : public host::Moves, private host::User {
 public:
  /// `plugInMain` null: the editor alone. `userFolder` keeps settings from one editor to the next.
  explicit Editor(PlugInMainProcedure plugInMain = PlugInMain, const std::string& userFolder = "");
  ~Editor() override;

  host::Application& Application() { return application_; }
  Kivra::Script& Script() { return Kivra::Script::Instance(); }

  /// Opens a file (a real path) and makes it the active document. Fails the test when it cannot be opened.
  QN_Document* Open(const std::string& path, const std::string& password = "");

  /// The next question with `part` in its text is answered so: 1 OK, 2 Cancel, 6 Yes, 7 No.
  void Expect(const std::u16string& part, int answer = Kivra::kAnswerOK, bool tick = false);
  /// The person in front of the shown dialog or panel of that name. A dialog is named after its layout, "dlg_newtag", a
  /// panel after its command. Throws when there is none.
  Kivra::Person At(const std::u16string& dialog);
  bool IsShown(const std::u16string& dialog) const;
  /// Shows the active document's tree panel with the focus in it. Throws when it does not come up.
  Kivra::Person ShowPanel(const std::string& command);
  /// Clicks a ribbon button or an entry of a button's menu. Fails the test when there is none; false when it is
  /// disabled.
  bool Press(const std::string& ribbonButton);
  /// Runs an action command on the active document. Fails the test when it does not run.
  ActionStatus Run(const std::string& command, bool interactive = true);
  /// The same with parameters that the command finds and may change.
  ActionStatus Run(host::ActionStep& step, bool interactive = true);

  /// Closes the document that is active now at the n-th time, from 1 on, that the user may act while the plug-in works:
  /// when a progress bar is drawn, a question is asked, a file is wanted, or a dialog waits for the next step.
  void CloseAtStep(int step);
  /// Opens the file and runs the work on it again and again, the first time with the document closed at the first step,
  /// then at the second, until it is done before. Answers how many steps there were. What the script did not get to is
  /// forgotten.
  int CloseAtEveryStep(const std::string& path, const std::function<void()>& work);

  /// Called when a progress bar is drawn anew; it may cancel the work.
  std::function<void(QN_ProgressBar& bar)> onProgress;
  /// The texts and positions of all progress bars so far, in order.
  struct Progress {
    std::u16string text;
    int position;
  };
  std::vector<Progress> progress;
  /// Texts of the message service.
  std::vector<std::u16string> messages;
  /// Pages of properties dialogs that were opened.
  std::vector<std::u16string> properties;

 private:
  void Read(std::u16string_view text) override { messages.emplace_back(text); }
  void Watch(QN_ProgressBar& bar) override;
  void ShowProperties(std::u16string_view page, std::u16string_view) override { properties.emplace_back(page); }
  void TakeTurn();

  host::Application application_;
  std::unique_ptr<host::PluginLibrary> plugin_;
  std::weak_ptr<QN_Document> closing_;
  int turnsToClosing_ = 0;
  bool hasClosed_ = false;
};

}  // namespace test
