#include "platform/host/terminal/terminal_user.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>

#include "platform/host/terminal/lines.h"
#include "platform/kivra/script.h"

namespace host::terminal {

TerminalUser::TerminalUser() : isTerminal_(isatty(STDERR_FILENO)) {}

int TerminalUser::Answer(Question& question) {
  Read(question.text);
  switch (question.buttons) {
    case Question::kOk:
      return Kivra::kAnswerOK;
    case Question::kYesNo:
      return Kivra::kAnswerNo;
    default:
      return Kivra::kAnswerCancel;
  }
}

void TerminalUser::Read(std::u16string_view text) {
  hasHeard_ = true;
  EraseProgress();
  std::fprintf(stderr, "%s\n", OneLine(text).c_str());
}

void TerminalUser::Watch(QN_ProgressBar& bar) {
  if (!isTerminal_ || bar.high <= bar.low) return;
  const int64_t done = static_cast<int64_t>(bar.position) - bar.low;
  const int percent = static_cast<int>(std::clamp<int64_t>(done * 100 / (int64_t{bar.high} - bar.low), 0, 100));
  if (percent == shownPercent_) return;
  shownPercent_ = percent;
  std::fprintf(stderr, "\r\033[K%3d %% %s", percent, OneLine(bar.text).c_str());
}

void TerminalUser::EndWatch(QN_ProgressBar&) { EraseProgress(); }

void TerminalUser::EraseProgress() {
  if (shownPercent_ >= 0) std::fputs("\r\033[K", stderr);
  shownPercent_ = -1;
}

}  // namespace host::terminal
