// The person in front of the editor. By itself it does what the script of the UI library says, like the person in front
// of its dialogs; a program with somebody to ask derives a class of its own.
#pragma once

#include <string>
#include <string_view>

#include "platform/interface/types.h"

struct QN_ProgressBar {
  std::u16string text;
  int low = 0;
  int high = 100;
  int position = 0;
  bool cancelled = false;
};

/// Tells another plug-in, which runs an export step by step, that the user wants to stop.
struct QS_CancelCheck {
  bool cancelled = false;
};

namespace host {

struct Question {
  enum Buttons { kOk = 0, kOkCancel = 1, kYesNo = 4 };

  std::u16string text;
  std::u16string title;
  int buttons = kOk;
  /// Label of the check box; empty without one.
  std::u16string checkBox;
  bool checked = false;
};

class User {
 public:
  virtual ~User() = default;

  /// Answers a modal message (1 OK, 2 Cancel, 6 Yes, 7 No) and may change its check box.
  virtual int Answer(Question& question);
  /// Gets a text of unattended work, which needs no answer.
  virtual void Read(std::u16string_view text);
  /// Called when the bar was drawn anew. Setting `cancelled` asks the work to stop.
  virtual void Watch(QN_ProgressBar& bar);
  /// Called when the bar closes.
  virtual void EndWatch(QN_ProgressBar& bar);
  /// Called when a page of a properties dialog was opened.
  virtual void ShowProperties(std::u16string_view page, std::u16string_view dialog);
};

}  // namespace host
