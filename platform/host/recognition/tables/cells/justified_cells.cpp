#include "platform/host/recognition/tables/cells/justified_cells.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>
#include <utility>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr float kOnePlace = 0.2;

bool EndsInStop(const TextPiece& word) { return !word.text.empty() && IsStop(word.text.back()); }

/// The white between the words of a line.
class Blanks {
 public:
  void Add(const TextPiece& word, const TextPiece& next, double blank) {
    if (IsLetterWithStop(word) && IsLetterWithStop(next)) return;  // "i. e." is never stretched
    (EndsInStop(word) ? behindStops_ : others_).Add(blank);
    sum_ += blank;
    ++count_;
  }

  /// Whether the blanks are equally wide. Those behind a comma or a full stop may be wider, as some programs make them.
  bool AreEven(double size) const { return AreEvenWithin(size, 0.08); }
  /// Whether the blanks are about equally wide. Some programs round each of them.
  bool AreNearlyEven(double size) const { return AreEvenWithin(size, 0.3); }

  int Count() const { return count_; }

  /// Whether a word would have fitted behind the others, even if it were a little longer.
  bool HaveRoomFor(double word, double size) const {
    return sum_ > (count_ + 1) * kNarrowestSpace * size + word + size;
  }

 private:
  /// Whether the blanks differ by less than a part of the font size.
  bool AreEvenWithin(double size, double oneWidth) const {
    constexpr double kMost = 3;
    const double slack = oneWidth * size;
    return others_.widest - others_.narrowest < slack &&
           (others_.widest == 0 ||
            (behindStops_.narrowest > others_.narrowest - slack && behindStops_.widest < kMost * others_.widest));
  }

  static bool IsLetterWithStop(const TextPiece& word) { return word.text.size() == 2 && word.text.back() == u'.'; }

  struct Range {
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

bool BeginTogether(const TextChunk& a, const TextChunk& b) { return std::abs(a.box.left - b.box.left) < kOnePlace; }
bool EndTogether(const TextChunk& a, const TextChunk& b) { return std::abs(a.box.right - b.box.right) < kOnePlace; }

/// Returns the chunks of the line from the one on that begins where the given one does.
std::span<const TextChunk> BeginningAt(const TextChunk& chunk, const ChunkLine& line) {
  const auto first =
      std::ranges::find_if(line.chunks, [&chunk](const TextChunk& other) { return BeginTogether(other, chunk); });
  return {first, line.chunks.end()};
}

/// Whether no words stand right before the chunk.
bool BeginsText(std::span<const TextChunk> line, size_t number) {
  return number == 0 || line[number].isParted || !HasJustifiedBlank(line[number - 1], line[number], line[number].size);
}

/// Returns the chunks of the line from the one on that begins a text a little further in or out than the given one.
std::span<const TextChunk> IndentedFrom(const TextChunk& chunk, const ChunkLine& line) {
  constexpr double kDeepestIndent = 3;  // of the size
  for (size_t i = 0; i < line.chunks.size(); ++i)
    if (std::abs(line.chunks[i].box.left - chunk.box.left) < kDeepestIndent * chunk.size && BeginsText(line.chunks, i))
      return std::span(line.chunks).subspan(i);
  return {};
}

/// Whether there is text below most of the blanks between the words. White between columns goes on below.
bool StandAboveText(std::span<const TextChunk> words, std::span<const TextChunk> below) {
  size_t end = 1;
  while (end < below.size() && !BeginsText(below, end)) ++end;
  below = below.first(end);
  size_t blanks = 0;
  size_t covered = 0;
  for (size_t i = 1; i < words.size(); ++i) {
    const float middle = (words[i - 1].box.right + words[i].box.left) / 2;
    if (middle < below.front().box.left || middle > below.back().box.right) continue;
    ++blanks;
    covered += std::ranges::any_of(
        below, [middle](const TextChunk& chunk) { return chunk.box.left < middle && chunk.box.right > middle; });
  }
  return covered > 0 && 2 * covered >= blanks;
}

/// The texts of several lines.
using Texts = std::vector<std::span<const TextChunk>>;

class JustifiedLines {
 public:
  JustifiedLines(const PagePieces& page, const std::vector<ChunkLine>& lines) : page_(page), lines_(lines) {}

  /// Returns the place behind the last chunk of the text that begins with `first`.
  size_t EndOfText(size_t number, size_t first) const {
    const ChunkLine& line = lines_[number];
    const std::span<const TextChunk> next = Below(number, first);
    if (next.empty()) return first + 1;
    Blanks blanks;
    AddBlanks(line.chunks[first].texts, &blanks);
    std::vector<Blanks> blanksUpTo = {blanks};
    for (size_t i = first + 1; i < line.chunks.size() && !line.chunks[i].isParted; ++i) {
      AddBlank(line.chunks[i - 1], line.chunks[i], &blanks);
      AddBlanks(line.chunks[i].texts, &blanks);
      if (!blanks.AreNearlyEven(line.size)) break;
      blanksUpTo.push_back(blanks);
    }
    size_t end = first + blanksUpTo.size();
    while (end > first + 1 && !IsOneText(number, first, end, blanksUpTo[end - first - 1], next)) --end;
    return end;
  }

 private:
  /// Returns the text that begins right below the chunk; nothing when it says the same.
  std::span<const TextChunk> Below(size_t number, size_t first) const {
    constexpr double kNextLine = 1.5;  // of the size
    const ChunkLine& line = lines_[number];
    const TextChunk& chunk = line.chunks[first];
    for (size_t i = number + 1; i < lines_.size() && line.baseline - lines_[i].baseline < kNextLine * line.size; ++i) {
      std::span<const TextChunk> next = BeginningAt(chunk, lines_[i]);
      if (next.empty() && BeginsText(line.chunks, first)) next = IndentedFrom(chunk, lines_[i]);
      if (!next.empty() && chunk.baseline - next.front().baseline > chunk.size / 2)
        return AreSame(next.front(), chunk) ? std::span<const TextChunk>() : next;
    }
    return {};
  }

  void AddBlank(const TextChunk& chunk, const TextChunk& next, Blanks* blanks) const {
    blanks->Add(page_.texts[chunk.texts.back()], page_.texts[next.texts.front()], next.box.left - chunk.box.right);
  }

  /// Adds the blanks between words. That of an abbreviation may be narrower, and doesn't count. Accents stand above
  /// words, in any order.
  void AddBlanks(std::span<const int> texts, Blanks* blanks) const {
    float end = page_.texts[texts.front()].box.right;
    for (size_t i = 1; i < texts.size(); ++i) {
      const TextPiece& word = page_.texts[texts[i]];
      if (word.box.left - end >= kNarrowestSpace * word.size)
        blanks->Add(page_.texts[texts[i - 1]], word, word.box.left - end);
      end = std::max(end, word.box.right);
    }
  }

  bool IsOneText(size_t number, size_t first, size_t end, const Blanks& blanks, std::span<const TextChunk> next) const {
    constexpr size_t kEnough = 3;
    constexpr int kManyBlanks = 5;
    constexpr int kShortestWord = 2;
    constexpr double kOverhang = 0.2;  // of the size: hyphens may stand out of the column
    // These are parts of the lines around.
    constexpr double kByChance = 0.1;
    constexpr double kMany = 0.25;
    const ChunkLine& line = lines_[number];
    const std::span words = std::span(line.chunks).subspan(first, end - first);
    const TextChunk& last = words.back();
    const auto reachesOver = [&last](const TextChunk& chunk) {
      return chunk.box.left < last.box.right && chunk.box.right > last.box.right + kOverhang * last.size;
    };
    const auto isWord = [](const TextChunk& chunk) { return chunk.letters >= kShortestWord; };
    const bool isAboveText = StandAboveText(words, next);
    // At least one text behind the first must be a word, and something must show that they are one text. Signs in the
    // middle of their cells may stand as evenly as words.
    if (std::ranges::any_of(next, reachesOver) || (last.IsNumber() && StandsInIndex(number)) || words.front().isFixed ||
        last.isFixed || std::ranges::none_of(words.subspan(1), isWord) ||
        (!isAboveText && !BeginTogether(words.front(), next.front())))
      return false;
    Texts others = Others(number, words.front());
    if (!BeginTogether(words.front(), next.front())) others.push_back(next);
    const bool areEven = blanks.AreEven(line.size);
    const bool hasNumber = std::ranges::any_of(words, [this](const TextChunk& word) { return IsNumber(word); });
    // Lines that begin and end alike may share the places of some words.
    const bool areMany = blanks.Count() >= kManyBlanks;
    if (((areMany && areEven && isAboveText) || EndsAsOthers(last, others)) && (areEven || !hasNumber) &&
        !AreInColumns(words, others, kByChance, areMany ? words.size() / 2 : 1))
      return true;
    // Two words may be a name and its value, so they need a text that goes on below.
    const bool goesOn = next.front().startsSmall || page_.texts[last.texts.back()].text.ends_with(u'-');
    return areEven && !hasNumber && isAboveText && (words.size() >= kEnough || (goesOn && blanks.Count() > 1)) &&
           !blanks.HaveRoomFor(next.front().firstWord, line.size) && !AreInColumns(words, others, kMany) &&
           !HeadNumbers(words, others, kMany);
  }

  /// Whether the chunk is a number of a table. A number with a stop behind it may end a sentence.
  bool IsNumber(const TextChunk& chunk) const {
    return chunk.IsNumber() && !EndsInStop(page_.texts[chunk.texts.back()]);
  }

  std::span<const ChunkLine> Near(size_t number) const {
    constexpr size_t kNear = 15;
    const size_t first = number > kNear ? number - kNear : 0;
    return std::span(lines_).subspan(first, std::min(lines_.size(), number + kNear) - first);
  }

  /// Whether the line is near entries of an index, which end in dots that lead to their pages.
  bool StandsInIndex(size_t number) const {
    return std::ranges::count_if(Near(number), [](const ChunkLine& line) {
             return std::ranges::any_of(line.chunks, &Wording::endsInLeader, &TextChunk::wording);
           }) > 1;
  }

  /// Returns the texts of the lines around that begin where the chunk does.
  Texts Others(size_t number, const TextChunk& chunk) const {
    Texts others;
    for (const ChunkLine& line : Near(number)) {
      const std::span<const TextChunk> other = BeginningAt(chunk, line);
      if (&line != &lines_[number] && !other.empty()) others.push_back(other);
    }
    return others;
  }

  /// Whether at least `fewest` of the words behind the first one are in line with a text in several of the other lines,
  /// and in more than that share of them.
  static bool HasMany(std::span<const TextChunk> words, const Texts& others, double share, size_t fewest,
                      const auto& isInLine) {
    return std::cmp_less_equal(
        fewest, std::ranges::count_if(words.subspan(1), [&](const TextChunk& word) {
          const size_t count = std::ranges::count_if(others, [&](std::span<const TextChunk> other) {
            return std::ranges::any_of(other.subspan(1), [&](const TextChunk& chunk) { return isInLine(chunk, word); });
          });
          return count >= std::clamp<size_t>(others.size(), 1, 2) && count > share * others.size();
        }));
  }

  /// Whether other texts begin where one of the words does, or have their middle there.
  static bool AreInColumns(std::span<const TextChunk> words, const Texts& others, double share, size_t fewest = 1) {
    return HasMany(words, others, share, fewest, [](const TextChunk& chunk, const TextChunk& word) {
      return !AreSame(chunk, word) &&
             (BeginTogether(chunk, word) ||
              std::abs(chunk.box.left + chunk.box.right - word.box.left - word.box.right) < 2 * kOnePlace);
    });
  }

  bool HeadNumbers(std::span<const TextChunk> words, const Texts& others, double share) const {
    return HasMany(words, others, share, 1, [this](const TextChunk& chunk, const TextChunk& word) {
      return IsNumber(chunk) && EndTogether(chunk, word);
    });
  }

  /// Whether other lines end where the last word does. Cells of the next column may end there, too, but then the blanks
  /// of their line are not even.
  bool EndsAsOthers(const TextChunk& last, const Texts& others) const {
    constexpr int kFewest = 3;
    return std::ranges::any_of(others, [&](std::span<const TextChunk> other) {
      Blanks blanks;
      AddBlanks(other.front().texts, &blanks);
      if (EndTogether(other.front(), last)) return true;
      for (size_t i = 1; i < other.size(); ++i) {
        AddBlank(other[i - 1], other[i], &blanks);
        AddBlanks(other[i].texts, &blanks);
        if (!blanks.AreEven(last.size)) return false;
        if (EndTogether(other[i], last)) return blanks.Count() >= kFewest;
      }
      return false;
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
    for (size_t first = 0, end = 0; first < chunks.size(); first = end) {
      end = justified.EndOfText(number, first);
      std::vector<int> texts;
      for (size_t i = first; i < end; ++i) texts.insert(texts.end(), chunks[i].texts.begin(), chunks[i].texts.end());
      joined[number].chunks.push_back(end > first + 1 ? reader.Chunk(texts) : chunks[first]);
      joined[number].chunks.back().isParted = chunks[first].isParted;
    }
  }
  *lines = std::move(joined);
}

}  // namespace host
