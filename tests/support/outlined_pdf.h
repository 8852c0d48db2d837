// Tagged files from an outline of their structure, and the outline of a saved file.
//
//   H1(Title) Table(TR(TH(Name) TD(_)) | TR(TD{/ID (x)}(next) TD())) P(see Link(@Link here))
//
// A word is marked content of its own, "_" a blank, "#" a grey ground that is painted before all texts, "@Link" or
// "@Widget" an annotation, "|" the end of a page. What is in braces goes into the element's dictionary; "Grid=Table" is
// a type of the file's own that its role map makes a table. All stands in a "Document", on pages of 200 by 200 points.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace test {

/// Every word has a line of its own, but the cells of a row stand side by side. An annotation lies where the next word
/// will. `more` goes into the dictionary of the page tree, `drawing` in front of the content of each page.
std::string OutlinedPdf(const std::string& outline, const std::string& more = "", const std::string& drawing = "");
/// A point in the first word of that line and column, both counted from 0.
FloatPoint GetOutlinePoint(int line, int column = 0);
/// Around the lines, both inclusive.
FloatRect GetOutlineLines(int first, int last);

/// Of what `pdfinfo -struct-text` prints: what the "Document" holds, every annotation as "@".
std::string ToOutline(const std::string& structText);

}  // namespace test
