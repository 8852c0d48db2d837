// Texts that stand beside each other and are painted one after the other: the labels of charts and drawings.
#pragma once

#include <string>
#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct JoinedWords {
  const TextPiece* first = nullptr;
  FloatRect box;
  /// With blanks between the words.
  std::u16string text;
};

/// In the order of painting. Both limits are parts of the size: how far the words stand from each other, and how much
/// higher or lower one may be.
std::vector<JoinedWords> JoinWords(const std::vector<TextPiece>& texts, double gap, double shift);
/// The same without blanks in words that are painted letter by letter.
std::vector<JoinedWords> JoinLetters(const std::vector<TextPiece>& texts, double gap, double shift);

/// Painted letter by letter, or cut where the space between two letters is set.
bool IsOneWord(const TextPiece& before, const TextPiece& next);

/// Of the size: what is longer is too much for a label.
constexpr double kLongestLabel = 20;

bool IsSentence(const JoinedWords& words);

/// Painted to be seen in the same part of the page: the cells of a sheet may stand right above its chart, which has a
/// frame of its own. A frame around a label alone parts nothing.
bool AreInOneFrame(const JoinedWords& a, const JoinedWords& b, const FloatRect& drawing);

/// True for a sign or a number with one of the texts right behind it in its row.
bool IsNumberOfLine(const JoinedWords& number, const std::vector<JoinedWords>& texts);

}  // namespace host
