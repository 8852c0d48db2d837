// What annotations and documents do when something happens.
#pragma once

#include "platform/host/pdf/object.h"

namespace host {

/// True when the action, or one that follows it, runs a script.
bool RunsScript(QPD_Dictionary* action);
/// True when one of the actions of "A" and "AA" runs a script. The owner is an annotation, field, page or catalog.
bool HasScript(const QPD_Dictionary& owner);

}  // namespace host
