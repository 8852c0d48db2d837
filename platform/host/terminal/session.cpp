/*
 * Reads one line after another and carries it out, from the main loop or from within a step that
 * is still running. A queued step lets the loop of a modal dialog take further lines, and Await
 * does the same for a prompt, so steps nest. Once hasEnded_ is set, no further line is read and
 * waiting prompts return the answer they hold.
 */
#include "platform/host/terminal/session.h"

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <utility>

#include "platform/host/terminal/steps.h"
#include "platform/text/text.h"
#include "platform/windows/desktop.h"

namespace host::terminal {

Session::Session(bool isTyped) : isTyped_(isTyped) {
  Kivra::Script::Instance().OnProblem([this](const std::u16string& problem) {
    // No complaint at the end of the input, which cancels a dialog by giving it no step any more.
    if (!hasEnded_) Complain(OneLine(problem));
  });
}

Session::~Session() { Kivra::Script::Instance().Reset(); }

bool Session::Run() {
  if (isTyped_) Say(u"One step a line; \"help\" lists the steps.");
  OfferStep();
  while (!hasEnded_) TakeStep();
  // The step still queued holds this session and must not run later.
  windows::ForgetSteps();
  const QN_Document* document = Application::Get().ActiveDocument();
  if (document && document->IsChanged()) Say(u"The document has changes that were not saved.");
  return !hasFailed_;
}

void Session::OfferStep() {
  windows::QueueStep([this] {
    if (hasEnded_) return;
    // Queued again before the step is taken: that step may open a modal dialog, whose loop needs
    // one of its own to go on.
    OfferStep();
    TakeStep();
  });
}

void Session::TakeStep() {
  EraseProgress();
  if (!prompt_) AnnounceNewWindows();
  if (isTyped_) std::fputs("> ", stdout);
  std::fflush(stdout);
  std::string line;
  if (!std::getline(std::cin, line)) return End();
  ++lineNumber_;
  try {
    const HeldKeys held(modifiers_);
    DoStep(*this, text::FromUtf8(line));
  } catch (const Refusal& refusal) {
    Complain(refusal.what());
  }
  if (!IsHeldUp()) Moves::Paint();
}

void Session::Complain(const std::string& why) {
  std::fflush(stdout);
  if (isTyped_) {
    // Of piped steps only the first failure is printed, and it ends the input.
    std::fprintf(stderr, "Not done: %s\n", why.c_str());
  } else if (!std::exchange(hasFailed_, true)) {
    std::fprintf(stderr, "editor: line %d: %s\n", lineNumber_, why.c_str());
    End();
  }
}

void Session::AnnounceNewWindows() {
  const std::vector<HWND> shown = ShownWindows();
  // Closed windows go first, so the one that was in front before them is last again. Each new one
  // then moves to the end and so to the front.
  std::erase_if(known_, [&](HWND window) { return std::ranges::count(shown, window) == 0; });
  for (const HWND window : shown)
    if (std::ranges::count(known_, window) == 0) TurnTo(window);
}

void Session::TurnTo(HWND window) {
  std::erase(known_, window);
  known_.push_back(window);
  MakeFront(window)->Print();
}

// A prompt goes before a modal dialog, and that before the window turned to last.
std::shared_ptr<Front> Session::GetFront() {
  if (prompt_) return prompt_;
  if (const HWND modal = ModalWindow()) return MakeFront(modal);
  if (known_.empty()) throw Refusal(u"no panel or dialog is shown");
  return MakeFront(known_.back());
}

void Session::Await(const std::shared_ptr<Prompt>& prompt) {
  if (hasEnded_) return;
  // A prompt can open during another one's wait, so the outer one is put back afterwards.
  const std::shared_ptr<Prompt> outer = std::exchange(prompt_, prompt);
  EraseProgress();
  prompt->Print();
  while (!hasEnded_ && !prompt->IsAnswered()) TakeStep();
  prompt_ = outer;
}

int Session::Answer(Question& question) {
  const auto prompt = std::make_shared<QuestionPrompt>(question);
  // Noted before the wait, which can itself meet the end of the input.
  const bool isShown = !hasEnded_;
  Await(prompt);
  // A script that does not expect a message has most likely met a failure.
  if (isShown && !isTyped_ && std::cin.eof() && !prompt->IsAnswered()) Complain("the input ends while a message waits");
  return prompt->GetAnswer();
}

std::u16string Session::AskForFile(const Kivra::FileRequest& request) {
  const auto prompt = std::make_shared<FilePrompt>(request);
  Await(prompt);
  return prompt->GetPath();
}

void Session::ChooseFrom(const Kivra::ContextMenu& menu) {
  const auto prompt = std::make_shared<MenuPrompt>(menu);
  Await(prompt);
  // Run after Await has taken the menu away, so that the command can open a prompt or a dialog of
  // its own.
  if (prompt->GetCommand()) prompt->GetCommand()();
}

void Session::ShowProperties(std::u16string_view page, std::u16string_view) {
  Say(u"This editor has no page " + Quoted(page) + u" of properties.");
}

}  // namespace host::terminal
