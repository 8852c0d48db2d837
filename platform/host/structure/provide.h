#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations of the structure tree: categories 569 to 574 and 709.
void ProvideStructure(FunctionTables& tables);

}  // namespace host
