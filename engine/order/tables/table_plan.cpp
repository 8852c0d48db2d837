/*
 * Plans a table by sharing chosen pieces out among recognised cells and finding rows for what is
 * left. CollectRegionContent first opens drawings and adds hidden texts, then indexes all pieces
 * in UntakenContent. FillRows takes from that store cell by cell, so a piece or character that one
 * cell has taken is gone for the next. The rest is grouped into lines, or set beside texts if it
 * is a picture, and InsertRow puts new rows in by height. Turn makes those heights comparable when
 * the table lies on its side.
 */
#include "engine/order/tables/table_plan.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <unordered_map>
#include <utility>

#include "engine/content/content_limits.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/tables/picture_cells.h"
#include "platform/interface/geometry.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

using ObjectSet = std::set<const QPD_PageObject*>;

bool HoldsAny(QPD_PageObjectHolder* list, const ObjectSet& objects) {
  return std::ranges::any_of(ListObjects(list), [&](const ListedObject& listed) {
    return objects.contains(listed.object) || HoldsAny(GetFormObjects(listed.object), objects);
  });
}

/// Adds the piece. A drawing whose parts are read in cells is added in parts.
void AddOpened(QPD_Page* page, const ContentPiece& piece, const ObjectSet& inCells, ContentPieces& opened) {
  QPD_PageObject* object = piece.GetPageObject();
  QPD_PageObjectHolder* inside = object ? GetFormObjects(object) : nullptr;
  // A drawing stays one piece when no cell names anything in it or when its list can't be edited.
  // In the second case, cells that name only its inner objects find no match for them.
  if (!inside || !HoldsAny(inside, inCells) || !CanEditList(page, inside)) return opened.push_back(piece);
  // The matrices multiply up with each level of nesting, so that inner objects are measured in the
  // same space as the other pieces.
  const FloatMatrix matrix = MatrixConcat(FormObjectGetMatrix(object), piece.matrix);
  for (const ListedObject& listed : ListObjects(inside))
    AddOpened(page, MakePiece({page, inside, listed.position}, matrix), inCells, opened);
}

/// Adds the texts that a clip hides, because they are chosen with what is seen beside them. A column may be cut off at
/// the edge of its sheet.
void AddHidden(QPD_Page* page, const ObjectSet& inCells, ContentPieces& pieces) {
  // The lists are gathered before the second loop, because that one adds to the pieces while it
  // runs. Each list appears once, however many pieces come from it.
  std::unordered_map<QPD_PageObjectHolder*, FloatMatrix> lists;
  for (const ContentPiece& piece : pieces)
    if (!piece.annotation) lists.emplace(piece.list, piece.matrix);
  for (const auto& [list, matrix] : lists) {
    for (const ListedObject& listed : ListObjects(list)) {
      // Only objects that a cell names are added, so hidden content elsewhere in the list stays
      // out of the table. Those with a visible box are passed over, as they could be chosen
      // directly.
      if (!inCells.contains(listed.object) || HasExtent(GetVisibleBox(listed.object))) continue;
      const ContentPiece piece = MakePiece({page, list, listed.position}, matrix);
      if (piece.IsText() && !IsBlankText(piece)) pieces.push_back(piece);
    }
  }
}

class UntakenContent {
 public:
  explicit UntakenContent(const ContentPieces& pieces) {
    for (const ContentPiece& piece : pieces) {
      const void* content = piece.annotation;
      if (!content) content = piece.GetPageObject();
      // One text can be chosen in several pieces, so the same object may lead to several places.
      places_.emplace(content, left_.size());
      left_.push_back({piece});
    }
  }

  /// Takes the content of the cell out, in the order in which it was chosen.
  ContentPieces TakeInto(const RecognizedCell& cell) {
    static const std::set<int> kNoEntries;
    // The map is sorted by place, which gives the order of choice. The cell's own objects are
    // sorted by address, which says nothing about reading order.
    std::map<size_t, const std::set<int>*> wanted;
    const auto want = [&](const void* content, const std::set<int>& entries) {
      for (auto [place, end] = places_.equal_range(content); place != end; ++place) wanted[place->second] = &entries;
    };
    for (const auto& [object, entries] : cell.objects) want(object, entries);
    for (QPD_Dictionary* annotation : cell.annotations) want(annotation, kNoEntries);

    ContentPieces taken;
    for (const auto& [place, entries] : wanted) {
      // The place is emptied first, because TakeCharacters puts what it leaves back into the same
      // place. Anything but text goes whole to the first cell that asks for it.
      for (const ContentPiece& piece : std::exchange(left_[place], {}))
        piece.IsText() ? TakeCharacters(piece, *entries, taken, left_[place]) : taken.push_back(piece);
    }
    return taken;
  }

  /// Returns what no cell has taken, without blanks, which need no cell.
  ContentPieces GetRest() const {
    ContentPieces rest;
    for (const ContentPieces& pieces : left_)
      std::ranges::copy_if(pieces, std::back_inserter(rest), std::not_fn(IsBlankText));
    return rest;
  }

 private:
  // Cuts the piece into what stands before, in and behind the cell. For a piece from 0 to 9 and
  // the entries 3, 4 and 6, the cell takes 3 to 6, while 0 to 2 and 7 to 9 are left. Entry 5 goes
  // along, since the cell gets one unbroken stretch. Entries outside the piece are ignored, as
  // they may belong to another piece of the same text.
  static void TakeCharacters(const ContentPiece& piece, const std::set<int>& entries, ContentPieces& taken,
                             ContentPieces& left) {
    const auto first = entries.lower_bound(piece.first);
    const auto end = entries.upper_bound(piece.last);
    if (first == end) return left.push_back(piece);
    QPD_PageObject* text = piece.GetPageObject();
    const auto add = [&](int from, int to, ContentPieces& pieces) {
      // The end is exclusive here. When the cell starts at the piece's first character 0, the part
      // before it runs from 0 to -1 and is checked as the empty range from 0 to 0.
      if (HoldsNothingVisible(text, from, to + 1)) return;
      ContentPiece part = piece;
      part.first = from;
      part.last = to;
      // Only a shortened part is measured anew; a whole one keeps the box of its piece.
      if (from > piece.first || to < piece.last)
        part.rect = GetCharRangeBox(text, from, to, piece.matrix, CharacterBox::kFont);
      pieces.push_back(part);
    };
    add(piece.first, *first - 1, left);
    add(*first, *std::prev(end), taken);
    add(*std::prev(end) + 1, piece.last, left);
  }

  /// What is left of each piece, and the places there by page object or annotation.
  std::vector<ContentPieces> left_;
  std::unordered_multimap<const void*, size_t> places_;
};

/// Takes the pictures out of the pieces.
std::vector<ContentPieces> SeparateFigures(const RecognizedCell& cell, ContentPieces& pieces) {
  std::vector<ContentPieces> figures;
  for (const std::set<QPD_PageObject*>& objects : cell.figures) {
    const auto isPart = [&](const ContentPiece& piece) { return objects.contains(piece.GetPageObject()); };
    ContentPieces figure;
    std::ranges::copy_if(pieces, std::back_inserter(figure), isPart);
    // A piece must not stand both in the cell's text and in a picture, nor in two pictures. A
    // picture whose objects were all taken before is dropped.
    std::erase_if(pieces, isPart);
    if (!figure.empty()) figures.push_back(std::move(figure));
  }
  return figures;
}

std::vector<PlannedRow> FillRows(const std::vector<RecognizedRow>& recognized, UntakenContent& content) {
  std::vector<PlannedRow> rows;
  // How many rows the cells so far reach into, this one included.
  int reach = 0;
  for (const auto& [group, cells] : recognized) {
    PlannedRow row = {group, {}, {}};
    for (const RecognizedCell& cell : cells) {
      ContentPieces pieces = content.TakeInto(cell);
      // The box is taken before the pictures are separated, so it includes them.
      row.rect = FloatRectUnion(row.rect, GetBox(pieces));
      std::vector<ContentPieces> figures = SeparateFigures(cell, pieces);
      row.cells.push_back({cell.shape, std::move(pieces), std::move(figures)});
    }
    const auto isEmpty = [](const PlannedCell& cell) { return cell.pieces.empty() && cell.figures.empty(); };
    // An empty row can go only when no cell from above reaches into it, or that cell would span
    // too many rows. After a row with a span of 3, reach is 2, so the next two rows stay even if
    // empty, and an empty third one is dropped.
    if (reach == 0 && std::ranges::all_of(row.cells, isEmpty)) continue;
    for (const RecognizedCell& cell : cells) reach = std::max(reach, cell.shape.rowSpan);
    --reach;
    rows.push_back(std::move(row));
  }
  return rows;
}

/// Turns boxes upright that lie in a table on its side, as wide ones do.
class Turn {
 public:
  // Adds up the directions of all texts, so a few turned labels don't turn the table. A text that
  // runs straight up adds nothing to `level` and something positive to `upwards`. Without texts,
  // or with a tie, the table counts as upright.
  explicit Turn(const ContentPieces& pieces) {
    float level = 0, upwards = 0;  // how far the texts run in each direction
    for (const ContentPiece& piece : pieces) {
      if (!piece.IsText()) continue;
      const FloatMatrix matrix = MatrixConcat(TextObjectGetTextMatrix(piece.GetPageObject()), piece.matrix);
      level += matrix.a;
      upwards += matrix.b;
    }
    if (std::abs(upwards) > std::abs(level)) downwards_ = upwards > 0 ? 1 : -1;
  }

  FloatRect operator()(const FloatRect& rect) const {
    // Places further right become lower ones: a line at x 100 to 110 gets the height -110 to -100
    // and so lies above one at 120 to 130.
    if (downwards_ > 0) return {rect.bottom, -rect.right, rect.top, -rect.left};
    if (downwards_ < 0) return {-rect.top, rect.left, -rect.bottom, rect.right};
    return rect;
  }

 private:
  /// The direction in which the rows follow each other: 1 to the right, -1 to the left, 0 down the page.
  int downwards_ = 0;
};

bool AreOnOneLine(const ContentPiece& a, const ContentPiece& b, const Turn& turn) {
  constexpr float kSameLine = 2;
  const FloatRect boxOfA = turn(a.rect), boxOfB = turn(b.rect);
  // This test also holds for annotations, while the one below is for texts alone.
  if (std::abs(boxOfA.bottom - boxOfB.bottom) <= kSameLine) return true;
  // An exponent or index stands higher or lower than its line.
  const auto reaches = [](const FloatRect& rect, const FloatRect& other) {
    const float height = GetCentre(other).y;
    return height >= rect.bottom && height <= rect.top;
  };
  // A line from 100 to 112 and an exponent from 107 to 113 differ by 7 at the bottom, but the
  // exponent's centre, 110, lies within the line.
  return a.IsText() && b.IsText() && (reaches(boxOfA, boxOfB) || reaches(boxOfB, boxOfA));
}

std::vector<PlannedRow> MakeRowsOfLines(const ContentPieces& pieces, const Turn& turn) {
  std::vector<PlannedRow> rows;
  for (const ContentPiece& piece : pieces) {
    // Each piece is compared with the first one of a row, so a row can't drift down the page as it
    // grows. The lookup relies on rows that start with a piece, as those made below do.
    const auto isOnLine = [&](const PlannedRow& row) { return AreOnOneLine(row.cells[0].pieces[0], piece, turn); };
    const auto row = std::ranges::find_if(rows, isOnLine);
    if (row == rows.end()) {
      rows.push_back({u"", {{CellShape(), {piece}}}, piece.rect});
    } else {
      row->cells[0].pieces.push_back(piece);
      row->rect = FloatRectUnion(row->rect, piece.rect);
    }
  }
  return rows;
}

/// Puts the row behind the rows that lie above it, into their group, and gives it as many columns. Cells that reach
/// below these rows now reach over the new row, too.
void InsertRow(PlannedRow row, const Turn& turn, std::vector<PlannedRow>& rows) {
  const auto getHeight = [&](const PlannedRow& one) { return GetCentre(turn(one.rect)).y; };
  const auto isAbove = [&](const PlannedRow& other) { return getHeight(other) > getHeight(row); };
  // The search runs from the end, so the row goes behind the last one that is higher, even where
  // heights don't fall steadily.
  const auto above = std::find_if(rows.rbegin(), rows.rend(), isAbove);
  if (!rows.empty()) row.group = above == rows.rend() ? rows.front().group : above->group;
  // The base of a reverse iterator is the position just behind its row, or the very start when no
  // row is higher.
  const auto place = above.base();
  // The first row serves as the measure, because no cell from above can take columns away from it.
  int columns = rows.empty() ? 1 : CountColumns(rows.front());
  for (auto earlier = rows.begin(); earlier != place; ++earlier)
    for (PlannedCell& cell : earlier->cells) {
      // For a new row at index 2, a cell in row 0 with a span of 3 reaches past it and grows to 4,
      // while one with a span of 2 ends before it.
      if (cell.shape.rowSpan <= place - earlier) continue;
      ++cell.shape.rowSpan;
      columns -= cell.shape.columnSpan;
    }
  // The row is filled up with empty cells but never cut. The lower bound of 0 matters because a
  // negative number would turn into a huge size.
  row.cells.resize(std::max<size_t>(row.cells.size(), std::max(columns, 0)));
  rows.insert(place, std::move(row));
}

}  // namespace

int CountColumns(const PlannedRow& row) {
  int columns = 0;
  for (const PlannedCell& cell : row.cells) columns += cell.shape.columnSpan;
  return columns;
}

std::vector<PlannedRow> CollectRegionContent(QPD_Page* page, const ContentPieces& pieces,
                                             const std::vector<RecognizedRow>& recognized) {
  ObjectSet inCells;
  for (const RecognizedRow& row : recognized)
    for (const RecognizedCell& cell : row.cells)
      for (const auto& [object, entries] : cell.objects) inCells.insert(object);
  ContentPieces opened;
  for (const ContentPiece& piece : pieces) AddOpened(page, piece, inCells, opened);
  // Hidden texts are looked for in the lists of the pieces, so the drawings have to be opened
  // before.
  AddHidden(page, inCells, opened);
  UntakenContent content(opened);
  std::vector<PlannedRow> rows = FillRows(recognized, content);
  ContentPieces rest = content.GetRest();
  // Beside recognised rows, paths are taken for the table's rules and grounds. Without such rows
  // they stay and are placed as pictures.
  if (!rows.empty()) std::erase_if(rest, IsPath);
  SeparatePathObjects(rest);
  const auto pictures = std::ranges::stable_partition(
      rest, [](const ContentPiece& piece) { return piece.IsText() || piece.annotation != nullptr; });
  // All pieces are asked for the direction, since the rest may hold no text at all.
  const Turn turn(opened);
  // The rows of text come first, so that pictures can still find a place beside them.
  for (PlannedRow& row : MakeRowsOfLines({rest.begin(), pictures.begin()}, turn)) InsertRow(std::move(row), turn, rows);
  for (const ContentPiece& picture : pictures)
    if (!PutBesideTexts(picture, rows)) InsertRow({u"", {{CellShape(), {}, {{picture}}}}, picture.rect}, turn, rows);
  return rows;
}

}  // namespace lumarch
