/*
 * Registers the PDF operations group by group, four groups through a HandleTables and two in the
 * tables directly.
 */
#include "platform/host/pdf/provide.h"

#include "platform/host/pdf/provide_parts.h"

namespace host {

void ProvidePdf(FunctionTables& tables) {
  HandleTables handles(tables);
  ProvideObjects(handles);
  ProvidePdfArrays(handles);
  ProvideDictionaries(handles);
  ProvideStreams(handles);
  ProvidePdfDocuments(tables);
  ProvideWriter(tables);
}

}  // namespace host
