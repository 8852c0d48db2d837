/*
 * Hands the tables to one provider after another, each adding the operations of its own group.
 */
#include "platform/host/content/provide.h"

#include "platform/host/content/provide_parts.h"

namespace host {

void ProvideContent(FunctionTables& tables) {
  ProvidePages(tables);
  ProvideForms(tables);
  ProvidePageObjects(tables);
  ProvideTextObjects(tables);
  ProvideMarks(tables);
  ProvideSelectionDocuments(tables);
}

}  // namespace host
