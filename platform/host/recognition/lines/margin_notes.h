// Puts notes in the margin, and terms beside their text, in their places among the lines of a page.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Moves notes in the margin before the paragraph that they stand beside: often they name what that is about. Writers
/// paint a note behind the line that it stands beside, in the midst of the paragraph.
void MoveNotes(std::vector<LayoutLine>* lines);

/// Puts the lines of notes that were painted apart before the paragraphs that they stand beside.
void PutNotes(std::vector<LayoutLine> notes, std::vector<LayoutLine>* lines);

/// Sets `isPaired` for terms and speakers, and for the texts beside them. Browsers paint these names in front of their
/// text, all together and before what stands above them. Each begins on the line on which a paragraph does.
void FindTerms(std::vector<LayoutLine>* lines);

/// Puts each value behind its name, where names stand in a column and their values in the next one, each column painted
/// in one go. Both are told by their looks, and no line goes on in the next one.
void PutValuesBehindNames(std::vector<LayoutLine>* lines);

}  // namespace host
