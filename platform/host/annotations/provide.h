#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

/// Provides the operations of annotations and of the interactive form: categories 52, 53, 56, 57 and 59, without the
/// drawing of annotations.
void ProvideAnnotations(FunctionTables& tables);

}  // namespace host
