#include "platform/host/tagging/word_separator.h"

#include <algorithm>
#include <unordered_map>

#include "platform/host/content/form.h"
#include "platform/host/recognition/words/word_gaps.h"

namespace host {

namespace {

using WordEnds = std::unordered_map<const QPD_PageObject*, std::vector<int>>;

WordEnds FindWordEnds(const PagePieces& pieces, bool goesOn) {
  WordEnds ends;
  for (int i = 0, count = static_cast<int>(pieces.texts.size()); i < count; ++i) {
    const TextPiece& piece = pieces.texts[i];
    // It parts the two wherever it lies: beside letters from the right it can be at either end.
    if (std::ranges::binary_search(pieces.blanks, i, {}, &BlankText::behind)) continue;
    if (i + 1 < count ? LacksBlankBetween(pieces, i, i + 1) : goesOn && LacksBlankAtPageEnd(pieces, i))
      ends[piece.object].push_back(piece.first + piece.count);
  }
  return ends;
}

}  // namespace

std::vector<WordSeparator::Parts> WordSeparator::Separate(std::span<const PlacedText> texts, bool goesOn) {
  WordEnds ends = FindWordEnds(PagePieces(texts), goesOn);
  std::vector<Parts> replacements;
  for (const PlacedText& text : texts) {
    Parts& parts = replacements.emplace_back();
    // A change of such a list would count for other places too.
    if (const QPD_Form* form = text.object->holder->Form(); form && form->isCommon) continue;
    for (WordBlanks::Part& part : blanks_.Cut(*text.object, {}, ends[text.object]))
      parts.push_back(std::move(part.text));
  }
  return replacements;
}

}  // namespace host
