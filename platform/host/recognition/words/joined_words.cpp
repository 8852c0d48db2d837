#include "platform/host/recognition/words/joined_words.h"

#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

std::vector<JoinedWords> JoinWords(const std::vector<TextPiece>& texts, double gap, double shift) {
  std::vector<JoinedWords> all;
  const TextPiece* last = nullptr;
  for (const TextPiece& piece : texts) {
    if (last && last->turn == piece.turn && std::abs(last->baseline - piece.baseline) < shift * piece.size &&
        Distance(last->box, piece.box) < gap * piece.size) {
      all.back().box = Union(all.back().box, piece.box);
      all.back().text += u' ' + piece.text;
    } else {
      all.push_back({&piece, piece.box, piece.text});
    }
    last = &piece;
  }
  return all;
}

}  // namespace host
