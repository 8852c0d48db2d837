// How large the letters of a scanned page are. The program that has read them stretched its words until they fit the
// ink, and wrote down a size that may be right, the height of a row, or anything else.
#pragma once

#include <vector>

#include "platform/host/recognition/scans/scanned_word.h"

namespace host {

/// Tells the size of each row from how long its words are.
void MeasureSizes(const std::vector<ScannedRow>& rows);

/// Takes those that were written down instead where they agree better, and unites what differs little.
void ChooseSizes(std::vector<ScannedWord>* words);

/// A few letters, or a bullet, tell no size: they get that of what is next to them. `parts` follow each other row by
/// row.
void SizeShortParts(const std::vector<ScannedRow>& parts);

/// A line between two of one text has their size, however long its letters are. `parts` follow each other row by row.
void SizeLinesOfText(const std::vector<ScannedRow>& parts);

}  // namespace host
