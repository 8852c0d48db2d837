/*
 * Builds the string of a page line by line, along with a list that ties each piece of it to the
 * entry that paints it. A character's text ends where that of the next one begins, so the offsets
 * may never fall, and a character without text shares the offset of the next. AddLine ends the
 * line before, adds the entries while it measures gaps from seen_, and may then take the line off
 * the end again to sort it or to join its letters. Only the last line can be redone this way.
 */
#include "platform/host/text_page/text_characters.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/fonts/font.h"
#include "platform/host/text_page/accents.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/ligatures.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/host/text_page/spaced_words.h"
#include "platform/interface/scripts.h"

namespace host {

namespace {

bool IsBlank(std::u16string_view text) { return text == u" " || text == u"\u00A0"; }

/// Returns the gap between two characters, in font sizes.
double GapBetween(const PlacedText& before, int entry, const PlacedText& next, int nextEntry) {
  // The larger width divides, so 3 units between widths of 10 and 12 make 0.25. The gap is
  // negative when the next character begins before the end of this one.
  return (next.StartOf(nextEntry) - before.EndOf(entry)) / std::max(next.width, before.width);
}

std::u16string TextOf(const PlacedText& text, int entry) {
  const QPD_Font* font = text.object->State().font;
  return font ? font->Unicode(text.object->Entries()[entry].code) : std::u16string();
}

bool IsWoven(const TextLine& line) {
  const auto stands = [](const PlacedText* before, const PlacedText* text) { return text->FillsGapsOf(*before); };
  return std::ranges::adjacent_find(line, stands) != line.end();
}

/// True for a line with several letters that have blanks around them, as in words that are spaced out.
bool HasLoneLetters(std::u16string_view line) {
  constexpr int kFewest = 3;
  int count = 0;
  // Both ends of the line count as blanks. "T i t l e" is found at its third letter, while "a b"
  // has only two.
  for (size_t i = 0; i < line.size() && count < kFewest; ++i)
    count += IsLetter(line[i]) && (i == 0 || IsBlank(line.substr(i - 1, 1))) &&
             (i + 1 == line.size() || IsBlank(line.substr(i + 1, 1)));
  return count == kFewest;
}

}  // namespace

std::u16string_view TextCharacters::Text(int first, int end) const {
  // An index behind the last character stands for the end of the string, which closes the last
  // text.
  const auto offset = [this](size_t index) { return index < all_.size() ? all_[index].text : text_.size(); };
  return std::u16string_view(text_).substr(offset(first), offset(end) - offset(first));
}

void TextCharacters::Reserve(size_t count) {
  all_.reserve(count);
  text_.reserve(count);
}

void TextCharacters::Add(std::u16string_view text, const PlacedText* source, int entry) {
  all_.push_back({static_cast<uint32_t>(text_.size()), entry, source});
  text_ += text;
}

void TextCharacters::AddSeen(std::u16string_view text, const PlacedText* source, int entry) {
  Add(text, source, entry);
  // A gap stays open across characters without text, until one with a text has used it.
  seen_ = {source, entry, seen_.isBehindGap && text.empty()};
}

bool TextCharacters::EndsInBlank() const {
  // A line that has no text yet counts as ending in a blank, so none begins with an added space.
  const size_t start = lines_.back() < Count() ? all_[lines_.back()].text : text_.size();
  return text_.size() == start || IsBlank(std::u16string_view(text_).substr(text_.size() - 1));
}

void TextCharacters::AddMoved(std::u16string_view text, const PlacedText* source, int entry) {
  // These are in font sizes.
  constexpr double kOverlap = 0.1;
  constexpr double kNextLine = 0.8;
  constexpr double kWidestStretch = 0.6;
  // What leaves no mark does not move seen_, so the next gap is measured across it.
  if (text.empty() && !source->LeavesMark(entry)) return Add(text, source, entry);
  if (seen_.source && TakesNoRoom({{}, source, entry}, {{}, seen_.source, seen_.entry}))
    return Add(text, source, entry);
  if (!seen_.source || IsBlank(text)) return AddSeen(text, source, entry);
  if (IsAccent(text) && AddAccent(text, source, entry)) return;
  const double gap = GapBetween(*seen_.source, seen_.entry, *source, entry);
  // A text that replaces several characters is said as a whole, so there is no space within it.
  const bool isWithin = text.empty() && source->replacement && seen_.source->replacement;
  // Several lines may stand beside a tall sign, so a lower one begins a word.
  const double below = seen_.source->baseline - source->baseline;
  // With a font size of 10, the baseline must lie more than 8 lower. A hyphen at the end prevents
  // the space, since the word may go on below.
  const bool isNextLine = gap < 0 && below > kNextLine * source->fontSize && !text_.ends_with(u'-');
  // Gaps between Chinese and Japanese characters do not count, since these stand apart when their line is stretched.
  const bool areIdeographic =
      !text.empty() && !text_.empty() && IsIdeographic(text.front()) && IsIdeographic(text_.back());
  const double wordGap = areIdeographic ? kWidestStretch : std::min(source->wordGap, seen_.source->wordGap);
  if (!isWithin && (gap > wordGap || isNextLine)) seen_.isBehindGap = true;
  // The space waits for a character with text, and is left out where a blank is already there.
  if (seen_.isBehindGap && !text.empty() && !EndsInBlank()) Add(u" ");
  // A letter that overlaps the last character by 0.1 or more may be the one below an accent that
  // was painted first.
  if (gap > -kOverlap || !AddAccented(text, source, entry)) AddSeen(text, source, entry);
}

bool TextCharacters::AddAccent(std::u16string_view accent, const PlacedText* source, int entry) {
  constexpr int kLookBack = 1000;  // the letter may begin a long text that starts in front of its accent
  const double center = (source->StartOf(entry) + source->EndOf(entry)) / 2;
  for (int i = Count(); i-- > std::max(lines_.back(), Count() - kLookBack);) {
    const Character letter = all_[i];
    if (!letter.source || letter.source->StartOf(letter.entry) > center || letter.source->EndOf(letter.entry) < center)
      continue;
    const std::u16string accented = Accented(Text(i, i + 1), accent);
    // Only a single unit can replace the letter in place; a longer text would shift all offsets
    // behind it.
    if (accented.size() != 1) continue;
    text_[letter.text] = accented.front();
    // The accent goes in front of the letter with the same offset, which leaves its own text empty
    // and gives the letter the accented one.
    all_.insert(all_.begin() + i, {letter.text, entry, source});
    return true;
  }
  return false;
}

bool TextCharacters::AddAccented(std::u16string_view letter, const PlacedText* source, int entry) {
  const std::u16string accented = Accented(letter, LastText());
  if (accented.empty()) return false;
  // The letter takes the accent into its text, and the accent gets none.
  text_.resize(all_.back().text);
  AddSeen(accented, source, entry);
  return true;
}

void TextCharacters::EndLine(const TextLine& next) {
  constexpr char16_t kSoftHyphen = u'\u00AD';
  if (all_.empty()) return;
  bool isWordDivided = false;
  if (text_.ends_with(kSoftHyphen)) {
    text_.pop_back();
    // Characters without text may stand behind the hyphen. Their places in the text move along.
    const auto end = static_cast<uint32_t>(text_.size());
    // When the hyphen stood at offset 9, characters behind it at 10 move to 9.
    for (auto last = all_.rbegin(); last != all_.rend() && last->text > end; ++last) last->text = end;
    const std::u16string begin = next.front()->replacement.value_or(TextOf(*next.front(), 0));
    isWordDivided = !text_.empty() && IsLetter(text_.back()) && !begin.empty() && IsLetter(begin.front());
  }
  // With letters on both sides of the soft hyphen no line end is added, so that the word reads on.
  if (isWordDivided) return;
  Add(u"\r");
  Add(u"\n");
}

void TextCharacters::AddLine(const TextLine& line) {
  // This comes before the new start is noted, so that the line end belongs to the line before.
  EndLine(line);
  lines_.push_back(Count());
  seen_ = {};
  for (const PlacedText* text : line) AddText(*text);
  if (MayRunFromRight()) return PutInReadingOrder();
  // Sorting must precede the joining, since it works out spaces from the gaps and would bring back
  // those that were removed.
  if (IsWoven(line)) PutFromLeft();
  if (HasLoneLetters(Text(lines_.back(), Count()))) JoinSpacedLetters();
}

void TextCharacters::AddText(const PlacedText& text) {
  constexpr float kLetterKerning = 50;  // in thousandths: too little for a gap or an accent
  const std::vector<TextEntry>& entries = text.object->Entries();
  std::u16string replacement = text.replacement.value_or(u"");
  // A new object may stand anywhere, so its first entry is always measured. Later ones are
  // measured only after a large kerning or an entry without text.
  bool isMoved = true;
  for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
    if (entries[i].IsKerning()) {
      isMoved = isMoved || std::abs(entries[i].position) > kLetterKerning;
      continue;
    }
    // The first painted entry takes the whole replacement, and the others get an empty text.
    std::u16string character = text.replacement ? std::exchange(replacement, {}) : TextOf(text, i);
    PartLigatures(&character);
    if (text.isParted && !text.replacement && !isMoved && !EndsInBlank() && !IsBlank(character) && !IsLeader(character))
      Add(u" ");
    isMoved || character.empty() ? AddMoved(character, &text, i) : AddSeen(character, &text, i);
    isMoved = character.empty();
  }
}

void TextCharacters::JoinSpacedLetters() {
  const int first = lines_.back();
  std::vector<int> painted;
  std::vector<PaintedSign> signs;
  for (int i = first; i < Count(); ++i) {
    const std::u16string_view text = Text(i, i + 1);
    if (text.empty() || IsBlank(text)) continue;
    PaintedSign& sign = signs.emplace_back();
    if (text.size() == 1 && IsLetter(text.front()) && !IsFullWidth(text.front())) sign.letter = text.front();
    if (!painted.empty()) {
      const Character& before = all_[painted.back()];
      // Only added spaces lack a source within a line, and blanks are skipped above, so both
      // sources are set.
      sign.gap = GapBetween(*before.source, before.entry, *all_[i].source, all_[i].entry);
      sign.isAlike = all_[i].source->object->State().font == before.source->object->State().font &&
                     all_[i].source->fontSize == before.source->fontSize;
    }
    painted.push_back(i);
  }

  // The signs are measured first, because this removes the characters from all_.
  std::vector<LineCharacter> characters = TakeLine();
  const std::vector<bool> goOn = FindSpacedWords(signs);
  // In "T i t l e" the blanks 1, 3, 5 and 7 lose their texts. The last sign never goes on, so
  // there is a next one wherever this looks for it.
  for (size_t i = 0; i < goOn.size(); ++i)
    for (int blank = painted[i] + 1; goOn[i] && blank < painted[i + 1]; ++blank) characters[blank - first].text.clear();
  // An added space that lost its text disappears, while a painted blank stays as a character
  // without text.
  for (const LineCharacter& character : characters)
    if (character.source || !character.text.empty()) Add(character.text, character.source, character.entry);
}

// Cuts the last line off and returns it with copies of its texts. Its start stays in lines_, so
// what is added next fills the same line. The line needs at least one character, whose offset
// tells where to cut.
std::vector<LineCharacter> TextCharacters::TakeLine() {
  std::vector<LineCharacter> taken;
  const int first = lines_.back();
  for (int i = first; i < Count(); ++i)
    taken.push_back({std::u16string(Text(i, i + 1)), all_[i].source, all_[i].entry});
  text_.resize(all_[first].text);
  all_.resize(first);
  seen_ = {};
  return taken;
}

bool TextCharacters::MayRunFromRight() const {
  const std::u16string_view line = Text(lines_.back(), Count());
  // One letter from the right is enough. Otherwise, on a page that has such letters, the line must
  // have a stop at its left end and none that counts at its right.
  return std::ranges::any_of(line, IsFromRight) || (shareFromRight_ > 0 && RunsFromRight({line}, false));
}

void TextCharacters::PutFromLeft() {
  std::vector<LineCharacter> characters = TakeLine();
  // Added spaces belong to the old order; AddMoved finds the new ones from the sorted places.
  std::erase_if(characters, [](const LineCharacter& character) { return !character.source; });
  SortFromLeft(&characters);
  for (const LineCharacter& character : characters) AddMoved(character.text, character.source, character.entry);
}

void TextCharacters::PutInReadingOrder() {
  PutFromLeft();
  // Add is used because gaps between neighbours in reading order say nothing about spaces, which
  // PutFromLeft has already set.
  for (const LineCharacter& character : InReadingOrder(TakeLine(), shareFromRight_ >= 0.5))
    Add(character.text, character.source, character.entry);
}

}  // namespace host
