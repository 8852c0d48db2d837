#include "platform/host/validation/table_rules.h"

#include <algorithm>
#include <vector>

namespace host {

namespace {

constexpr int kLargestSpan = 10000;

int Span(const QPD_StructElement& cell, std::string_view key) {
  QPD_Object* value = cell.Attribute("Table", key);
  return value ? std::clamp(value->Integer(1), 1, kLargestSpan) : 1;
}

/// How the cells of a table fill its rows.
class Grid {
 public:
  void BeginRow() {
    width_ = 0;
    for (Reach& cell : reaching_) {
      width_ += cell.columns;
      --cell.rows;
    }
    std::erase_if(reaching_, [](const Reach& cell) { return cell.rows == 0; });
  }

  void AddCell(int columns, int rows) {
    width_ += columns;
    if (rows > 1) reaching_.push_back({columns, rows - 1});
  }

  void EndRow() {
    if (firstWidth_ < 0) firstWidth_ = width_;
    isRegular_ = isRegular_ && width_ == firstWidth_;
  }

  /// Each row has as many columns as the first, and no cell reaches out at the bottom.
  bool IsRegular() const { return isRegular_ && reaching_.empty(); }

 private:
  struct Reach {
    int columns;
    int rows;
  };

  /// Cells that reach into the rows below.
  std::vector<Reach> reaching_;
  int64_t width_ = 0;
  int64_t firstWidth_ = -1;
  bool isRegular_ = true;
};

/// The rows of the table in order, those of its sections included.
std::vector<QPD_StructElement*> Rows(const QPD_StructElement& table) {
  std::vector<QPD_StructElement*> rows;
  for (QPD_StructNode* kid : table.Kids()) {
    QPD_StructElement* element = kid->Element();
    if (!element) continue;
    const std::string type = StandardType(*element);
    if (type == "TR") rows.push_back(element);
    if (type != "THead" && type != "TBody" && type != "TFoot") continue;
    for (QPD_StructNode* row : element->Kids())
      if (row->Element() && StandardType(*row->Element()) == "TR") rows.push_back(row->Element());
  }
  return rows;
}

}  // namespace

std::string StandardType(const QPD_StructElement& element) { return element.MappedTypeInNamespaces(); }

void ExamineTable(QPD_StructElement& table, Findings& findings) {
  Grid grid;
  bool hasHeaders = false;
  for (const QPD_StructElement* row : Rows(table)) {
    grid.BeginRow();
    for (QPD_StructNode* kid : row->Kids()) {
      const QPD_StructElement* cell = kid->Element();
      const std::string type = cell ? StandardType(*cell) : std::string();
      if (type != "TH" && type != "TD") continue;
      hasHeaders = hasHeaders || type == "TH";
      grid.AddCell(Span(*cell, "ColSpan"), Span(*cell, "RowSpan"));
    }
    grid.EndRow();
  }
  const QPD_ValidatorElementLocation place{&table};
  if (!hasHeaders) findings.Fail(Rule::kTableHeaders, place);
  if (!grid.IsRegular()) findings.Fail(Rule::kTableRegularity, place);
  QPD_Object* summary = table.Attribute("Table", "Summary");
  if (!summary || summary->Text().empty()) findings.Fail(Rule::kTableSummary, place);
}

}  // namespace host
