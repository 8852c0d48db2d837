/*
 * Fills a function table group by group; a second call with the same table stops the program,
 * since no operation may be provided twice.
 */
#include "platform/host/base/provide.h"

#include "platform/host/base/provide_parts.h"

namespace host {

void ProvideBase(FunctionTables& tables) {
  ProvideByteStrings(tables);
  ProvideWideStrings(tables);
  ProvidePdfText(tables);
  ProvideArrays(tables);
  ProvideGeometry(tables);
  ProvideColors(tables);
  ProvideFiles(tables);
  ProvideDigests(tables);
  ProvideDates(tables);
  ProvideXml(tables);
}

}  // namespace host
