#include "platform/host/recognition/text/notes.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/text/across_columns.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// Text is small print below the first of these sizes, and a pulled quote above the second. Running text has size 1.
constexpr double kSmaller = 0.95;
constexpr double kLarger = 1.15;

bool IsBeside(const LayoutLine& a, const LayoutLine& b) { return a.start >= b.end || b.start >= a.end; }

/// Whether the block is a sentence in larger letters than the text. Headings have fewer words, or a number.
bool IsPulledQuote(const TextBlock& block, const TextLook& body) {
  constexpr std::ptrdiff_t kFewestWords = 7;
  return !block.label.IsNumbering() && block.look.size > kLarger * body.size &&
         (HeardText(block.text, {}, block.look.size, false).EndsSentence() ||
          std::ranges::count(block.text, u' ') + 1 >= kFewestWords);
}

/// Whether the line has the bullet of a list. Asterisks and stars don't count, because they mark notes, too.
bool HasBullet(const LayoutLine& line) {
  constexpr std::u16string_view kMarks = u"∗★☆※\uF02A";
  return line.label.kind == LineLabel::kBullet && kMarks.find(static_cast<char16_t>(line.label.style)) == kMarks.npos;
}

/// Whether all texts with letters below the block are accepted by `isFoot`.
template <typename IsFoot>
bool IsAtFoot(const TextBlock& block, const std::vector<TextBlock>& blocks, IsFoot isFoot) {
  const LayoutLine& foot = block.LastLine();
  return std::ranges::none_of(blocks, [&](const TextBlock& other) {
    const LayoutLine& line = other.LastLine();
    return !isFoot(other) && HasLetter(other.text) && line.baseline < foot.baseline && !IsBeside(line, foot);
  });
}

/// Whether the block is a single line above all others, with white below it. A page may have a running title that no
/// other one has.
bool IsHeadOfPage(const TextBlock& block) {
  const LayoutLine& head = block.FirstLine();
  return block.lines.size() == 1 && std::ranges::all_of(block.pageLines, [&head](const LayoutLine& line) {
           const double white = head.box.bottom - line.box.top;
           return &line == &head || white > (AreAlike(line.look, head.look) ? 3 : 1) * head.look.size;
         });
}

/// Whether running text stands right above the block.
bool StandsBelowText(const TextBlock& block, const std::vector<TextBlock>& blocks, const TextLook& body) {
  const LayoutLine& first = block.FirstLine();
  const TextBlock* above = nullptr;
  double lowest = std::numeric_limits<double>::max();
  for (const TextBlock& other : blocks)
    for (size_t i = 0; i < other.lines.size(); ++i) {
      const LayoutLine& line = other.Line(i);
      // The block may go on in the next column already.
      const bool isEnd = i + 1 == other.lines.size() || other.Line(i + 1).baseline > line.baseline;
      if (!isEnd || line.baseline <= first.baseline || line.baseline >= lowest || IsBeside(line, first)) continue;
      above = &other;
      lowest = line.baseline;
    }
  return above && (above->isSmallPrint ||
                   (above->look.size >= kSmaller * body.size && (above->lines.size() > 1 || BeginsAtFoot(*above))));
}

/// True for a single line in a typeface that nothing else on the page has, as publishers name themselves at its foot.
bool IsInForeignLetters(const TextBlock& block, const TextLook& body) {
  const size_t face = block.look.face;
  return block.lines.size() == 1 && face != 0 && face != body.face && !block.look.isBold && !block.isCode &&
         std::ranges::count(block.pageLines, face, [](const LayoutLine& line) { return line.look.face; }) == 1;
}

/// Whether a sentence goes on from the block before this one to the one behind it.
bool StandsInSentence(const std::vector<TextBlock>& blocks, size_t block) {
  if (block == 0 || block + 1 == blocks.size()) return false;
  if (!HasStop(blocks[block - 1].text) && !HasStop(blocks[block + 1].text)) return false;
  const HeardText last = HeardTextOf(blocks[block - 1].LastLine());
  return last.GoesOnIn(HeardTextOf(blocks[block + 1].FirstLine())) &&
         !last.GoesOnIn(HeardTextOf(blocks[block].FirstLine()));
}

}  // namespace

void FindNotes(const TextLook& body, std::vector<TextBlock>* blocks) {
  constexpr size_t kMost = 1000;   // pages with more are no text to read
  constexpr size_t kShortest = 5;  // "1 Ibid."
  if (blocks->size() > kMost) return;
  const auto isSmall = [&](const TextBlock& block) { return block.look.size < kSmaller * body.size; };
  for (size_t i = 0; i < blocks->size(); ++i) {
    TextBlock& block = (*blocks)[i];
    const LayoutLine& first = block.FirstLine();
    const bool goesOn = i > 0 && (*blocks)[i - 1].isNote && AreAlike((*blocks)[i - 1].look, block.look) &&
                        AreStacked((*blocks)[i - 1].LastLine(), first);
    block.isNote = block.text.size() > kShortest && !first.look.isFixed && !NamesObject(first.text) &&
                   (goesOn || !HasBullet(first)) && first.isMarked + first.isBelowRule + isSmall(block) + goesOn > 1;
  }
  // Below footnotes stands nothing but other notes, and perhaps the number of the page.
  for (TextBlock& note : *blocks)
    note.isNote = note.isNote && IsAtFoot(note, *blocks, [](const TextBlock& other) { return other.isNote; });
  const auto isAside = [&](const TextBlock& block) { return isSmall(block) || IsInForeignLetters(block, body); };
  for (TextBlock& block : *blocks)
    block.isSmallPrint = !block.isNote && !block.isCode && isAside(block) && StandsBelowText(block, *blocks, body) &&
                         IsAtFoot(block, *blocks, isAside);
  for (TextBlock& block : *blocks)
    block.isSmallPrint |= !block.isCode && !block.look.isFixed && isSmall(block) && IsHeadOfPage(block);
}

void FindCaptions(const TextLook& body, const std::vector<FloatRect>& objects, std::vector<TextBlock>* blocks) {
  constexpr double kSlightlySmaller = 0.98;  // larger than a note may be, for the place tells the rest
  if (objects.empty()) return;
  for (TextBlock& block : *blocks) {
    const FloatRect& first = block.FirstLine().box;
    const auto isRightAbove = [&](const FloatRect& object) {
      return ShareColumn(object, first) && std::abs(object.bottom - first.top) < 2 * block.look.size;
    };
    const bool isOther = block.look.size < kSlightlySmaller * body.size || (block.look.isItalic && !body.isItalic) ||
                         StandsInSentence(*blocks, &block - blocks->data());
    block.isSmallPrint |= isOther && std::ranges::any_of(objects, isRightAbove);
    const auto isAbove = [&](const TextBlock& other) { return other.LastLine().box.bottom > first.bottom; };
    const auto last =
        std::find_if(std::reverse_iterator(blocks->begin() + (&block - blocks->data())), blocks->rend(), isAbove);
    const FloatRect above = last == blocks->rend() ? FloatRect() : last->LastLine().box;
    block.isBehindObject = std::ranges::any_of(objects, [&](const FloatRect& object) {
      return object.top > first.bottom && AreStacked(object, Union(above, first)) &&
             (IsEmpty(above) || above.top > object.bottom);
    });
  }
}

void FindAsides(const TextLook& body, std::vector<TextBlock>* blocks) {
  constexpr size_t kMostly = 4;
  // Letters that much of the page is set in are text, whatever the rest of the document looks like.
  size_t letters = 0;
  size_t quoted = 0;
  for (const TextBlock& block : *blocks) {
    if (block.isCode) continue;
    letters += block.text.size();
    if (IsPulledQuote(block, body)) quoted += block.text.size();
  }
  const bool canBeQuotes = kMostly * quoted < letters;
  for (TextBlock& block : *blocks)
    block.isAside = !block.isCode && !block.IsInFormula() &&
                    (block.FirstLine().isFramed || (canBeQuotes && IsPulledQuote(block, body)));
}

}  // namespace host
