// Whoever started the program: reads messages on the error output, and sees progress where that is a terminal.
#pragma once

#include "platform/host/application/user.h"

class TerminalUser : public host::User {
 public:
  TerminalUser();

  /// Nobody can be asked: what needs a decision is declined.
  int Answer(host::Question& question) override;
  void Read(std::u16string_view text) override;
  void Watch(QN_ProgressBar& bar) override;
  void EndWatch(QN_ProgressBar& bar) override;

  /// True once a message was shown.
  bool HasHeard() const { return hasHeard_; }

 private:
  void EraseProgress();

  const bool isTerminal_;
  int shownPercent_ = -1;
  bool hasHeard_ = false;
};
