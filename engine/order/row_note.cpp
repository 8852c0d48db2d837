/*
 * Writes down in a PDF dictionary what a table row was like, and makes rows anew from that. A note
 * grows in three steps: Describe for the table, AddRow for the row, AddCell for the cell. The
 * later two work on a copy, so one note of a table serves many rows, and one of a row many cells.
 * The getters read single entries, while MakeRow and MakeFreeRows turn them back into elements.
 * Head and continuation are written only when they hold, and read by whether the key exists.
 */
#include "engine/order/row_note.h"

#include <algorithm>
#include <iterator>

#include "engine/content/rects.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

// These names are stored with the notes, so a changed one makes existing notes unreadable.
constexpr char kRow[] = "Row", kRowCount[] = "Rows", kGroup[] = "Group", kGoesOn[] = "GoesOn", kHead[] = "Head";
constexpr char kFreeRows[] = "FreeRows", kColumnCount[] = "Columns";
constexpr char kCells[] = "Cells", kCell[] = "Cell", kType[] = "S", kId[] = "ID";
// DescribeCell saves these attributes and MakeCell sets them again. One that is not listed is lost
// when the row is made anew.
constexpr const char* kAttributes[] = {kRowSpan, kColumnSpan, "Scope", "Headers"};

const char* GetKeyOfPage(int offset) { return offset < 0 ? "Before" : offset > 0 ? "Behind" : "Table"; }

QPD_Dictionary* DescribeCell(const Node& cell) {
  QPD_Dictionary* note = PDFDictionaryNew();
  PDFDictionarySetName(note, kType, WideToUtf8(cell->GetType()).c_str());
  if (const std::u16string id = cell->GetID(); !id.empty()) PDFDictionarySetUnicodeText(note, kId, id.c_str());
  // The note gets a clone of the value itself, not a reference to it, so it does not depend on the
  // element that may go.
  for (const char* key : kAttributes)
    if (QPD_Object* value = cell->GetAttribute(kTableOwner, key))
      PDFDictionarySetDirect(note, key, PDFObjectClone(PDFObjectGetDirect(value), 0));
  return note;
}

// The counterpart of DescribeCell. Each cell goes behind the last one of the row, so the calls
// have to follow the order of the cells.
void MakeCell(CTagTree& tree, QPD_Page* page, const Node& row, QPD_Dictionary* note) {
  const Node cell = tree.CreateNode(
      {{row, row->GetLastChild(), PDFPageGetDict(page)}, u"", HostText(PDFDictionaryGetUnicodeText, note, kType)});
  if (const std::u16string id = HostText(PDFDictionaryGetUnicodeText, note, kId); !id.empty()) cell->SetID(id);
  for (const char* key : kAttributes)
    if (QPD_Object* value = PDFDictionaryGetElement(note, key))
      cell->SetAttribute(kTableOwner, key, PDFObjectClone(value, 0));
}

/// The kid of the table that the row is in or is itself.
Node FindGroup(const Node& row) {
  // A row right below the table stands for itself, and callers take that equality as having no
  // group. An empty row stays empty.
  return row && !IsOfType(row->GetParentNode(), {u"Table"}) ? row->GetParentNode() : row;
}

}  // namespace

DictionaryHolder CopyDictionary(QPD_Dictionary* dictionary) {
  return DictionaryHolder(PDFObjectGetDict(PDFObjectClone(AsObject(dictionary), 0)));
}

// The entry for the cell makes the difference. MakeFreeRows takes it out of the notes that it
// writes, so its rows do not count as waiting.
bool RowNote::Waits(const Node& row) {
  return PDFDictionaryKeyExist(PDFDictionaryGetDict(row->GetNodeDict(), kKey), kCell) != 0;
}

DictionaryHolder RowNote::Describe(const Node& table, int pageIndex, const ITagTree::Nodes& freeRows) {
  DictionaryHolder note(PDFDictionaryNew());
  auto places = table->GetPageIndexes();
  for (const int offset : {-1, 0, 1}) {
    // For a page that is not known yet, this adds an entry to the local copy only.
    const FloatRect box = Unite(places[pageIndex + offset]);
    if (HasExtent(box)) PDFDictionarySetDirect(note, GetKeyOfPage(offset), AsObject(MakeArray(box)));
  }
  const ITagTree::Nodes rows = CollectRows(table);
  PDFDictionarySetInteger(note, kRowCount, static_cast<int>(rows.size()));
  // The key for free rows stays away here, and that is how KnowsFreeRows can tell.
  if (freeRows.empty()) return note;
  QPD_Array* numbers = PDFArrayNew();
  for (const Node& row : freeRows)
    PDFArrayAdd(numbers, PDFNumberNewInteger(static_cast<int>(std::ranges::find(rows, row) - rows.begin())), nullptr);
  PDFDictionarySetDirect(note, kFreeRows, AsObject(numbers));
  PDFDictionarySetInteger(note, kColumnCount, CountColumns(table));
  return note;
}

DictionaryHolder RowNote::AddRow(QPD_Dictionary* table, const Node& row, int pageIndex) {
  DictionaryHolder note = CopyDictionary(table);
  // The number is the index among the rows that the table has right now. The row must still be in
  // it, and so must those before it: if row 3 went first, row 4 would be noted as 3.
  const ITagTree::Nodes rows = CollectRows(FindTableOfRow(row));
  PDFDictionarySetInteger(note, kRow, static_cast<int>(std::ranges::find(rows, row) - rows.begin()));
  if (const Node group = FindGroup(row); group != row)
    PDFDictionarySetName(note, kGroup, WideToUtf8(group->GetType()).c_str());
  // References without a page have a negative index and do not count as a part on another page.
  const auto isElsewhere = [&](const Node& one) {
    return one->GetPageIndex() >= 0 && one->GetPageIndex() != pageIndex;
  };
  if (FindReference(row, isElsewhere)) PDFDictionarySetBoolean(note, kGoesOn, 1);
  if (IsHeaderRow(row)) PDFDictionarySetBoolean(note, kHead, 1);
  QPD_Array* cells = PDFArrayNew();
  // The place in this array is the index that AddCell stores and IsOfSeveralRows takes.
  for (const Node& cell : GetCells(row)) PDFArrayAdd(cells, AsObject(DescribeCell(cell)), nullptr);
  PDFDictionarySetDirect(note, kCells, AsObject(cells));
  return note;
}

DictionaryHolder RowNote::AddCell(QPD_Dictionary* row, int index) {
  DictionaryHolder note = CopyDictionary(row);
  PDFDictionarySetInteger(note, kCell, index);
  return note;
}

// Each cell needs a type, since MakeCell creates its element with it. A note without cells does
// not pass either, as no index is below zero.
bool RowNote::IsSound() const {
  QPD_Array* cells = PDFDictionaryGetArray(note_, kCells);
  for (int i = 0; i < CountCells(); ++i)
    if (HostText(PDFDictionaryGetUnicodeText, PDFArrayGetDict(cells, i), kType).empty()) return false;
  return GetCell() >= 0 && GetCell() < CountCells();
}

FloatRect RowNote::GetTable(int offset) const { return PDFDictionaryGetRect(note_, GetKeyOfPage(offset)); }

// Thirteen numbers: the row count, and four edges for each of three pages. The count is negative,
// so in ascending order a state with 12 rows comes before one with 10.
std::vector<float> RowNote::GetState() const {
  std::vector<float> state = {static_cast<float>(-CountRows())};
  for (const int offset : {-1, 0, 1}) {
    const auto [left, bottom, right, top] = GetTable(offset);
    state.insert(state.end(), {left, bottom, right, top});
  }
  return state;
}

int RowNote::GetRow() const { return PDFDictionaryGetInteger(note_, kRow); }

int RowNote::CountRows() const { return PDFDictionaryGetInteger(note_, kRowCount); }

int RowNote::GetCell() const { return PDFDictionaryGetInteger(note_, kCell); }

int RowNote::CountCells() const { return PDFArrayGetCount(PDFDictionaryGetArray(note_, kCells)); }

bool RowNote::IsOfSeveralRows(int cell) const {
  return PDFDictionaryGetInteger(PDFArrayGetDict(PDFDictionaryGetArray(note_, kCells), cell), kRowSpan) > 1;
}

bool RowNote::IsHead() const { return PDFDictionaryKeyExist(note_, kHead) != 0; }

bool RowNote::KnowsFreeRows() const { return PDFDictionaryKeyExist(note_, kFreeRows) != 0; }

bool RowNote::GoesOn() const { return PDFDictionaryKeyExist(note_, kGoesOn) != 0; }

// The map needs at least one row, as the table is found through the first. It is passed by value
// because the new rows are added to it on the way.
void RowNote::MakeFreeRows(CTagTree& tree, QPD_Page* page, std::map<int, Node> rows) const {
  QPD_Array* numbers = PDFDictionaryGetArray(note_, kFreeRows);
  const Node table = FindTableOfRow(rows.begin()->second);
  // A damaged note may ask for many.
  const int columns = std::min(PDFDictionaryGetInteger(note_, kColumnCount), CountColumns(table));
  // The row count and the places of the table stay in the copy, so GetState gives the same for the
  // new notes as for this one. OpenRow compares them by it.
  const DictionaryHolder free = CopyDictionary(note_);
  // Group, continuation and cell belong to the row of this note, not to the free ones.
  PDFDictionaryRemoveKey(free, kGroup);
  PDFDictionaryRemoveKey(free, kGoesOn);
  PDFDictionaryRemoveKey(free, kCell);
  QPD_Array* cells = PDFArrayNew();
  for (int i = 0; i < columns; ++i) {
    QPD_Dictionary* cell = PDFDictionaryNew();
    PDFDictionarySetName(cell, kType, "TD");
    PDFArrayAdd(cells, AsObject(cell), nullptr);
  }
  PDFDictionarySetDirect(free, kCells, AsObject(cells));
  for (int i = 0; i < PDFArrayGetCount(numbers); ++i) {
    const int number = static_cast<int>(PDFArrayGetNumber(numbers, i));
    // This is the first row whose old number is not smaller. With the same number the row is there
    // already; otherwise it is the neighbour below.
    const auto next = rows.lower_bound(number);
    if (next != rows.end() && next->first == number) continue;
    const Node above = next == rows.begin() ? nullptr : std::prev(next)->second;
    const Node row = RowNote(free).MakeRow(tree, page, table, {above, next == rows.end() ? nullptr : next->second});
    // Rows that come back later find their places by it.
    PDFDictionarySetInteger(free, kRow, number);
    // Each row gets a copy of its own, as the number in the shared one changes with the next
    // round. Detach releases it from the holder, so that it stays with the row.
    PDFDictionarySetDirect(row->GetNodeDict(), kKey, AsObject(CopyDictionary(free).Detach()));
    // The next number can find this row as its neighbour. With 2 and 5 back and 3 and 4 free, 3
    // goes between 2 and 5, and then 4 between 3 and 5.
    rows[number] = row;
  }
}

Node RowNote::MakeRow(CTagTree& tree, QPD_Page* page, const Node& table, const std::pair<Node, Node>& around) const {
  const auto& [above, below] = around;
  const std::u16string type = HostText(PDFDictionaryGetUnicodeText, note_, kGroup);
  // An empty type stands for a row right below the table, so it fits only a neighbour that is in
  // no group.
  const auto isInSuch = [&](const Node& row) {
    const Node group = FindGroup(row);
    return row && (group == row ? type.empty() : group->GetType() == type);
  };
  TagNodeInsertPos place;
  // The row above is tried first. When a TBody row comes back between a THead and a TBody, the one
  // above does not fit, and the new row goes before the one below, into its TBody.
  if (isInSuch(above)) {
    place = {above->GetParentNode(), above, nullptr};
  } else if (isInSuch(below)) {
    place = {below->GetParentNode(), below->GetPrevSibling(), nullptr};
  } else {
    // Neither neighbour has the right group, so the place is among the children of the table:
    // behind the group of the row above, else before that of the row below, else at the end.
    place = {table,
             above   ? FindGroup(above)
             : below ? FindGroup(below)->GetPrevSibling()
                     : table->GetLastChild(),
             nullptr};
    // The noted group is made at that place, and the row becomes its first child.
    if (!type.empty()) place = {tree.CreateNode({place, u"", type}), nullptr, nullptr};
  }
  // The page is set last, because each branch above replaces the whole place and leaves the page
  // empty.
  place.page = PDFPageGetDict(page);
  const Node row = tree.CreateNode({place, u"", u"TR"});
  QPD_Array* cells = PDFDictionaryGetArray(note_, kCells);
  for (int i = 0; i < PDFArrayGetCount(cells); ++i) MakeCell(tree, page, row, PDFArrayGetDict(cells, i));
  return row;
}

}  // namespace lumarch
