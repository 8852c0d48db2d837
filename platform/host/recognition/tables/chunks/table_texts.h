// Which texts of a page may stand in tables.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/chunks/contents_finder.h"

namespace host {

/// By the middle of the text.
bool Holds(const FloatRect& box, const TextPiece& piece);

struct TextsForTables {
  /// By their baselines from below.
  std::vector<int> texts;
  /// Where the captions of tables stand: "Table 3: ...".
  std::vector<FloatRect> captions;
};

/// All but running texts, contents, captions, the points of questions and the labels of charts. What somebody has
/// framed as a table may hold all of these.
TextsForTables FindTextsForTables(const PagePieces& page, const std::vector<FoundContents>& contents,
                                  const std::vector<Chart>& charts);

}  // namespace host
