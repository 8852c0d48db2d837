#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations of the accessibility validator: categories 604 to 613.
void ProvideValidation(FunctionTables& tables);

}  // namespace host
