/*
 * Sorts the invisible texts of a page by the quarter turn they run in and lays out each group as
 * if it ran from left to right. From the places and sizes found there it builds a matrix for each
 * text object, turned back to the page, which `Find` looks up later. Visible texts get no entry.
 */
#include "platform/host/recognition/scans/scanned_texts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>
#include <vector>

#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/scans/scanned_words.h"

namespace host {

ScannedTexts::ScannedTexts(std::span<const PlacedText> texts, const FloatPoint& center) {
  constexpr int kInvisible = 3;
  std::array<std::vector<ScannedWord>, 4> words;
  for (const PlacedText& text : texts) {
    const TextState& state = text.object->State();
    const bool hasSize =
        state.size > 0 && text.fontSize > 0 && text.width > 0 && std::isfinite(text.fontSize * text.width);
    if (state.renderMode != kInvisible || !state.font || text.runsDown || !hasSize) continue;
    const Matrix matrix = text.object->PreciseMatrix() * text.placement;
    const int turn = QuarterTurns(matrix.a, matrix.b);
    words[turn].emplace_back(text, TurnBack(turn));
  }
  size_t most = 0;
  for (int turn = 0; turn < 4; ++turn) {
    if (words[turn].empty()) continue;
    // The count must be taken before the words are moved away below. With 5, 9 and 9 words, the
    // second group gives the slant, for a tie changes nothing.
    const bool areMost = words[turn].size() > std::exchange(most, std::max(most, words[turn].size()));
    const Matrix back = TurnBack(turn);
    const ScannedWords scanned(std::move(words[turn]), {static_cast<float>(back.X(center.x, center.y)),
                                                        static_cast<float>(back.Y(center.x, center.y))});
    if (areMost) slant_ = scanned.Slant();
    for (const ScannedWord& word : scanned.All()) {
      const TextState& state = word.text->object->State();
      const Matrix level = {
          word.stretch * word.text->width / state.size, 0, 0, word.text->fontSize / state.size, word.x, word.y};
      // The object is the key, so one that is placed twice keeps the later layout.
      texts_[word.text->object] = {level * back.Inverse(), word.size, scanned.coversBlank()};
    }
  }
}

const ScannedText* ScannedTexts::Find(const PlacedText& text) const {
  const auto found = texts_.find(text.object);
  return found == texts_.end() ? nullptr : &found->second;
}

}  // namespace host
