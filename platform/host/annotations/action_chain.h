// What happens when somebody uses an annotation, a bookmark or a document.
#pragma once

#include <functional>

#include "platform/host/pdf/object.h"

namespace host {

using ActionVisitor = std::function<void(QPD_Dictionary& action)>;

/// Calls back for the action and for those that follow it. Does nothing for null.
void ForEachAction(QPD_Dictionary* action, const ActionVisitor& visit);
/// Calls back for the actions of "A" and "AA" of an annotation, bookmark, field, page or catalog.
void ForEachActionOf(const QPD_Dictionary& owner, const ActionVisitor& visit);

}  // namespace host
