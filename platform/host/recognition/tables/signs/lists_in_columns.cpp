#include "platform/host/recognition/tables/signs/lists_in_columns.h"

#include <algorithm>
#include <numeric>
#include <utility>

namespace host {

namespace {

/// Whether the number of a section's first part follows that of the section, in another look. Both head text then.
bool IsNextHeading(const TextChunk& section, const TextChunk& part) {
  return part.wording.separator == u'.' && part.number == 10 * section.number + 1 &&
         (part.isBold != section.isBold || part.isItalic != section.isItalic || part.size < section.size);
}

bool HasRulesBelowMost(const PlacedLines& table) {
  int rules = 0;
  for (int i = 0; i + 1 < table.Lines(); ++i) rules += table.HasRuleBelow(i);
  return rules > 1 && 2 * rules > table.Lines() - 1;
}

/// Whether the first column has a head. Nothing stands above the markers of a list, and a word there says what the
/// column holds.
bool HasHeadOverMarkers(const PlacedLines& table) {
  const std::vector<Placed>& heads = table.Chunks(0);
  const TextChunk& first = *heads.front().chunk;
  const Placed& below = table.Chunks(1).front();
  return std::ssize(heads) == table.Columns() && first.letters > 1 && first.digits == 0 && !first.endsInColon &&
         first.firstWord >= first.Width() && below.first == 0 && AreAligned(first.box, below.chunk->box);
}

/// Whether the text is the marker of an item: a sign, a letter or a number. Numbers may be long, stand in brackets or
/// have several parts, and one that was put in later has a letter, too.
bool IsMarker(const TextChunk& chunk) {
  constexpr int kDigitsOfYear = 4;
  const bool isYear = chunk.digits == kDigitsOfYear && chunk.letters == 0 && chunk.wording.separator == 0;
  return (chunk.letters < 2 || chunk.letter == 0) && !isYear && chunk.firstWord >= chunk.Width();
}

/// Whether the marker follows the one above. Signs always do.
bool FollowsMarker(const TextChunk* above, const TextChunk& marker) {
  if (!above || AreSame(*above, marker) || marker.letters + marker.digits == 0) return true;
  if (marker.digits == 0) return marker.letter == above->letter + 1;
  return marker.number == above->number + 1 || (marker.number == above->number && marker.letter > 0) ||
         above->digits == 0 || IsNextHeading(*above, marker);
}

/// Whether the text begins the first part of an item, such as "a." behind "(5)".
bool BeginsPart(const TextChunk& chunk) { return IsMarker(chunk) && (chunk.letter == u'a' || chunk.letter == u'A'); }

/// Whether the row holds answers with letters that count on, such as "(a) 12" beside "(b) 13". The letters may also
/// stand in columns of their own.
bool HoldsAnswers(const std::vector<Placed>& row) {
  const TextChunk* last = nullptr;
  int answers = 0;
  int apart = 0;
  for (const Placed& placed : row) {
    const TextChunk& chunk = *placed.chunk;
    if (!chunk.wording.isLettered) {
      --apart;
      continue;
    }
    if (last && chunk.letter != last->letter + 1) return false;
    last = &chunk;
    ++answers;
    apart += chunk.firstWord >= chunk.Width();
  }
  return answers > 1 && apart == 0;
}

/// Tells for each column whether it has nothing but dots. Dots for missing values stand among other values.
std::vector<bool> FindLeaders(const PlacedLines& table) {
  std::vector<bool> areLeaders(table.Columns(), true);
  for (const std::vector<Placed>& row : table.Chunks())
    for (const Placed& placed : row)
      if (placed.first == placed.last && !placed.chunk->wording.isDots) areLeaders[placed.first] = false;
  return areLeaders;
}

/// Counts the different headings of the column that have sentences below them.
int CountStories(const PlacedLines& table, int column) {
  int stories = 0;
  const TextChunk* above = nullptr;
  const TextChunk* heading = nullptr;
  const TextChunk* last = nullptr;
  for (const std::vector<Placed>& line : table.Chunks()) {
    const auto placed = std::ranges::find(line, column, &Placed::first);
    if (placed == line.end() || placed->last != column) continue;
    const TextChunk& text = *placed->chunk;
    if (above && above->heard.Heads(text.heard)) {
      heading = above;
    } else if (heading && above->GoesOnIn(text)) {
      stories += !last || !AreSame(*last, *heading);
      last = std::exchange(heading, nullptr);
    }
    above = &text;
  }
  return stories;
}

}  // namespace

bool IsList(const PlacedLines& table) {
  if (table.Lines() < 2 || HasHeadOverMarkers(table)) return false;
  constexpr double kMost = 0.7;
  const bool isRuled = HasRulesBelowMost(table);
  int items = 0;
  int markers = 0;
  int texts = 0;
  const TextChunk* above = nullptr;
  const auto isSameMark = [&table](const TextChunk& mark) {
    return std::ranges::all_of(table.Chunks(), [&](const std::vector<Placed>& row) {
      return row.size() < 3 || AreSame(*row.back().chunk, mark);
    });
  };
  int lastPage = 1;
  for (const std::vector<Placed>& row : table.Chunks()) {
    if (row.size() < 2 || row.front().first > 0) continue;
    const TextChunk& first = *row.front().chunk;
    const bool isSign = first.letters + first.digits == 0;
    ++items;
    markers += (isSign || !isRuled) && IsMarker(first) && FollowsMarker(above, first);
    const bool isBullet = isSign && (!above || AreSame(*above, first));
    above = &first;
    const TextChunk& page = *row.back().chunk;
    const bool endsInPage =
        !table.Area().isRuled && page.letters == 0 && page.wording.separator == 0 && page.number >= lastPage;
    if (endsInPage) lastPage = page.number;
    // A text that begins with a word is no value, such as a reference with its date and page.
    const bool hasParts = row.size() == 3 && BeginsPart(*row[1].chunk);
    const TextChunk& text = *row[hasParts ? 2 : 1].chunk;
    const bool beginsWithWord =
        !text.wording.isMeasure && text.firstWord < text.Width() && (text.startsWithCapital || text.startsSmall);
    // A number behind a bullet may be the text of an item. Behind another sign it is a value that the sign belongs to.
    const bool isText = !text.IsNumber() || (isSign ? isBullet : beginsWithWord);
    // The text of a bullet may go on behind a full stop, as far away as a column.
    const bool goesOn = isBullet && HasJustifiedBlank(*row[row.size() - 2].chunk, *row.back().chunk, first.size);
    // A mark in the margin may stand behind the items.
    const bool isMarked = isBullet && page.letters + page.digits == 0 && isSameMark(page);
    texts += (row.size() == 2 || row.back().last < 2 || endsInPage || hasParts || goesOn || isMarked) && isText;
  }
  return table.Columns() < 4 && markers > kMost * items && 2 * texts > items;
}

bool HasBullets(const PlacedLines& table) {
  const TextChunk& bullet = *table.Chunks(0).front().chunk;
  return bullet.letters + bullet.digits == 0 &&
         std::ranges::all_of(table.Chunks(), [&](const std::vector<Placed>& row) {
           return row.front().first > 0 || AreSame(*row.front().chunk, bullet);
         });
}

bool HasListBeside(const PlacedLines& table) {
  int items = 0;
  int others = 0;
  int last = 0;
  for (const std::vector<Placed>& row : table.Chunks())
    for (size_t i = 0; i + 1 < row.size(); ++i) {
      const TextChunk& chunk = *row[i].chunk;
      if (row[i].first + 2 != table.Columns() || row[i + 1].first + 1 != table.Columns()) continue;
      const bool isItem =
          chunk.letters == 0 && chunk.digits > 0 && chunk.number > last && !row[i + 1].chunk->IsNumber();
      ++(isItem ? items : others);
      last = chunk.number;
    }
  return table.Columns() == 3 && items > 1 && others == 0;
}

bool AreAnswers(const PlacedLines& table) {
  bool hasAnswers = false;
  for (const std::vector<Placed>& row : table.Chunks()) {
    if (HoldsAnswers(row))
      hasAnswers = true;
    else if (row.size() > 2 || (row.size() == 2 && !IsMarker(*row.front().chunk)))
      return false;
  }
  return hasAnswers;
}

bool AreDatedTexts(const PlacedLines& table) {
  const auto isDated = [](const std::vector<Placed>& line) { return line.back().first > 0; };
  int titles = 0;
  int texts = 0;
  for (int i = 0; i < table.Lines(); ++i) {
    const std::vector<Placed>& line = table.Chunks(i);
    if (!isDated(line)) continue;
    const TextChunk& title = *line.front().chunk;
    if (line.size() != 2 || table.Columns() != 2 || title.wording.hasYear || !line.back().chunk->wording.hasYear)
      return false;
    if (i + 1 == table.Lines()) break;
    const TextChunk& next = *table.Chunks(i + 1).front().chunk;
    const bool goesOn = next.isBold == title.isBold && next.isItalic == title.isItalic &&
                        table.IsWrapped(title, next, 0, table.Line(i).size);
    ++titles;
    texts += !isDated(table.Chunks(i + 1)) && !goesOn;
  }
  return 2 * texts > titles;
}

bool IsIndex(const PlacedLines& table) {
  constexpr double kSome = 0.1;
  constexpr double kMany = 0.4;
  int entries = 0;
  int leaders = 0;
  int lists = 0;
  int columns = 0;
  const std::vector<bool> areLeaders = FindLeaders(table);
  for (const std::vector<Placed>& row : table.Chunks()) {
    entries += row.size() > 1;
    int ends = 0;
    for (size_t i = 0; i < row.size(); ++i) {
      // Dots behind a name, in the same column, lead to a page and stand for no missing value.
      const bool isBehindName = i > 0 && row[i - 1].last == row[i].first;
      const Wording& wording = row[i].chunk->wording;
      ends += wording.endsInLeader || (wording.isDots && (isBehindName || areLeaders[row[i].first]));
    }
    leaders += ends > 0;
    const auto says = [](const Placed& placed) { return placed.chunk->letters + placed.chunk->digits > 0; };
    columns += ends > 1 || (ends > 0 && (!says(row.front()) || std::ranges::count_if(row, says) < 3));
    // Numbers in several columns behind a word are no pages.
    const auto areNumbers = [](const Placed& a, const Placed& b) { return a.chunk->IsNumber() && b.chunk->IsNumber(); };
    lists += std::ranges::any_of(row, [](const Placed& placed) { return placed.chunk->wording.isPageList; }) &&
             (row.front().chunk->IsNumber() || std::ranges::adjacent_find(row, areNumbers) == row.end());
  }
  return leaders + lists > kMany * entries && lists + columns > kSome * entries;
}

bool IsTextInColumns(const PlacedLines& table) {
  std::vector<const TextChunk*> above(table.Columns());
  std::vector<int> pairs(table.Columns());
  std::vector<int> wrapped(table.Columns());
  int small = 0;
  for (int i = 0; i < table.Lines(); ++i)
    for (const Placed& placed : table.Chunks(i)) {
      if (placed.first != placed.last) continue;
      const TextChunk*& last = above[placed.first];
      if (last) {
        ++pairs[placed.first];
        small += placed.chunk->startsSmall;
        wrapped[placed.first] += last->firstWord < last->Width() && !last->IsNumber() &&
                                 table.IsWrapped(*last, *placed.chunk, placed.first, table.Line(i).size);
      }
      last = placed.chunk;
    }
  constexpr int kFewest = 3;
  constexpr int kPairsOfSentence = 4;
  if (kPairsOfSentence * small < std::accumulate(pairs.begin(), pairs.end(), 0)) return false;
  for (int column = 0; column < table.Columns(); ++column)
    if (pairs[column] < kFewest || 2 * wrapped[column] <= pairs[column]) return false;
  return true;
}

bool AreStories(const PlacedLines& table) {
  constexpr int kFewest = 2;
  for (int column = 0; column < table.Columns(); ++column)
    if (CountStories(table, column) < kFewest) return false;
  return true;
}

}  // namespace host
