// Page tools.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Makes a host tool from a 256-byte callback record that the host copies; kept by the application object,
/// released with ToolDestroy.
inline constexpr HostOperation<19, 0, QN_Tool*(const char* name, const _qn_tool_callbacks_* record)> ToolNew{
    {"ToolNew"}};

/// Unregisters and frees the tool; none of its callbacks is called afterwards.
inline constexpr HostOperation<19, 1, void(QN_Tool* tool)> ToolDestroy{{"ToolDestroy"}};

/// Name given to ToolNew.
inline constexpr HostOperation<19, 900, void(QN_Tool* tool, QS_ByteString** result)> ToolGetName{{"ToolGetName"}};
