// Side panels of a document frame.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Panel manager of a document frame; borrowed; null when it has none.
inline constexpr HostOperation<180, 0, QN_PanelManager*(QN_Window* frame)> PanelManagerFromFrame{
    {"PanelManagerFromFrame"}};

/// Shows the panel registered under the command name; runs its record's create-view and show callbacks for the
/// frame's document before it returns.
inline constexpr HostOperation<180, 9, int(QN_PanelManager* manager, const char* name, int show)> PanelManagerShowPanel{
    {"PanelManagerShowPanel"}};

/// The same with a fourth argument: 1 from the report command, 0 after a tree rebuild (0 = do not take the
/// focus).
inline constexpr HostOperation<180, 26, int(QN_PanelManager* manager, const char* name, int show, int activate)>
    PanelManagerShowPanelEx{{"PanelManagerShowPanelEx"}};

/// 0 while the panel is shown.
inline constexpr HostOperation<180, 900, int(QN_PanelManager* manager, const char* name)> PanelManagerIsPanelHidden{
    {"PanelManagerIsPanelHidden"}};
