// Small pictures among words. Plug-in and editor have pieces of their own, but both read such a picture where it stands
// in its line.
#pragma once

#include <cmath>

#include "platform/interface/types.h"

/// The picture is a sign beside the word, in the same line.
inline bool StandsInLine(const FloatRect& picture, const FloatRect& word) {
  const float middle = (picture.bottom + picture.top) / 2, height = word.top - word.bottom;
  const float gap =
      picture.left + picture.right > word.left + word.right ? picture.left - word.right : word.left - picture.right;
  return word.bottom < middle && middle < word.top && picture.top - picture.bottom < 3 * height &&
         std::abs(gap) < 2 * height;
}

/// Of the words, the one that the picture stands beside in its line, if possible the one before it. `boxOf` answers an
/// empty box for what is no word.
template <typename Iterator, typename BoxOf>
Iterator FindWordBeside(const FloatRect& picture, Iterator begin, Iterator end, BoxOf boxOf) {
  Iterator nearest = end;
  float distance = 0;
  for (Iterator word = begin; word != end; ++word) {
    const FloatRect box = boxOf(*word);
    if (!StandsInLine(picture, box)) continue;
    const bool isBefore = box.left + box.right < picture.left + picture.right;
    const float gap = isBefore ? picture.left - box.right : box.top - box.bottom + box.left - picture.right;
    if (nearest != end && gap > distance) continue;
    nearest = word;
    distance = gap;
  }
  return nearest;
}
