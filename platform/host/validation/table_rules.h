// What the accessibility rules find in one table.
#pragma once

#include <string>
#include <unordered_map>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/rules.h"

namespace host {

/// The standard type of an element.
std::string StandardType(const QPD_StructElement& element);

void ExamineTable(QPD_StructElement& table, Findings& findings);

}  // namespace host
