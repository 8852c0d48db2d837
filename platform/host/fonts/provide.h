#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations of fonts: categories 99, 901 and 902.
void ProvideFonts(FunctionTables& tables);

}  // namespace host
