#include "platform/host/recognition/words/joined_words.h"

#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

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

bool IsSentence(const JoinedWords& words) {
  return words.first->turn == 0 && words.box.right - words.box.left > kLongestLabel * words.first->size &&
         HasLetter(words.text);
}

}  // namespace host
