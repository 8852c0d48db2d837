// Messages that wait for the user. The answer is a `MessageAnswer`.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

enum MessageButtons : int {
  kButtonOk = 0,
  kButtonsOkCancel = 1,
  kButtonsYesNo = 4,
};

enum MessageIcon : int {
  kIconQuestion = 0,
  kIconWarning = 1,
  kIconNotice = 3,
};

enum MessageAnswer : int {
  kAnswerOk = 1,
  kAnswerCancel = 2,
  kAnswerYes = 6,
  kAnswerNo = 7,
};

/// Shows a message with `MessageButtons` and a `MessageIcon`. Title, check box and owner may be null.
inline constexpr HostOperation<30, 12,
                               int(const char16_t* text, int buttons, int icon, const char16_t* title,
                                   MessageBoxCheckBox* checkBox, QN_Window* owner)>
    MessageBoxShow{{"MessageBoxShow"}};
