// A person who works the editor from the terminal: one step a line, typed or piped.
//
// Whatever comes up prints itself and is in front from then on. What is modal takes the next lines until it is ended;
// the step that opened it waits meanwhile. The session knows nothing of any plug-in.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/host/application/moves.h"
#include "platform/host/terminal/prompts.h"
#include "platform/host/terminal/shown_windows.h"
#include "platform/host/terminal/terminal_user.h"
#include "platform/kivra/respondent.h"

namespace host::terminal {

class Session : public TerminalUser, private Kivra::Respondent {
 public:
  /// `isTyped` is true for steps that a person types: they get a prompt, and a refused one ends nothing.
  explicit Session(bool isTyped);
  ~Session() override;

  /// Takes steps for the editor's active document until the input ends, which cancels what is open. False when a piped
  /// step could not be done, which ends the input too, and when piped steps leave a message or a question unanswered.
  bool Run();

  // These are for the steps.
  /// Returns what is in front. Refuses when there is nothing.
  std::shared_ptr<Front> GetFront();
  /// True while a menu, a question or a modal dialog waits.
  bool IsHeldUp() const { return prompt_ || ModalWindow(); }
  /// True when a menu, a question or the wish for a file is in front.
  bool IsPrompting() const { return prompt_ != nullptr; }
  /// Brings a shown window to the front and prints it.
  void TurnTo(HWND window);
  /// Holds Shift and Control, as the UI library numbers them, until this is called again.
  void Hold(uint32_t modifiers) { modifiers_ = modifiers; }
  uint32_t GetHeld() const { return modifiers_; }
  void End() { hasEnded_ = true; }

 private:
  int Answer(Question& question) override;
  void ShowProperties(std::u16string_view page, std::u16string_view dialog) override;
  std::u16string AskForFile(const Kivra::FileRequest& request) override;
  void ChooseFrom(const Kivra::ContextMenu& menu) override;

  void Await(const std::shared_ptr<Prompt>& prompt);
  /// Keeps one step ready for the loops of modal dialogs.
  void OfferStep();
  void TakeStep();
  void AnnounceNewWindows();
  void Complain(const std::string& why);

  const bool isTyped_;
  std::shared_ptr<Prompt> prompt_;
  /// The shown windows that have printed themselves; the last one is in front.
  std::vector<HWND> known_;
  uint32_t modifiers_ = 0;
  int lineNumber_ = 0;
  bool hasEnded_ = false;
  bool hasFailed_ = false;
};

}  // namespace host::terminal
