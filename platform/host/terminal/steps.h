// The steps that a person can take from the terminal. One table has them all, and the help is printed from it.
#pragma once

#include <string_view>

namespace host::terminal {

class Session;

/// Does what the line says: the name of a step, then what the step needs. An empty line and one that begins with "#"
/// say nothing. Throws a `Refusal` when it cannot be done.
void DoStep(Session& session, std::u16string_view line);

}  // namespace host::terminal
