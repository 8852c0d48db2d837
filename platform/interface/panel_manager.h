// Side panels: what a document's window shows beside the pages. Panels are registered with AppRegisterPanel and named
// by their command names.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The panels of a document's window, DocumentGetFrame; null for any other window.
inline constexpr HostOperation<180, 0, QN_PanelManager*(QN_Window* frame)> PanelManagerFromFrame{
    {"PanelManagerFromFrame"}};

/// Shows the panel, and makes its view look at the document again when it was shown before; hides it with 0. The
/// panel's procedures are called from inside. 0 when there is nothing to show.
inline constexpr HostOperation<180, 9, int(QN_PanelManager* manager, const char* name, int show)> PanelManagerShowPanel{
    {"PanelManagerShowPanel"}};

/// Shows or hides the panel in the same way as PanelManagerShowPanel. With `activate` 0 the focus stays where it is.
inline constexpr HostOperation<180, 26, int(QN_PanelManager* manager, const char* name, int show, int activate)>
    PanelManagerShowPanelEx{{"PanelManagerShowPanelEx"}};

/// 0 while the panel is shown.
inline constexpr HostOperation<180, 900, int(QN_PanelManager* manager, const char* name), 1> PanelManagerIsPanelHidden{
    {"PanelManagerIsPanelHidden"}};
