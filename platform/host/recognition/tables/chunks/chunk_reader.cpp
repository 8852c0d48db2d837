#include "platform/host/recognition/tables/chunks/chunk_reader.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/texts_by_line.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// Both are in font sizes.
constexpr double kWidestFixedSpace = 0.9;
/// The widest gap between the dots of one leader. Dots further apart are entries, each for a value that is missing.
constexpr double kWidestLeader = 2;

bool IsFraction(char16_t c) { return c >= u'\u00BC' && c <= u'\u00BE'; }

/// Whether the text begins with a closing bracket. Dots before it lead to no other column.
bool ClosesBracket(const std::u16string& text) {
  return !text.empty() && std::u16string_view(u")]}").find(text.front()) != std::u16string_view::npos;
}

bool IsLongNumber(const std::u16string& text) {
  return text.size() > 4 && std::none_of(text.begin(), text.end(), [](char16_t c) { return c > u'9'; });
}

bool IsBetween(const std::vector<TableRule>& vertical, double left, double right, double y) {
  const auto first = std::lower_bound(vertical.begin(), vertical.end(), left - 1,
                                      [](const TableRule& rule, double x) { return rule.position < x; });
  return std::any_of(first,
                     std::upper_bound(first, vertical.end(), right + 1,
                                      [](double x, const TableRule& rule) { return x < rule.position; }),
                     [y](const TableRule& rule) { return rule.from <= y && rule.to >= y; });
}

}  // namespace

/// Whether a full stop ends the chunk. Some programs write letter by letter, and a dot right behind a word leads
/// nowhere.
bool ChunkReader::EndsInFullStop(const TextChunk& chunk) const {
  if (chunk.texts.size() < 2) return false;
  const TextPiece& dot = page_.texts[chunk.texts.back()];
  const TextPiece& before = page_.texts[chunk.texts[chunk.texts.size() - 2]];
  return dot.text == u"." && !IsLeader(before.text) && dot.box.left - before.box.right < kLetterGap * dot.size;
}

/// Whether a small picture stands between the place and the next text. It is read with the words on both sides of it.
bool ChunkReader::HasSignBetween(double end, const TextPiece& next) const {
  constexpr double kHighest = 2;  // of the size
  const double space = kWidestSpace * next.size;
  return std::ranges::any_of(page_.drawings, [&](const Drawing& drawing) {
    const FloatRect& box = drawing.box;
    return box.bottom < next.Middle() && box.top > next.Middle() && box.top - box.bottom < kHighest * next.size &&
           std::abs(box.left - end) < space && std::abs(next.box.left - box.right) < space;
  });
}

std::vector<std::u16string> ChunkReader::Words(const TextChunk& chunk) const {
  std::vector<std::u16string> words;
  words.reserve(chunk.texts.size());
  double end = 0;
  for (const int index : chunk.texts) {
    const TextPiece& piece = page_.texts[index];
    if (words.empty() || piece.box.left - end > kLetterGap * piece.size) words.emplace_back();
    words.back() += piece.text;
    end = piece.box.right;
  }
  return words;
}

const TextPiece& ChunkReader::LongestOf(const std::vector<int>& texts) const {
  return page_.texts[*std::ranges::max_element(texts, {}, [this](int text) { return page_.texts[text].text.size(); })];
}

/// Returns the width of the first word. Chinese and Japanese text may break behind every character, unless a sign
/// follows, so at most two characters count.
double ChunkReader::FirstWordOf(const TextChunk& chunk) const {
  const TextPiece* last = nullptr;
  FloatRect word;
  for (const int text : chunk.texts) {
    const TextPiece& piece = page_.texts[text];
    if (last && piece.box.left - word.right >= kLetterGap * std::max(piece.size, last->size)) break;
    word = last ? Union(word, piece.box) : piece.box;
    if (std::ranges::any_of(piece.text, IsIdeographic)) return std::min<double>(word.right - word.left, 2 * piece.size);
    last = &piece;
  }
  return word.right - word.left;
}

/// Returns the widest gap before the next text that doesn't end the chunk, in font sizes.
double ChunkReader::WidestSpace(const TextChunk& chunk, const TextPiece& next) const {
  const TextPiece& last = page_.texts[chunk.texts.back()];
  // Dots lead from one column to the next, however wide apart they are.
  if (IsLeader(last.text) && !ClosesBracket(next.text) && !EndsInFullStop(chunk))
    return IsLeader(next.text) ? kWidestLeader : kLetterGap;
  // The spaces of a typewriter are as wide as its letters. Long numbers stand in columns of their own nevertheless.
  if (last.isFixed && next.isFixed && !(IsLongNumber(last.text) && IsLongNumber(next.text))) return kWidestFixedSpace;
  constexpr char16_t kPlusMinus = 0xB1;  // numbers may be aligned at it
  return last.text.ends_with(kPlusMinus) || next.text.starts_with(kPlusMinus) ? kJustifiedSpace : kWidestSpace;
}

bool ChunkReader::EndsBefore(const TextChunk& chunk, const TextPiece& next) const {
  const TextPiece& last = page_.texts[chunk.texts.back()];
  const double gap = (next.box.left - chunk.box.right) / std::max(next.size, last.size);
  return gap > WidestSpace(chunk, next) && !last.GoesOnBehindBlank(next) && !HasSignBetween(chunk.box.right, next);
}

void ChunkReader::AddText(int text, TextChunk* chunk) const {
  const TextPiece& piece = page_.texts[text];
  const bool isFirst = chunk->texts.empty();
  chunk->box = isFirst ? piece.box : Union(chunk->box, piece.box);
  chunk->texts.push_back(text);
  chunk->isBold |= piece.isBold;
  chunk->hasPlainWords |= !piece.isBold && HasLetterOrDigit(piece.text);
  chunk->isItalic = piece.isItalic && (chunk->isItalic || isFirst);
  chunk->color = piece.color;
  chunk->isFixed = piece.isFixed;
  chunk->startsFixed =
      (isFirst ? piece.isFixed : chunk->startsFixed) && std::ranges::none_of(piece.text, IsIdeographic);
  chunk->isScanned = piece.isScanned;
  chunk->isInColumn = piece.isInColumn;
  chunk->endsInColon = piece.text.ends_with(u':');
  if (isFirst && !piece.text.empty()) {
    chunk->startsWithCapital = IsCapital(piece.text.front());
    chunk->startsSmall = BeginsSmall(piece.text);
  }
  for (char16_t c : piece.text) {
    chunk->AddToHash(c);
    // Ticks and dashes don't count as letters, for they say nothing. Square brackets do: a number in them is a label.
    constexpr char16_t kSigns = 0x2000;
    if (chunk->letter == 0 && IsLetter(c)) chunk->letter = c;
    (IsDigit(c) || IsFraction(c) ? chunk->digits : chunk->letters) +=
        IsDigit(c) || (c > u'@' && (c < kSigns || IsLetter(c)));
    if (IsDigit(c) && chunk->digits < 10) chunk->number = 10 * chunk->number + DigitOf(c);
  }
}

void ChunkReader::Finish(TextChunk* chunk) const {
  const TextPiece& longest = LongestOf(chunk->texts);
  chunk->baseline = longest.baseline;
  chunk->size = longest.size;
  chunk->firstWord = FirstWordOf(*chunk);
  const std::vector<std::u16string> words = Words(*chunk);
  chunk->wording = WordingOf(words);
  // The last word is added to the first one, for two words may be a name that goes on.
  chunk->heard = HeardText(words.front(), chunk->box, chunk->size, chunk->isBold);
  if (words.size() > 1) chunk->heard.Add(words.back(), chunk->box, chunk->size);
}

bool ChunkReader::LeadsTo(const TextPiece& next, TextChunk* chunk) const {
  constexpr size_t kEllipsis = 3;
  const auto isLeader = [this](int text) { return IsLeader(page_.texts[text].text); };
  if (!page_.isSelection || !isLeader(chunk->texts.back()) || IsLeader(next.text) ||
      page_.texts[chunk->texts.back()].text.size() <= kEllipsis)
    return false;
  const auto word = std::find_if_not(chunk->texts.rbegin(), chunk->texts.rend(), isLeader);
  if (word != chunk->texts.rend()) chunk->box.right = page_.texts[*word].box.right;
  return true;
}

ChunkLine ChunkReader::PartedLine(std::vector<int> texts) const {
  std::ranges::sort(texts, {}, [this](int text) { return page_.texts[text].box.left; });
  ChunkLine line;
  line.SetPlace(LongestOf(texts).baseline, LongestOf(texts).size);
  for (const int text : texts) {
    const TextPiece& piece = page_.texts[text];
    const bool isFirst = line.chunks.empty();
    const bool isLed = !isFirst && LeadsTo(piece, &line.chunks.back());
    const bool isParted =
        !isFirst && IsBetween(rules_.Vertical(), line.chunks.back().box.right, piece.box.left, piece.Middle());
    if (isFirst || isLed || isParted || EndsBefore(line.chunks.back(), piece))
      line.chunks.emplace_back().isParted = isParted;
    AddText(text, &line.chunks.back());
  }
  return line;
}

void ChunkReader::ReadWords(ChunkLine* line) const {
  for (TextChunk& chunk : line->chunks) Finish(&chunk);
}

TextChunk ChunkReader::Chunk(std::span<const int> texts) const {
  ChunkLine line = PartedLine({texts.begin(), texts.end()});
  ReadWords(&line);
  std::vector<TextChunk>& chunks = line.chunks;
  for (size_t i = 1; i < chunks.size(); ++i) chunks.front().Append(chunks[i]);
  return std::move(chunks.front());
}

std::vector<ChunkLine> ChunkReader::Lines(const std::vector<int>& texts) const {
  std::vector<ChunkLine> lines = PartedLines(texts);
  for (ChunkLine& line : lines) ReadWords(&line);
  return lines;
}

std::vector<ChunkLine> ChunkReader::PartedLines(const std::vector<int>& texts) const {
  std::vector<ChunkLine> lines;
  for (std::vector<int>& line : TextsByLine(page_, texts)) lines.push_back(PartedLine(std::move(line)));
  return lines;
}

}  // namespace host
