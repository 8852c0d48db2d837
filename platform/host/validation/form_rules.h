// What the accessibility rules find about form fields.
#pragma once

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/rules.h"

namespace host {

/// Examines the fields of all pages. `tree` is null for a document without structure.
void ExamineFields(QPD_Document* document, const QPD_StructTree* tree, Findings& findings);

}  // namespace host
