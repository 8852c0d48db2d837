// Messages to the user.
#pragma once

#include <string>

#include "platform/interface/message_box.h"
#include "platform/interface/records.h"

namespace accessibility_plugin {

/// A message for the host's service, which takes it while nobody is there to read it, and for the message box that the
/// user sees otherwise.
struct Message {
  /// What the service takes the text for.
  enum Part : int { kError = 1, kNotice = 2 };

  std::u16string text;
  Part part = kError;
  // The buttons and the icon of the message box.
  MessageButtons buttons = kButtonOk;
  MessageIcon icon = kIconNotice;
  std::u16string title = {};
  MessageBoxCheckBox* checkBox = nullptr;
};

/// Leaves a text with the host's service while nobody is there to read it. Does nothing while the user is there.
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

/// Shows the message and returns a `MessageAnswer`; `kNobodyAnswered` when the service took the message.
int ShowMessage(const Message& message);

}  // namespace accessibility_plugin
