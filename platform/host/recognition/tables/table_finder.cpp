#include "platform/host/recognition/tables/table_finder.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/areas/boxed_texts.h"
#include "platform/host/recognition/tables/areas/captioned_areas.h"
#include "platform/host/recognition/tables/areas/close_texts.h"
#include "platform/host/recognition/tables/areas/form_lines.h"
#include "platform/host/recognition/tables/areas/page_columns.h"
#include "platform/host/recognition/tables/areas/painted_apart.h"
#include "platform/host/recognition/tables/areas/prose.h"
#include "platform/host/recognition/tables/areas/side_by_side.h"
#include "platform/host/recognition/tables/areas/table_headings.h"
#include "platform/host/recognition/tables/areas/table_parts.h"
#include "platform/host/recognition/tables/areas/unruled_areas.h"
#include "platform/host/recognition/tables/cells/centred_cells.h"
#include "platform/host/recognition/tables/cells/close_cells.h"
#include "platform/host/recognition/tables/cells/grouped_heads.h"
#include "platform/host/recognition/tables/cells/justified_cells.h"
#include "platform/host/recognition/tables/cells/typewriter_columns.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/chunks/table_texts.h"
#include "platform/host/recognition/tables/drawn/cell_grounds.h"
#include "platform/host/recognition/tables/drawn/field_rows.h"
#include "platform/host/recognition/tables/drawn/grid_table.h"
#include "platform/host/recognition/tables/drawn/outer_rows.h"
#include "platform/host/recognition/tables/drawn/rule_grid.h"
#include "platform/host/recognition/tables/drawn/ruled_areas.h"
#include "platform/host/recognition/tables/mirror.h"
#include "platform/host/recognition/tables/picture_columns.h"
#include "platform/host/recognition/tables/row_heads.h"
#include "platform/host/recognition/tables/signs/text_table.h"
#include "platform/host/recognition/tables/spreadsheets/printed_grid.h"
#include "platform/host/recognition/tables/spreadsheets/spreadsheet_tables.h"
#include "platform/host/recognition/tables/symbol_page.h"
#include "platform/host/recognition/tables/table_sum.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// Returns the texts in the box that are in no table yet. `texts` must be ordered by their baselines.
std::vector<int> Inside(const PagePieces& page, const std::vector<int>& texts, const FloatRect& box,
                        const std::vector<bool>& isTaken) {
  constexpr double kDeepest = 50;  // below the middle of its letters
  const auto first = std::partition_point(
      texts.begin(), texts.end(), [&](int index) { return page.texts[index].baseline < box.bottom - kDeepest; });
  std::vector<int> inside;
  for (auto text = first; text != texts.end() && page.texts[*text].baseline < box.top; ++text)
    if (!isTaken[*text] && Holds(box, page.texts[*text])) inside.push_back(*text);
  return inside;
}

/// Whether the table is only the frame of a chart. That frame and the grounds of the plot and the legend look like
/// cells.
bool IsFrameOfChart(const FoundTable& table, const std::vector<Chart>& charts) {
  constexpr double kMuch = 0.2;
  return std::ranges::any_of(charts, [&](const Chart& chart) {
    return chart.HasAllLabels() && HoldsCenter(table.box, chart.box) && Area(chart.box) > kMuch * Area(table.box);
  });
}

/// Whether the table is read from the right, as those in Arabic and Hebrew are. Only its head tells, for the cells may
/// hold anything.
bool BeginsAtRight(const PagePieces& page, const FoundTable& table) {
  int toLeft = 0;
  int toRight = 0;
  for (const FoundCell& cell : table.cells) {
    if (cell.row > 0) break;
    for (int index : cell.texts) ++(IsRightToLeft(page.texts[index].text) ? toLeft : toRight);
  }
  return toLeft > toRight;
}

/// Whether the net of rules cuts lines of text, and is no table. Words go on over its sides then, or from one cell into
/// the next with nothing drawn between them. Such nets are made by the rules between the columns of a page, or by a
/// frame and the ground of its title. Where even a word is cut, a browser has printed the buttons of a bar over the
/// text. The texts must be ordered by their baselines.
bool CutsLines(const PagePieces& page, const std::vector<int>& texts, const RuleNet& net, const FoundTable& table) {
  constexpr double kOneLine = 0.3;  // of the size
  constexpr double kSpace = 0.4;
  constexpr int kByChance = 1;
  std::vector<int> cellOf(page.texts.size(), -1);
  for (size_t cell = 0; cell < table.cells.size(); ++cell)
    for (const int text : table.cells[cell].texts) cellOf[text] = static_cast<int>(cell);
  const auto isDrawnBetween = [&](const TextPiece& word, const TextPiece& next) {
    return std::ranges::any_of(net.vertical, [&](const TableRule& rule) {
      return rule.from < word.Middle() && rule.to > word.Middle() && rule.position > word.box.left &&
             rule.position < next.box.right;
    });
  };
  // Whether the ground of a marked word ends between the two. It ends amid the blanks around the word.
  const auto endsGround = [&](const TextPiece& word, const TextPiece& next) {
    return std::ranges::any_of(net.vertical, [&](const TableRule& rule) {
      return !rule.isDrawn && rule.from < word.Middle() && rule.to > word.Middle() && rule.position > word.box.right &&
             rule.position < next.box.left;
    });
  };
  const auto goesOn = [&](int word, int next) {
    const TextPiece& a = page.texts[word];
    const TextPiece& b = page.texts[next];
    const double blank = b.box.left - a.box.right;
    const bool goesOver = HoldsCenter(net.box, a.box) != HoldsCenter(net.box, b.box);
    if (blank > (goesOver && endsGround(a, b) ? kJustifiedSpace : kSpace) * a.size) return false;
    return goesOver ||
           (cellOf[word] >= 0 && cellOf[next] >= 0 && cellOf[word] != cellOf[next] && !isDrawnBetween(a, b));
  };
  // Whether the two are letters of one word that was painted letter by letter, but stand in different cells.
  const auto isOneWord = [&](int letter, int next) {
    const TextPiece& a = page.texts[letter];
    const TextPiece& b = page.texts[next];
    return next == letter + 1 && a.text.size() + b.text.size() == 2 && Touch(a, b) && !a.hasBlankBehind &&
           cellOf[letter] >= 0 && cellOf[next] >= 0 && cellOf[letter] != cellOf[next];
  };
  int cuts = 0;
  const auto isBelow = [&](int index) { return page.texts[index].baseline < net.box.bottom; };
  for (auto first = std::ranges::partition_point(texts, isBelow); first != texts.end();) {
    const TextPiece& piece = page.texts[*first];
    if (piece.baseline > net.box.top) break;
    std::vector<int> line;
    for (; first != texts.end() && page.texts[*first].baseline - piece.baseline < kOneLine * piece.size; ++first)
      line.push_back(*first);
    std::ranges::sort(line, {}, [&](int index) { return page.texts[index].box.left; });
    if (std::ranges::adjacent_find(line, isOneWord) != line.end()) return true;
    cuts += std::ranges::adjacent_find(line, goesOn) != line.end();
  }
  return cuts > kByChance;
}

/// Adds the words that go on over the edge of the table, because they have no room in the last cell of their row.
void AddOverhang(const PagePieces& page, const std::vector<int>& texts, std::vector<bool>* isTaken, FoundTable* table) {
  constexpr double kOneLine = 0.3;  // of the size
  constexpr double kSpace = 0.4;
  const auto findNext = [&](const TextPiece& word) {
    return std::ranges::find_if(texts, [&](int text) {
      const TextPiece& next = page.texts[text];
      return !(*isTaken)[text] && std::abs(next.baseline - word.baseline) < kOneLine * word.size &&
             next.box.left > word.box.left && next.box.left - word.box.right < kSpace * word.size;
    });
  };
  for (FoundCell& cell : table->cells) {
    if (cell.column + cell.columnSpan < table->columns) continue;
    for (size_t i = 0; i < cell.texts.size(); ++i) {
      const auto next = findNext(page.texts[cell.texts[i]]);
      if (next == texts.end()) continue;
      cell.texts.push_back(*next);
      (*isTaken)[*next] = true;
    }
  }
}

/// Takes out the first column when nothing is left there but the numbers that a spreadsheet program gives its rows.
void DropRowNumbers(const PagePieces& page, FoundTable* table) {
  const auto isFirst = [](const FoundCell& cell) { return cell.column == 0; };
  const auto holdsText = [&](const FoundCell& cell) { return isFirst(cell) && !cell.texts.empty(); };
  const auto isNumbered = [&](const FoundCell& cell) {
    return isFirst(cell) && std::ranges::any_of(page.texts, [&cell](const TextPiece& piece) {
             return piece.isUnread && Holds(cell.box, piece);
           });
  };
  if (table->columns < 2 || std::ranges::any_of(table->cells, holdsText) ||
      std::ranges::none_of(table->cells, isNumbered))
    return;
  std::erase_if(table->cells, [&](const FoundCell& cell) { return isFirst(cell) && cell.columnSpan == 1; });
  for (FoundCell& cell : table->cells) isFirst(cell) ? --cell.columnSpan : --cell.column;
  --table->columns;
}

/// Returns the tables whose cells are drawn, and adds the forms. Takes the texts of tables and drawings out of `texts`.
std::vector<FoundTable> TakeGridTables(const PagePieces& page, const TableRules& rules, std::vector<int>* texts,
                                       std::vector<FloatRect>* forms) {
  // Small nets come first, for lines that decorate a page make a net around its tables.
  std::vector<RuleNet> nets = rules.Nets();
  std::ranges::stable_sort(nets, {}, [](const RuleNet& net) { return Area(net.box); });
  std::vector<FoundTable> tables;
  std::vector<FloatRect> drawings;
  std::vector<bool> isTaken(page.texts.size());
  const auto take = [&](const FloatRect& box) {
    for (const int index : Inside(page, *texts, box, isTaken)) isTaken[index] = true;
  };
  for (size_t i = 0; i < nets.size(); ++i) {
    const RuleNet net = nets[i];
    GridTable grid = BuildGridTable(page, rules, net, Inside(page, *texts, net.box, isTaken));
    if (grid.kind == GridTable::kText && grid.parts.empty()) grid.parts = PartNet(net);
    std::ranges::move(grid.parts, std::back_inserter(nets));
    if (grid.kind == GridTable::kNoTable && !page.isSelection) drawings.push_back(net.box);
    if (grid.kind == GridTable::kForm) forms->push_back(net.box);
    if (grid.kind != GridTable::kTable || CutsLines(page, *texts, net, grid.table)) continue;
    if (net.IsOfGrounds() && !HaveAllCellsGrounds(ChunkReader(page, rules).PartedLines(*texts), grid.table)) continue;
    take(grid.table.box);
    AddOverhang(page, *texts, &isTaken, &grid.table);
    DropRowNumbers(page, &grid.table);
    tables.push_back(std::move(grid.table));
  }
  for (const FloatRect& drawing : drawings) take(drawing);
  std::erase_if(*texts, [&isTaken](int index) { return isTaken[index]; });
  return tables;
}

/// Returns the lines in parts where an area is not a single table; nothing when all areas are.
std::vector<std::vector<ChunkLine>> Part(const std::vector<ChunkLine>& lines, const std::vector<TableArea>& areas,
                                         const TableRules& rules) {
  for (const TableArea& area : areas) {
    for (const auto part : {PartSideBySide, PartAtHeading, PartAtNextHead, PartAtOtherColumns})
      if (std::vector<std::vector<ChunkLine>> parts = part(lines, area); !parts.empty()) return parts;
    if (std::vector<std::vector<ChunkLine>> parts = PartAtBlankLine(lines, area, rules); !parts.empty()) return parts;
  }
  return {};
}

/// Returns the room of some of the lines: it ends at the nearest of all lines above and below them.
LineRoom RoomOf(const std::vector<ChunkLine>& part, const std::vector<ChunkLine>& lines, LineRoom room) {
  if (part.empty()) return room;
  FloatRect box;
  for (const ChunkLine& line : part) box = Union(box, BoxOf(line));
  const auto isBeside = [&box](const TextChunk& chunk) {
    return chunk.box.right < box.left || chunk.box.left > box.right;
  };
  for (const ChunkLine& line : lines) {
    if (std::ranges::all_of(line.chunks, isBeside)) continue;
    if (line.baseline > part.front().baseline) room.top = std::min(room.top, line.baseline);
    if (line.baseline < part.back().baseline) room.bottom = std::max(room.bottom, line.baseline);
  }
  return room;
}

std::vector<TableArea> FindAreas(std::vector<ChunkLine> lines, const TableRules& rules, const LineRoom& room = {}) {
  MarkProse(rules, &lines);
  const auto findIn = [&](const std::vector<std::vector<ChunkLine>>& parts) {
    std::vector<TableArea> areas;
    for (const std::vector<ChunkLine>& part : parts)
      std::ranges::move(FindAreas(part, rules, RoomOf(part, lines, room)), std::back_inserter(areas));
    return areas;
  };
  if (const auto parts = PartPaintedApart(lines); !parts.empty()) return findIn(parts);
  std::vector<ChunkLine> rest = lines;
  std::vector<TableArea> areas = TakeRuledAreas(&rest, rules, room);
  // Headings between lines of a form make no table of them.
  const auto isRow = [](const ChunkLine& line) { return !line.isForm && line.chunks.size() > 1; };
  std::erase_if(areas, [&](const TableArea& area) {
    return area.edges.empty() && std::ranges::count_if(area.lines, isRow) < 2 &&
           std::ranges::any_of(area.lines, &ChunkLine::isForm);
  });
  const PageColumns columns(rest);
  for (TableArea& area : FindUnruledAreas(rest, rules)) {
    if (!columns.AreMixedIn(area)) {
      areas.push_back(std::move(area));
      continue;
    }
    for (const std::vector<ChunkLine>& column : columns.Divide(area.box, rules))
      std::ranges::move(FindUnruledAreas(column, rules), std::back_inserter(areas));
  }
  const std::vector<std::vector<ChunkLine>> parts = Part(lines, areas, rules);
  return parts.empty() ? areas : findIn(parts);
}

/// Whether the tables leave out cells: text beside them belongs to none, or a row is as full as theirs. Below a row of
/// nothing but fields, a full row is no cells, for it names fields that lie outside.
bool LeaveOutCells(const PagePieces& page, const TableRules& rules, const std::vector<int>& texts,
                   const std::vector<FoundTable>& tables) {
  std::vector<bool> isTaken(page.texts.size());
  for (const FoundTable& table : tables) table.MarkTexts(&isTaken);
  std::vector<int> left;
  std::ranges::copy_if(texts, std::back_inserter(left), [&](int text) { return !isTaken[text]; });
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(left);
  return std::ranges::any_of(tables, [&](const FoundTable& table) {
    const auto isBeside = [&](int text) {
      return page.texts[text].Middle() < table.box.top && page.texts[text].Middle() > table.box.bottom;
    };
    const auto isRow = [&](const ChunkLine& line) { return std::ssize(line.chunks) >= table.columns; };
    const bool endsInFields = std::ranges::none_of(
        table.cells, [&](const FoundCell& cell) { return cell.row + 1 == table.rows && !cell.texts.empty(); });
    return std::ranges::any_of(left, isBeside) || (!endsInFields && std::ranges::any_of(lines, isRow));
  });
}

std::optional<FoundTable> ReadAsTable(const PagePieces& page, const TableRules& rules, const std::vector<int>& texts) {
  const ChunkReader reader(page, rules);
  std::vector<ChunkLine> lines = reader.Lines(texts);
  JoinJustifiedCells(page, reader, &lines);
  PartCloseCells(page, rules, &lines);
  PartTypewriterColumns(page, rules, &lines);
  lines = WithHeadingsInRows(page, rules, std::move(lines));
  AddFields(page, &lines);
  TableArea area;
  area.isTold = true;
  for (ChunkLine& line : lines) area.AddBelow(std::move(line));
  PartCloseTexts(page, rules, &area);
  return BuildTextTable(area, rules);
}

std::vector<FoundTable> FindTablesFromLeft(const PagePieces& page, const std::vector<FoundContents>& contents,
                                           const std::vector<Chart>& charts) {
  auto [texts, captions] = FindTextsForTables(page, contents, charts);
  const TableRules rules(page, charts);
  const std::vector<int> running = texts;
  std::vector<TableArea> areas = FindTablesInPrintedGrid(page, rules, texts);
  std::vector<FoundTable> tables;
  std::vector<FloatRect> forms;
  std::vector<ChunkLine> lines;
  if (areas.empty()) {
    tables = TakeGridTables(page, rules, &texts, &forms);
    if (!page.isSelection) DropBoxedNotes(page, &texts);
    lines = ChunkReader(page, rules).Lines(texts);
    areas = FindSpreadsheetTables(page, rules, lines);
  }
  if (areas.empty()) {
    JoinJustifiedCells(page, ChunkReader(page, rules), &lines);
    PartCloseCells(page, rules, &lines);
    PutLabelsInRows(page, ChunkReader(page, rules), &lines);
    PutCentredCellsInRows(&lines);
    lines = WithHeadingsInRows(page, rules, std::move(lines));
    if (page.isSelection) {
      PartTypewriterColumns(page, rules, &lines);
      AddFields(page, &lines);
    }
    JoinAnswers(page.Fields(), &lines);
    if (!page.isSelection) MarkFormLines(page.Fields(), &lines);
    for (FoundTable& table : tables) AddHeadOfGrid(rules, &lines, &table);
    std::ranges::transform(tables, std::back_inserter(forms), &FoundTable::box);
    std::ranges::move(TakeRowsOfFields(page, rules, forms, &lines), std::back_inserter(tables));
    areas = FindAreas(lines, rules);
    for (TableArea& area : areas) PartCloseTexts(page, rules, &area);
    ReadCaptions(captions, lines, &areas);
  }
  for (const TableArea& area : areas) {
    auto table = BuildTextTable(area, rules);
    const auto overlaps = [&](const FloatRect& other) { return Gap(other, table->box) < -1; };
    if (table && std::ranges::none_of(tables, overlaps, &FoundTable::box) && std::ranges::none_of(forms, overlaps))
      tables.push_back(std::move(*table));
  }
  if (page.isSelection && (tables.empty() || LeaveOutCells(page, rules, running, tables)))
    if (auto table = ReadAsTable(page, rules, running)) tables = {std::move(*table)};
  if (!page.isSelection) std::erase_if(tables, [&](const FoundTable& table) { return IsFrameOfChart(table, charts); });
  AddSums(page, lines, &tables);
  for (FoundTable& table : tables) {
    MarkRowHeads(page, &table);
    AddPictureColumns(page, &table);
    for (FoundCell& cell : table.cells) std::sort(cell.texts.begin(), cell.texts.end());
  }
  return tables;
}

/// Finds tables that are read from the right. In a mirror these begin on the left.
std::vector<FoundTable> FindTablesFromRight(const PagePieces& page, const std::vector<FoundContents>& contents,
                                            std::vector<Chart> charts) {
  for (Chart& chart : charts) chart.box = Mirrored(chart.box);
  std::vector<FoundTable> tables = FindTablesFromLeft(Mirrored(page), contents, charts);
  for (FoundTable& table : tables) {
    table.box = Mirrored(table.box);
    for (FoundCell& cell : table.cells) cell.box = Mirrored(cell.box);
  }
  return tables;
}

std::vector<FoundTable> FindTablesOfWords(const PagePieces& page, const std::vector<FoundContents>& contents,
                                          const std::vector<Chart>& charts) {
  std::vector<FoundTable> tables = FindTablesFromLeft(page, contents, charts);
  if (std::ranges::none_of(page.texts, IsRightToLeft, &TextPiece::text)) return tables;
  // Each table is found the way that it is read: only from that side do lists and notes show by their numbers that they
  // are no tables.
  const auto beginsAtRight = [&page](const FoundTable& table) { return BeginsAtRight(page, table); };
  std::erase_if(tables, beginsAtRight);
  for (FoundTable& table : FindTablesFromRight(page, contents, charts)) {
    const auto overlaps = [&](const FoundTable& other) { return Gap(other.box, table.box) < -1; };
    if (beginsAtRight(table) && std::ranges::none_of(tables, overlaps)) tables.push_back(std::move(table));
  }
  return tables;
}

/// Whether several cells show symbols, all of them in rows with words. One symbol alone makes no table, and without
/// words they are parts of a drawing.
bool ShowsSymbols(const FoundTable& table) {
  std::vector<bool> hasWords(table.rows);
  for (const FoundCell& cell : table.cells)
    if (!cell.texts.empty()) hasWords[cell.row] = true;
  const auto showsSymbols = [](const FoundCell& cell) { return !cell.symbols.parts.empty(); };
  const auto isAlone = [&](const FoundCell& cell) { return showsSymbols(cell) && !hasWords[cell.row]; };
  return std::ranges::count_if(table.cells, showsSymbols) > 1 && std::ranges::none_of(table.cells, isAlone);
}

}  // namespace

std::vector<FoundTable> FindTables(const PagePieces& page, const std::vector<FoundContents>& contents,
                                   const std::vector<Chart>& charts) {
  const std::vector<FoundTable> known = FindTablesOfWords(page, contents, charts);
  std::vector<FoundTable> tables = known;
  const SymbolPage symbols(page);
  if (!symbols.HasSymbols()) return tables;
  for (FoundTable& table : FindTablesOfWords(symbols.Pieces(), symbols.Placed(contents), charts)) {
    symbols.TakeSymbols(&table);
    const auto isSame = [&](const FoundTable& other) {
      return Gap(other.box, table.box) < -1 && other.cells.size() == table.cells.size();
    };
    if (!ShowsSymbols(table) && std::ranges::none_of(known, isSame)) continue;
    std::erase_if(tables, [&](const FoundTable& other) { return Gap(other.box, table.box) < -1; });
    tables.push_back(std::move(table));
  }
  return tables;
}

}  // namespace host
