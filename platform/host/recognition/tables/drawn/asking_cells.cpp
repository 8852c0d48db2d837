#include "platform/host/recognition/tables/drawn/asking_cells.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

struct FormRow {
  float top = 0;
  int cells = 0;
  int asking = 0;          // those with a field and its name
  int bare = 0;            // those with a field alone
  int texts = 0;           // those with text alone
  bool hasName = false;    // the first one has text alone
  bool isHeading = false;  // a single text over all columns
  bool isField = false;    // a single field there, and nothing else

  bool HasFields() const { return asking + bare > 0; }
  bool AsksInAllCells() const { return asking == cells; }
};

std::vector<FormRow> ReadRows(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  const std::vector<FloatRect> fields = page.Fields();
  const std::vector<const FoundCell*> asking = FindAskingCells(page, table);
  // A field may reach over several cells, one for each of its letters.
  const auto holdsField = [&fields](const FoundCell& cell) {
    constexpr float kOverhang = 4;
    return std::ranges::any_of(fields, [&cell](const FloatRect& field) {
      return HoldsCenter(cell.box, field) && Overhang(field, cell.box) < kOverhang;
    });
  };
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
    row.isField = cell.columnSpan == table.columns && row.bare > 0 && cell.texts.empty();
    row.isHeading = cell.columnSpan == table.columns && row.texts > 0 && HoldsOneText(page, rules, cell);
  }
  return rows;
}

}  // namespace

std::vector<const FoundCell*> FindAskingCells(const PagePieces& page, const FoundTable& table) {
  const std::vector<FloatRect> fields = page.Fields();
  // The unit or the answer behind a field is no name.
  const auto names = [&page](int text, const FloatRect& field) {
    return HasLetter(page.texts[text].text) && page.texts[text].box.left < field.right;
  };
  std::vector<const FoundCell*> asking;
  for (const FoundCell& cell : table.cells)
    if (std::ranges::any_of(fields, [&](const FloatRect& field) {
          return HoldsCenter(cell.box, field) &&
                 std::ranges::any_of(cell.texts, [&](int text) { return names(text, field); });
        }))
      asking.push_back(&cell);
  return asking;
}

bool HoldsOneText(const PagePieces& page, const TableRules& rules, const FoundCell& cell) {
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(cell.texts);
  return lines.size() == 1 && lines.front().chunks.size() == 1;
}

FoundForm FindForm(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  if (page.Fields().empty()) return {};
  const std::vector<FormRow> rows = ReadRows(page, rules, table);
  if (std::ranges::none_of(rows, &FormRow::HasFields)) return {};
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
    const bool isLabel = next.HasFields() && (goesOn || next.isField);
    if (row.isHeading && isBelowFields && !heading && !isLabel) heading = row.top;
    if (!row.HasFields() && row.texts < 2) continue;  // it belongs to the next one
    if (!row.HasFields()) heads = row.cells;
    const bool asks = row.HasFields() && row.bare == 0 && !row.hasName && row.cells != heads;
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
