#include "platform/host/recognition/tables/areas/boxed_texts.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>

#include "platform/host/base/boxes.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// The texts that were painted right behind a box, and lie in it.
struct BoxedText {
  FloatRect box;
  std::span<const TextPiece> pieces;
  /// The index of the first piece.
  int first;

  int End() const { return first + static_cast<int>(pieces.size()); }
  bool Has(int text) const { return text >= first && text < End(); }
  /// Whether the chunk is a part of this text. A chunk that a larger box made one cell is none.
  bool Holds(const TextChunk& chunk) const {
    return Overhang(box, chunk.box) > 0 && std::ranges::all_of(chunk.texts, [this](int text) { return Has(text); });
  }
};

BoxedText TextOn(const FilledBox& filled, const PagePieces& page) {
  const auto first = page.texts.begin() + std::min<std::ptrdiff_t>(filled.textsBefore, std::ssize(page.texts));
  const auto end = std::find_if_not(first, page.texts.end(), [&](const TextPiece& piece) {
    return piece.IsRunning() && HoldsCenter(filled.box, piece.box);
  });
  return {filled.box, {first, end}, static_cast<int>(first - page.texts.begin())};
}

/// Whether the texts are lines below each other, without gaps. A mark in the last cell of a row is a single line, and a
/// table in a box has gaps between its cells.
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

/// Returns the length of the longest text in larger letters beside the note, in font sizes. Returns 0 when there are
/// texts on both sides.
double LengthBeside(const PagePieces& page, const BoxedText& note) {
  constexpr double kSmaller = 0.95;
  const FloatRect& box = note.box;
  const double size = std::ranges::max(note.pieces, {}, &TextPiece::size).size / kSmaller;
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

/// Whether the row was painted from one side of the box to the other, with the label in between. Words of a line may
/// have a ground, too, but stand at its height.
bool IsInRow(const BoxedText& label, const ChunkLine& row) {
  const auto isBefore = [&label](const TextChunk& chunk) {
    return chunk.box.right < label.box.left && std::ranges::find(chunk.texts, label.first - 1) != chunk.texts.end();
  };
  const auto isBehind = [&label](const TextChunk& chunk) {
    return chunk.box.left > label.box.right && std::ranges::min(chunk.texts) >= label.End();
  };
  return row.top > label.box.bottom && row.baseline < label.box.top && std::ranges::any_of(row.chunks, isBefore) &&
         std::ranges::any_of(row.chunks, isBehind) && std::ranges::any_of(label.pieces, [&row](const TextPiece& piece) {
           return std::abs(piece.baseline - row.baseline) > kHair;
         });
}

}  // namespace

void DropBoxedNotes(const PagePieces& page, std::vector<int>* texts) {
  constexpr double kNarrowestText = 15;
  struct Note {
    BoxedText text;
    double lengthBeside;
  };
  std::vector<Note> notes;
  for (const FilledBox& filled : page.boxes)
    if (const BoxedText text = TextOn(filled, page); IsNote(text.pieces))
      notes.push_back({text, LengthBeside(page, text)});
  for (const Note& note : notes) {
    // One such note beside long text is enough: others stand beside the last words of a paragraph.
    const auto isInPlace = [&box = note.text.box](const Note& other) {
      return std::abs(other.text.box.left - box.left) < kHair && std::abs(other.text.box.right - box.right) < kHair &&
             other.lengthBeside > kNarrowestText;
    };
    if (note.lengthBeside == 0 || std::ranges::none_of(notes, isInPlace)) continue;
    std::erase_if(*texts, [&note](int text) { return note.text.Has(text); });
  }
}

void PutLabelsInRows(const PagePieces& page, const ChunkReader& reader, std::vector<ChunkLine>* lines) {
  for (const FilledBox& filled : page.boxes) {
    const BoxedText label = TextOn(filled, page);
    if (label.pieces.empty()) continue;
    const auto row = std::ranges::find_if(*lines, [&label](const ChunkLine& line) { return IsInRow(label, line); });
    if (row == lines->end()) continue;
    const auto isPart = [&label](const TextChunk& chunk) { return label.Holds(chunk); };
    size_t taken = 0;
    for (ChunkLine& line : *lines)
      for (const TextChunk& chunk : line.chunks) taken += isPart(chunk) ? chunk.texts.size() : 0;
    if (taken < label.pieces.size()) continue;
    std::vector<int> texts(label.pieces.size());
    std::iota(texts.begin(), texts.end(), label.first);
    TextChunk cell = reader.Chunk(texts);
    cell.box = label.box;
    cell.baseline = row->baseline;
    cell.isParted = true;
    for (ChunkLine& line : *lines) std::erase_if(line.chunks, isPart);
    row->chunks.insert(
        std::ranges::find_if(row->chunks, [&](const TextChunk& next) { return next.box.left > cell.box.right; }), cell);
    std::erase_if(*lines, [](const ChunkLine& line) { return line.chunks.empty(); });
  }
}

}  // namespace host
