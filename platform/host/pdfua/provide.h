#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the profiles of PDF/UA, and the conversion to it: categories 689 and 690.
void ProvidePdfUa(FunctionTables& tables);

}  // namespace host
