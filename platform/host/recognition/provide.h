#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// The operations of layout recognition: categories 589 to 594 and 667.
void ProvideRecognition(FunctionTables& tables);

}  // namespace host
