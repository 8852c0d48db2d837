// What annotations and documents do when something happens.
#pragma once

#include "platform/host/pdf/object.h"

namespace host {

/// True when the action, or one that follows it, runs a script.
bool RunsScript(QPD_Dictionary* action);
/// The same for the actions of "A" and "AA" of an annotation, field, page or catalog.
bool HasScript(const QPD_Dictionary& owner);

}  // namespace host
