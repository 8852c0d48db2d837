/*
 * Runs the host application, optionally with the plug-in, and lets a test play the person who
 * answers it. The script is shared by the whole process, so the constructor and destructor both
 * reset it, and only one editor can sensibly live at a time. Turns reach TakeTurn() from the
 * script and from progress bars, which is how a document gets closed in the middle of running
 * work.
 */
#include "tests/support/editor.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <stdexcept>

#include "platform/host/application/provide.h"
#include "platform/text/text.h"

namespace test {

Editor::Editor(PlugInMainProcedure plugInMain, const std::string& userFolder) : application_(userFolder, this) {
  Script().Reset();
  Script().OnProblem([this](const std::u16string& problem) {
    // Nobody goes on working with what went with the document.
    if (!hasClosed_) ADD_FAILURE() << text::ToUtf8(problem);
  });
  Script().OnTurn([this] { TakeTurn(); });
  host::ProvideHost();
  SetHostManager(host::FunctionTables::Get().Manager(), nullptr);
  if (!plugInMain) return;
  std::string message;
  plugin_ = host::PluginLibrary::Start(plugInMain, &message);
  EXPECT_TRUE(plugin_) << message;
}

Editor::~Editor() {
  // Ended before the count, so that answers the plug-in takes while it ends are not reported as
  // left over.
  plugin_.reset();
  EXPECT_EQ(Script().CountLeft(), 0u) << "Answers or steps of the script were never needed.";
  Script().Reset();
}

QN_Document* Editor::Open(const std::string& path, const std::string& password) {
  std::string message;
  QN_Document* document = application_.Open(path, password, &message);
  EXPECT_TRUE(document) << message;
  application_.Activate(document);
  return document;
}

void Editor::Expect(const std::u16string& part, int answer, bool tick) { Script().Answer(part, answer, tick); }

Kivra::Person Editor::At(const std::u16string& name) {
  for (Kivra::Dialog* dialog : ShownDialogs())
    if (dialog->GetName() == name) return Kivra::Person(*dialog);
  throw std::runtime_error("No dialog " + text::ToUtf8(name) + " is shown.");
}

bool Editor::IsShown(const std::u16string& name) const {
  return std::ranges::count(ShownDialogs(), name, &Kivra::Dialog::GetName) > 0;
}

Kivra::Person Editor::ShowPanel(const std::string& command) {
  if (QN_Document* document = application_.ActiveDocument()) document->Panels().Show(command, true);
  return At(text::FromUtf8(command));
}

bool Editor::Press(const std::string& ribbonButton) {
  QN_RibbonElement* element = application_.ribbon.Find(ribbonButton);
  EXPECT_TRUE(element) << "The ribbon has no " << ribbonButton;
  return element && element->Click();
}

ActionStatus Editor::Run(const std::string& command, bool interactive) {
  host::ActionStep step{command, {}};
  return Run(step, interactive);
}

ActionStatus Editor::Run(host::ActionStep& step, bool interactive) {
  const std::optional<ActionStatus> status = application_.actions.Run(step, interactive);
  EXPECT_TRUE(status) << "The command " << step.command << " does not exist or is disabled.";
  return status.value_or(kActionFailed);
}

void Editor::CloseAtStep(int step) {
  QN_Document* document = application_.ActiveDocument();
  // Held weakly, so waiting for the step does not keep the document alive. Without an active
  // document no turn is counted.
  closing_ = document ? document->weak_from_this() : std::weak_ptr<QN_Document>();
  turnsToClosing_ = step;
  hasClosed_ = false;
}

// Work with two turns is run three times: closed at turn 1, closed at turn 2, then left open
// because the countdown from 3 stops at 1. The answer is then 3 - 1 = 2.
int Editor::CloseAtEveryStep(const std::string& path, const std::function<void()>& work) {
  for (int step = 1;; ++step) {
    Open(path);
    CloseAtStep(step);
    work();
    const std::shared_ptr<QN_Document> left = closing_.lock();
    // Let go before Close(), since a turn taken during that closing would otherwise count on and
    // could close the document a second time.
    closing_.reset();
    if (left && left->IsOpen()) {
      left->Close();
      return step - 1;
    }
    Script().ForgetLeft();
  }
}

void Editor::TakeTurn() {
  const std::shared_ptr<QN_Document> document = closing_.lock();
  // From 2 the countdown goes to 1, then to 0, where the document closes. Later turns go below
  // zero, so it closes once for each CloseAtStep().
  if (!document || --turnsToClosing_ != 0) return;
  // Set before closing, so that problems the script reports during Close() are ignored as well.
  hasClosed_ = true;
  document->Close();
}

void Editor::Watch(QN_ProgressBar& bar) {
  TakeTurn();
  progress.push_back({bar.text, bar.position});
  if (onProgress) onProgress(bar);
}

}  // namespace test
