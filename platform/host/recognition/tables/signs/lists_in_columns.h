// Lists, indexes and running text that stand in columns, as the cells of a table do.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Bullets or successive numbers with text behind them, and perhaps the page that it stands on.
bool IsList(const PlacedLines& table);

/// A column of text beside a numbered list.
bool HasListBeside(const PlacedLines& table);

/// "(a)", "(b)" and so on, each with its answer, beside each other below the questions.
bool AreAnswers(const PlacedLines& table);

/// Titles with their dates at the end of the line, as in a curriculum vitae. What stands below each of them is text of
/// its own, and not the rest of a cell.
bool AreDatedTexts(const PlacedLines& table);

/// Lists of pages, and dots that lead to them; or dots in several columns, away from what stands before them, or to all
/// that the line says.
bool IsIndex(const PlacedLines& table);

/// Sentences that go on from line to line in each column: a table has names or values that end before their column
/// does.
bool IsTextInColumns(const PlacedLines& table);

/// In each column several headings, each with sentences of its own: the stories of a newsletter that was laid out in
/// cells. A head that comes again heads the next part of a table.
bool AreStories(const PlacedLines& table);

}  // namespace host
