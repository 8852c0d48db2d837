/*
 * Learns from all pages what holds for the document, and lays out single pages with it. The
 * constructor goes over the pages several times, because each finding rests on earlier ones: sizes
 * first, then returning lines, line breaks, blocks, page titles, headings and at last what runs on
 * from page to page. `Page` reads its page anew and takes lines away before it makes blocks, as
 * the constructor did, so that the findings fit. A selection is laid out by itself: no lines are
 * taken from it and no neighbouring page counts.
 */
#include "platform/host/recognition/document_layout.h"

#include <algorithm>

#include "platform/host/recognition/block_order.h"
#include "platform/host/recognition/notes.h"
#include "platform/host/recognition/page_text.h"
#include "platform/host/recognition/region_maker.h"
#include "platform/host/recognition/text_block.h"

namespace host {

namespace {

/// For each block whether one of the boxes lies below it and above the next block.
std::vector<bool> StandAbove(const std::vector<FloatRect>& boxes, const std::vector<TextBlock>& blocks,
                             const std::vector<LayoutLine>& lines) {
  std::vector<bool> areAbove(blocks.size());
  for (size_t i = 0; i < blocks.size(); ++i) {
    const FloatRect& block = lines[blocks[i].lines.back()].box;
    // Without a next block, `next` equals the bottom, which lifts the lower limit for the box. The
    // same happens when the next block starts higher, as in a new column. If the next block has
    // its top at 300, a box that ends at 310 counts and one that ends at 200 does not.
    const float next = i + 1 < blocks.size() ? lines[blocks[i + 1].lines.front()].box.top : block.bottom;
    areAbove[i] = std::ranges::any_of(boxes, [&](const FloatRect& box) {
      return box.top < block.top && box.left < block.right && box.right > block.left &&
             (next >= block.bottom || box.bottom > next - 1);
    });
  }
  return areAbove;
}

/// True for what a table or a figure stands right above or below.
bool StandsByObject(const std::vector<PagePart>& parts, size_t place) {
  const auto isObject = [&](size_t other) {
    // For the first part, `place - 1` wraps round to the largest value, which this check turns
    // down.
    return other < parts.size() && (parts[other].kind == PagePart::kTable || parts[other].kind == PagePart::kFigure);
  };
  return isObject(place - 1) || isObject(place + 1);
}

}  // namespace

DocumentLayout::DocumentLayout(QPD_Document* document) : document_(document) {
  std::vector<std::vector<LayoutLine>> pages;
  std::vector<PageFrame> frames;
  std::vector<std::vector<FloatRect>> contents(document->PageCount());
  std::vector<std::vector<FloatRect>> objects(document->PageCount());
  for (int i = 0; i < document->PageCount(); ++i) {
    // There are no finished measures yet, so the page is read without them; `Page` passes them.
    PageText page(document, document->Page(i), nullptr);
    measures_.Add(page.lines);
    frames.push_back({i, page.pieces.visible, page.pieces.Fields()});
    sheet_.Add(page.lines, page.figures, page.pieces.annotations);
    titles_.Add(frames.back(), page.lines);
    for (const TurnedText& turned : page.turned) titles_.Add({i, turned.visible}, turned.lines);
    for (const FoundContents& one : page.contents) contents[i].push_back(one.box);
    objects[i] = contents[i];
    for (const FoundTable& table : page.tables) objects[i].push_back(table.box);
    for (const FoundFigure& figure : page.figures) objects[i].push_back(figure.box);
    pages.push_back(std::move(page.lines));
  }
  measures_.Finish();
  sheet_.Finish(measures_.Body());
  titles_.SetBody(measures_.Body());
  for (size_t i = 0; i < pages.size(); ++i) {
    // What is taken is dropped here, for only the lines that stay matter for breaks and blocks.
    // `breaking_` must have seen all pages before the first block is made, hence a loop of its
    // own.
    sheet_.Take(&pages[i]);
    titles_.Take(frames[i], &pages[i]);
    breaking_.Add(pages[i], measures_);
  }

  headings_.SetBody(measures_.Body());
  pageTitles_.SetBody(measures_.Body());
  std::vector<std::vector<TextBlock>> blocks;
  for (size_t i = 0; i < pages.size(); ++i) {
    blocks.push_back(InReadingOrder(MakeBlocks(pages[i], measures_, breaking_), pages[i]));
    pageTitles_.Add(frames[i], pages[i], blocks.back());
  }
  pageTitles_.Finish();
  for (size_t i = 0; i < pages.size(); ++i) {
    pageTitles_.Mark(frames[i], pages[i], &blocks[i]);
    headings_.Add(blocks[i], pages[i], StandAbove(objects[i], blocks[i], pages[i]));
  }
  headings_.Finish();
  FindNeighbours(pages, blocks);
  FindLongContents(pages, contents);
}

void DocumentLayout::FindNeighbours(const std::vector<std::vector<LayoutLine>>& pages,
                                    const std::vector<std::vector<TextBlock>>& blocks) {
  neighbours_.resize(pages.size());
  ListNesting lists;
  for (size_t i = 0; i < pages.size(); ++i) {
    if (pageTitles_.AreSlides()) lists.Close();
    // The copy is taken before the blocks of this page go in, so `Page` can start from the same
    // state.
    neighbours_[i].lists = lists;
    if (i + 1 < pages.size()) neighbours_[i].nextNumber = FirstNumber(blocks[i + 1]);
    const std::vector<bool> isItem = FindItems(blocks[i], neighbours_[i].nextNumber);
    const size_t next = FirstOfText(blocks[i], pages[i]);
    bool beginsItem = false;
    // `Add` runs for each block that is neither heading nor note, also behind the first text,
    // because later pages need the lists as this page leaves them. Only the first text counts for
    // `beginsItem`.
    for (size_t k = 0; k < blocks[i].size(); ++k)
      if (headings_.LevelOf(blocks[i][k]) > 0)
        lists.Close();
      else if (!blocks[i][k].isNote)
        beginsItem |= lists.Add(blocks[i][k], isItem[k]).beginsItem && k == next;
    // A text that begins an item is not the rest of a paragraph, and slides are taken to share
    // none.
    if (i == 0 || beginsItem || pageTitles_.AreSlides()) continue;
    const size_t last = LastOfText(blocks[i - 1], pages[i - 1]);
    if (next == blocks[i].size() || last == blocks[i - 1].size()) continue;
    const TextBlock& block = blocks[i - 1][last];
    neighbours_[i].goesOn = headings_.LevelOf(block) == 0 && headings_.LevelOf(blocks[i][next]) == 0 &&
                            GoesOnAcross(block, pages[i - 1], blocks[i][next].lines.front(), pages[i], breaking_);
    neighbours_[i - 1].isContinued = neighbours_[i].goesOn;
  }
}

void DocumentLayout::FindLongContents(const std::vector<std::vector<LayoutLine>>& pages,
                                      const std::vector<std::vector<FloatRect>>& contents) {
  for (size_t i = 1; i < pages.size(); ++i) {
    if (contents[i - 1].empty() || contents[i].empty()) continue;
    // Heights grow upwards. The last contents of one page and the first of the next are one list
    // if no line stands between them. Titles and sheet parts are gone from `pages` already, so
    // they cannot part the two.
    const auto isBelow = [&](const LayoutLine& line) { return line.baseline < contents[i - 1].back().bottom; };
    const auto isAbove = [&](const LayoutLine& line) { return line.baseline > contents[i].front().top; };
    neighbours_[i].contentsGoOn =
        std::ranges::none_of(pages[i - 1], isBelow) && std::ranges::none_of(pages[i], isAbove);
  }
}

Region DocumentLayout::Page(int index, const FloatRect* selection) const {
  PageText page(document_, document_->Page(index), &measures_, selection);
  const Neighbours neighbours = selection ? Neighbours() : neighbours_[index];
  RegionMaker maker(page, neighbours.lists);
  const auto takeTitles = [&](const PageFrame& frame, std::vector<LayoutLine>* lines) {
    // What is selected stays text, even if it is a running title.
    if (selection) return;
    for (const LayoutLine& part : sheet_.Take(lines)) maker.AddArtifact(part.pieces);
    for (const LayoutLine& title : titles_.Take(frame, lines)) maker.AddArtifact(title.pieces);
  };
  const PageFrame frame = {index, page.pieces.visible, page.pieces.Fields()};
  takeTitles(frame, &page.lines);
  for (int i = 0; i < std::ssize(page.pieces.annotations); ++i)
    if (!selection && sheet_.Has(page.pieces.annotations[i])) maker.PutLast(i);
  if (!selection) std::erase_if(page.figures, [this](const FoundFigure& figure) { return sheet_.Has(figure); });
  std::vector<TextBlock> blocks = InReadingOrder(MakeBlocks(page.lines, measures_, breaking_), page.lines);
  if (!selection) pageTitles_.Mark(frame, page.lines, &blocks);
  const std::vector<bool> isItem = FindItems(blocks, neighbours.nextNumber);
  const size_t first = FirstOfText(blocks, page.lines);
  const size_t last = LastOfText(blocks, page.lines);
  const std::vector<PagePart> parts = PartsInReadingOrder(page, blocks);
  for (size_t place = 0; place < parts.size(); ++place) {
    const PagePart& part = parts[place];
    const size_t i = part.index;
    if (part.kind == PagePart::kContents) maker.AddContents(page.contents[i], i == 0 && neighbours.contentsGoOn);
    if (part.kind == PagePart::kTable) maker.AddTable(page.tables[i]);
    if (part.kind == PagePart::kFigure) maker.AddFigure(page.figures[i]);
    if (part.kind != PagePart::kBlock) continue;
    // A caption gets level 0 even if its style is that of a heading. A block with a large look is
    // no caption, whatever its words.
    const bool isCaption = StandsByObject(parts, place) && !headings_.IsLarge(blocks[i].look) &&
                           IsCaption(page.lines[blocks[i].lines.front()]);
    // Only the first text can go on from the page before, and only the last can be continued; if a
    // page has a single text, it may be both.
    maker.AddBlock(blocks[i], page.lines,
                   {.level = isCaption ? 0 : headings_.LevelOf(blocks[i]),
                    .isCaption = isCaption,
                    .isItem = isItem[i],
                    .goesOn = neighbours.goesOn && i == first,
                    .isContinued = neighbours.isContinued && i == last});
  }
  maker.AddArtifact(page.lineNumbers);
  // Turned text has a frame of its own, as in the constructor, and comes behind all other parts.
  // Its blocks get the default role.
  for (TurnedText& turned : page.turned) {
    takeTitles({index, turned.visible}, &turned.lines);
    for (const TextBlock& block : MakeBlocks(turned.lines, measures_, breaking_))
      maker.AddBlock(block, turned.lines, {});
  }
  return maker.Finish();
}

}  // namespace host
