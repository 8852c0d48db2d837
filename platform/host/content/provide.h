// Provides the operations on page content.
#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

void ProvideContent(FunctionTables& tables);

}  // namespace host
