#include "engine/table/table_model.h"

#include <algorithm>

#include "engine/document/page_index.h"
#include "engine/table/cell_element.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = std::shared_ptr<ITagTreeNode>;

/// No real cell spans more; a damaged one must not take all memory.
constexpr int kGreatestSpan = 1000;

class TableReader {
 public:
  TableReader(QPD_Document* document, const Node& table) : document_(document), table_(table) {}

  TableParts Read() {
    ReadKids(table_, {});
    return std::move(parts_);
  }

 private:
  /// Where the walk stands.
  struct Place {
    Node row;
    int rowIndex = 0;
    Node cell;
    int columnIndex = 0;
    int gridColumn = 0;
    int endRow = 0;
    bool isInInnerTable = false;
  };

  void ReadKids(const Node& element, const Place& place) {
    int columns = 0;
    int gridColumn = 0;
    for (int i = 0; const Node kid = element->GetChild(i); ++i) {
      if (kid->GetKind() != kStructElement) {
        AddReference(kid, place);
        continue;
      }
      const std::u16string type = kid->GetType();
      Place inner = place;
      inner.isInInnerTable |= type == u"Table";
      if (type == u"TR" && !place.row && !place.isInInnerTable) {
        inner.row = kid;
        inner.rowIndex = rows_++;
      } else if (element == place.row && (type == u"TH" || type == u"TD")) {
        inner.cell = kid;
        inner.columnIndex = columns++;
        inner.endRow = place.rowIndex + std::clamp(ReadSpan(*kid, kRowSpan), 1, kGreatestSpan);
        gridColumn = PlaceCell(gridColumn, std::clamp(ReadSpan(*kid, kColumnSpan), 1, kGreatestSpan), &inner);
      }
      ReadKids(kid, inner);
    }
  }

  /// Puts the cell into the first column that no cell from above takes. Returns where the next cell may begin.
  int PlaceCell(int column, int columnSpan, Place* cell) {
    const auto isTaken = [&](int place) { return place < std::ssize(free_) && free_[place] > cell->rowIndex; };
    while (isTaken(column)) ++column;
    cell->gridColumn = column;
    const int end = column + columnSpan;
    if (end > std::ssize(free_)) free_.resize(end);
    std::fill(free_.begin() + column, free_.begin() + end, cell->endRow);
    return end;
  }

  void AddReference(const Node& reference, const Place& place) {
    if (reference->GetKind() == kStructObjectReference && !reference->GetReferencedObject()) return;
    QPD_Dictionary* page = StructNodeGetPage(reference->GetHostNode());
    const int pageIndex = GetIndexOfPage(document_, page);
    if (pageIndex < 0) return;
    CTableEditor_Table& part = parts_[pageIndex];
    part.element = table_;
    part.page = page;
    if (!place.row) return part.references.push_back(reference);
    CTableEditor_RowItem& row = GetLast(part.rows, place.row);
    row.rowIndex = place.rowIndex;
    if (!place.cell) return row.references.push_back(reference);
    CTableEditor_DataItem& cell = GetLast(row.cells, place.cell);
    cell.columnIndex = place.columnIndex;
    cell.gridColumn = place.gridColumn;
    cell.endRow = place.endRow;
    cell.references.push_back(reference);
  }

  /// Returns the row or cell of the element. It comes into a part with its first content on that page.
  template <typename Item>
  static Item& GetLast(std::vector<Item>& items, const Node& element) {
    if (items.empty() || items.back().element != element) items.emplace_back().element = element;
    return items.back();
  }

  QPD_Document* document_;
  const Node table_;
  TableParts parts_;
  int rows_ = 0;
  /// For each column the first row that no cell takes yet.
  std::vector<int> free_;
};

}  // namespace

TableParts BuildTableModel(QPD_Document* document, const Node& table) { return TableReader(document, table).Read(); }

}  // namespace lumarch
