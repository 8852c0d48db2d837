#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// The operations of text pages: category 120.
void ProvideTextPages(FunctionTables& tables);

}  // namespace host
