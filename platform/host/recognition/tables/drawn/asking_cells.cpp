#include "platform/host/recognition/tables/drawn/asking_cells.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// What a row of drawn cells is to a form.
struct FormRow {
  float top = 0;
  int cells = 0;
  int asking = 0;          // those with a field and its name
  int bare = 0;            // those with a field alone
  int texts = 0;           // those with text alone
  bool hasName = false;    // the first one has text alone
  bool isHeading = false;  // a single text over all columns
  bool isField = false;    // a single field there

  bool HasFields() const { return asking + bare > 0; }
  bool AsksInAllCells() const { return asking == cells; }
};

/// Whether the cell holds a single text, and no heads that have no cells of their own.
bool HoldsOneText(const PagePieces& page, const TableRules& rules, const FoundCell& cell) {
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(cell.texts);
  return lines.size() == 1 && lines.front().chunks.size() == 1;
}

/// Returns the rows of cells that may be those of a form; none where no field is, or where somebody has framed a table.
std::vector<FormRow> ReadRows(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  const std::vector<FloatRect> fields = page.Fields();
  const auto holdsField = [&fields](const FoundCell& cell) {
    return std::ranges::any_of(fields, [&cell](const FloatRect& field) { return HoldsCenter(cell.box, field); });
  };
  if (page.isSelection || std::ranges::none_of(table.cells, holdsField)) return {};
  const std::vector<const FoundCell*> asking = FindAskingCells(page, table);
  std::vector<FormRow> rows;
  int number = -1;
  for (const FoundCell& cell : table.cells) {
    if (cell.row != number) rows.push_back({cell.box.top});
    number = cell.row;
    FormRow& row = rows.back();
    ++row.cells;
    if (std::ranges::find(asking, &cell) != asking.end())
      ++row.asking;
    else if (holdsField(cell))
      ++row.bare;
    else
      row.texts += !cell.texts.empty();
    row.hasName |= cell.column == 0 && row.texts > 0;
    row.isField = cell.columnSpan == table.columns && row.bare > 0;
    row.isHeading = cell.columnSpan == table.columns && row.texts > 0 && HoldsOneText(page, rules, cell);
  }
  return rows;
}

}  // namespace

std::vector<const FoundCell*> FindAskingCells(const PagePieces& page, const FoundTable& table) {
  const std::vector<FloatRect> fields = page.Fields();
  std::vector<const FoundCell*> asking;
  for (const FoundCell& cell : table.cells)
    if (std::ranges::any_of(fields, [&](const FloatRect& field) {
          // A printed box is no name, nor is the unit or the answer behind a field.
          const auto isName = [&](int text) {
            return HasLetter(page.texts[text].text) && page.texts[text].box.left < field.right;
          };
          return HoldsCenter(cell.box, field) && std::ranges::any_of(cell.texts, isName);
        }))
      asking.push_back(&cell);
  return asking;
}

int CountHeadings(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  const std::vector<FormRow> rows = ReadRows(page, rules, table);
  const auto areHeadingAndNext = [](const FormRow& row, const FormRow& next) { return row.isHeading && !next.isField; };
  int count = 0;
  while (count + 1 < std::ssize(rows) && areHeadingAndNext(rows[count], rows[count + 1])) ++count;
  return count;
}

FoundForm FindForm(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  const std::vector<FormRow> rows = ReadRows(page, rules, table);
  int questions = 0;
  int heads = 0;  // as many cells as rows below them have
  bool isBelowFields = false;
  const FormRow* last = nullptr;
  bool lastAsks = false;
  std::optional<float> heading;
  std::optional<float> change;
  for (const FormRow& row : rows) {
    const FormRow& next = &row == &rows.back() ? row : (&row)[1];
    // Above rows that go on below the same heads, it is the name of a group, and above a single field its label.
    const bool goesOn = last && next.cells == heads && next.AsksInAllCells() == last->AsksInAllCells();
    if (row.isHeading && isBelowFields && !heading && !goesOn && !next.isField) heading = row.top;
    if (!row.HasFields() && row.texts < 2) continue;  // it belongs to the next one
    if (!row.HasFields()) heads = row.cells;
    const bool asks = row.HasFields() && row.bare == 0 && !row.hasName;
    if (asks) questions += row.asking;
    if (last && asks != lastAsks && !change) change = last[1].top;
    isBelowFields |= row.HasFields();
    last = &row;
    lastAsks = asks;
  }
  const bool isForm = questions > 1;
  return {isForm, heading || !isForm ? heading : change};
}

}  // namespace host
