// The text of a table, or of what may be one, by lines. A line is divided where the gap is wider than between words.
#pragma once

#include <vector>

#include "platform/host/recognition/sentence_judge.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"
#include "platform/host/recognition/tables/chunks/wording.h"

namespace host {

// All of these are in font sizes.
/// Letters that are closer than this make one word, even if a program wrote them one by one.
inline constexpr double kLetterGap = 0.12;
/// The narrowest blank between words.
inline constexpr double kNarrowestSpace = 0.2;
/// The widest gap between the words of one chunk. A space is a quarter to a third of the size; columns come as close as
/// half of it.
inline constexpr double kWidestSpace = 0.5;
/// The widest blank in justified text.
inline constexpr double kJustifiedSpace = 1.1;

struct TextChunk {
  FloatRect box;
  /// The baseline and the size of its longest word.
  double baseline = 0;
  double size = 0;
  /// Indexes into the pieces of the page, from left to right.
  std::vector<int> texts;

  /// A hash of the text, by which equal texts are found.
  size_t hash = 0;
  int letters = 0;
  int digits = 0;
  /// All its digits, read as one number. It means nothing for more than nine digits.
  int number = 0;
  /// The first letter in the text; 0 without one.
  char16_t letter = 0;
  double firstWord = 0;
  // Both are false for digits, signs and scripts without capitals.
  bool startsWithCapital = false;
  bool startsSmall = false;
  /// Whether it ends in a colon, like a label in front of its value.
  bool endsInColon = false;
  Wording wording;
  HeardText heard;

  uint64_t color = 0;
  bool isBold = false;
  /// Whether some of its words are not bold. A bold word in program text has such words behind it, and a bold name has
  /// none.
  bool hasPlainWords = false;
  bool isItalic = false;
  bool isFixed = false;
  /// Whether it begins in a font whose letters are all of one width. Chinese and Japanese characters are so in any
  /// font, and don't count.
  bool startsFixed = false;
  /// Whether a program read it from a scan. The order of painting then only shows what that program took for one text.
  bool isScanned = false;
  /// Whether it is a part of an address or the like, which is read down.
  bool isInColumn = false;

  // These are set later, by what stands around the chunk.
  /// Whether an upright rule parts it from the chunk before.
  bool isParted = false;
  /// Whether it is a cell that is as close to the one before as a word. That the two are cells shows in many rows.
  bool isClose = false;
  /// Whether it is a part of a column of running text.
  bool isProse = false;
  /// The check box in front of it, which belongs to the same cell. It is empty without one, and outside of tables that
  /// somebody frames.
  FloatRect checkBox = {};

  void AddToHash(size_t next) { hash = hash * 31 + next; }
  /// Adds what follows in the same line.
  void Append(const TextChunk& next);
  /// Whether it is a sentence or a name that the chunk below continues. Formulas never go on: they have no long words.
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
  /// The chunks from left to right. There is at least one.
  std::vector<TextChunk> chunks;
  /// The fields that are nearest to this line. Only tables that somebody frames have them.
  std::vector<FloatRect> fields = {};
  /// Whether it is a line of a form, whose texts all have fields behind them.
  bool isForm = false;
  /// Where the columns part, if it is a row of a head with groups. It holds a chunk for each cell then, as wide as
  /// that.
  std::vector<double> edges = {};

  bool IsHead() const { return !edges.empty(); }

  void SetPlace(double atBaseline, double inSize);
  /// Takes the baseline and the size of the longest chunk. The line may still have those of another column, whose
  /// chunks were left out of it.
  void SetByChunks();
};

/// Whether the white between two neighbours on a line is no wider than a blank of justified text. There may be a rule
/// in it.
inline bool HasJustifiedBlank(const TextChunk& chunk, const TextChunk& next, double size) {
  return next.box.left - chunk.box.right < kJustifiedSpace * size;
}
/// Whether the first word of the chunk below had no room behind the one above, in a column of that width. Otherwise the
/// line was ended on purpose.
bool IsWrapped(const TextChunk& above, const TextChunk& below, double width, double size);
bool HasProse(const ChunkLine& line);
/// Whether the two are as close as letters of one word. Some programs write letter by letter.
bool Touch(const TextPiece& left, const TextPiece& right);
/// Whether a blank is written between a text and the next one that is painted.
bool HasBlankBetween(const TextPiece& before, const TextPiece& next);
/// Whether the two say the same, as far as the number of their letters, their digits and their width tell. Marks such
/// as "A" and "B" are alike, too.
bool AreAlike(const TextChunk& a, const TextChunk& b);
/// Whether the two have the same text, letter by letter.
inline bool AreSame(const TextChunk& a, const TextChunk& b) { return a.hash == b.hash; }
/// Whether the two begin, end or have their middle at the same place of the line.
bool AreAligned(const FloatRect& a, const FloatRect& b);
FloatRect BoxOf(const ChunkLine& line);

/// Returns the first line below the height. The lines go from top to bottom.
std::vector<ChunkLine>::const_iterator FirstBelow(const std::vector<ChunkLine>& lines, double y);
/// Returns the line with only those chunks that reach between the two places; there may be none.
ChunkLine Between(const ChunkLine& line, double left, double right);

// These give the number of a column. The columns part at the edges, which ascend.
size_t FirstColumn(const TextChunk& chunk, const std::vector<double>& edges);
size_t LastColumn(const TextChunk& chunk, const std::vector<double>& edges);
inline bool KeepsToColumn(const TextChunk& chunk, const std::vector<double>& edges) {
  return FirstColumn(chunk, edges) == LastColumn(chunk, edges);
}
/// Joins the chunks that stand between the same edges: justified text has gaps as wide as those between columns.
ChunkLine Joined(ChunkLine line, const std::vector<double>& edges);

/// Gives each field to the line whose height is nearest to its middle, and a check box to the words behind it.
void AddFields(const PagePieces& page, std::vector<ChunkLine>* lines);

/// Returns the lines with the check boxes added to the boxes of the words behind them.
std::vector<ChunkLine> WithCheckBoxes(std::vector<ChunkLine> lines);

/// Joins neighbouring answers of a form that have a check box before each: they are read in one go, and are no columns.
void JoinAnswers(const std::vector<FloatRect>& fields, std::vector<ChunkLine>* lines);

}  // namespace host
