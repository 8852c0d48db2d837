#include "platform/host/pdfua/table_filler.h"

#include <algorithm>

#include "platform/host/validation/element_rules.h"

namespace host {

namespace {

/// No real table is as wide; a damaged one must not take all memory.
constexpr size_t kMostColumns = 1000;

using Elements = std::vector<QPD_StructElement*>;

Elements KidsOf(const QPD_StructElement& parent, std::initializer_list<const char*> types) {
  Elements kids;
  for (QPD_StructNode* kid : parent.Kids())
    if (QPD_StructElement* element = kid->Element())
      if (std::ranges::find(types, StandardType(*element)) != types.end()) kids.push_back(element);
  return kids;
}

size_t Span(const QPD_StructElement& cell, const char* key) {
  QPD_Object* value = cell.Attribute("Table", key);
  return static_cast<size_t>(std::max(value ? value->Integer(1) : 1, 1));
}

void SetSpan(QPD_StructElement* cell, const char* key, size_t span) {
  if (Span(*cell, key) != span) cell->SetAttribute("Table", key, NewInteger(static_cast<int64_t>(span)));
}

/// The rows of one section, laid from left to right.
class Section {
 public:
  Section(QPD_StructTree& tree, Elements rows) : tree_(tree), rows_(std::move(rows)) {}

  /// Shortens spans that have no room. Answers how wide the widest row is.
  size_t Lay() {
    size_t width = 0;
    std::vector<size_t> taken;
    for (size_t row = 0; row < rows_.size(); ++row) {
      size_t column = 0;
      for (QPD_StructElement* cell : KidsOf(*rows_[row], {"TH", "TD"})) {
        while (column < taken.size() && taken[column] > 0) ++column;
        size_t end = column + 1;
        const size_t wanted = std::min(column + Span(*cell, "ColSpan"), kMostColumns);
        while (end < wanted && (end >= taken.size() || taken[end] == 0)) ++end;
        const size_t rows = std::min(Span(*cell, "RowSpan"), rows_.size() - row);
        SetSpan(cell, "ColSpan", end - column);
        SetSpan(cell, "RowSpan", rows);
        taken.resize(std::max(taken.size(), end));
        std::fill(taken.begin() + column, taken.begin() + end, rows);
        column = end;
      }
      missing_.push_back(std::ranges::count(taken, size_t{0}));
      widths_.push_back(taken.size());
      width = std::max(width, taken.size());
      for (size_t& rows : taken) rows = rows > 0 ? rows - 1 : 0;
    }
    return width;
  }

  void Fill(size_t width) {
    for (size_t row = 0; row < rows_.size(); ++row)
      for (size_t i = missing_[row] + width - widths_[row]; i > 0; --i)
        tree_.Insert(tree_.NewElement("TD", rows_[row]->Page()), rows_[row],
                     static_cast<int>(rows_[row]->Kids().size()));
  }

 private:
  QPD_StructTree& tree_;
  Elements rows_;
  /// For each row the columns without a cell, and the width up to there.
  std::vector<size_t> missing_;
  std::vector<size_t> widths_;
};

}  // namespace

void FillTable(QPD_StructTree& tree, const QPD_StructElement& table) {
  std::vector<Section> sections{{tree, KidsOf(table, {"TR"})}};
  for (QPD_StructElement* part : KidsOf(table, {"THead", "TBody", "TFoot"}))
    sections.emplace_back(tree, KidsOf(*part, {"TR"}));
  size_t width = 0;
  for (Section& section : sections) width = std::max(width, section.Lay());
  for (Section& section : sections) section.Fill(width);
}

}  // namespace host
