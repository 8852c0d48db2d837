// Messages that wait for the user. The answers are 1 OK, 2 Cancel, 6 Yes and 7 No.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Shows a message with the style of a Windows message box, such as 49 for OK and Cancel with an exclamation mark.
inline constexpr HostOperation<30, 3, int(const char16_t* text, uint32_t style, int, int, int)> MessageBoxShowStyled{
    {"MessageBoxShowStyled"}};

/// Shows a message with the buttons 0 OK, 1 OK and Cancel, or 4 Yes and No. The icon is 0 for a question and 3 for a
/// notice. Title, check box and owner may be null.
inline constexpr HostOperation<30, 12,
                               int(const char16_t* text, int buttons, int icon, const char16_t* title,
                                   MessageBoxCheckBox* checkBox, QN_Window* owner)>
    MessageBoxShow{{"MessageBoxShow"}};
