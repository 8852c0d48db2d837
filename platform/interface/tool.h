// Page tools of the plug-in. The user works with one tool at a time, see AppSetActiveTool.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new tool with a copy of the record; release with ToolDestroy. AppRegisterTool lets others find it by its name.
inline constexpr HostOperation<19, 0, QN_Tool*(const char* name, const _qn_tool_callbacks_* record)> ToolNew{
    {"ToolNew"}};

/// Takes the tool out of the editor and frees it. None of its procedures is called then or later.
inline constexpr HostOperation<19, 1, void(QN_Tool* tool)> ToolDestroy{{"ToolDestroy"}};
