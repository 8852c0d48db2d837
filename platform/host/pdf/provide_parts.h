// The parts of `ProvidePdf`, one for each header of the interface.
#pragma once

#include "platform/host/pdf/handle_tables.h"

namespace host {

void ProvideObjects(HandleTables& tables);
void ProvidePdfArrays(HandleTables& tables);
void ProvideDictionaries(HandleTables& tables);
void ProvideStreams(HandleTables& tables);
void ProvidePdfDocuments(FunctionTables& tables);
void ProvideWriter(FunctionTables& tables);

}  // namespace host
