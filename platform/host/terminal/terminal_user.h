// Whoever started the program: reads messages on the error output, and sees progress where that is a terminal.
#pragma once

#include "platform/host/application/user.h"

namespace host::terminal {

class TerminalUser : public User {
 public:
  TerminalUser();

  /// Declines whatever needs a decision, since nobody can be asked.
  int Answer(Question& question) override;
  void Read(std::u16string_view text) override;
  void Watch(QN_ProgressBar& bar) override;
  void EndWatch(QN_ProgressBar& bar) override;

  /// True once a message was shown.
  bool HasHeard() const { return hasHeard_; }

 protected:
  void EraseProgress();

 private:
  const bool isTerminal_;
  int shownPercent_ = -1;
  bool hasHeard_ = false;
};

}  // namespace host::terminal
