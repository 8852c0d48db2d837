// The parts of `ProvideBase`, one for each subject.
#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

void ProvideByteStrings(FunctionTables& tables);
void ProvideWideStrings(FunctionTables& tables);
// Defined in provide_values.cpp, together with `ProvideDigests` and `ProvideDates`.
void ProvidePdfText(FunctionTables& tables);
void ProvideArrays(FunctionTables& tables);
void ProvideGeometry(FunctionTables& tables);
void ProvideColors(FunctionTables& tables);
void ProvideFiles(FunctionTables& tables);
// MD5 only. The running state stays in the caller's memory between the calls.
void ProvideDigests(FunctionTables& tables);
void ProvideDates(FunctionTables& tables);
void ProvideXml(FunctionTables& tables);

}  // namespace host
