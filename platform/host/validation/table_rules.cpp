/*
 * Checks one table for header cells, a regular grid and a summary, and appends each broken rule to
 * the caller's list without clearing it.
 */
#include "platform/host/validation/table_rules.h"

#include <algorithm>

#include "platform/host/structure/table_layout.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

/// True when the table has header cells. Those that stand in no row count, too.
bool HasHeaders(const QPD_StructElement& parent) {
  // Goes down through rows and groups, but not into a TD or a nested Table, so the headers of an
  // inner table do not count for the outer one.
  return std::ranges::any_of(parent.Kids(), [](QPD_StructNode* kid) {
    const QPD_StructElement* element = kid->Element();
    const std::string type = element ? StandardType(*element) : "";
    return type == "TH" || (element && type != "TD" && type != "Table" && HasHeaders(*element));
  });
}

}  // namespace

void ExamineTable(const QPD_StructElement& table, std::vector<AccessibilityRule>* broken) {
  if (!HasHeaders(table)) broken->push_back(kTableHeadersRule);
  if (!TableLayout(table).IsRegular()) broken->push_back(kTableRegularityRule);
  QPD_Object* summary = table.Attribute("Table", "Summary");
  if (!summary || IsBlank(summary->Text())) broken->push_back(kTableSummaryRule);
}

}  // namespace host
