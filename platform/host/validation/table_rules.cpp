#include "platform/host/validation/table_rules.h"

#include <algorithm>

#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/table_grid.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

struct Typed {
  const QPD_StructElement* element;
  std::string type;
};

/// The elements right below, those in groups without a meaning of their own included.
std::vector<Typed> ElementsIn(const QPD_StructElement& parent) {
  std::vector<Typed> elements;
  std::vector<QPD_StructNode*> waiting(parent.Kids().rbegin(), parent.Kids().rend());
  while (!waiting.empty()) {
    const QPD_StructElement* element = waiting.back()->Element();
    waiting.pop_back();
    if (!element) continue;
    std::string type = StandardType(*element);
    if (type == "NonStruct") {
      waiting.insert(waiting.end(), element->Kids().rbegin(), element->Kids().rend());
    } else {
      elements.push_back({element, std::move(type)});
    }
  }
  return elements;
}

int Span(const QPD_StructElement& cell, std::string_view key) {
  QPD_Object* value = cell.Attribute("Table", key);
  return value ? value->Integer(1) : 1;
}

/// Goes through the rows of a table, with or without sections.
class TableWalk {
 public:
  explicit TableWalk(const QPD_StructElement& table) {
    for (const Typed& part : ElementsIn(table)) {
      if (part.type == "TR") AddRow(*part.element);
      if (part.type != "THead" && part.type != "TBody" && part.type != "TFoot") continue;
      grid_.EndSection();
      for (const Typed& row : ElementsIn(*part.element))
        if (row.type == "TR") AddRow(*row.element);
      grid_.EndSection();
    }
    grid_.EndSection();
  }

  bool HasHeaders() const { return hasHeaders_; }
  bool IsRegular() const { return grid_.IsRegular(); }

 private:
  void AddRow(const QPD_StructElement& row) {
    for (const auto& [cell, type] : ElementsIn(row)) {
      if (type != "TH" && type != "TD") continue;
      hasHeaders_ = hasHeaders_ || type == "TH";
      grid_.AddCell(Span(*cell, "ColSpan"), Span(*cell, "RowSpan"));
    }
    grid_.EndRow();
  }

  TableGrid grid_;
  bool hasHeaders_ = false;
};

/// Header cells that belong to the table, but stand in no row of it.
bool HasStrayHeaders(const QPD_StructElement& parent) {
  return std::ranges::any_of(ElementsIn(parent), [](const Typed& part) {
    return part.type == "TH" || (part.type != "TD" && part.type != "Table" && HasStrayHeaders(*part.element));
  });
}

}  // namespace

void ExamineTable(const QPD_StructElement& table, std::vector<AccessibilityRule>* broken) {
  const TableWalk walk(table);
  if (!walk.HasHeaders() && !HasStrayHeaders(table)) broken->push_back(kTableHeadersRule);
  if (!walk.IsRegular()) broken->push_back(kTableRegularityRule);
  QPD_Object* summary = table.Attribute("Table", "Summary");
  if (!summary || IsBlank(summary->Text())) broken->push_back(kTableSummaryRule);
}

}  // namespace host
