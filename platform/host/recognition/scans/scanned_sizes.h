// How large the letters of a scanned page are. The program that has read them stretched its words until they fit the
// ink, and wrote down a size that may be right, the height of a row, or anything else.
#pragma once

#include <vector>

#include "platform/host/recognition/scans/scanned_word.h"

namespace host {

/// Gives the words of each row the size that fits their length.
void MeasureSizes(const std::vector<ScannedRow>& rows);

/// Takes the sizes that were written down instead of the measured ones, if they agree better. Sizes that differ little
/// become one.
void ChooseSizes(std::vector<ScannedWord>* words);

/// Gives each part that is too short to tell a size, such as a few letters or a bullet, the size of what is next to it.
/// `parts` follow each other row by row.
void SizeShortParts(const std::vector<ScannedRow>& parts);

/// Gives each line between two lines of one text their size, however long its letters are. `parts` follow each other
/// row by row.
void SizeLinesOfText(const std::vector<ScannedRow>& parts);

}  // namespace host
