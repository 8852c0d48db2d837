#include "platform/host/recognition/document/document_layout.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/document/block_order.h"
#include "platform/host/recognition/document/region_maker.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/lines/line_points.h"
#include "platform/host/recognition/page/read_pages.h"
#include "platform/host/recognition/text/across_columns.h"
#include "platform/host/recognition/text/across_pages.h"
#include "platform/host/recognition/text/edge_lines.h"
#include "platform/host/recognition/text/notes.h"
#include "platform/host/recognition/text/numbered_lines.h"
#include "platform/host/recognition/text/text_block.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Tells for each block whether one of the boxes lies below it and above the next block.
std::vector<bool> StandAbove(const std::vector<FloatRect>& boxes, const std::vector<TextBlock>& blocks) {
  std::vector<bool> areAbove(blocks.size());
  for (size_t i = 0; i < blocks.size(); ++i) {
    const FloatRect& block = blocks[i].LastLine().box;
    const float next = i + 1 < blocks.size() ? blocks[i + 1].FirstLine().box.top : block.bottom;
    const auto isFree = [&](const FloatRect& box) {
      return std::ranges::none_of(blocks, [&](const TextBlock& other) {
        const FloatRect& between = other.FirstLine().box;
        return between.top < block.bottom && between.bottom > box.top && AreStacked(between, block);
      });
    };
    // A table in the middle of the column need not reach below a short title.
    const bool goesOnBelow = next < block.bottom && AreStacked(blocks[i + 1].FirstLine().box, block);
    areAbove[i] = std::ranges::any_of(boxes, [&](const FloatRect& box) {
      return box.top < block.top && (goesOnBelow || AreStacked(box, block)) &&
             (next < block.bottom ? (box.bottom + box.top) / 2 > next : isFree(box));
    });
  }
  return areAbove;
}

/// Returns the place of the block in `blocks`, from 1; 0 if it isn't there.
int NumberOf(size_t block, const std::vector<size_t>& blocks) {
  const auto place = std::ranges::find(blocks, block);
  return place == blocks.end() ? 0 : static_cast<int>(place - blocks.begin()) + 1;
}

/// Whether a table or a figure stands right before or behind the part.
bool StandsByObject(const std::vector<PagePart>& parts, size_t place) {
  const auto isObject = [&](size_t other) {
    return other < parts.size() && (parts[other].kind == PagePart::kTable || parts[other].kind == PagePart::kFigure);
  };
  return isObject(place - 1) || isObject(place + 1);
}

/// Whether the block names the unit of a table, such as "[In thousands]".
bool IsUnit(const TextBlock& block) { return block.text.starts_with(u'[') && block.text.ends_with(u']'); }

}  // namespace

const DocumentLayout::Stage DocumentLayout::kStages[] = {
    {nullptr, &DocumentLayout::TakeFoot},
    {nullptr, &DocumentLayout::TakeMargins},
    {&DocumentLayout::LearnBreaking, &DocumentLayout::JoinLines},
    {&DocumentLayout::LearnPageTitles, &DocumentLayout::MarkPageTitle},
    {&DocumentLayout::LearnNumberedTitles, &DocumentLayout::MarkNumberedTitles},
};

DocumentLayout::DocumentLayout(QPD_Document* document, ReadPages* read) : document_(document) {
  const int count = document->PageCount();
  std::vector<TextInWork> pages(count);
  std::vector<std::vector<FloatRect>> contents(count);
  std::vector<std::vector<TableOutline>> tables(count);
  std::vector<std::vector<TextRow>> tops(count);
  const auto take = [&](int i, PageText page) {
    contents[i].clear();
    for (const FoundContents& one : page.contents) contents[i].push_back(one.box);
    tables[i] = OutlinesOf(page.pieces, page.tables, page.isRightToLeft);
    tops[i] = FirstRows(page.pieces, page.lines);
    pages[i] = {page.Frame(i), page.lines, page.Objects(), page.frames, page.isRightToLeft, !page.ranks.empty()};
    if (read) read->Keep(document->Page(i), std::move(page));
  };
  std::vector<bool> isDoubtful(count);
  std::vector<std::vector<std::vector<LayoutLine>>> outerRows(count);
  for (int i = 0; i < count; ++i) {
    PageText page(document, document->Page(i), nullptr);
    const PageFrame frame = page.Frame(i);
    measures_.Add(page.lines);
    measures_.AddTables(page.pieces, page.tables);
    measures_.AddWatermarks(page.pieces);
    sheet_.Add(page.lines, page.figures, page.pieces.annotations);
    titles_.Add(frame, page.lines);
    feet_.Add(page.pieces);
    if (!page.tables.empty()) titles_.AddText(i);
    for (const TextApart& apart : page.apart) titles_.Add({i, apart.visible}, apart.lines);
    isDoubtful[i] = page.HasDoubtfulTable();
    outerRows[i] = page.OuterRows();
    take(i, std::move(page));
  }
  measures_.Finish();
  titles_.SetBody(measures_.Body());
  for (int i = 0; i < count; ++i) {
    const auto isTitle = [&](const std::vector<LayoutLine>& row) { return titles_.AreOne(pages[i].frame, row); };
    const auto isInFoot = [&](const TableOutline& table) { return feet_.Has(i, table.box.bottom); };
    if (!isDoubtful[i] && std::ranges::none_of(outerRows[i], isTitle) && std::ranges::none_of(tables[i], isInFoot))
      continue;
    const KnownText known = {measures_, titles_, feet_, i};
    take(i, PageText(document, document->Page(i), &known));
  }
  if (read) read->DropWatermarked(measures_);
  sheet_.Finish(measures_.Body());
  pageTitles_.SetBody(measures_.Body());
  numberedTitles_.SetBody(measures_.Body());
  headings_.SetBody(measures_.LookBelowHeadings());

  for (const Stage& stage : kStages) {
    if (stage.learn) (this->*stage.learn)(pages);
    for (TextInWork& page : pages) (this->*stage.apply)(&page);
  }
  for (const TextInWork& page : pages) headings_.Add(page.blocks, StandAbove(page.objects, page.blocks));
  headings_.Finish();
  FindNeighbours(pages, tables);
  FindLongContents(pages, contents);
  FindLongTables(pages, tops, &tables);
  FindWideTables(pages, std::move(tables));
}

void DocumentLayout::TakeMargins(TextInWork* text) const {
  if (text->isSelection) return;
  std::ranges::move(sheet_.Take(&text->lines), std::back_inserter(text->margins));
  std::ranges::move(titles_.Take(text->frame, &text->lines), std::back_inserter(text->margins));
}

void DocumentLayout::TakeFoot(TextInWork* text) const {
  if (text->isSelection) return;
  const int index = text->frame.index;
  for (LayoutLine& line : feet_.Take(index, &text->lines)) {
    const bool isUnread = feet_.IsHeardBefore(index) || CountsPage(line.text, index, document_->PageCount());
    (isUnread ? text->margins : text->foot).push_back(std::move(line));
  }
}

void DocumentLayout::LearnBreaking(const std::vector<TextInWork>& pages) {
  for (const TextInWork& page : pages) breaking_.Add(page.lines, measures_);
}

void DocumentLayout::JoinLines(TextInWork* text) const {
  FindCloseNumbers(&text->lines);
  text->blocks = MakeBlocks(text->lines, measures_, breaking_);
  if (!text->isInOrder)
    text->blocks = InReadingOrder(std::move(text->blocks), text->objects, text->frames, text->isRightToLeft);
  FindCaptions(measures_.MostUsed(), text->objects, &text->blocks);
  JoinParted(text->objects, breaking_, &text->blocks);
  for (const TextBlock& block : text->blocks) MovePoints(block.lines, &text->lines);
}

void DocumentLayout::LearnPageTitles(const std::vector<TextInWork>& pages) {
  for (const TextInWork& page : pages) pageTitles_.Add(page.frame, page.blocks);
  pageTitles_.Finish();
}

void DocumentLayout::MarkPageTitle(TextInWork* text) const {
  if (!text->isSelection) pageTitles_.Mark(text->frame, &text->blocks);
}

void DocumentLayout::LearnNumberedTitles(const std::vector<TextInWork>& pages) {
  for (const TextInWork& page : pages) numberedTitles_.Add(page.blocks);
}

void DocumentLayout::MarkNumberedTitles(TextInWork* text) const { numberedTitles_.Mark(&text->blocks); }

void DocumentLayout::FindNeighbours(const std::vector<TextInWork>& pages,
                                    const std::vector<std::vector<TableOutline>>& tables) {
  neighbours_.resize(pages.size());
  ListNesting lists;
  for (size_t i = 0; i < pages.size(); ++i) {
    const TextInWork& page = pages[i];
    if (pageTitles_.AreSlides()) lists.Close();
    lists.TurnPage();
    neighbours_[i].lists = lists;
    if (i + 1 < pages.size()) neighbours_[i].nextNumber = FirstNumber(pages[i + 1].blocks);
    const std::vector<bool> isItem = FindItems(page.blocks, neighbours_[i].nextNumber);
    const size_t next = FirstOfText(page.blocks);
    std::vector<FloatRect> places;
    for (const TableOutline& table : tables[i]) places.push_back(table.box);
    const std::vector<bool> isAboveTable = StandAbove(places, page.blocks);
    bool beginsItem = false;
    for (size_t k = 0; k < page.blocks.size(); ++k) {
      if (headings_.LevelOf(page.blocks[k]) > 0)
        lists.Close();
      else if (!page.blocks[k].isNote)
        beginsItem |= lists.Add(page.blocks[k], isItem[k]).beginsItem && k == next;
      if (isAboveTable[k]) lists.Close();
    }
    if (i == 0 || beginsItem || pageTitles_.AreSlides()) continue;
    for (const auto& [last, rest] : FindParted(pages[i - 1], page)) {
      neighbours_[i - 1].open.push_back(last);
      neighbours_[i].rests.push_back(rest);
    }
  }
}

std::vector<std::pair<size_t, size_t>> DocumentLayout::FindParted(const TextInWork& page,
                                                                  const TextInWork& nextPage) const {
  const auto goesOn = [&](const std::pair<size_t, size_t>& blocks) {
    const auto [last, next] = blocks;
    return last < page.blocks.size() && next < nextPage.blocks.size() && GoesOnOver(page, last, nextPage, next);
  };
  std::vector<std::pair<size_t, size_t>> parted = {{LastOfText(page.blocks), FirstOfText(nextPage.blocks)}};
  std::erase_if(parted, std::not_fn(goesOn));
  const auto box = FindPartedBox(page.blocks, nextPage.blocks);
  if (box && parted.empty() && goesOn(*box)) parted = {*box};
  auto row = FindPartedRow(page.blocks, nextPage.blocks);
  std::erase_if(row, std::not_fn(goesOn));
  return row.size() > parted.size() ? row : parted;
}

bool DocumentLayout::GoesOnOver(const TextInWork& page, size_t last, const TextInWork& nextPage, size_t next) const {
  const TextBlock& block = page.blocks[last];
  const TextBlock& rest = nextPage.blocks[next];
  const LayoutLine& end = block.LastLine();
  const LayoutLine& begin = rest.FirstLine();
  // A text that goes on around a box beside it does so in the middle of a sentence only, and a line or two may be a
  // title.
  constexpr size_t kLongestTitle = 2;
  const auto isAside = [](const TextBlock& other) { return other.isAside; };
  const bool isAround = std::any_of(page.blocks.begin() + last, page.blocks.end(), isAside) ||
                        std::any_of(nextPage.blocks.begin(), nextPage.blocks.begin() + next, isAside);
  if (isAround && (!RunsOver(end, begin) ||
                   (block.lines.size() <= kLongestTitle && IsLetter(end.text.back()) && !BeginsSmall(begin.text))))
    return false;
  // A single line of another look is no rest of a paragraph, such as a running title that no other page has.
  if (rest.lines.size() == 1 && rest.look.isItalic && !block.look.isItalic && !IsMidSentence(end, begin)) return false;
  // Slides without titles are known by their form alone. Nothing but a sentence goes on from one to the next.
  if (IsSlide(nextPage.frame.visible) && !end.look.isFixed && !IsMidSentence(end, begin)) return false;
  // A text that begins further out than the last item, where paragraphs began on that page, only goes on in its
  // sentence.
  const LayoutLine& item = block.FirstLine();
  const auto isFlush = [&](const LayoutLine& line) { return std::abs(line.start - begin.start) < 1; };
  if (block.label.kind != LineLabel::kNone && begin.start < item.start - kIndent * item.look.size &&
      end.text.ends_with(u'.') && std::ranges::any_of(page.lines, isFlush))
    return false;
  return headings_.LevelOf(block) == 0 && headings_.LevelOf(rest) == 0 && GoesOnAcross(block, rest, breaking_);
}

void DocumentLayout::FindLongContents(const std::vector<TextInWork>& pages,
                                      const std::vector<std::vector<FloatRect>>& contents) {
  for (size_t i = 1; i < pages.size(); ++i) {
    if (contents[i - 1].empty() || contents[i].empty()) continue;
    const auto isBelow = [&](const LayoutLine& line) { return line.baseline < contents[i - 1].back().bottom; };
    const auto isAbove = [&](const LayoutLine& line) { return line.baseline > contents[i].front().top; };
    neighbours_[i].contentsGoOn =
        std::ranges::none_of(pages[i - 1].lines, isBelow) && std::ranges::none_of(pages[i].lines, isAbove);
  }
}

void DocumentLayout::FindLongTables(const std::vector<TextInWork>& pages, const std::vector<std::vector<TextRow>>& tops,
                                    std::vector<std::vector<TableOutline>>* all) {
  std::vector<std::vector<TableOutline>>& tables = *all;
  constexpr double kFoot = 0.25;  // of the height of the page: white below the last row
  for (size_t i = 1; i < pages.size(); ++i) {
    const FloatRect& visible = pages[i - 1].frame.visible;
    std::vector<TableOutline> open;
    std::ranges::copy_if(tables[i - 1], std::back_inserter(open), [&](const TableOutline& table) {
      const auto isBelow = [&](const LayoutLine& line) { return line.baseline < table.box.bottom; };
      return table.box.bottom - visible.bottom < kFoot * (visible.top - visible.bottom) &&
             std::ranges::none_of(pages[i - 1].lines, isBelow);
    });
    for (size_t k = 0; k < tables[i].size(); ++k) {
      TableOutline& next = tables[i][k];
      const auto isAbove = [&](const LayoutLine& line) { return line.baseline > next.box.top; };
      if (std::ranges::any_of(pages[i].lines, isAbove)) continue;
      const auto before =
          std::ranges::find_if(open, [&next](const TableOutline& table) { return GoesOn(table, next); });
      if (before == open.end()) continue;
      GoOnFrom(*before, &next);
      neighbours_[i].tables.push_back({*before, k});
      open.erase(before);
    }
    // The first rows of the page, without running titles.
    std::vector<TextRow> rows = tops[i];
    std::erase_if(rows, [&](const TextRow& row) {
      return std::ranges::find(pages[i].lines, row.baseline, &LayoutLine::baseline) == pages[i].lines.end();
    });
    const auto isAbove = [&](const FloatRect& object) { return !rows.empty() && object.top > rows.front().baseline; };
    if (std::ranges::any_of(pages[i].objects, isAbove)) continue;
    for (const TableOutline& table : open)
      if (const size_t count = CountRestRows(table, rows); count > 0)
        neighbours_[i].restRows = {table, rows.front().baseline, rows[count - 1].baseline};
  }
}

void DocumentLayout::FindWideTables(const std::vector<TextInWork>& pages,
                                    std::vector<std::vector<TableOutline>> tables) {
  // A page with a single column of text has no table, but the column may belong to one.
  std::vector<bool> isColumn(pages.size());
  for (size_t i = 0; i < pages.size(); ++i) {
    isColumn[i] = tables[i].empty() && !pages[i].lines.empty();
    if (isColumn[i]) tables[i] = {OutlineOfColumn(pages[i].lines)};
  }
  const auto isRest = [&](size_t page) { return page < pages.size() && !neighbours_[page].tables.empty(); };
  const auto goesOn = [&](size_t before, size_t page) {
    return tables[before].size() == 1 && tables[page].size() == 1 && (isColumn[page] || pages[page].lines.empty()) &&
           GoesOnBeside(tables[before].front(), tables[page].front(), pages[before].frame.visible);
  };
  // All rows of a sheet are printed before its next columns begin.
  for (size_t first = 0, next; first < pages.size(); first = next) {
    for (next = first + 1; isRest(next);) ++next;
    const size_t end = 2 * next - first;
    if (end > pages.size() || isRest(end) || tables[next - 1].size() != 1 || isColumn[next - 1]) continue;
    if (!EndsItself(tables[next - 1].front(), pages[next - 1].frame.visible)) continue;
    size_t page = next;
    while (page < end && (page == next || isRest(page) || isColumn[page]) && goesOn(page - next + first, page)) ++page;
    if (page < end) continue;
    for (page = next; page < end; ++page) {
      const size_t before = page - next + first;
      neighbours_[page].beside = {tables[before].front(), before};
      PutBeside(tables[before].front(), &tables[page].front());
    }
  }
}

Region DocumentLayout::Page(int index, const FloatRect* selection) const {
  const KnownText known = {measures_, titles_, feet_, index};
  return Page(index, PageText(document_, document_->Page(index), &known, selection));
}

Region DocumentLayout::Page(int index, PageText page) const {
  const bool isSelection = page.pieces.isSelection;
  const Neighbours neighbours = isSelection ? Neighbours() : neighbours_[index];
  const TablesBefore tables = GoOnWithTables(neighbours, &page);
  RegionMaker maker(page, neighbours.lists);
  TextInWork text = {page.Frame(index),  std::move(page.lines), page.Objects(), page.frames,
                     page.isRightToLeft, !page.ranks.empty(),   isSelection};
  for (const Stage& stage : kStages) (this->*stage.apply)(&text);
  AddMargins(text, &maker);
  if (!isSelection) TakeSheetParts(&page, &maker);

  const std::vector<TextBlock>& blocks = text.blocks;
  const std::vector<bool> isItem = FindItems(blocks, neighbours.nextNumber);
  const std::vector<PagePart> parts = PartsInReadingOrder(page, blocks);
  for (size_t place = 0; place < parts.size(); ++place) {
    const PagePart& part = parts[place];
    const size_t i = part.index;
    if (part.kind == PagePart::kContents) maker.AddContents(page.contents[i], i == 0 && neighbours.contentsGoOn);
    if (part.kind == PagePart::kTable) maker.AddTable(page.tables[i], tables.before[i], tables.pageBeside);
    if (part.kind == PagePart::kFigure) maker.AddFigure(page.figures[i]);
    if (part.kind != PagePart::kBlock) continue;
    const bool isByObject = StandsByObject(parts, place);
    const bool isCaption = isByObject && CanBeCaption(blocks[i]);
    maker.AddBlock(blocks[i],
                   {.level = isCaption || (isByObject && IsUnit(blocks[i])) ? 0 : headings_.LevelOf(blocks[i]),
                    .isCaption = isCaption,
                    .isItem = isItem[i],
                    .restOf = NumberOf(i, neighbours.rests),
                    .partedAs = NumberOf(i, neighbours.open)});
  }
  for (const std::vector<int>& column : TextsOfColumns(page.pieces, text.foot)) maker.AddFoot(column);
  maker.AddArtifact(page.unread);
  for (TextApart& apart : page.apart) AddApart(index, isSelection, &apart, &maker);
  return maker.Finish();
}

DocumentLayout::TablesBefore DocumentLayout::GoOnWithTables(const Neighbours& neighbours, PageText* page) const {
  const std::optional<WideTable>& beside = neighbours.beside;
  if (beside && page->tables.empty()) page->tables = {TakeColumn(beside->before, &page->lines)};
  TablesBefore tables;
  tables.before.resize(page->tables.size());
  for (const OpenTable& open : neighbours.tables)
    if (open.next < page->tables.size() && GoOnFrom(open.before, page->pieces, &page->tables[open.next]))
      tables.before[open.next] = &open.before;
  if (neighbours.restRows) {
    page->tables.push_back(TakeRestRows(*neighbours.restRows, page->pieces, &page->lines));
    tables.before.push_back(&neighbours.restRows->before);
  }
  if (beside && PutBeside(beside->before, page->pieces, &page->tables.front()))
    tables.pageBeside = document_->Page(beside->page);
  return tables;
}

void DocumentLayout::AddMargins(const TextInWork& text, RegionMaker* maker) const {
  for (const LayoutLine& line : text.margins)
    maker->AddRunningTitle(line.pieces, !CountsPage(line.text, text.frame.index, document_->PageCount()));
}

void DocumentLayout::TakeSheetParts(PageText* page, RegionMaker* maker) const {
  for (int i = 0; i < std::ssize(page->pieces.annotations); ++i)
    if (sheet_.Has(page->pieces.annotations[i])) maker->PutLast(i);
  std::erase_if(page->figures, [this](const FoundFigure& figure) { return sheet_.Has(figure); });
}

bool DocumentLayout::CanBeCaption(const TextBlock& block) const {
  const bool canBeHeading = headings_.IsLarge(block.look) || headings_.IsOneOfSeries(block);
  return IsCaption(block.FirstLine().text) && (!canBeHeading || NamesObject(block.text));
}

void DocumentLayout::AddApart(int index, bool isSelection, TextApart* apart, RegionMaker* maker) const {
  if (apart->isArtifact) {
    for (const LayoutLine& line : apart->lines) maker->AddRunningTitle(line.pieces, /*returns=*/false);
    return;
  }
  TextInWork text = {.frame = {index, apart->visible}, .lines = std::move(apart->lines), .isSelection = isSelection};
  TakeMargins(&text);
  AddMargins(text, maker);
  for (const TextBlock& block : MakeBlocks(text.lines, measures_, breaking_)) maker->AddBlock(block, {});
}

}  // namespace host
