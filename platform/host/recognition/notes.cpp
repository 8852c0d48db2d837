/*
 * Tells footnotes from running text by small type, a mark and a place at the foot, and mends
 * paragraphs that notes or captions cut in two. FindNotes comes first, as the other functions rely
 * on isNote. Blocks refer to lines by index, and each needs at least one, since its first or last
 * is read unchecked.
 */
#include "platform/host/recognition/notes.h"

#include <algorithm>

#include "platform/host/recognition/captions.h"
#include "platform/host/recognition/line_breaking.h"
#include "platform/host/recognition/page_number.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool IsBeside(const LayoutLine& a, const LayoutLine& b) { return a.start >= b.end || b.start >= a.end; }

bool IsInText(const TextBlock& block, const std::vector<LayoutLine>& lines) {
  return !block.isNote && PageNumberOf(block.text).empty() && !IsCaption(lines[block.lines.front()].text);
}

/// Text goes on around a caption, but program text ends there: often that is the title of what follows, as "Step 2:".
bool IsProgramAboveCaption(const std::vector<TextBlock>& blocks, size_t place, const std::vector<LayoutLine>& lines) {
  return blocks[place].isCode && place + 1 < blocks.size() && IsCaption(lines[blocks[place + 1].lines.front()].text);
}

}  // namespace

void FindNotes(const std::vector<LayoutLine>& lines, const TextLook& body, std::vector<TextBlock>* blocks) {
  constexpr size_t kMost = 1000;  // pages with more are no text to read
  constexpr double kSmaller = 0.95;
  constexpr size_t kShortest = 5;  // "1 Ibid."
  if (blocks->size() > kMost) return;
  // The order matters: goesOn reads the answer just given for the block before, so a second
  // paragraph of a note needs no mark of its own.
  for (size_t i = 0; i < blocks->size(); ++i) {
    TextBlock& block = (*blocks)[i];
    const LayoutLine& first = lines[block.lines.front()];
    const bool goesOn = i > 0 && (*blocks)[i - 1].isNote && AreAlike((*blocks)[i - 1].look, block.look) &&
                        AreStacked(lines[(*blocks)[i - 1].lines.back()], first);
    block.isNote = first.look.size < kSmaller * body.size && block.text.size() > kShortest && !first.look.isFixed &&
                   (first.isMarked || goesOn);
  }
  // Below them stands nothing but other notes, and perhaps the number of the page.
  for (TextBlock& note : *blocks) {
    if (!note.isNote) continue;
    const LayoutLine& foot = lines[note.lines.back()];
    // Baselines grow upwards, so a smaller one stands lower. A note refused here counts as text at
    // once for the notes still to be judged.
    note.isNote = std::ranges::none_of(*blocks, [&](const TextBlock& other) {
      const LayoutLine& line = lines[other.lines.back()];
      return !other.isNote && HasLetter(other.text) && line.baseline < foot.baseline && !IsBeside(line, foot);
    });
  }
}

void JoinAroundNotes(const std::vector<LayoutLine>& lines, const LineBreaking& breaking,
                     std::vector<TextBlock>* blocks) {
  TextBlock* last = nullptr;
  for (size_t i = 0; i < blocks->size(); ++i) {
    TextBlock& block = (*blocks)[i];
    if (!IsInText(block, lines)) continue;
    const LayoutLine& next = lines[block.lines.front()];
    // The pointer stays valid because nothing is erased before the loop ends. A distance above 1
    // means that some note, caption or page number was passed over.
    const bool isBehindNotes = last && &block - last > 1;
    // Joins only text that begins no lower than the last line and to its side, as at the head of
    // the next column.
    if (!isBehindNotes || next.baseline < lines[last->lines.back()].baseline ||
        !IsBeside(next, lines[last->lines.back()]) ||
        !GoesOnAcross(*last, lines, block.lines.front(), lines, breaking)) {
      last = &block;
      continue;
    }
    last->lines.insert(last->lines.end(), block.lines.begin(), block.lines.end());
    last->text += u' ' + block.text;
    block.lines.clear();
    // The text now sits in an earlier block, so the search starts anew with the next one.
    last = nullptr;
  }
  std::erase_if(*blocks, [](const TextBlock& block) { return block.lines.empty(); });
}

size_t FirstOfText(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines) {
  return std::ranges::find_if(blocks, [&](const TextBlock& block) { return IsInText(block, lines); }) - blocks.begin();
}

// Returns the number of blocks if there is no text, but also if the last text is a program right
// above a caption, so the result need not be a valid index.
size_t LastOfText(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines) {
  for (size_t last = blocks.size(); last-- > 0;)
    if (IsInText(blocks[last], lines)) return IsProgramAboveCaption(blocks, last, lines) ? blocks.size() : last;
  return blocks.size();
}

}  // namespace host
