#include "tests/support/editor.h"

#include <gtest/gtest.h>

#include <cmath>
#include <stdexcept>

#include "platform/host/application/provide.h"
#include "platform/text/text.h"
#include "platform/windows/user.h"
#include "platform/windows/window_table.h"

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
  for (const HWND window : windows::AllWindows()) {
    auto* dialog = dynamic_cast<Kivra::Dialog*>(Kivra::BaseGUIObject::FromWindow(window));
    if (dialog && dialog->GetName() == name && IsWindowVisible(window)) return Kivra::Person(*dialog);
  }
  throw std::runtime_error("No dialog " + text::ToUtf8(name) + " is shown.");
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

void Editor::MoveTo(QN_PageView& pageView, float x, float y) { SendMouse(WM_MOUSEMOVE, pageView, x, y); }

void Editor::PressButton(QN_PageView& pageView, float x, float y) { SendMouse(WM_LBUTTONDOWN, pageView, x, y); }

void Editor::ReleaseButton(QN_PageView& pageView, float x, float y) { SendMouse(WM_LBUTTONUP, pageView, x, y); }

void Editor::Click(QN_PageView& pageView, float x, float y) {
  PressButton(pageView, x, y);
  ReleaseButton(pageView, x, y);
}

void Editor::RightClick(QN_PageView& pageView, float x, float y) { SendMouse(WM_RBUTTONDOWN, pageView, x, y); }

void Editor::Drag(QN_PageView& pageView, FloatPoint from, FloatPoint to) {
  PressButton(pageView, from.x, from.y);
  MoveTo(pageView, (from.x + to.x) / 2, (from.y + to.y) / 2);
  MoveTo(pageView, to.x, to.y);
  ReleaseButton(pageView, to.x, to.y);
}

void Editor::PressKey(int virtualKey) {
  Paint();
  HWND window = GetFocus();
  if (!window && application_.ActiveDocument()) window = application_.ActiveDocument()->View().Window();
  application_.Send({.hwnd = window, .message = WM_KEYDOWN, .wParam = static_cast<WPARAM>(virtualKey), .pt = {}});
  application_.Send({.hwnd = window, .message = WM_KEYUP, .wParam = static_cast<WPARAM>(virtualKey), .pt = {}});
}

void Editor::CloseAtStep(int step) {
  QN_Document* document = application_.ActiveDocument();
  closing_ = document ? document->weak_from_this() : std::weak_ptr<QN_Document>();
  turnsToClosing_ = step;
  hasClosed_ = false;
}

int Editor::CloseAtEveryStep(const std::string& path, const std::function<void()>& work) {
  for (int step = 1;; ++step) {
    Open(path);
    CloseAtStep(step);
    work();
    const std::shared_ptr<QN_Document> left = closing_.lock();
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
  if (!document || --turnsToClosing_ != 0) return;
  hasClosed_ = true;
  document->Close();
}

void Editor::Watch(QN_ProgressBar& bar) {
  TakeTurn();
  progress.push_back({bar.text, bar.position});
  if (onProgress) onProgress(bar);
}

void Editor::SendMouse(uint32_t message, QN_PageView& pageView, float x, float y) {
  Paint();
  const FloatRect device = pageView.ToDevice().Box({x, y, x, y});
  const IntPoint point{static_cast<int>(std::lround(device.left)), static_cast<int>(std::lround(device.bottom))};
  const HWND window = pageView.view->Window();
  IntPoint screen = point;
  ClientToScreen(window, &screen);
  SetCursorPos(screen.x, screen.y);
  application_.Send({.hwnd = window, .message = message, .lParam = MAKELPARAM(point.x, point.y), .pt = screen});
}

}  // namespace test
