#include "platform/host/recognition/lines/initials.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the line is a single letter, perhaps with a quotation mark.
bool IsInitial(const LayoutLine& line) {
  return line.pieces.size() == 1 && line.text.size() <= 2 && HasLetter(line.text);
}

constexpr double kLargerInitial = 1.5;  // times as large as the text

bool StandsBeside(const LayoutLine& line, const LayoutLine& initial) {
  constexpr double kWidest = 0.5;  // of the size of the initial
  const double em = line.look.size;
  const double gap = line.start - initial.end;
  // A letter that was read off a scan may reach further than its ink.
  const bool isBehind = gap > -0.5 * em || line.start - initial.start > kWidest * initial.look.size;
  // Browsers leave white below an initial, which the next line stands beside, too.
  const bool isBeside = line.baseline > initial.baseline - 0.3 * em || line.box.top > initial.box.bottom + 1;
  return kLargerInitial * em < initial.look.size && isBehind && gap < em && isBeside &&
         line.baseline < initial.baseline + initial.look.size;
}

}  // namespace

void JoinInitials(std::vector<LayoutLine>* lines) {
  std::vector<LayoutLine*> byHeight;
  for (LayoutLine& line : *lines) byHeight.push_back(&line);
  std::ranges::stable_sort(byHeight, {}, &LayoutLine::baseline);
  for (LayoutLine& initial : *lines) {
    if (!IsInitial(initial)) continue;
    const double size = initial.look.size;
    const std::ranges::subrange near(
        std::ranges::lower_bound(byHeight, initial.baseline - size, {}, &LayoutLine::baseline),
        std::ranges::upper_bound(byHeight, initial.baseline + size, {}, &LayoutLine::baseline));
    LayoutLine* first = nullptr;
    for (LayoutLine* line : near) {
      if (!StandsBeside(*line, initial)) continue;
      line->start = line->bodyStart = initial.start;
      first = line;  // in the end the uppermost one
    }
    if (!first) continue;
    first->pieces.insert(first->pieces.begin(), initial.pieces.front());
    first->box = Union(first->box, initial.box);
    first->text.insert(0, initial.text);
    initial.pieces.clear();
  }
  std::erase_if(*lines, [](const LayoutLine& line) { return line.pieces.empty(); });
}

void CloseInitials(const std::vector<LayoutLine>& lines, PagePieces* page) {
  constexpr double kTouch = 0.1;  // of the size
  for (const LayoutLine& line : lines) {
    if (line.pieces.size() < 2) continue;
    TextPiece& initial = page->texts[line.pieces[0]];
    const TextPiece& word = page->texts[line.pieces[1]];
    if (!initial.hasBlankBehind || initial.size < kLargerInitial * word.size || !HasLetter(initial.text) ||
        word.box.left - initial.box.right > kTouch * word.size)
      continue;
    initial.hasBlankBehind = false;
    initial.isSpacedOut = true;
  }
}

}  // namespace host
