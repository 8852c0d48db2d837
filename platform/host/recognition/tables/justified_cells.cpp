/*
 * Joins neighbouring chunks of a line that are one text, its words spread out to fill the width of
 * a cell. For each chunk, the longest run with nearly even white is gathered first, then shortened
 * from its end until the lines below and nearby no longer speak against it. The white measured in
 * the first step is kept for each length and judged again, more strictly, in the second. Decisions
 * read the lines as they came in, and the results go into a copy that replaces them at the end, so
 * one join can't sway the next.
 */
#include "platform/host/recognition/tables/justified_cells.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>
#include <string_view>

namespace host {

namespace {

// Edges this close count as the same place.
constexpr float kHair = 0.2;

/// The white between the words of a line.
class Blanks {
 public:
  void Add(const TextPiece& word, const TextPiece& next) {
    if (IsLetterWithStop(word) && IsLetterWithStop(next)) return;  // "i. e." is never stretched
    const double blank = next.box.left - word.box.right;
    // White behind a stop is kept apart, since it may be stretched more and would make an even
    // line look uneven.
    const bool isStop = std::ranges::any_of(std::u16string_view(u",.;:!?"),
                                            [&word](char16_t stop) { return word.text.ends_with(stop); });
    (isStop ? behindStops_ : others_).Add(blank);
    sum_ += blank;
    ++count_;
  }

  /// Some programs stretch more behind a comma or a full stop.
  bool AreEven(double size) const { return AreEvenWithin(size, 0.08); }
  /// Others round each of them.
  bool AreNearlyEven(double size) const { return AreEvenWithin(size, 0.3); }

  int Count() const { return count_; }

  /// Would a word have fitted behind the others, even if it were a little longer?
  bool HaveRoomFor(double word, double size) const {
    // Counts the white the line would need at its tightest: one narrowest space for each gap and
    // one more for the new word, the word itself, and a whole size to spare. If there is more
    // white than that, the line did not end for want of room.
    return sum_ > (count_ + 1) * kNarrowestSpace * size + word + size;
  }

 private:
  /// Of the size.
  bool AreEvenWithin(double size, double oneWidth) const {
    constexpr double kMost = 3;
    // With size 10 and a width of 0.08 the slack is 0.8. Blanks from 4.0 to 4.5 are even then, and
    // those behind stops must be wider than 3.2 and narrower than 13.5. Without other blanks the
    // widest stays 0, and those behind stops are accepted as they are.
    const double slack = oneWidth * size;
    return others_.widest - others_.narrowest < slack &&
           (others_.widest == 0 ||
            (behindStops_.narrowest > others_.narrowest - slack && behindStops_.widest < kMost * others_.widest));
  }

  static bool IsLetterWithStop(const TextPiece& word) { return word.text.size() == 2 && word.text.back() == u'.'; }

  struct Range {
    // The limits start crossed, so a range without blanks passes the test of its spread.
    double narrowest = std::numeric_limits<double>::max();
    double widest = 0;

    void Add(double blank) {
      narrowest = std::min(narrowest, blank);
      widest = std::max(widest, blank);
    }
  };

  Range others_;
  Range behindStops_;
  double sum_ = 0;
  int count_ = 0;
};

bool BeginTogether(const TextChunk& a, const TextChunk& b) { return std::abs(a.box.left - b.box.left) < kHair; }

/// From the chunk on that begins where the given one does.
std::span<const TextChunk> BeginningAt(const TextChunk& chunk, const ChunkLine& line) {
  // The span is empty when no chunk of the line begins there. Callers test that before they use
  // its front.
  const auto first =
      std::ranges::find_if(line.chunks, [&chunk](const TextChunk& other) { return BeginTogether(other, chunk); });
  return {first, line.chunks.end()};
}

// Keeps references to the page and the lines, so these must stay unchanged for as long as it is
// asked.
class JustifiedLines {
 public:
  JustifiedLines(const PagePieces& page, const std::vector<ChunkLine>& lines) : page_(page), lines_(lines) {}

  /// Behind the last chunk of the text that begins with `first`.
  size_t EndOfText(size_t number, size_t first) const {
    // The answer is at least `first` + 1, which means that the chunk stays alone. That is also so
    // when nothing suitable stands below, as there is no second line to compare with.
    const ChunkLine& line = lines_[number];
    const std::span<const TextChunk> next = Below(number, first);
    if (next.empty()) return first + 1;
    Blanks blanks;
    AddBlanks(line.chunks[first].texts, &blanks);
    // Entry k holds the white of the text made of k + 1 chunks. For `first` = 2 and an end of 5,
    // the entry is 5 - 2 - 1 = 2.
    std::vector<Blanks> blanksUpTo = {blanks};
    for (size_t i = first + 1; i < line.chunks.size() && !line.chunks[i].isParted; ++i) {
      blanks.Add(page_.texts[line.chunks[i - 1].texts.back()], page_.texts[line.chunks[i].texts.front()]);
      AddBlanks(line.chunks[i].texts, &blanks);
      if (!blanks.AreNearlyEven(line.size)) break;
      blanksUpTo.push_back(blanks);
    }
    // Longer texts are tried first, so the first one accepted is the longest.
    size_t end = first + blanksUpTo.size();
    while (end > first + 1 && !IsOneText(number, first, end, blanksUpTo[end - first - 1], next)) --end;
    return end;
  }

 private:
  /// What begins right below the chunk, and says something else.
  std::span<const TextChunk> Below(size_t number, size_t first) const {
    constexpr double kNextLine = 1.5;  // of the size
    const ChunkLine& line = lines_[number];
    const TextChunk& chunk = line.chunks[first];
    // Baselines fall from line to line. At size 10, lines less than 15 lower are looked at, and a
    // chunk that is not more than 5 lower is passed over as standing beside this one. The first
    // chunk found decides: if it says the same, the answer is empty and nothing is joined.
    for (size_t i = number + 1; i < lines_.size() && line.baseline - lines_[i].baseline < kNextLine * line.size; ++i) {
      const std::span<const TextChunk> next = BeginningAt(chunk, lines_[i]);
      if (!next.empty() && chunk.baseline - next.front().baseline > chunk.size / 2)
        return AreSame(next.front(), chunk) ? std::span<const TextChunk>() : next;
    }
    return {};
  }

  void AddBlanks(std::span<const int> texts, Blanks* blanks) const {
    // Pieces that touch have no white between them that could have been stretched, so they are
    // left out.
    for (size_t i = 1; i < texts.size(); ++i)
      if (!Touch(page_.texts[texts[i - 1]], page_.texts[texts[i]]))
        blanks->Add(page_.texts[texts[i - 1]], page_.texts[texts[i]]);
  }

  bool IsOneText(size_t number, size_t first, size_t end, const Blanks& blanks, std::span<const TextChunk> next) const {
    constexpr size_t kEnough = 3;
    const ChunkLine& line = lines_[number];
    const TextChunk& last = line.chunks[end - 1];
    // A chunk below that crosses the right end of the text shows that the cell is wider than the
    // text, or that the end is no edge of a column.
    const auto reachesOver = [&last](const TextChunk& chunk) {
      return chunk.box.left < last.box.right && chunk.box.right > last.box.right + kHair;
    };
    if (std::ranges::any_of(next, reachesOver) || StandsInIndex(number)) return false;
    const std::vector<std::span<const TextChunk>> others = Others(number, line.chunks[first]);
    // The first chunk is spared the test for columns, because the others were chosen for beginning
    // where it does.
    for (size_t i = first; i < end; ++i)
      if (line.chunks[i].isFixed || line.chunks[i].IsNumber() || (i > first && StandsInColumn(line.chunks[i], others)))
        return false;
    // A shared right edge is proof enough, so it comes before the stricter test of the white.
    if (EndsAsOthers(last, others)) return true;
    // Had the first word of the next line fitted here, the line would have been broken for another
    // reason than its width.
    if (!blanks.AreEven(line.size) || blanks.HaveRoomFor(next.front().firstWord, line.size)) return false;
    // Two words alone may be a name and its value.
    const bool goesOn = next.front().startsSmall || page_.texts[last.texts.back()].text.ends_with(u'-');
    return end - first >= kEnough || (goesOn && blanks.Count() > 1);
  }

  std::span<const ChunkLine> Near(size_t number) const {
    constexpr size_t kNear = 15;
    const size_t first = number > kNear ? number - kNear : 0;
    return std::span(lines_).subspan(first, std::min(lines_.size(), number + kNear) - first);
  }

  /// Dots lead its entries to their pages.
  bool StandsInIndex(size_t number) const {
    return std::ranges::count_if(Near(number), [](const ChunkLine& line) {
             return std::ranges::any_of(line.chunks, &TextChunk::endsInLeader);
           }) > 1;
  }

  /// The lines around, from where the chunk begins, as far as they say something else there.
  std::vector<std::span<const TextChunk>> Others(size_t number, const TextChunk& chunk) const {
    std::vector<std::span<const TextChunk>> others;
    for (const ChunkLine& line : Near(number)) {
      const std::span<const TextChunk> other = BeginningAt(chunk, line);
      // Comparing addresses works because the span looks into `lines_` itself and holds no copies.
      if (&line != &lines_[number] && !other.empty() && !AreSame(other.front(), chunk)) others.push_back(other);
    }
    return others;
  }

  /// Do others begin where the word does, or have their middle there?
  static bool StandsInColumn(const TextChunk& word, const std::vector<std::span<const TextChunk>>& others) {
    constexpr double kMany = 0.25;
    const auto isInLine = [&word](const TextChunk& chunk) {
      // The sums of the edges are twice the middles, hence twice the tolerance.
      return BeginTogether(chunk, word) ||
             std::abs(chunk.box.left + chunk.box.right - word.box.left - word.box.right) < 2 * kHair;
    };
    const size_t aligned = std::ranges::count_if(others, [&isInLine](std::span<const TextChunk> other) {
      return std::ranges::any_of(other.subspan(1), isInLine);
    });
    // One other line is enough if it is the only one, otherwise two are needed, and more than a
    // quarter of them. Of 8 lines, 2 are too few and 3 suffice. Without others the answer is no.
    return aligned >= std::clamp<size_t>(others.size(), 1, 2) && aligned > kMany * others.size();
  }

  /// Cells of the next column may end there, too, but not in one text with those of the first.
  static bool EndsAsOthers(const TextChunk& last, const std::vector<std::span<const TextChunk>>& others) {
    return std::ranges::any_of(others, [&last](std::span<const TextChunk> other) {
      return std::abs(other.front().box.right - last.box.right) < kHair;
    });
  }

  const PagePieces& page_;
  const std::vector<ChunkLine>& lines_;
};

}  // namespace

void JoinJustifiedCells(const PagePieces& page, const ChunkReader& reader, std::vector<ChunkLine>* lines) {
  const JustifiedLines justified(page, *lines);
  std::vector<ChunkLine> joined = *lines;
  for (size_t number = 0; number < lines->size(); ++number) {
    const std::vector<TextChunk>& chunks = (*lines)[number].chunks;
    joined[number].chunks.clear();
    // The end is always behind `first`, so the walk moves on and each chunk lands in exactly one
    // text.
    for (size_t first = 0, end = 0; first < chunks.size(); first = end) {
      end = justified.EndOfText(number, first);
      std::vector<int> texts;
      for (size_t i = first; i < end; ++i) texts.insert(texts.end(), chunks[i].texts.begin(), chunks[i].texts.end());
      joined[number].chunks.push_back(end > first + 1 ? reader.Chunk(texts) : chunks[first]);
      // A chunk read anew doesn't know what stood before it, so the mark is taken from the first
      // of its parts.
      joined[number].chunks.back().isParted = chunks[first].isParted;
    }
  }
  *lines = std::move(joined);
}

}  // namespace host
