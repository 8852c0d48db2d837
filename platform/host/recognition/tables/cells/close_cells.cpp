#include "platform/host/recognition/tables/cells/close_cells.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/frame.h"
#include "platform/host/content/text_object.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// The narrowest white that parts cells, in font sizes.
constexpr double kNarrowestWhite = 0.1;

/// Whether the text is a time, such as 5:16 or 05.16.
bool IsTime(const std::u16string& text) {
  constexpr size_t kLongest = 5;
  const size_t sign = text.find_first_of(u":.");
  const auto isDigit = [](char16_t c) { return c >= u'0' && c <= u'9'; };
  return text.size() <= kLongest && sign != text.npos && sign > 0 && sign + 3 == text.size() &&
         std::ranges::count_if(text, isDigit) + 1 == std::ssize(text);
}

/// Whether a new cell may begin between two texts that are no further apart than words. Where a wider gap parts no
/// columns, a picture stands in it. Right-to-left words are painted in any order, with their blanks elsewhere, and tell
/// nothing.
bool MayPart(const TextPiece& before, const TextPiece& behind, bool writesBlanks) {
  if (IsRightToLeft(before.text) || IsRightToLeft(behind.text)) return false;
  // Nobody writes one time behind the other in a sentence, whatever a program that reads scans puts between them.
  const bool areTimes = IsTime(before.text) && IsTime(behind.text);
  const bool areApart = writesBlanks && before.object != behind.object && !HasBlankBetween(before, behind) &&
                        !before.isScanned && !behind.isScanned;
  return (areTimes || areApart) && !Touch(before, behind) &&
         behind.box.left - before.box.right < kWidestSpace * behind.size;
}

/// Whether the text is cut off where the next one begins. It then had no room in its cell.
bool IsCutOff(const TextPiece& text, const TextPiece& next) {
  if (text.object == next.object) return false;
  const Frame* frame = text.object->state->frame.get();
  if (!frame || !frame->isClipped || text.object->holder != next.object->holder) return false;
  // A whole letter may be as narrow as that, so its middle must be outside, too.
  const FloatRect box = next.object->Box();
  const FloatRect common = Common(frame->clipBox, box);
  return std::min(common.right - common.left, common.top - common.bottom) < kHair && !HoldsCenter(frame->clipBox, box);
}

/// Texts of a line that were painted in one go.
struct LinePart {
  FloatRect box;
  std::vector<int> texts;
  /// Whether it is as close to the part before as words are.
  bool isClose = false;
  /// Whether it begins a cell. Where it is close to the part before, the lines around tell.
  bool begins = true;
};

std::vector<LinePart> PartsOf(const PagePieces& page, const ChunkLine& line, bool writesBlanks) {
  std::vector<LinePart> parts;
  for (const TextChunk& chunk : line.chunks) {
    const TextPiece* before = nullptr;
    for (const int text : chunk.texts) {
      const TextPiece& piece = page.texts[text];
      const bool isCut = before && writesBlanks && IsCutOff(*before, piece);
      if (isCut)
        parts.back().box.right = std::min<float>(parts.back().box.right, piece.box.left - kNarrowestWhite * line.size);
      if (!before || isCut || MayPart(*before, piece, writesBlanks))
        parts.push_back({piece.box, {}, before != nullptr, !before});
      parts.back().box = Union(parts.back().box, piece.box);
      parts.back().texts.push_back(text);
      before = &piece;
    }
  }
  return parts;
}

/// The cells on both sides of some white in a line.
struct Pair {
  const FloatRect* before;
  const FloatRect* behind;

  bool IsInLineWith(const Pair& other) const {
    return AreAligned(*before, *other.before) && AreAligned(*behind, *other.behind);
  }
};

class CellFinder {
 public:
  CellFinder(const PagePieces& page, const std::vector<ChunkLine>& lines) : lines_(lines) {
    // A missing blank tells something only on a page that writes blanks between words.
    const WordGaps gaps(page);
    for (const ChunkLine& line : lines) parts_.push_back(PartsOf(page, line, gaps.blanks > gaps.moves));
    for (size_t line = 0; line < lines.size(); ++line) PartRow(line);
    for (size_t line = 0; line < lines.size(); ++line) PartHead(line);
  }

  const std::vector<LinePart>& Parts(size_t line) const { return parts_[line]; }

 private:
  static constexpr int kFewestRows = 3;

  /// Makes cells of the parts of the line that line up with others in many rows.
  void PartRow(size_t line) {
    for (size_t i = 0; i < parts_[line].size(); ++i) {
      if (parts_[line][i].begins) continue;
      const std::vector<Pair> rows = PairsAt(line, i);
      parts_[line][i].begins =
          std::ranges::count_if(rows, [&](const Pair& row) { return row.IsInLineWith(rows.front()); }) >= kFewestRows;
    }
  }

  /// Parts the heads in the line, which need not stand as the cells below them. There are never more heads than cells
  /// in a row below.
  void PartHead(size_t line) {
    constexpr size_t kNear = 12;
    if (std::ranges::all_of(parts_[line], &LinePart::begins)) return;
    std::vector<LinePart> parts = parts_[line];
    for (size_t i = 0; i < parts.size(); ++i) {
      if (parts[i].begins) continue;
      const std::vector<Pair> rows = PairsAt(line, i);
      parts[i].begins = std::ranges::any_of(rows, [&rows](const Pair& row) {
        return std::ranges::count_if(rows, [&row](const Pair& other) { return row.IsInLineWith(other); }) >=
               kFewestRows;
      });
    }
    const auto cells = std::ranges::count(parts, true, &LinePart::begins);
    for (size_t i = line + 1; i < std::min(lines_.size(), line + kNear); ++i)
      if (cells <= std::ranges::count(parts_[i], true, &LinePart::begins)) {
        parts_[line] = std::move(parts);
        return;
      }
  }

  /// Returns the texts on both sides of the white before the part, in this line and in those around it, as far as the
  /// white goes on.
  std::vector<Pair> PairsAt(size_t line, size_t part) const {
    constexpr size_t kEnough = 12;
    std::vector<Pair> pairs = {{&parts_[line][part - 1].box, &parts_[line][part].box}};
    for (const int way : {-1, 1}) {
      float from = pairs.front().before->right;
      float to = pairs.front().behind->left;
      for (size_t i = line + way; i < lines_.size() && pairs.size() < kEnough && AreNear(i, i - way); i += way) {
        const std::vector<LinePart>& parts = parts_[i];
        const auto behind = std::ranges::find_if(
            parts, [&](const LinePart& other) { return other.box.left + other.box.right > from + to; });
        if (behind != parts.begin()) from = std::max(from, std::prev(behind)->box.right);
        if (behind != parts.end()) to = std::min(to, behind->box.left);
        if (to - from < kNarrowestWhite * lines_[i].size) break;
        if (behind != parts.begin() && behind != parts.end()) pairs.push_back({&std::prev(behind)->box, &behind->box});
      }
    }
    return pairs;
  }

  bool AreNear(size_t a, size_t b) const {
    constexpr double kFarthest = 4;  // of the size
    return std::abs(lines_[a].baseline - lines_[b].baseline) < kFarthest * lines_[a].size;
  }

  const std::vector<ChunkLine>& lines_;
  std::vector<std::vector<LinePart>> parts_;
};

}  // namespace

WordGaps::WordGaps(const PagePieces& page) {
  for (size_t i = 1; i < page.texts.size(); ++i) {
    const TextPiece& before = page.texts[i - 1];
    const TextPiece& next = page.texts[i];
    if (Touch(before, next)) continue;
    // Only a move within one text, or at its end, counts. Tagging cuts texts at such moves, which must not change what
    // the page is.
    if (before.object == next.object)
      ++(HasBlankBetween(before, next) ? blanks : moves);
    else if (!before.isBlankAdded && static_cast<const TextObject*>(before.object)->Entries().back().IsKerning())
      ++moves;
  }
}

void PartCloseCells(const PagePieces& page, const TableRules& rules, std::vector<ChunkLine>* lines) {
  const CellFinder cells(page, *lines);
  const ChunkReader reader(page, rules);
  std::vector<std::vector<TextChunk>> parted(lines->size());
  for (size_t line = 0; line < lines->size(); ++line) {
    const std::vector<LinePart>& parts = cells.Parts(line);
    if (std::ranges::count(parts, true, &LinePart::begins) == std::ssize((*lines)[line].chunks)) continue;
    for (auto part = parts.begin(); part != parts.end();) {
      const bool isClose = part->isClose;
      std::vector<int> texts = part->texts;
      for (++part; part != parts.end() && !part->begins; ++part)
        texts.insert(texts.end(), part->texts.begin(), part->texts.end());
      parted[line].emplace_back(reader.Chunk(texts)).isClose = isClose;
    }
  }
  for (size_t line = 0; line < lines->size(); ++line)
    if (!parted[line].empty()) (*lines)[line].chunks = std::move(parted[line]);
}

}  // namespace host
