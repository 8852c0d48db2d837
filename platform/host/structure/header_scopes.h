// What the header cells of a table head: their columns or their rows.
#pragma once

#include "platform/host/structure/struct_node.h"

namespace host {

bool HasScope(const QPD_StructElement& header);

/// Gives each header cell of the table that has no scope one by what stands below and beside it.
void WriteScopes(const QPD_StructElement& table);

}  // namespace host
