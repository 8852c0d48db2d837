#include "platform/host/recognition/document/block_order.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <numeric>
#include <ranges>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/columns/part_sorter.h"
#include "platform/host/recognition/document/headed_questions.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

namespace {

/// Returns the block as a part of the page. If it goes on in the next column or below a picture, only its beginning
/// counts. A line that runs over the edge of the column doesn't count either, or text of the next column would seem to
/// stand above the block.
PagePart PartOf(const std::vector<TextBlock>& blocks, size_t index) {
  const TextBlock& block = blocks[index];
  const LayoutLine& first = block.FirstLine();
  FloatRect box = first.box;
  float nextToFarthest = box.left;
  size_t count = 1;
  const size_t end = block.unparted > 0 ? block.unparted : block.lines.size();
  for (; count < end && AreStacked(block.Line(count - 1), block.Line(count)); ++count) {
    const FloatRect& line = block.Line(count).box;
    nextToFarthest = std::max(nextToFarthest, std::min(box.right, line.right));
    box = Union(box, line);
  }
  if (count > 2) box.right = nextToFarthest;
  FloatRect rest;
  for (size_t i = count; i < block.lines.size(); ++i) rest = Union(rest, block.Line(i).box);
  return {.kind = PagePart::kBlock,
          .index = index,
          .box = box,
          .rest = rest,
          .baseline = first.baseline,
          .size = first.look.size,
          .isItem = first.label.kind != LineLabel::kNone,
          .first = HeardTextOf(first),
          .last = HeardTextOf(block.LastLine())};
}

/// Returns tables, tables of contents and figures in order. Each comes with its rank, or with the number of texts that
/// were painted before it if the page has no ranks.
std::vector<std::pair<int, PagePart>> TablesAndFigures(const PageText& page) {
  std::vector<std::pair<int, PagePart>> parts;
  const auto add = [&](int place, PagePart::Kind kind, size_t index, const FloatRect& box) {
    parts.push_back({place, {kind, index, box}});
  };
  const bool isRanked = !page.ranks.empty();
  const auto placeOf = [&](int text) { return isRanked ? page.ranks[text] : text; };
  for (size_t i = 0; i < page.contents.size(); ++i)
    add(placeOf(page.contents[i].entries.front().texts.front()), PagePart::kContents, i, page.contents[i].box);
  for (size_t i = 0; i < page.tables.size(); ++i)
    add(placeOf(FirstTextOf(page.tables[i])), PagePart::kTable, i, page.tables[i].box);
  for (size_t i = 0; i < page.figures.size(); ++i)
    add(isRanked ? page.figures[i].rank : page.figures[i].textsBefore, PagePart::kFigure, i, page.figures[i].box);
  std::ranges::stable_sort(parts, {}, [](const auto& part) { return part.first; });
  return parts;
}

/// Puts a picture in the middle of a table, as among the facts about a place, right behind that table.
void PutPicturesBehindTheirTables(std::vector<PagePart>* parts) {
  const auto holds = [](const PagePart& table, const PagePart& picture) {
    return table.kind == PagePart::kTable && HoldsCenter(table.box, picture.box) && Area(picture.box) < Area(table.box);
  };
  const auto isInTable = [&](const PagePart& part) {
    return part.kind == PagePart::kFigure &&
           std::ranges::any_of(*parts, [&](const PagePart& table) { return holds(table, part); });
  };
  std::vector<PagePart> pictures;
  std::ranges::copy_if(*parts, std::back_inserter(pictures), isInTable);
  std::erase_if(*parts, isInTable);
  for (const PagePart& picture : std::views::reverse(pictures)) {
    const auto table = std::ranges::find_if(*parts, [&](const PagePart& part) { return holds(part, picture); });
    parts->insert(table + 1, picture);
  }
}

/// Puts a table right behind its name, "Table 1. ...", if it stands below that. A picture beside both may have been
/// painted between them.
void PutTablesBelowTheirNames(const std::vector<TextBlock>& blocks, std::vector<PagePart>* parts) {
  constexpr float kFarthest = 2;  // of the size
  for (auto name = parts->begin(); name != parts->end(); ++name) {
    if (name->kind != PagePart::kBlock || !NamesTable(blocks[name->index].text)) continue;
    const auto isItsTable = [&](const PagePart& part) {
      return part.kind == PagePart::kTable && ShareColumn(part.box, name->box) && part.box.top < name->box.top &&
             name->box.bottom - part.box.top < kFarthest * name->size;
    };
    const auto table = std::find_if(name + 1, parts->end(), isItsTable);
    const auto isBeside = [&](const PagePart& part) { return !ShareColumn(part.box, table->box); };
    if (table != parts->end() && std::all_of(name + 1, table, isBeside)) std::rotate(name + 1, table, table + 1);
  }
}

/// Whether the text stands below the picture and reaches no further to the left or right.
bool StandsUnder(const PagePart& picture, const PagePart& text) {
  return text.kind == PagePart::kBlock && text.baseline < picture.box.bottom &&
         text.box.left > picture.box.left - text.size && text.box.right < picture.box.right + text.size;
}

/// Puts the text below each picture of a row behind that picture: slides paint all pictures of a row first. Cards with
/// several rows of texts are read row by row and stay.
void PutTextsBehindTheirPictures(std::vector<PagePart>* parts) {
  constexpr float kFarthest = 2;  // of the size
  const auto isRowsEnd = [](const PagePart& a, const PagePart& b) {
    return a.kind != PagePart::kFigure || b.kind != PagePart::kFigure || !AreBeside(a.box, b.box) ||
           ShareColumn(a.box, b.box);
  };
  const auto isCaption = [](const PagePart& picture, const PagePart& text) {
    return StandsUnder(picture, text) && picture.box.bottom - text.box.top < kFarthest * text.size;
  };
  for (auto first = parts->begin(); first != parts->end();) {
    const auto last = std::adjacent_find(first, parts->end(), isRowsEnd);
    const auto texts = last == parts->end() ? last : last + 1;
    const auto count = texts - first;
    const auto left = parts->end() - texts;
    const bool areCards = left >= 2 * count && std::equal(first, texts, texts + count, StandsUnder);
    if (count > 1 && left >= count && !areCards && std::equal(first, texts, texts, isCaption)) {
      std::vector<PagePart> row;
      for (auto picture = first; picture != texts; ++picture) row.insert(row.end(), {*picture, picture[count]});
      std::ranges::move(row, first);
    }
    first = texts;
  }
}

/// Puts each table and figure before the first block that is heard behind it.
std::vector<PagePart> PartsByRank(const PageText& page, const std::vector<TextBlock>& blocks) {
  const std::vector<std::pair<int, PagePart>> others = TablesAndFigures(page);
  std::vector<PagePart> parts;
  auto other = others.begin();
  for (size_t i = 0; i < blocks.size(); ++i) {
    const int rank = page.ranks[blocks[i].FirstLine().pieces.front()];
    for (; other != others.end() && other->first <= rank; ++other) parts.push_back(other->second);
    parts.push_back(PartOf(blocks, i));
  }
  for (; other != others.end(); ++other) parts.push_back(other->second);
  return parts;
}

/// Puts each table and figure where it was painted, and what was painted out of turn where it stands.
std::vector<PagePart> PartsAsPainted(const PageText& page, const std::vector<TextBlock>& blocks) {
  const std::vector<std::pair<int, PagePart>> others = TablesAndFigures(page);
  auto other = others.begin();
  std::vector<PagePart> parts;
  std::vector<int> painted;  // the first text of each block
  for (const TextBlock& block : blocks) painted.push_back(std::ranges::min(block.FirstLine().pieces));
  // A block that is read last though it was painted first, such as a footer, must not draw along all that was painted
  // later.
  std::vector<int> firstSoFar(blocks.size());
  std::partial_sum(painted.begin(), painted.end(), firstSoFar.begin(), [](int a, int b) { return std::min(a, b); });
  size_t end = blocks.size();
  while (end > 1 && firstSoFar[end - 1] < firstSoFar[end - 2]) --end;
  // A block that was painted late and read early must not draw along all that was painted before it.
  std::vector<int> earliest(blocks.size() + 1, std::numeric_limits<int>::max());
  for (size_t i = end; i-- > 0;) earliest[i] = std::min(earliest[i + 1], painted[i]);
  for (size_t i = 0; i <= blocks.size(); ++i) {
    for (; other != others.end() && other->first <= earliest[i]; ++other) parts.push_back(other->second);
    if (i < blocks.size()) parts.push_back(PartOf(blocks, i));
  }
  std::ranges::stable_sort(parts, {}, [&page](const PagePart& part) { return page.zones.Of(part.box); });
  return SortParts(std::move(parts), {}, page.frames, page.isRightToLeft);
}

}  // namespace

std::vector<TextBlock> InReadingOrder(std::vector<TextBlock> blocks, const std::vector<FloatRect>& objects,
                                      const std::vector<FloatRect>& frames, bool isRightToLeft) {
  std::vector<PagePart> parts;
  for (size_t i = 0; i < blocks.size(); ++i) parts.push_back(PartOf(blocks, i));
  std::vector<TextBlock> sorted;
  for (const PagePart& part : SortParts(std::move(parts), objects, frames, isRightToLeft))
    sorted.push_back(std::move(blocks[part.index]));
  return sorted;
}

std::vector<PagePart> PartsInReadingOrder(const PageText& page, const std::vector<TextBlock>& blocks) {
  std::vector<PagePart> parts = page.ranks.empty() ? PartsAsPainted(page, blocks) : PartsByRank(page, blocks);
  PutQuestionsBehindTheirHeads(page, blocks, &parts);
  PutPicturesBehindTheirTables(&parts);
  PutTablesBelowTheirNames(blocks, &parts);
  PutTextsBehindTheirPictures(&parts);
  return parts;
}

}  // namespace host
