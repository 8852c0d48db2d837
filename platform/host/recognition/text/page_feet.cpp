/*
 * Finds rows at the bottom of a page that return on the next page or the one after, and can take
 * them out of the text and sort them into columns. An added page is cut into rows from the lower
 * edge up and compared with the rows of the two pages before it, which are kept for this. A match
 * raises the foot of both pages, so the result for a page can still change while the next two are
 * added. Rows are compared by their distance from the lower edge, while the stored tops are
 * heights in the coordinates of their page.
 */
#include "platform/host/recognition/text/page_feet.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/text/edge_lines.h"
#include "platform/host/recognition/text/slide_titles.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr double kSameHeight = 2;

/// Returns how far above the lower edge of the page a foot may reach. It ends below all fields: what has to be filled
/// in is asked for on each page.
double HighestFoot(const PagePieces& page) {
  constexpr double kOfSheet = 0.22;
  double highest = IsSlide(page.visible) ? 0 : kOfSheet * (page.visible.top - page.visible.bottom);
  // On a page 800 high that is no slide the limit is 176; a field whose lower edge is 90 above the
  // bottom brings it down to 90.
  for (const FloatRect& field : page.Fields()) highest = std::min<double>(highest, field.bottom - page.visible.bottom);
  return highest;
}

}  // namespace

std::vector<PageFeet::Row> PageFeet::RowsOf(const PagePieces& page) {
  constexpr double kOneRow = 0.5;  // of the size
  std::vector<const TextPiece*> texts;
  for (const TextPiece& text : page.texts)
    if (text.IsRunning()) texts.push_back(&text);
  std::ranges::stable_sort(texts, {}, &TextPiece::baseline);
  std::vector<Row> rows;
  for (auto first = texts.begin(), end = first; first != texts.end(); first = end) {
    // Both values are copied before the sort below changes which piece comes first. Heights are
    // measured from the lowest piece: at size 10, pieces at 40 and 43 share a row, and one at 46
    // begins the next.
    const double baseline = (*first)->baseline;
    const double size = (*first)->size;
    end = std::find_if(first, texts.end(),
                       [&](const TextPiece* text) { return text->baseline - baseline >= kOneRow * size; });
    std::stable_sort(first, end, [](const TextPiece* a, const TextPiece* b) { return a->box.left < b->box.left; });
    std::u16string words;
    for (auto text = first; text != end; ++text) (words += (*text)->text) += u' ';
    Row& row = rows.emplace_back(baseline - page.visible.bottom, (*first)->box.left, size);
    row.text = SortedWords(words, &row.numbers);
  }
  return rows;
}

const PageFeet::Row* PageFeet::Find(const Row& row, const std::vector<Row>& before, int pages) {
  // Numbers may stay the same or grow by the distance in pages: with `pages` at 2, a 7 matches 7
  // and 5 but not 6. A row without letters may also shift sideways, as page numbers do on facing
  // pages.
  const auto fits = [&](int own, int theirs) { return own == theirs || own == theirs + pages; };
  const auto same = std::ranges::find_if(before, [&](const Row& other) {
    return std::abs(other.distance - row.distance) <= kSameHeight && other.text == row.text &&
           std::ranges::equal(row.numbers, other.numbers, fits) &&
           (std::abs(other.left - row.left) <= row.size || !HasLetter(row.text));
  });
  return same == before.end() ? nullptr : &*same;
}

PageFeet::Foot PageFeet::FootOf(const std::vector<Row>& rows, const std::vector<Row>& before, int pages,
                                double highest) {
  constexpr int kFewest = 2;
  constexpr size_t kFewestLetters = 25;  // the last answers of two questions may be the same
  constexpr double kApart = 2;           // of the distance between its rows
  constexpr double kSmaller = 0.95;      // than the text above, which is no nearer than the next row
  const auto edge = std::ranges::find_if(rows, [&](const Row& row) { return row.distance > highest; });
  const auto returns = [&](const Row& row) { return Find(row, before, pages) != nullptr; };
  // A copy of the page before has all the rest in common, too.
  if (2 * std::count_if(edge, rows.end(), returns) > rows.end() - edge) return {};
  Foot foot;
  double pitch = 0;
  double size = 0;
  int texts = 0;
  std::u16string words;
  bool countsPages = false;
  for (auto row = rows.begin(); row != edge; ++row) {
    const Row* same = Find(*row, before, pages);
    // Lines that count one by one are text.
    const bool counts = same && same->numbers != row->numbers;
    // One counting row is allowed, which leaves room for the page number. A second one, or a row
    // that doesn't return, ends the climb with the last foot found.
    if (!same || (counts && countsPages)) break;
    countsPages |= counts;
    const auto above = std::next(row);
    const double gap = above == rows.end() ? highest : above->distance - row->distance;
    texts += HasLetter(row->text);
    words += row->text;
    if (HasLetter(row->text)) size = std::max(size, row->size);
    // The largest gap so far is the measure. Rows at 30, 42 and 54 with the next at 90 have gaps
    // of 12, 12 and 36: the foot can end at 54, as 36 is more than 24, but at 42 just if the row
    // above has larger letters.
    const bool isApart = gap > kApart * pitch || (above != rows.end() && gap >= pitch && size < kSmaller * above->size);
    if (texts >= kFewest && words.size() >= kFewestLetters && isApart) foot = {row->distance, true, texts, words};
    pitch = std::max(pitch, gap);
  }
  return foot;
}

void PageFeet::Add(const PagePieces& page) {
  std::vector<Row> rows = RowsOf(page);
  Foot foot;
  for (int pages = 1; pages <= 2; ++pages) {
    const Foot found = FootOf(rows, last_[pages - 1].rows, pages, HighestFoot(page));
    if (found.rows == 0) continue;
    // This page has no entry yet, so the last one belongs to the page before. A match needs rows
    // kept from the earlier page, which therefore has its entry.
    Foot& first = feet_[feet_.size() - pages];
    // The foot stands first on that page, unless it was heard before and pages in between have none.
    if (first.rows == 0) first.isHeardBefore = !heard_.insert(found.words).second;
    // The earlier page learns of its foot just now. Its rows may stand a little higher than the
    // ones found here, by as much as `Find` puts up with, hence the margin.
    first.top = std::max(first.top, last_[pages - 1].bottom + found.top + kSameHeight);
    first.rows = std::max(first.rows, found.rows);
    foot = {
        std::max(foot.top, page.visible.bottom + found.top + kSameHeight), true, std::max(foot.rows, found.rows), {}};
  }
  feet_.push_back(foot);
  // The rows move on by one page, which has to wait until both comparisons are done.
  last_[1] = std::exchange(last_[0], {page.visible.bottom, std::move(rows)});
}

std::vector<int> PageFeet::Of(int index, const PagePieces& page) const {
  std::vector<int> texts;
  for (size_t i = 0; i < page.texts.size(); ++i)
    if (page.texts[i].IsRunning() && Has(index, page.texts[i].baseline)) texts.push_back(static_cast<int>(i));
  return texts;
}

std::vector<LayoutLine> PageFeet::Take(int index, std::vector<LayoutLine>* lines) const {
  constexpr int kFewest = 3;
  // A foot with fewer than three rows that have letters stays in the text where it is first heard.
  if (!IsHeardBefore(index) && feet_[index].rows < kFewest) return {};
  // The partition is stable, so the lines that stay and those taken both keep their order.
  const auto foot =
      std::ranges::stable_partition(*lines, [&](const LayoutLine& line) { return !Has(index, line.baseline); });
  std::vector<LayoutLine> taken(std::make_move_iterator(foot.begin()), std::make_move_iterator(foot.end()));
  lines->erase(foot.begin(), foot.end());
  return taken;
}

std::vector<std::vector<int>> TextsOfColumns(const PagePieces& page, const std::vector<LayoutLine>& foot) {
  constexpr double kWidestBlank = 0.8;  // of the size: lines may reach over narrow gaps between columns
  struct Part {
    FloatRect box;
    double baseline;
    std::vector<int> texts;
  };
  std::vector<Part> parts;
  for (const LayoutLine& line : foot)
    for (const int index : line.pieces) {
      const TextPiece& text = page.texts[index];
      // At size 10 a gap of 9 opens a new part and one of 7 doesn't. The test for the first piece
      // must come first, since `parts` may still be empty then.
      const bool begins = index == line.pieces.front() || Gap(parts.back().box, text.box) > kWidestBlank * text.size;
      if (begins) parts.push_back({text.box, line.baseline, {}});
      parts.back().box = Union(parts.back().box, text.box);
      parts.back().texts.push_back(index);
    }
  std::ranges::stable_sort(parts, std::greater(), &Part::baseline);
  std::vector<Part> columns;
  for (Part& part : parts) {
    const auto above =
        std::ranges::find_if(columns, [&](const Part& column) { return AreStacked(column.box, part.box); });
    if (above == columns.end()) {
      columns.push_back(std::move(part));
      continue;
    }
    // The box is replaced and not widened, so the next row is compared with the one right above
    // it, and a single wide row doesn't draw in the columns beside it for good.
    above->box = part.box;
    above->texts.insert(above->texts.end(), part.texts.begin(), part.texts.end());
  }
  std::ranges::stable_sort(columns, {}, [](const Part& column) { return column.box.left; });
  std::vector<std::vector<int>> texts;
  for (Part& column : columns) texts.push_back(std::move(column.texts));
  return texts;
}

}  // namespace host
