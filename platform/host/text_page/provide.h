#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations of text pages: category 120.
void ProvideTextPages(FunctionTables& tables);

}  // namespace host
