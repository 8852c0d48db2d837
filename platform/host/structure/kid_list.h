// "K" of an element or of the root as a list of kids, whatever its form in the file: one value, an array or missing.
// Entries that are no kids stay where they are, unless there are no others: they may be kids of another element then.
#pragma once

#include <optional>

#include "platform/host/pdf/object.h"

namespace host {

/// The kind of an entry of "K", with references followed. Nothing when it is no kid. Writers forget "Type", so the
/// other keys count, too.
std::optional<StructNodeKind> KindOfKid(QPD_Object* entry);

/// Makes the object the kid of that index: in front of `before`, behind all others when that is null.
void InsertKid(QPD_Dictionary* owner, QPD_Object* kid, const QPD_Object* before, int index);
/// Takes out the kid, which stands near `index`.
void RemoveKid(QPD_Dictionary* owner, const QPD_Object* kid, int index);
/// Puts another object in the place of a kid.
void ReplaceKid(QPD_Dictionary* owner, const QPD_Object* kid, QPD_Object* replacement, int index);

}  // namespace host
