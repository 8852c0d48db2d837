// The parts of `ProvidePdf`, one for each header of the interface.
#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

void ProvideObjects(FunctionTables& tables);
void ProvidePdfArrays(FunctionTables& tables);
void ProvideDictionaries(FunctionTables& tables);
void ProvideStreams(FunctionTables& tables);
void ProvidePdfDocuments(FunctionTables& tables);
void ProvideWriter(FunctionTables& tables);

}  // namespace host
