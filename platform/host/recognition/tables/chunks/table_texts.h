// Which texts of a page may stand in tables.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/chunks/contents_finder.h"

namespace host {

/// Whether the middle of the text is in the box.
bool Holds(const FloatRect& box, const TextPiece& piece);

struct TextsForTables {
  /// The texts in the order of their baselines, from the lowest up.
  std::vector<int> texts;
  /// The places of captions of tables: "Table 3: ...".
  std::vector<FloatRect> captions;
};

/// Returns the texts that run like most of the page, but for contents, captions, the points of questions and the labels
/// of charts. What somebody has framed as a table may have charts with labels, too.
TextsForTables FindTextsForTables(const PagePieces& page, const std::vector<FoundContents>& contents,
                                  const std::vector<Chart>& charts);

}  // namespace host
