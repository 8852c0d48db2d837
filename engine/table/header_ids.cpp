/*
 * Gives header cells without an ID one made of their place in the table and the beginning of their
 * text. Each ID is checked against the document's structure tree and written before the next is
 * made.
 */
#include "engine/table/header_ids.h"

#include "engine/table/cell_element.h"
#include "engine/tagtree/element_ids.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

// Counts a surrogate pair as one character and never cuts it apart: its second half is taken along
// without being counted. "Quantity sold" gives "Quantity".
std::u16string GetBeginning(const std::u16string& text) {
  constexpr int kCharacters = 8;
  const auto isSecondHalf = [](char16_t unit) { return unit >= 0xDC00 && unit <= 0xDFFF; };
  size_t end = 0;
  for (int count = 0; end < text.size() && (isSecondHalf(text[end]) || ++count <= kCharacters);) ++end;
  return text.substr(0, end);
}

std::u16string MakeUniqueHeaderId(const CTableEditor_RowItem& row, const CTableEditor_DataItem& cell) {
  QPD_StructTree* tree = StructNodeGetTree(cell.element->GetHostNode());
  const std::u16string place = FormatWString(u"R%dC%d", row.rowIndex + 1, cell.columnIndex + 1);
  const std::u16string text = cell.text.empty() ? std::u16string() : u"_" + GetBeginning(cell.text);
  std::u16string id = place + text;
  // If "R1C1_Name" and "R1C1_#1_Name" are taken, the result is "R1C1_#2_Name"; without text the
  // first alternative is "R1C1_#1".
  for (int counter = 1; IsIdUsed(tree, id); ++counter) id = place + FormatWString(u"_#%d", counter) + text;
  return id;
}

}  // namespace

bool AssignHeaderIds(const CTableEditor_Table& table) {
  bool isWritten = false;
  for (const CTableEditor_RowItem& row : table.rows) {
    if (!row.IsDrawn()) continue;
    for (const CTableEditor_DataItem& cell : row.cells) {
      // An existing ID is kept, since other cells may already name this one by it.
      if (GetCellType(*cell.element) == kHeaderCell && cell.element->GetID().empty())
        isWritten |= cell.element->SetID(MakeUniqueHeaderId(row, cell));
    }
  }
  return isWritten;
}

}  // namespace lumarch
