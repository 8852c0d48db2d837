// Notes in the margin and terms beside their text, among the lines of a page.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Writers paint a note in the margin behind the line that it stands beside, in the midst of a paragraph. It is read
/// before that: often it names what the paragraph is about.
void MoveNotes(std::vector<LayoutLine>* lines);

/// Puts the lines of notes that were painted apart before the paragraphs that they stand beside.
void PutNotes(std::vector<LayoutLine> notes, std::vector<LayoutLine>* lines);

/// Browsers paint terms and speakers in front of their text, all together and before what stands above them. Each
/// begins on the line on which a paragraph does.
void FindTerms(std::vector<LayoutLine>* lines);

/// Names in a column and their values in the next one, each column painted in one go: each value is read behind its
/// name. Both are told by their looks, and no line goes on in the next one.
void PutValuesBehindNames(std::vector<LayoutLine>* lines);

}  // namespace host
