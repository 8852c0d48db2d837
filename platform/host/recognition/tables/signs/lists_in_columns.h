// Lists, indexes and running text that stand in columns, as the cells of a table do.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Whether the texts are a list: bullets or successive numbers with text behind them, and perhaps the page that it
/// stands on.
bool IsList(const PlacedLines& table);

/// Whether the first column has nothing but bullets, all alike.
bool HasBullets(const PlacedLines& table);

/// Whether they are a column of text beside a numbered list.
bool HasListBeside(const PlacedLines& table);

/// Whether they are answers below questions: "(a)", "(b)" and so on stand beside each other, each with its answer.
bool AreAnswers(const PlacedLines& table);

/// Whether they are titles with their dates at the end of the line, as in a curriculum vitae. What stands below each
/// title is text of its own, and not the rest of a cell.
bool AreDatedTexts(const PlacedLines& table);

/// Whether they are an index or contents: they have lists of pages, or dots that lead to pages. The dots may stand in
/// several columns, away from the words before them, or make up the line with one other text.
bool IsIndex(const PlacedLines& table);

/// Whether they are running text: in each column sentences go on from line to line. A table has names or values that
/// end before their column does.
bool IsTextInColumns(const PlacedLines& table);

/// Whether they are the stories of a newsletter that was laid out in cells: each column has several headings with
/// sentences of their own. The head of a table may come again, too, above its next part.
bool AreStories(const PlacedLines& table);

}  // namespace host
