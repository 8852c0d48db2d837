// Messages to the user.
#pragma once

#include <string>

#include "platform/interface/message_box.h"
#include "platform/interface/records.h"

namespace accessibility_plugin {

/// A message for the host's service, which takes it while nobody is there to read it, and for the message box that the
/// user sees otherwise.
struct Message {
  /// What the service makes of it.
  enum Part : int { kError = 1, kNotice = 2 };

  std::u16string text;
  Part part = kError;
  // Of the message box
  MessageButtons buttons = kButtonOk;
  MessageIcon icon = kIconNotice;
  std::u16string title = {};
  MessageBoxCheckBox* checkBox = nullptr;
};

/// Leaves a text with the host's service while nobody is there to read. A user who is hears nothing.
void LogMessage(const std::u16string& text);

/// While it lives, no message waits for the user: only the host's service gets it.
class UnattendedScope {
 public:
  explicit UnattendedScope(bool isUnattended);
  ~UnattendedScope();
  UnattendedScope(const UnattendedScope&) = delete;
  UnattendedScope& operator=(const UnattendedScope&) = delete;

 private:
  const bool outer_;
};

inline constexpr int kNobodyAnswered = 0;

/// A `MessageAnswer`; `kNobodyAnswered` when the service took the message.
int ShowMessage(const Message& message);

}  // namespace accessibility_plugin
