#include "platform/host/recognition/tables/rows/named_lines.h"

#include <algorithm>

#include "platform/interface/hair.h"

namespace host {

namespace {

/// Whether the text is a word. Characters that only the font knows are none, for they may be old numerals.
bool SaysWord(const TextChunk& chunk) {
  constexpr char16_t kPrivate = 0xE000;
  constexpr char16_t kBehindPrivate = 0xF900;
  return !chunk.IsNumber() && chunk.letter != 0 && (chunk.letter < kPrivate || chunk.letter >= kBehindPrivate);
}

/// Whether the first word of the line would have had no room at the end of the line above in the second column.
bool GoesOnAbove(const PlacedLines& table, int line) {
  constexpr double kSlack = 0.03;  // of the width of the column
  const TableColumn& column = table.Column(1);
  return line > 0 && table.Chunks(line - 1).back().chunk->box.right + kNarrowestSpace * table.Line(line).size +
                             table.Chunks(line).front().chunk->firstWord >
                         column.right - kSlack * (column.right - column.left);
}

/// Whether the line begins with a note in the margin. Notes are painted behind the text that they stand beside, names
/// in front of it.
bool IsNote(const std::vector<Placed>& line) {
  return std::ranges::min(line.front().chunk->texts) > std::ranges::max(line.back().chunk->texts);
}

/// Whether the last line ends amid a sentence, where the second column has no more room. That column is the text of the
/// page then, and goes on below.
bool EndsAmidText(const PlacedLines& table) {
  const TextChunk& last = *table.Chunks().back().back().chunk;
  return !last.heard.EndsSentence() && last.box.right > table.Column(1).right - kHair;
}

/// Whether the table has two columns, and each line has an entry in both or goes on with the second one. Sentences that
/// go on beside the next names are running text, with notes in its margin.
bool HasPairsInLines(const PlacedLines& table) {
  constexpr double kNextLine = 1.7;  // of the size
  if (table.Columns() != 2) return false;
  int names = 0;
  int flowing = 0;
  bool hasNotes = false;
  bool areSentences = false;
  for (int i = 0; i < table.Lines(); ++i) {
    const bool isNamed = table.Chunks(i).front().first == 0;
    const bool goesOn = GoesOnAbove(table, i);
    if (table.Chunks(i).back().first != 1 || (i > 0 && table.Distance(i) > kNextLine * table.Line(i).size) ||
        (!isNamed && !goesOn))
      return false;
    names += isNamed && i > 0;
    flowing += isNamed && goesOn && table.Chunks(i)[1].chunk->startsSmall;
    hasNotes |= isNamed && IsNote(table.Chunks(i));
    areSentences |= isNamed && table.Chunks(i)[1].chunk->startsWithCapital;
  }
  return hasNotes ? flowing == 0 && !(areSentences && EndsAmidText(table)) : !areSentences || 2 * flowing <= names;
}

/// Whether nearly all names have the look and the texts behind them don't, or the other way round with `isText`. Most
/// of both must be words: line numbers and signs in front of code name nothing, and page numbers explain nothing.
template <typename Look>
bool AreNamesSetOff(const PlacedLines& table, const Look& look, bool isText = false) {
  constexpr double kNearlyAll = 0.8;
  const auto isSetOff = [&](const std::vector<Placed>& line) {
    return look(*line.front().chunk) != isText && look(*line.back().chunk) == isText;
  };
  int names = 0;
  int words = 0;
  int setOff = 0;
  for (const std::vector<Placed>& line : table.Chunks()) {
    if (line.front().first > 0) continue;
    ++names;
    words += SaysWord(*line.front().chunk) && SaysWord(*line.back().chunk);
    setOff += isSetOff(line);
  }
  return isSetOff(table.Chunks(0)) && setOff >= kNearlyAll * names && 2 * words > names;
}

}  // namespace

bool SaysWhatNamesMean(const PlacedLines& table) {
  if (!HasPairsInLines(table)) return false;
  const auto isFixed = [](const TextChunk& chunk) { return chunk.startsFixed; };
  // Commands may also stand in the second column, behind what they do.
  return AreNamesSetOff(table, isFixed) || AreNamesSetOff(table, isFixed, true) ||
         AreNamesSetOff(table, [](const TextChunk& chunk) { return chunk.isBold; }) ||
         AreNamesSetOff(table, [](const TextChunk& chunk) { return chunk.isItalic; });
}

bool HasBoldNames(const PlacedLines& table) {
  constexpr int kFewest = 3;
  const auto isBold = [](const Placed& placed) { return placed.chunk->isBold; };
  int rows = 0;
  int boldValues = 0;
  for (const std::vector<Placed>& row : table.Chunks()) {
    if (row.size() < 2) continue;
    if (row.front().first > 0 || !isBold(row.front())) return false;
    const bool hasBoldValue = std::any_of(row.begin() + 1, row.end(), isBold);
    if (rows == 0 && hasBoldValue) return false;
    boldValues += hasBoldValue;
    ++rows;
  }
  return rows >= kFewest && kFewest * boldValues < rows;
}

std::vector<int> FindNamedRows(const PlacedLines& table) {
  if (!SaysWhatNamesMean(table)) return {};
  std::vector<int> rows;
  int row = -1;
  for (const std::vector<Placed>& line : table.Chunks()) rows.push_back(row += line.front().first == 0);
  return rows;
}

}  // namespace host
