/*
 * Feeds prepared input to the program: steps wait in the queue of the windows layer, while
 * answers, paths and choices wait in lists of the Script. Each is used up when taken, and the turn
 * handler runs beforehand. RunStep tells a queued step which Person to act on.
 */
#include "platform/kivra/script.h"

#include <algorithm>
#include <iostream>
#include <utility>

#include "platform/kivra/dialog_impl.h"
#include "platform/kivra/person.h"
#include "platform/text/text.h"
#include "platform/windows/desktop.h"

namespace Kivra {
namespace {

std::vector<MenuItem> WithoutCommands(std::vector<MenuItem> items) {
  // The commands are dropped, since they would keep alive what the menu's owner lent them.
  for (MenuItem& item : items) item.command = nullptr;
  return items;
}

/// Finds an entry by its path: its own text behind those of the submenus that lead to it.
const MenuItem* FindEntry(const ContextMenu& menu, std::u16string_view path) {
  // "Menu|Entry" first matches "Menu", then searches its submenu for "Entry". The first entry with
  // a matching text decides; a later one of the same name is not tried.
  const size_t bar = path.find(u'|');
  for (const MenuItem& item : menu.GetItems()) {
    if (item.isSeparator || item.text != path.substr(0, bar)) continue;
    if (bar == path.npos) return &item;
    return item.submenu ? FindEntry(*item.submenu, path.substr(bar + 1)) : nullptr;
  }
  return nullptr;
}

}  // namespace

Script& Script::Instance() {
  static Script script;
  static const bool hears = [] {
    windows::OnUnexpectedDialog([] { script.ReportProblem(u"No step is left for a dialog of the system"); });
    return true;
  }();
  static_cast<void>(hears);
  return script;
}

void Script::Then(Step step) {
  // `person_` is read when the step runs, not when it is queued, so the step acts on the dialog
  // that takes it. If that dialog has already ended, the step is used up without running.
  windows::QueueStep([this, step = std::move(step)] {
    TakeTurn();
    if (!person_)
      ReportProblem(u"A step waits for another dialog than this one of the system");
    else if (person_->GetDialog().GetImpl()->isRunning)
      step(*person_);
  });
}
void Script::Then(std::function<void()> step) {
  windows::QueueStep([this, step = std::move(step)] {
    TakeTurn();
    step();
  });
}
void Script::Answer(const std::u16string& part, int answer, bool tick) { replies_.push_back({part, answer, tick}); }
void Script::AnswerFile(const std::u16string& path) { files_.push_back(path); }
void Script::Choose(const std::u16string& entry) { choices_.push_back(entry); }

size_t Script::CountLeft() const { return windows::CountSteps() + replies_.size() + files_.size() + choices_.size(); }
void Script::ForgetLeft() {
  windows::ForgetSteps();
  replies_.clear();
  files_.clear();
  choices_.clear();
}

void Script::Reset() {
  // The steps live outside this object, so assigning a fresh Script would not remove them.
  windows::ForgetSteps();
  *this = Script();
}

bool Script::RunStep(Person& person) {
  // A step may open another dialog that runs steps of its own, so the outer person is put back
  // afterwards.
  Person* outer = std::exchange(person_, &person);
  const bool hadStep = windows::TakeStep();
  person_ = outer;
  return hadStep;
}

int Script::Ask(const std::u16string& text, bool* tick) {
  Note(text);
  // The turn comes before the search, so its handler can still write down the answer to this very
  // question.
  TakeTurn();
  // The first reply whose part occurs in the text wins, even if older replies for other questions
  // still wait before it.
  const auto reply = std::find_if(replies_.begin(), replies_.end(), [&](const Reply& expected) {
    return text.find(expected.part) != std::u16string::npos;
  });
  if (reply == replies_.end()) {
    ReportProblem(u"Unexpected question: " + text);
    return kAnswerCancel;
  }
  // The values are copied out first, since erasing the reply invalidates the iterator.
  const int answer = reply->answer;
  if (tick) *tick = reply->tick;
  replies_.erase(reply);
  return answer;
}

std::u16string Script::AskForFile(const FileRequest& request) {
  const std::u16string& title = request.title.empty() ? request.name : request.title;
  Note(title);
  fileRequests_.push_back(request);
  TakeTurn();
  if (files_.empty()) {
    ReportProblem(u"Unexpected file dialog: " + title);
    return {};
  }
  std::u16string path = std::move(files_.front());
  files_.pop_front();
  return path;
}

void Script::ChooseFrom(ContextMenu& menu) {
  lastMenu_ = WithoutCommands(menu.GetItems());
  if (choices_.empty()) return;
  TakeTurn();
  const std::u16string choice = std::move(choices_.front());
  choices_.pop_front();
  const MenuItem* entry = FindEntry(menu, choice);
  if (!entry || !entry->isEnabled || !entry->command)
    return ReportProblem(u"The menu does not offer \"" + choice + u"\"");
  // Runs a copy, so the function stays alive even if the command changes or destroys the menu that
  // holds it.
  const std::function<void()> command = entry->command;
  command();
}

void Script::ReportProblem(const std::u16string& problem) const {
  if (problem_)
    problem_(problem);
  else
    std::cerr << text::ToUtf8(problem) << std::endl;
}

}  // namespace Kivra
