#include "platform/host/pdf/provide.h"

#include "platform/host/pdf/provide_parts.h"

namespace host {

void ProvidePdf(FunctionTables& tables) {
  ProvideObjects(tables);
  ProvidePdfArrays(tables);
  ProvideDictionaries(tables);
  ProvideStreams(tables);
  ProvidePdfDocuments(tables);
  ProvideWriter(tables);
}

}  // namespace host
