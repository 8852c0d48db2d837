// Finds charts that show their values by bars and write them beside these, in place of an axis.
#pragma once

#include <vector>

#include "platform/host/recognition/words/joined_words.h"

namespace host {

struct Bars {
  /// Around their names and numbers, too.
  FloatRect box;
  /// Those of most labels.
  double size = 0;
  size_t face = 0;
  /// Each lies between its name and its number: who reads these row by row misses nothing.
  bool areSaid = false;
};

/// Upright and lying ones, on few of which words are written: what stands on a coloured ground is text of the page. So
/// are the cells of a table, and the sentences between bars that show how far something has got.
std::vector<Bars> FindBars(const PagePieces& page, const std::vector<JoinedWords>& words);

}  // namespace host
