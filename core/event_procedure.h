// Turns a function of the plug-in into a procedure for a callback record of the host.
#pragma once

#include "core/application.h"

namespace accessibility_plugin {

template <auto Handler>
struct EventProcedure;

template <typename Answer, typename... Arguments, Answer (*Handler)(Arguments...)>
struct EventProcedure<Handler> {
  static Answer Call(void*, Arguments... arguments) {
    if (theApp.IsInitialised()) return Handler(arguments...);
    return Answer();
  }
};

/// `record.closing = kOnEvent<OnDocClosing>;` The handler gets the event's own arguments, without the client data, and
/// nothing at all while the application is not initialised: some hosts still call after the unload.
template <auto Handler>
inline constexpr auto kOnEvent = &EventProcedure<Handler>::Call;

}  // namespace accessibility_plugin
