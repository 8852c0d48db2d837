// What the accessibility rules find about one table.
#pragma once

#include <vector>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/rules.h"

namespace host {

/// Adds the rules that the table breaks.
void ExamineTable(const QPD_StructElement& table, std::vector<AccessibilityRule>* broken);

}  // namespace host
