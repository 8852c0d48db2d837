#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations that need no document: strings, arrays, geometry, colours, files, digests, dates, XML, host
/// memory.
void ProvideBase(FunctionTables& tables);

}  // namespace host
