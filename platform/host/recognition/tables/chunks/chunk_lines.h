// The text of a table, or of what may be one, by lines. A line is divided where the gap is wider than between words.
#pragma once

#include <vector>

#include "platform/host/recognition/sentence_judge.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"
#include "platform/host/recognition/tables/chunks/wording.h"

namespace host {

// In font sizes.
/// Letters closer than this make one word, whoever writes them one by one.
inline constexpr double kLetterGap = 0.12;
/// The narrowest blank between words.
inline constexpr double kNarrowestSpace = 0.2;
/// A space is a quarter to a third of the size; columns come as close as half of it.
inline constexpr double kWidestSpace = 0.5;
/// The blanks of justified text are no wider.
inline constexpr double kJustifiedSpace = 1.1;

struct TextChunk {
  FloatRect box;
  /// Of its longest word; the line has those of the longest word in it.
  double baseline = 0;
  double size = 0;
  /// Indexes into the pieces of the page, from left to right.
  std::vector<int> texts;

  /// Tells what it says from other texts.
  size_t hash = 0;
  int letters = 0;
  int digits = 0;
  /// Its digits read as one number; nothing sensible for more than nine.
  int number = 0;
  /// The first one, of words that have any.
  char16_t letter = 0;
  double firstWord = 0;
  // Both false for digits, signs and scripts without capitals.
  bool startsWithCapital = false;
  bool startsSmall = false;
  /// As the label of what stands beside it.
  bool endsInColon = false;
  Wording wording;
  HeardText heard;

  uint64_t color = 0;
  bool isBold = false;
  /// Unlike a bold name, a bold word in program text has others behind it.
  bool hasPlainWords = false;
  bool isItalic = false;
  bool isFixed = false;
  /// Not with Chinese or Japanese, whose characters are alike wide in any font.
  bool startsFixed = false;
  /// Then the order of painting is that of a program which guessed what belongs together.
  bool isScanned = false;
  /// Of an address or the like, which is read down.
  bool isInColumn = false;

  // What stands around it tells the rest.
  /// An upright rule parts it from the one before.
  bool isParted = false;
  /// A cell as close to the one before as a word: many rows part them.
  bool isClose = false;
  /// Part of a column of running text.
  bool isProse = false;
  /// The one in front of it, in a table that somebody frames: it belongs to the same cell. Empty without one.
  FloatRect checkBox = {};

  void AddToHash(size_t next) { hash = hash * 31 + next; }
  /// What follows in the same line.
  void Append(const TextChunk& next);
  /// Is it a sentence, or a name, that the one below continues? Formulas have no long words.
  bool GoesOnIn(const TextChunk& below) const {
    return (wording.hasLongWords || below.wording.hasLongWords) && heard.GoesOnIn(below.heard);
  }
  double Width() const { return box.right - box.left; }
  bool IsAllBold() const { return isBold && !hasPlainWords; }
  bool IsNumber() const { return wording.isMeasure || (digits > 0 && digits >= letters); }
};

struct ChunkLine {
  double baseline = 0;
  double size = 0;
  double top = 0;
  double bottom = 0;
  /// From left to right; never empty.
  std::vector<TextChunk> chunks;
  /// In a table that somebody frames, the fields that stand nearest to it.
  std::vector<FloatRect> fields = {};

  void SetPlace(double atBaseline, double inSize);
  /// At the height and in the size of the longest chunk: those of other columns were a little higher or lower.
  void SetByChunks();
};

/// Is the white between two neighbours on a line no wider than a blank of justified text? There may be a rule in it.
inline bool HasJustifiedBlank(const TextChunk& chunk, const TextChunk& next, double size) {
  return next.box.left - chunk.box.right < kJustifiedSpace * size;
}
/// Would the first word of the chunk below have fitted behind the one above, in a column of that width? Then the line
/// was ended on purpose.
bool IsWrapped(const TextChunk& above, const TextChunk& below, double width, double size);
bool HasProse(const ChunkLine& line);
/// Letters as close make one word, whoever writes them one by one.
bool Touch(const TextPiece& left, const TextPiece& right);
/// Is a blank written between a text and the next one that is painted?
bool HasBlankBetween(const TextPiece& before, const TextPiece& next);
/// Do they say the same, as far as their letters, digits and width tell? So do marks such as "A" and "B".
bool AreAlike(const TextChunk& a, const TextChunk& b);
/// Letter by letter.
inline bool AreSame(const TextChunk& a, const TextChunk& b) { return a.hash == b.hash; }
/// Do they begin, end or have their middle in one place of the line?
bool AreAligned(const FloatRect& a, const FloatRect& b);
FloatRect BoxOf(const ChunkLine& line);

/// The lines go from top to bottom.
std::vector<ChunkLine>::const_iterator FirstBelow(const std::vector<ChunkLine>& lines, double y);
/// The chunks of the line between two places; there may be none.
ChunkLine Between(const ChunkLine& line, double left, double right);

// Among columns that part at the edges, which ascend.
size_t FirstColumn(const TextChunk& chunk, const std::vector<double>& edges);
size_t LastColumn(const TextChunk& chunk, const std::vector<double>& edges);
inline bool KeepsToColumn(const TextChunk& chunk, const std::vector<double>& edges) {
  return FirstColumn(chunk, edges) == LastColumn(chunk, edges);
}
/// Puts together what stands between the same edges: justified text has gaps as wide as those between columns.
ChunkLine Joined(ChunkLine line, const std::vector<double>& edges);

/// Gives each field to the line whose height is nearest to its middle, and a check box to the words behind it.
void AddFields(const PagePieces& page, std::vector<ChunkLine>* lines);

/// With the check boxes as parts of the words behind them.
std::vector<ChunkLine> WithCheckBoxes(std::vector<ChunkLine> lines);

/// Puts the answers of a form together that have a check box before each: they are read in one go, and no columns.
void JoinAnswers(const std::vector<FloatRect>& fields, std::vector<ChunkLine>* lines);

}  // namespace host
