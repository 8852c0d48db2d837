#include "platform/host/recognition/words/word_gaps.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/interface/web_address.h"

namespace host {

namespace {

bool AreOnOneLine(const TextPiece& a, const TextPiece& b) {
  constexpr double kMostRaised = 0.7;  // of the size
  return a.turn == b.turn && std::abs(a.baseline - b.baseline) < kMostRaised * std::max(a.size, b.size);
}

/// Returns the box of the text. That of an accent takes in the letters below it, which are painted right before or
/// behind it.
FloatRect ReachOf(const PagePieces& page, int text) {
  const TextPiece& piece = page.texts[text];
  for (const int other : {text - 1, text + 1})
    if (other >= 0 && other < std::ssize(page.texts) && piece.StandsOver(page.texts[other]))
      return Union(piece.box, page.texts[other].box);
  return piece.box;
}

/// Whether one of the texts is a single letter on the line of the other: an accent, or a letter that is drawn close as
/// in the name of TeX.
bool IsLetterOnLine(const TextPiece& a, const TextPiece& b) {
  return (std::min(a.text.size(), b.text.size()) == 1 || a.isSaidBefore || b.isSaidBefore) &&
         std::abs(a.baseline - b.baseline) < std::min(a.size, b.size) / 2;
}

/// Whether one text lies over or below the other, as a word over a watermark does.
bool LiesOver(const TextPiece& a, const TextPiece& b) { return ShareColumn(a.box, b.box) && !IsLetterOnLine(a, b); }

/// Whether the text ends a denominator, or the limit below a sum, and the next word stands beside the whole. An index
/// stands behind its letter and not below it, so it doesn't count.
bool EndsLowerPart(const PagePieces& page, int text, const TextPiece& next) {
  constexpr double kOneBaseline = 0.1;  // of the size
  const TextPiece& last = page.texts[text];
  if (next.baseline - last.baseline < kOneBaseline * last.size || next.size < last.size || next.text.empty() ||
      IsIdeographic(next.text.front()) || !HasLetterOrDigit(next.text.substr(0, 1)))
    return false;
  FloatRect part = last.box;
  while (--text >= 0 && std::abs(page.texts[text].baseline - last.baseline) < kOneBaseline * last.size)
    part = Union(part, page.texts[text].box);
  if (text < 0) return false;
  const TextPiece& upper = page.texts[text];
  return upper.baseline > last.baseline && StandsBehind(next, upper) && ShareColumn(upper.box, part) &&
         !IsLetterOnLine(upper, last);
}

bool AreApart(const PagePieces& page, int text, int next) {
  const TextPiece& a = page.texts[text];
  const TextPiece& b = page.texts[next];
  return !AreOnOneLine(a, b) || LiesOver(a, b) || EndsLowerPart(page, text, b) ||
         Distance(ReachOf(page, text), ReachOf(page, next)) > std::min(a.wordGap, b.wordGap) * std::max(a.size, b.size);
}

/// Whether the next text goes back below the last word, whose letters may be painted one by one.
bool GoesBackBelow(const PagePieces& page, int last, int next) {
  const TextPiece& text = page.texts[next];
  for (int i = last;; --i) {
    const TextPiece& letter = page.texts[i];
    if (std::abs(text.baseline - letter.baseline) < std::min(text.size, letter.size) / 2) return false;
    if (text.box.left <= letter.box.left && text.box.right > letter.box.left) return true;
    if (text.box.left > letter.box.left) return i < last;
    if (i == 0 || page.texts[i - 1].hasBlankBehind || AreApart(page, i - 1, i)) return false;
  }
}

constexpr std::u16string_view kHyphens = u"-\u2010\u00AD";

/// Whether the document says of the hyphen behind the text that it is only there for the end of the line.
bool HasHyphenApart(const PagePieces& page, int text) {
  if (text + 1 >= std::ssize(page.texts)) return false;
  const TextPiece& hyphen = page.texts[text + 1];
  return hyphen.isArtifact && !page.texts[text].isArtifact && hyphen.text.size() == 1 &&
         kHyphens.find(hyphen.text.front()) != kHyphens.npos && !AreApart(page, text, text + 1);
}

/// Whether the text ends in a hyphen. One that stands alone is a dash.
bool EndsInHyphen(const PagePieces& page, int text) {
  constexpr char16_t kSoftHyphen = u'\u00AD';
  const TextPiece& piece = page.texts[text];
  if (HasHyphenApart(page, text)) return true;
  if (piece.text.ends_with(kSoftHyphen)) return piece.text.size() > 1 && IsLetter(piece.text[piece.text.size() - 2]);
  if (piece.text.empty() || kHyphens.find(piece.text.back()) == kHyphens.npos) return false;
  if (piece.text.size() > 1) return HasLetterOrDigit(piece.text);
  return text > 0 && !AreApart(page, text - 1, text);
}

bool EndsIdeographic(const TextPiece& piece) { return !piece.text.empty() && IsIdeographic(piece.text.back()); }

}  // namespace

bool StandsBehind(const TextPiece& text, const TextPiece& before) {
  constexpr double kOverlap = 0.1;  // of the size: less than the narrowest letter
  return AreOnOneLine(text, before) && text.box.left > before.box.left &&
         text.box.left > before.box.right - kOverlap * before.size;
}

int FirstOfNumber(const PagePieces& page, int last) {
  int first = last;
  for (int i = last; i-- > 0;) {
    const TextPiece& piece = page.texts[i];
    const TextPiece& next = page.texts[i + 1];
    if (IsRightToLeft(piece.text) || piece.hasBlankBehind || !StandsBehind(next, piece) || AreApart(page, i, i + 1))
      break;
    if (HasLetterOrDigit(piece.text)) first = i;
  }
  return first;
}

std::span<const int> FirstWord(const PagePieces& page, std::span<const int> texts) {
  const auto isLetter = [](char16_t unit) { return (IsLetter(unit) || IsDigit(unit)) && !IsIdeographic(unit); };
  size_t count = 1;
  for (; count < texts.size(); ++count) {
    const TextPiece& last = page.texts[texts[count - 1]];
    const TextPiece& next = page.texts[texts[count]];
    if (last.hasBlankBehind || next.hasBlankBefore || last.text.empty() || next.text.empty() ||
        !isLetter(last.text.back()) || !isLetter(next.text.front()) || AreApart(page, texts[count - 1], texts[count]))
      break;
  }
  return texts.first(count);
}

bool LacksBlankBetween(const PagePieces& page, int text, int next) {
  const TextPiece& a = page.texts[text];
  const TextPiece& b = page.texts[next];
  // No word begins with a mark, so no blank belongs in front of one. Marks on Hebrew and Arabic letters may be painted
  // anywhere over these: the letters tell where such a word ends.
  if (BeginsWithMark(b.text) || b.isSaidBefore) return false;
  const bool isSign = a.isSaidBefore || (IsVowelSign(a.text) && IsMark(a.text.back()));
  const int letter = next < text ? text + 1 : text - 1;  // what is read from the right may be painted from the left
  if (isSign && letter >= 0 && letter < std::ssize(page.texts) && !a.hasBlankBehind)
    return LacksBlankBetween(page, letter, next) && (!a.isSaidBefore || AreApart(page, text, next));
  const bool isReadOnLeft = StandsBehind(a, b) && !IsRightToLeft(a.text);
  if (a.hasBlankBehind || b.hasBlankBefore) return false;
  if (!AreApart(page, isReadOnLeft ? FirstOfNumber(page, text) : text, next) && !GoesBackBelow(page, text, next))
    return false;
  if (EndsIdeographic(a) && !b.text.empty() && IsIdeographic(b.text.front())) return false;
  return AreOnOneLine(a, b) || (!EndsInHyphen(page, text) && !DividesWebAddress(a.text, b.text));
}

bool LacksBlankAtPageEnd(const PagePieces& page, int text) {
  return !page.texts[text].hasBlankBehind && !EndsIdeographic(page.texts[text]) && !EndsInHyphen(page, text);
}

}  // namespace host
