// What the accessibility rules find about a document as a whole.
#pragma once

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/page_rules.h"
#include "platform/host/validation/rules.h"

namespace host {

/// Examines the rules about the document. `tree` is null for a document without structure. The pages of the run must
/// have been examined.
void ExamineDocument(QPD_Document* document, const QPD_StructTree* tree, const PageRules& pages, Findings& findings);

}  // namespace host
