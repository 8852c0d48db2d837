// Texts that stand beside each other and are painted one after the other: the labels of charts and drawings.
#pragma once

#include <string>
#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct JoinedWords {
  const TextPiece* first = nullptr;
  FloatRect box;
  /// The words with blanks between them.
  std::u16string text;
};

/// Joins words in the order of painting. Both limits are parts of the letter size: how far the words stand from each
/// other, and how much higher or lower one may be.
std::vector<JoinedWords> JoinWords(const std::vector<TextPiece>& texts, double gap, double shift);
/// Joins texts like `JoinWords`, but without blanks in words that are painted letter by letter.
std::vector<JoinedWords> JoinLetters(const std::vector<TextPiece>& texts, double gap, double shift);

/// Whether both texts are parts of one word that was painted letter by letter, or cut between two spaced letters.
bool IsOneWord(const TextPiece& before, const TextPiece& next);

/// Whatever is longer than this part of its letter size is too much for a label.
constexpr double kLongestLabel = 20;

bool IsSentence(const JoinedWords& words);

/// Whether both words are clipped to the same part of the page around the drawing. The cells of a sheet may stand right
/// above its chart, which has a frame of its own. A frame around a label alone parts nothing.
bool AreInOneFrame(const JoinedWords& a, const JoinedWords& b, const FloatRect& drawing);

/// Whether the sign or number has one of the texts right behind it in its row.
bool IsNumberOfLine(const JoinedWords& number, const std::vector<JoinedWords>& texts);

}  // namespace host
