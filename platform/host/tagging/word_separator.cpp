#include "platform/host/tagging/word_separator.h"

#include <algorithm>
#include <unordered_map>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/recognition/words/piece_reader.h"
#include "platform/host/recognition/words/word_gaps.h"

namespace host {

namespace {

using WordEnds = std::unordered_map<const QPD_PageObject*, std::vector<int>>;

/// The texts and the artifacts that are painted right behind them: a hyphen at the end of a line may be one.
std::vector<PlacedText> WithHyphens(std::span<const PlacedText> texts) {
  std::vector<PlacedText> all;
  for (const PlacedText& text : texts) {
    all.push_back(text);
    const QPD_PageObjectHolder& list = *text.object->holder;
    const QPD_PageObject* next = list.At(list.IndexOf(text.object) + 1);
    if (next && next->Type() == kPageObjectText && !IsEmpty(next->Box()) && ArtifactOf(*next))
      all.emplace_back(static_cast<const TextObject*>(next), text.placement);
  }
  return all;
}

WordEnds FindWordEnds(const PagePieces& pieces, bool goesOn) {
  WordEnds ends;
  const int count = static_cast<int>(pieces.texts.size());
  const auto findRead = [&](int i) {
    while (i < count && pieces.texts[i].isArtifact) ++i;
    return i;
  };
  for (int i = findRead(0), next = 0; i < count; i = next) {
    next = findRead(i + 1);
    const TextPiece& piece = pieces.texts[i];
    // A blank between two texts parts them wherever it lies: beside letters from the right it can be at either end.
    if (std::ranges::binary_search(pieces.blanks, i, {}, &BlankText::behind)) continue;
    if (next < count ? LacksBlankBetween(pieces, i, next) : goesOn && LacksBlankAtPageEnd(pieces, i))
      ends[piece.object].push_back(piece.first + piece.count);
  }
  return ends;
}

}  // namespace

std::vector<WordSeparator::Parts> WordSeparator::Separate(std::span<const PlacedText> texts, bool goesOn) {
  WordEnds ends = FindWordEnds(PagePieces(WithHyphens(texts)), goesOn);
  std::vector<Parts> replacements;
  for (const PlacedText& text : texts) {
    Parts& parts = replacements.emplace_back();
    // A list that several places share stays as it is, since a change would count for all of them.
    if (const QPD_Form* form = text.object->holder->Form(); form && form->isCommon) continue;
    for (WordBlanks::Part& part : blanks_.Cut(*text.object, {}, ends[text.object]))
      parts.push_back(std::move(part.text));
  }
  return replacements;
}

}  // namespace host
