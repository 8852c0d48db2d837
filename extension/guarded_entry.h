// Procedures for the function table that other plug-ins call.
#pragma once

namespace accessibility_plugin {

template <auto Procedure, auto... Failure>
struct GuardedEntry;

/// Calls the procedure and lets no exception out, which would end the caller's program: the answer is then `Failure`,
/// or false, 0 or null without one.
template <typename Answer, typename... Arguments, Answer (*Procedure)(Arguments...), auto... Failure>
struct GuardedEntry<Procedure, Failure...> {
  static Answer Call(Arguments... arguments) {
    try {
      return Procedure(arguments...);
    } catch (...) {
      return Answer(Failure...);
    }
  }
};

}  // namespace accessibility_plugin
