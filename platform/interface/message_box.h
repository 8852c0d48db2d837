// Modal messages.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// System message-box style (49 = OK/Cancel with exclamation); 1 = OK.
inline constexpr HostOperation<30, 3, int(const char16_t* text, uint32_t style, int, int, int)> MessageBoxShowStyled{
    {"MessageBoxShowStyled"}};

/// Modal message; buttons 0 OK, 1 OK/Cancel, 4 Yes/No; answers 1 OK, 2 Cancel, 6 Yes, 7 No. Title, check box and owner
/// may be null.
inline constexpr HostOperation<30, 12,
                               int(const char16_t* text, int buttons, int icon, const char16_t* title,
                                   MessageBoxCheckBox* check, QN_Window* owner)>
    MessageBoxShow{{"MessageBoxShow"}};
