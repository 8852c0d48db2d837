// Gives the operations on page content their bodies.
#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

void ProvideContent(FunctionTables& tables);

}  // namespace host
