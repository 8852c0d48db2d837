// Finds charts that show their values by bars and write them beside these, in place of an axis.
#pragma once

#include <vector>

#include "platform/host/recognition/words/joined_words.h"

namespace host {

struct Bars {
  /// The box around the bars with their names and numbers.
  FloatRect box;
  /// The size and the typeface of most labels.
  double size = 0;
  size_t face = 0;
  /// Whether each bar lies between its name and its number. Whoever hears these row by row misses nothing.
  bool areSaid = false;
};

/// Finds upright and lying bars. Boxes that mostly have words on them are no bars: they are coloured grounds of text,
/// or the cells of a table. Sentences between bars that show how far something has got stay text of the page, too.
std::vector<Bars> FindBars(const PagePieces& page, const std::vector<JoinedWords>& words);

}  // namespace host
