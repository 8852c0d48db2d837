// What a person does when the program asks something: written down beforehand, because nobody sits at this machine.
//
// A modal dialog runs the next steps until one of them ends it; a dialog that opens meanwhile, also one of the system,
// takes its steps from the same list. Questions, file dialogs and menus take their answers from lists of their own. A
// dialog with no step left, a question or a file dialog that nobody expected is a problem: it is reported and
// cancelled. A menu is just closed.
#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "platform/kivra/context_menu.h"

namespace Kivra {

class Person;

/// What a file dialog was asked to show.
struct FileRequest {
  int type;
  std::u16string title;
  std::u16string name;
  std::u16string filter;
};

/// The numbers that a question is answered with.
enum Answer { kAnswerOK = 1, kAnswerCancel = 2, kAnswerYes = 6, kAnswerNo = 7 };

class KIVRA_API Script {
 public:
  using Step = std::function<void(Person& person)>;
  using ProblemHandler = std::function<void(const std::u16string& problem)>;

  static Script& Instance();

  void Then(Step step);
  /// Adds a step for a dialog of the system, which the step finds by itself.
  void Then(std::function<void()> step);
  /// Writes down the answer to the next question whose text contains `part`. `tick` is for the question's check box.
  void Answer(const std::u16string& part, int answer, bool tick = false);
  /// Writes down the path for the next file dialog; an empty one cancels it.
  void AnswerFile(const std::u16string& path);
  /// Writes down the entry to choose in the next menu, by its text; in a submenu "Menu|Entry".
  void Choose(const std::u16string& entry);

  /// Sets what is called each time that the person may act: before a step of a dialog, an answer, a path and a choice.
  void OnTurn(std::function<void()> handler) { turn_ = std::move(handler); }
  /// Sets what is called with each problem. Without a handler problems are written to the error output.
  void OnProblem(ProblemHandler handler) { problem_ = std::move(handler); }

  /// The texts of questions, the titles of dialogs and file dialogs, in the order in which they were shown.
  const std::vector<std::u16string>& GetShown() const { return shown_; }
  /// The requests of the file dialogs, in the order in which they were shown.
  const std::vector<FileRequest>& GetFileRequests() const { return fileRequests_; }
  /// The entries of the menu that was opened last, without their commands.
  const std::vector<MenuItem>& GetLastMenu() const { return lastMenu_; }
  /// The number of steps, answers, paths and choices that were not used. A test that ends well has none left.
  size_t CountLeft() const;
  void ForgetLeft();
  /// Forgets everything, the handlers too.
  void Reset();

  // The library calls these when it asks something.

  /// Returns the answer that is written down for the question; kAnswerCancel when it is not expected. `tick` may be
  /// null.
  int Ask(const std::u16string& text, bool* tick = nullptr);
  std::u16string AskForFile(const FileRequest& request);
  /// Runs the command of the chosen entry; does nothing when no choice is written down.
  void ChooseFrom(ContextMenu& menu);
  /// Adds a text to what was shown.
  void Note(const std::u16string& shown) { shown_.push_back(shown); }
  void ReportProblem(const std::u16string& problem) const;

 private:
  friend class Dialog;

  void TakeTurn() const {
    if (turn_) turn_();
  }

  struct Reply {
    std::u16string part;
    int answer;
    bool tick;
  };

  /// False when there is no step left.
  bool RunStep(Person& person);

  std::deque<Reply> replies_;
  std::deque<std::u16string> files_;
  std::deque<std::u16string> choices_;
  std::vector<std::u16string> shown_;
  std::vector<FileRequest> fileRequests_;
  std::vector<MenuItem> lastMenu_;
  ProblemHandler problem_;
  std::function<void()> turn_;
  /// The person in front of the dialog that takes its steps now; null while there is none.
  Person* person_ = nullptr;
};

}  // namespace Kivra
