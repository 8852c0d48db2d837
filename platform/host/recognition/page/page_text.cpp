#include "platform/host/recognition/page/page_text.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <limits>
#include <map>
#include <optional>
#include <ranges>
#include <span>
#include <utility>

#include "platform/host/content/text_object.h"
#include "platform/host/recognition/columns/text_frames.h"
#include "platform/host/recognition/figures/captioned_drawings.h"
#include "platform/host/recognition/figures/lyrics.h"
#include "platform/host/recognition/lines/answer_rows.h"
#include "platform/host/recognition/lines/floated_ends.h"
#include "platform/host/recognition/lines/initials.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/recognition/lines/line_points.h"
#include "platform/host/recognition/lines/margin_notes.h"
#include "platform/host/recognition/lines/note_column.h"
#include "platform/host/recognition/lines/room_beside.h"
#include "platform/host/recognition/order/order_search.h"
#include "platform/host/recognition/tables/table_finder.h"
#include "platform/host/recognition/words/watermarks.h"
#include "platform/host/recognition/words/word_gaps.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// Returns how many lines begin or end at the place where most of them do.
int MostInOnePlace(const std::vector<float>& edges) {
  std::map<long, int> counts;
  int most = 0;
  for (float edge : edges) most = std::max(most, ++counts[std::lround(edge)]);
  return most;
}

/// Whether the page runs from the right. Pages in right-to-left scripts often hold much text in other ones; most of
/// their lines still begin on the right then.
bool IsReadFromRight(const PagePieces& page) {
  constexpr double kEnough = 0.2;
  size_t letters = 0;
  size_t rightToLeft = 0;
  std::vector<float> left;
  std::vector<float> right;
  double baseline = std::numeric_limits<double>::max();
  for (const TextPiece& piece : page.texts) {
    letters += piece.text.size();
    if (IsRightToLeft(piece.text)) rightToLeft += piece.text.size();
    if (piece.turn != 0) continue;
    if (std::abs(baseline - piece.baseline) > 0.5 * piece.size) {
      left.push_back(piece.box.left);
      right.push_back(piece.box.right);
    }
    left.back() = std::min(left.back(), piece.box.left);
    right.back() = std::max(right.back(), piece.box.right);
    baseline = piece.baseline;
  }
  if (rightToLeft > kEnough * letters) return true;
  constexpr int kManyLines = 8;
  return rightToLeft > 0 && MostInOnePlace(right) > std::max(kManyLines, 3 * MostInOnePlace(left));
}

/// Whether the piece has several characters, the first of which stands on the left.
bool IsPaintedFromLeft(const TextPiece& piece) {
  const std::vector<TextEntry>& entries = static_cast<const TextObject*>(piece.object)->Entries();
  const auto part = std::span(entries).subspan(piece.first, piece.count);
  const auto isCharacter = [](const TextEntry& entry) { return !entry.IsKerning(); };
  const auto first = std::ranges::find_if(part, isCharacter);
  const auto last = std::find_if(part.rbegin(), part.rend(), isCharacter);
  return first != part.end() && first->position < last->position;
}

/// Turns signs and blanks that were painted from the left in right-to-left text: a comma painted behind its blank is
/// read before it. Between two words that run from the left, a sign belongs to these and stays.
void TurnSigns(PagePieces* page) {
  std::vector<TextPiece>& texts = page->texts;
  const auto runsFromLeft = [&](size_t i) {
    return i < texts.size() && HasLetter(texts[i].text) && !IsRightToLeft(texts[i].text);
  };
  for (size_t i = 0; i < texts.size(); ++i) {
    TextPiece& piece = texts[i];
    const bool isSign = IsRightToLeft(piece.text) || !HasLetterOrDigit(piece.text);
    if (piece.isReversed || piece.count < 2 || !isSign || (runsFromLeft(i - 1) && runsFromLeft(i + 1)) ||
        !IsPaintedFromLeft(piece))
      continue;
    piece.isReversed = true;
    if (!IsRightToLeft(piece.text)) std::ranges::reverse(piece.text);
    std::swap(piece.hasBlankBefore, piece.hasBlankBehind);
  }
}

/// Turns blanks that are painted by themselves: one on the right of a number is read before it.
void TurnBlanks(PagePieces* page) {
  const auto hasLatin = [](const TextPiece& piece) { return HasLetter(piece.text) && !IsRightToLeft(piece.text); };
  for (BlankText& blank : page->blanks) {
    if (blank.isReadBefore || blank.behind + 1 >= std::ssize(page->texts)) continue;
    TextPiece& piece = page->texts[blank.behind];
    const TextPiece& next = page->texts[blank.behind + 1];
    const bool runsFromLeft = (hasLatin(piece) || hasLatin(next)) && !IsRightToLeft(next.text);
    if (runsFromLeft || IsRightToLeft(piece.text) || !StandsBehind(next, piece)) continue;
    piece.hasBlankBehind = false;
    blank.isReadBefore = true;
    blank.behind = FirstOfNumber(*page, blank.behind);
    page->texts[blank.behind].hasBlankBefore = true;
  }
  std::ranges::stable_sort(page->blanks, {}, &BlankText::behind);
}

/// Puts texts on one line into the order from the right, for they may be painted from the left.
void TurnRows(std::vector<LayoutLine>* lines) {
  constexpr double kOneBaseline = 0.1;  // of the size
  for (auto row = lines->begin(), end = row; row != lines->end(); row = end) {
    while (end != lines->end() && std::abs(end->baseline - row->baseline) < kOneBaseline * row->look.size) ++end;
    if (end == row) ++end;
    std::stable_sort(row, end, [](const LayoutLine& a, const LayoutLine& b) { return a.start < b.start; });
  }
}

/// Whether the line is a single sign that no font gives a meaning: the corner of a frame, or a part of a tall bracket.
bool IsMereSign(const PagePieces& page, const LayoutLine& line) {
  const auto isControl = [](char16_t unit) { return unit < u' ' || (unit >= 0x7F && unit < 0xA0); };
  return line.pieces.size() == 1 && page.texts[line.pieces.front()].count == 1 &&
         std::ranges::all_of(line.text, isControl);
}

/// Whether the table holds nothing but program text, which stands in columns, too. The numbers of its lines may have
/// any font.
bool IsProgramText(const PagePieces& page, const FoundTable& table) {
  if (table.doubt == 0) return false;
  int last = 0;
  for (const FoundCell& cell : table.cells)
    for (int text : cell.texts) {
      if (page.texts[text].isFixed) continue;
      const LineLabel number = LabelOf(page.texts[text].text);
      if (!number.IsBareNumber() || number.value <= last) return false;
      last = number.value;
    }
  return true;
}

/// Whether the table has commands beside what they do. Columns of a page are painted one after the other, and in one
/// font.
bool SaysWhatCommandsDo(const PagePieces& page, const FoundTable& table) {
  int last = -1;
  int count = 0;
  int before = 0;  // commands in front of words, less those behind them
  for (const FoundCell& cell : table.cells) {
    if (cell.texts.empty()) continue;
    if (cell.texts.front() < last) return false;
    last = cell.texts.back();
    ++count;
    before += page.texts[cell.texts.front()].isFixed == (cell.column == 0) ? 1 : -1;
  }
  return 2 * std::abs(before) > count;
}

/// Whether the last column holds numbers, such as the sums of a payslip. No text of the page runs in such a column.
bool EndsInNumbers(const PagePieces& page, const FoundTable& table) {
  int numbers = 0;
  int cells = 0;
  for (const FoundCell& cell : table.cells) {
    if (cell.column + 1 < table.columns || cell.texts.empty()) continue;
    ++cells;
    numbers += std::ranges::none_of(cell.texts, [&](int text) { return HasLetter(page.texts[text].text); });
  }
  return 2 * numbers > cells;
}

/// Whether the table may be lines of two columns of the page that happen to stand beside each other.
bool CanBePageColumns(const PagePieces& page, const FoundTable& table) {
  return table.doubt > 0 && table.columns == 2 && !SaysWhatCommandsDo(page, table) && !EndsInNumbers(page, table);
}

bool IsPageColumns(const PagePieces& page, const FoundTable& table, const TextMeasures& measures) {
  if (!CanBePageColumns(page, table)) return false;
  std::map<int, double> starts;
  for (const FoundCell& cell : table.cells)
    for (int text : cell.texts) {
      const double left = page.texts[text].box.left;
      const auto [start, isNew] = starts.try_emplace(cell.column, left);
      start->second = std::min(start->second, left);
    }
  return std::all_of(starts.begin(), starts.end(),
                     [&](const auto& start) { return measures.BeginsColumn(start.second); });
}

/// Returns the boxes of tables or figures.
template <typename Found>
std::vector<FloatRect> BoxesOf(const std::vector<Found>& found) {
  std::vector<FloatRect> boxes;
  for (const Found& one : found) boxes.push_back(one.box);
  return boxes;
}

PagePieces PiecesOf(QPD_Document* document, QPD_Dictionary* page, const KnownText* known, const FloatRect* selection) {
  PagePieces pieces(document, page, selection);
  if (selection) return pieces;
  PutLyricsInRows(&pieces);
  if (!known) return pieces;
  for (TextPiece& piece : pieces.texts) piece.isUnread |= known->measures.IsWatermark(piece);
  std::vector<Drawing> watermarks;
  std::ranges::copy_if(pieces.drawings, std::back_inserter(watermarks),
                       [known](const Drawing& drawing) { return known->measures.IsWatermark(drawing); });
  DropWatermarks(watermarks, &pieces);
  return pieces;
}

std::vector<Chart> FindChartsAndDrawings(const PagePieces& page, const std::vector<FoundContents>& contents,
                                         bool isRightToLeft) {
  std::vector<Chart> charts = FindCharts(page);
  if (!CanHaveCaptionedDrawings(page)) return charts;
  std::vector<FloatRect> tables;
  for (const FoundTable& table : FindTables(page, contents, charts)) tables.push_back(table.box);
  std::ranges::move(FindCaptionedDrawings(page, tables, isRightToLeft), std::back_inserter(charts));
  return charts;
}

}  // namespace

PageText::PageText(QPD_Document* document, QPD_Dictionary* page, const KnownText* known, const FloatRect* selection)
    : pieces(PiecesOf(document, page, known, selection)),
      isRightToLeft(IsReadFromRight(pieces)),
      contents(selection ? std::vector<FoundContents>() : FindContents(pieces, isRightToLeft)),
      charts(FindChartsAndDrawings(pieces, contents, isRightToLeft)),
      tables(FindTables(pieces, contents, charts)) {
  if (known && !selection) CorrectTables(*known);
  figures = FindFigures(pieces, tables, charts);
  if (isRightToLeft) {
    TurnSigns(&pieces);
    TurnBlanks(&pieces);
  }
  FreeTexts texts = FindFreeTexts();
  const std::vector<int> notes = selection ? std::vector<int>() : TakeNotes(pieces, &texts.running);
  ReadLines(texts);
  if (!PutInOrder(FindFrames())) {
    zones = ReadingZones(pieces, lines, tables, figures, isRightToLeft);
    lines = zones.Sorted(std::move(lines));
  }
  PartAnswers(pieces, BoxesOf(figures), isRightToLeft, &lines);
  PutNotes(MakeLines(pieces, notes, isRightToLeft), &lines);
  if (!ranks.empty()) RankNotes();
  ReadApart(std::move(texts.apart));
}

void PageText::CorrectTables(const KnownText& known) {
  if (TakeTitlesOutOfTables(known)) tables = FindTables(pieces, contents, charts);
  TakeFootOutOfTables(known);
  std::erase_if(tables, [&](const FoundTable& table) {
    return (!known.measures.Body().isFixed && IsProgramText(pieces, table)) ||
           IsPageColumns(pieces, table, known.measures);
  });
}

std::vector<bool> PageText::TakeTexts() {
  std::vector<bool> isTaken(pieces.texts.size());
  for (const FoundContents& one : contents) one.MarkTexts(&isTaken);
  for (FoundFigure& figure : figures) {
    std::erase_if(figure.texts, [&isTaken](int text) { return isTaken[text]; });
    for (int text : figure.texts) isTaken[text] = true;
  }
  for (const FoundTable& table : tables) {
    table.MarkTexts(&isTaken);
    unread.insert(unread.end(), table.unread.begin(), table.unread.end());
  }
  return isTaken;
}

PageText::FreeTexts PageText::FindFreeTexts() {
  const std::vector<bool> isTaken = TakeTexts();
  const bool isPageAslant = 2 * std::ranges::count(pieces.texts, 0, &TextPiece::aslant) < std::ssize(pieces.texts);
  FreeTexts texts;
  for (int i = 0; i < std::ssize(isTaken); ++i) {
    if (isTaken[i]) continue;
    const TextPiece& piece = pieces.texts[i];
    // A stamp that is set aslant belongs to no text beside it.
    if (piece.IsRunning() && (piece.aslant == 0 || isPageAslant))
      (piece.isPoints ? texts.points : texts.running).push_back(i);
    else
      (piece.isUnread ? unread : texts.apart).push_back(i);
  }
  return texts;
}

void PageText::ReadLines(const FreeTexts& texts) {
  lines = MakeLines(pieces, texts.running, isRightToLeft, BoxesOf(tables), BoxesOf(figures));
  std::ranges::move(MakeLines(pieces, JoinPoints(pieces, texts.points, &lines), isRightToLeft),
                    std::back_inserter(lines));
  CloseInitials(lines, &pieces);
  std::erase_if(lines, [this](const LayoutLine& line) {
    if (!IsMereSign(pieces, line)) return false;
    unread.push_back(line.pieces.front());
    return true;
  });
  if (isRightToLeft) TurnRows(&lines);
  PutFloatedEnds(&lines);
  MoveNotes(&lines);
  FindTerms(&lines);
  PutValuesBehindNames(&lines);
}

std::vector<FloatRect> PageText::FindFrames() {
  frames = FindTextFrames(pieces, lines);
  std::vector<FloatRect> objects = Objects();
  objects.insert(objects.end(), frames.begin(), frames.end());
  FindRoomBeside(objects, isRightToLeft, &lines);
  std::vector<FloatRect> allFrames = FindAllFrames(pieces, frames, lines);
  MarkFramed(allFrames, &lines);
  return allFrames;
}

bool PageText::PutInOrder(const std::vector<FloatRect>& allFrames) {
  // A table that somebody frames may hold nothing but fields, and has no place among the texts then.
  const auto holdsText = [this](const FoundTable& table) { return FirstTextOf(table) < std::ssize(pieces.texts); };
  if (!std::ranges::all_of(tables, holdsText)) return false;
  std::vector<OrderObject> objects;
  for (const FoundContents& one : contents) objects.push_back({one.box, one.entries.front().texts.front()});
  for (const FoundTable& table : tables) objects.push_back({table.box, FirstTextOf(table)});
  for (const FoundFigure& figure : figures) objects.push_back({figure.box, figure.textsBefore, /*isPicture=*/true});
  const std::optional<FoundOrder> found =
      FindOrder(OrderPage(lines, std::move(objects), allFrames, pieces.Fields(), isRightToLeft));
  if (!found) return false;
  const FoundOrder& order = *found;
  ranks.assign(pieces.texts.size(), -1);
  std::vector<LayoutLine> sorted;
  for (const int line : order.lines) {
    for (const int piece : lines[line].pieces) ranks[piece] = order.lineRanks[line];
    sorted.push_back(std::move(lines[line]));
  }
  lines = std::move(sorted);
  auto rank = order.objectRanks.begin();
  for (const FoundContents& one : contents) ranks[one.entries.front().texts.front()] = *rank++;
  for (const FoundTable& table : tables) ranks[FirstTextOf(table)] = *rank++;
  for (FoundFigure& figure : figures) figure.rank = *rank++;
  return true;
}

void PageText::RankNotes() {
  int next = std::numeric_limits<int>::max();
  for (const LayoutLine& line : std::views::reverse(lines)) {
    int& rank = ranks[line.pieces.front()];
    if (rank < 0) rank = next;
    next = rank;
  }
}

std::vector<FloatRect> PageText::Objects() const {
  std::vector<FloatRect> boxes;
  for (const FoundContents& one : contents) boxes.push_back(one.box);
  for (const FoundTable& table : tables) boxes.push_back(table.box);
  for (const FoundFigure& figure : figures) boxes.push_back(figure.box);
  return boxes;
}

bool PageText::HasDoubtfulTable() const {
  return std::ranges::any_of(tables, [this](const FoundTable& table) {
    return CanBePageColumns(pieces, table) || IsProgramText(pieces, table);
  });
}

std::vector<std::vector<LayoutLine>> PageText::OuterRows() const {
  constexpr double kOneRow = 0.5;  // of the size
  std::vector<std::vector<LayoutLine>> rows;
  const auto baselineOf = [this](int text) { return pieces.texts[text].baseline; };
  for (const FoundTable& table : tables) {
    std::vector<int> texts;
    for (const FoundCell& cell : table.cells) texts.insert(texts.end(), cell.texts.begin(), cell.texts.end());
    if (texts.empty()) continue;
    const auto [lowest, highest] = std::ranges::minmax_element(texts, {}, baselineOf);
    for (const int outermost : {*highest, *lowest}) {
      std::vector<int> row;
      std::ranges::copy_if(texts, std::back_inserter(row), [&](int text) {
        return std::abs(baselineOf(text) - baselineOf(outermost)) < kOneRow * pieces.texts[outermost].size;
      });
      rows.push_back(MakeLines(pieces, row, isRightToLeft));
    }
  }
  return rows;
}

bool PageText::TakeTitlesOutOfTables(const KnownText& known) {
  bool hasTitles = false;
  for (const std::vector<LayoutLine>& row : OuterRows()) {
    if (!known.titles.AreOne(Frame(known.page), row)) continue;
    hasTitles = true;
    for (const LayoutLine& line : row)
      for (const int piece : line.pieces) pieces.texts[piece].isUnread = true;
  }
  return hasTitles;
}

void PageText::TakeFootOutOfTables(const KnownText& known) {
  const std::vector<int> foot = known.feet.Of(known.page, pieces);
  std::vector<bool> isInTable(pieces.texts.size());
  for (const FoundTable& table : tables) table.MarkTexts(&isInTable);
  if (std::ranges::none_of(foot, [&](int text) { return isInTable[text]; })) return;
  for (const int text : foot) pieces.texts[text].isUnread = true;
  tables = FindTables(pieces, contents, charts);
  for (const int text : foot) pieces.texts[text].isUnread = false;
}

void PageText::ReadApart(std::vector<int> texts) {
  // Takes out the first text and all that are like it.
  const auto take = [this](std::vector<int>* from, auto likeness) {
    const auto first = std::invoke(likeness, pieces.texts[from->front()]);
    const auto rest = std::stable_partition(
        from->begin(), from->end(), [&](int text) { return std::invoke(likeness, pieces.texts[text]) == first; });
    const std::vector<int> taken(from->begin(), rest);
    from->erase(from->begin(), rest);
    return taken;
  };
  const auto layerOf = [](const TextPiece& piece) { return std::pair(piece.hiddenBy, piece.ground); };
  while (!texts.empty()) {
    std::vector<int> turned = take(&texts, &TextPiece::turn);
    const int turn = pieces.texts[turned.front()].turn;
    const Matrix matrix = TurnBack(turn);
    PagePieces upright = pieces;
    for (int text : turned) upright.texts[text].box = matrix.Box(pieces.texts[text].box);
    upright.drawings.clear();
    upright.boxes.clear();
    const bool runsFromRight = isRightToLeft && turn == 0;
    while (!turned.empty()) {
      const bool isArtifact = pieces.texts[turned.front()].isArtifact;
      std::vector<int> alike = take(&turned, &TextPiece::isArtifact);
      while (!alike.empty()) {
        TextApart& one = apart.emplace_back(matrix.Box(pieces.visible), isArtifact);
        one.lines = MakeLines(upright, take(&alike, layerOf), runsFromRight);
        if (runsFromRight) TurnRows(&one.lines);
      }
    }
  }
}

}  // namespace host
