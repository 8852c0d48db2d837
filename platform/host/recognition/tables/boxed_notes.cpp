#include "platform/host/recognition/tables/boxed_notes.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// What was painted right behind the box, and lies in it.
std::span<const TextPiece> TextsOn(const PagePieces& page, const FilledBox& filled) {
  const auto behind = std::span(page.texts).subspan(std::min<size_t>(filled.textsBefore, page.texts.size()));
  const auto end = std::ranges::find_if_not(
      behind, [&](const TextPiece& piece) { return piece.IsRunning() && HoldsCenter(filled.box, piece.box); });
  return behind.first(end - behind.begin());
}

/// One line below the other, without gaps: the mark in the last cell of a row has one, and a table in a box has cells.
bool IsNote(std::span<const TextPiece> texts) {
  int lines = 1;
  for (size_t i = 1; i < texts.size(); ++i) {
    const double down = (texts[i - 1].baseline - texts[i].baseline) / texts[i].size;
    const bool isBelow = down > 0.5;
    if (down < -0.5 || (!isBelow && texts[i].box.left - texts[i - 1].box.right > texts[i].size)) return false;
    lines += isBelow;
  }
  return lines > 1;
}

/// In letters as wide as high: how long the longest text is that stands at one side of the note, in larger letters. 0
/// when there are texts on both sides.
double LengthBeside(const PagePieces& page, const FloatRect& box, std::span<const TextPiece> note) {
  constexpr double kSmaller = 0.95;
  const double size = std::ranges::max(note, {}, &TextPiece::size).size / kSmaller;
  const TextPiece* last = nullptr;
  double start = 0;
  double longest = 0;
  bool isLeft = false;
  bool isRight = false;
  for (const TextPiece& piece : page.texts) {
    if (!piece.IsRunning() || piece.Middle() > box.top || piece.Middle() < box.bottom || HoldsCenter(box, piece.box))
      continue;
    (piece.box.right < box.left ? isLeft : isRight) = true;
    if (piece.size < size) continue;
    if (!last || piece.baseline != last->baseline || piece.box.left - last->box.right > piece.size)
      start = piece.box.left;
    longest = std::max(longest, (piece.box.right - start) / piece.size);
    last = &piece;
  }
  return isLeft && isRight ? 0 : longest;
}

}  // namespace

void DropBoxedNotes(const PagePieces& page, std::vector<int>* texts) {
  constexpr double kNarrowestText = 15;
  constexpr float kHair = 1;
  struct Note {
    FloatRect box;
    std::span<const TextPiece> texts;
    double lengthBeside;
  };
  std::vector<Note> notes;
  for (const FilledBox& filled : page.boxes)
    if (const std::span<const TextPiece> on = TextsOn(page, filled); IsNote(on))
      notes.push_back({filled.box, on, LengthBeside(page, filled.box, on)});
  for (const Note& note : notes) {
    // Some stand beside the last words of a paragraph.
    const auto isInPlace = [&](const Note& other) {
      return std::abs(other.box.left - note.box.left) < kHair && std::abs(other.box.right - note.box.right) < kHair &&
             other.lengthBeside > kNarrowestText;
    };
    if (note.lengthBeside == 0 || std::ranges::none_of(notes, isInPlace)) continue;
    const auto first = static_cast<int>(note.texts.data() - page.texts.data());
    const int end = first + static_cast<int>(note.texts.size());
    std::erase_if(*texts, [&](int text) { return text >= first && text < end; });
  }
}

}  // namespace host
